import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** The register of safety incidents. */
export const incidentApi = {
  list: (facilityId: Id, query?: Query) => apiClient.get(path`/incidents/${facilityId}/incidents`, query),
  detail: (facilityId: Id, incidentId: Id) => apiClient.get(path`/incidents/${facilityId}/incidents/${incidentId}`),
  file: (facilityId: Id, incident: object) => apiClient.post(path`/incidents/${facilityId}/incidents`, incident),
  review: (facilityId: Id, incidentId: Id, review: object) =>
    apiClient.patch(path`/incidents/${facilityId}/incidents/${incidentId}/review`, review),
  icpsClasses: () => apiClient.get('/incidents/icps-classes'),
};

/** Reviews of mortality and morbidity. */
export const mmReviewApi = {
  cases: (facilityId: Id, query?: Query) => apiClient.get(path`/mm-review/${facilityId}/cases`, query),
  caseDetail: (facilityId: Id, caseId: Id) => apiClient.get(path`/mm-review/${facilityId}/cases/${caseId}`),
};
