import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** What nobody answered in time at a facility, until someone takes it on. */
export const escalationApi = {
  open: (facilityId: Id, query?: Query) => apiClient.get(path`/escalations/${facilityId}/open`, query),
  acknowledge: (facilityId: Id, instanceId: Id, body: object = {}) =>
    apiClient.post(path`/escalations/${facilityId}/instances/${instanceId}/acknowledge`, body),
  resolve: (facilityId: Id, instanceId: Id, body: { reason?: string } = {}) =>
    apiClient.post(path`/escalations/${facilityId}/instances/${instanceId}/resolve`, body),
};

export const escalationSummaryApi = {
  platform: () => apiClient.get('/escalations/platform/summary'),
};
