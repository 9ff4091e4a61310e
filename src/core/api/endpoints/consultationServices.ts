import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export const consultationCallApi = {
  /** The consultation's call room, opened when there is none yet. */
  ensureRoom: (consultationId: Id, callMode: 'audio' | 'video' = 'video') =>
    apiClient.post(path`/video/consultations/${consultationId}/video-token`, { callMode }),
};

/** The patient's consent to a consultation being written down as it is spoken. */
export const liveScribeApi = {
  status: (consultationId: Id) => apiClient.get(path`/live-scribe/consultations/${consultationId}/status`),
  recordConsent: (consultationId: Id, consentGiven: boolean) =>
    apiClient.post(path`/live-scribe/consultations/${consultationId}/consent`, { consentGiven }),
  optOut: (consultationId: Id) => apiClient.post(path`/live-scribe/consultations/${consultationId}/opt-out`),
};

export const consultationMoneyApi = {
  pay: (consultationId: Id) => apiClient.post(path`/consultations/${consultationId}/pay`),
  waive: (consultationId: Id, reason: string) =>
    apiClient.post(path`/consultations/${consultationId}/waive`, { reason }),
};
