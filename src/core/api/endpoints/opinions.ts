import { apiClient, type Query } from '@/core/api/client';
import { helpCall } from '@/core/api/limits';
import { path, type Id } from '@/core/api/path';

export interface RemoteReviewRequest {
  reason: string;
  urgencyHint: string;
  facilityId?: string;
  patientId?: string;
  patientName?: string;
  patientPhone?: string;
  findings?: unknown;
}

/** Staff's requests that a remote doctor look at a patient. */
export const reviewRequestsApi = {
  create: (request: RemoteReviewRequest) => apiClient.post('/review-requests', request, helpCall),
  list: (query?: Query) => apiClient.get('/review-requests', query),
  get: (id: Id) => apiClient.get(path`/review-requests/${id}`),
  cancel: (id: Id, reason: string) => apiClient.patch(path`/review-requests/${id}/cancel`, { reason }),
};

/** Patients' requests for a second opinion. */
export const secondOpinionApi = {
  create: (request: object) => apiClient.post('/second-opinions', request),
  list: (status?: string) => apiClient.get('/second-opinions', status ? { status } : undefined),
  get: (id: Id) => apiClient.get(path`/second-opinions/${id}`),
  cancel: (id: Id, reason: string) => apiClient.post(path`/second-opinions/${id}/cancel`, { reason }),
  specialties: () => apiClient.get('/second-opinions/specialties'),
};
