import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Facilities under one owner. */
export const facilityGroupApi = {
  list: (query?: Query) => apiClient.get('/facility-groups', query),
  get: (groupId: Id) => apiClient.get(path`/facility-groups/${groupId}`),
  update: (groupId: Id, changes: object) => apiClient.patch(path`/facility-groups/${groupId}`, changes),
  addFacility: (groupId: Id, facilityId: string) =>
    apiClient.post(path`/facility-groups/${groupId}/facilities`, { facilityId }),
  removeFacility: (groupId: Id, facilityId: Id) =>
    apiClient.del(path`/facility-groups/${groupId}/facilities/${facilityId}`),
  rollup: (groupId: Id) => apiClient.get(path`/facility-groups/${groupId}/rollup`),
  alerts: (groupId: Id) => apiClient.get(path`/facility-groups/${groupId}/alerts`),
};
