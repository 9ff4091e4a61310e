import { apiClient, type EnvironmentMode } from '@/core/api/client';
import { filePart } from '@/platform/filePart';

interface ClosureRequest {
  currentPassword: string;
  confirmation: 'CLOSE';
  reasonCategory?: string;
}

/** The signed-in account itself: its closure, environment, data export and photo. */
export const accountApi = {
  /** The server knows the apps' closure requests by this one client name. */
  requestDeletion: (request: ClosureRequest) =>
    apiClient.post('/account/deletion-request', request, { headers: { 'X-Quenmara-Client': 'patient-mobile' } }),
  getDeletion: () => apiClient.get('/account/deletion-request'),
  getDeletionHistory: () => apiClient.get('/account/deletion-request/history'),
  getDeletionHolds: () => apiClient.get('/account/deletion-request/holds'),
  getDeletionReceipt: () => apiClient.get('/account/deletion-request/receipt'),
  cancelDeletion: () => apiClient.del('/account/deletion-request'),
  /** The token with which the realtime database is entered. */
  firebaseToken: () => apiClient.post('/account/firebase-token'),
  setEnvironment: (mode: EnvironmentMode) => apiClient.post('/account/environment', { mode }, { isHarmless: true }),
  export: () => apiClient.get('/account/export'),
  uploadAvatar,
};

/** The photo comes as a local file, as a data URL in place of one, or as its content. */
async function uploadAvatar(
  photoUri: string | undefined,
  base64?: string,
  mimeType?: string,
  facePhotoSource = 'live_camera_self',
) {
  if (base64?.trim()) {
    const type = mimeType?.startsWith('image/') ? mimeType : 'image/jpeg';
    const photoDataUrl = isImage(base64) ? base64 : `data:${type};base64,${base64}`;
    return apiClient.post('/account/avatar', { photoDataUrl, mimeType: type, facePhotoSource });
  }
  if (!photoUri) throw new Error('There is no photo to upload.');
  if (isImage(photoUri)) return apiClient.post('/account/avatar', { photoDataUrl: photoUri, facePhotoSource });

  const form = new FormData();
  form.append('facePhotoSource', facePhotoSource);
  form.append('avatar', await filePart(photoUri, 'avatar.jpg', 'image/jpeg'));
  return apiClient.request('/account/avatar', { method: 'POST', form });
}

const isImage = (text: string) => text.startsWith('data:image/');
