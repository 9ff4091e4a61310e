import { apiClient } from '@/core/api/client';

/** Whether the signed-in person works with outpatients, inpatients or both. Either call answers the modes in force. */
export const careModeApi = {
  getCapabilities: () => apiClient.get('/me/care-capabilities'),
  setMode: (preference: string) => apiClient.put('/me/care-mode', { preference }),
};
