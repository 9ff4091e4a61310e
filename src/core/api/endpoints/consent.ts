import { apiClient } from '@/core/api/client';
import type { Id } from '@/core/api/path';

/** Requests to share a patient's records, and the patient's answers. */
export const consentApi = {
  getRequests: () => apiClient.get('/consent/requests'),
  respond: (requestId: Id, action: string) => apiClient.post('/consent/respond', { requestId, action }),
};
