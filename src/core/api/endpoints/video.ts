import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { accountApi } from './account';

/** The call room of a consultation. */
export const videoApi = {
  iceServers: () => apiClient.get('/video/ice-servers'),
  room: (consultationId: Id) => apiClient.get(path`/video/consultations/${consultationId}/room`),
  videoToken: (consultationId: Id) => apiClient.post(path`/video/consultations/${consultationId}/video-token`),
  /** Where the signals can be listened to: nothing is asked yet. */
  signalingStream: (consultationId: Id) => path`/video/consultations/${consultationId}/signaling`,
  sendSignal: (consultationId: Id, signal: object) =>
    apiClient.post(path`/video/consultations/${consultationId}/signaling`, signal),
  joinRoom: (roomId: Id) => apiClient.post(path`/video/rooms/${roomId}/join`),
  leaveRoom: (roomId: Id) => apiClient.post(path`/video/rooms/${roomId}/leave`),
  endRoom: (roomId: Id) => apiClient.post(path`/video/rooms/${roomId}/end`),
  switchMode: (roomId: Id, change: { mode: 'video' | 'audio'; userId?: Id }) =>
    apiClient.post(path`/video/rooms/${roomId}/switch-mode`, change),
  firebaseToken: accountApi.firebaseToken,
};

export const consultationCallApi = {
  /** The consultation's call room, opened when there is none yet. */
  ensureRoom: (consultationId: Id, callMode: 'audio' | 'video' = 'video') =>
    apiClient.post(path`/video/consultations/${consultationId}/video-token`, { callMode }),
};
