import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Operating theatres. The surgical safety checklist goes through its phases one by one. */
export const theatreApi = {
  board: (facilityId: Id) => apiClient.get(path`/theatre/${facilityId}/board`),
  rooms: (facilityId: Id) => apiClient.get(path`/theatre/${facilityId}/rooms`),
  sessions: (facilityId: Id, query?: Query) => apiClient.get(path`/theatre/${facilityId}/sessions`, query),
  cases: (facilityId: Id, query?: Query) => apiClient.get(path`/theatre/${facilityId}/cases`, query),
  caseDetail: (facilityId: Id, caseId: Id) => apiClient.get(path`/theatre/${facilityId}/cases/${caseId}`),
  checklist: (facilityId: Id, caseId: Id) => apiClient.get(path`/theatre/${facilityId}/cases/${caseId}/ssc`),
  setChecklistItems: (facilityId: Id, caseId: Id, phase: string, items: object) =>
    apiClient.patch(path`/theatre/${facilityId}/cases/${caseId}/ssc/${phase}/items`, items),
  completeChecklistPhase: (facilityId: Id, caseId: Id, phase: string, body: object) =>
    apiClient.post(path`/theatre/${facilityId}/cases/${caseId}/ssc/${phase}/complete`, body),
  recordCount: (facilityId: Id, caseId: Id, count: object) =>
    apiClient.post(path`/theatre/${facilityId}/cases/${caseId}/counts`, count),
};
