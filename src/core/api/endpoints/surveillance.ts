import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Diseases that must be reported; tier 1 at once, and a week without a case as zero. */
export const surveillanceApi = {
  tier1Worklist: (facilityId: Id) => apiClient.get(path`/surveillance/${facilityId}/tier1-worklist`),
  cases: (facilityId: Id, query?: Query) => apiClient.get(path`/surveillance/${facilityId}/cases`, query),
  caseDetail: (facilityId: Id, caseId: Id) => apiClient.get(path`/surveillance/${facilityId}/cases/${caseId}`),
  setCaseStatus: (facilityId: Id, caseId: Id, body: { status: string }) =>
    apiClient.patch(path`/surveillance/${facilityId}/cases/${caseId}/status`, body),
  zeroReporting: (facilityId: Id, query?: Query) =>
    apiClient.get(path`/surveillance/${facilityId}/zero-reporting`, query),
  rules: (query?: Query) => apiClient.get('/surveillance/rules', query),
};
