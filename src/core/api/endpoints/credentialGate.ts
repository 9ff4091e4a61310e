import { apiClient } from '@/core/api/client';

/** Whether the signed-in clinician's professional licence stands. */
export const credentialGateApi = {
  status: () => apiClient.get('/users/me/credential-status'),
};
