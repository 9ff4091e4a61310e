import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** The patient's say in who may see the health record. */
export const recordAccessApi = {
  getOverview: () => apiClient.get('/ehr/me/access'),
  approveShare: (shareId: Id) => apiClient.post(path`/ehr/me/shares/${shareId}/approve`),
  declineShare: (shareId: Id) => apiClient.post(path`/ehr/me/shares/${shareId}/decline`),
  revokeShare: (patientId: Id, shareId: Id) => apiClient.del(path`/ehr/patients/${patientId}/share/${shareId}`),
  withdrawConsent: (consentId: Id, reason?: string) =>
    apiClient.post(path`/consent/${consentId}/withdraw`, reason ? { reason } : {}),
};
