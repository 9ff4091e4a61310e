import { apiClient, type Query } from '@/core/api/client';

/** The facility in which one of the platform's central staff works just now, for a reason that is kept on record. */
export const platformFacilityContextApi = {
  get: () => apiClient.get('/platform/facility-context'),
  select: (facilityId: string, reason: string) =>
    apiClient.post('/platform/facility-context', { facilityId, reason }, { isHarmless: true }),
  clear: () => apiClient.del('/platform/facility-context'),
};

export const platformFacilityDirectoryApi = {
  list: (query?: Query) => apiClient.get('/admin/facilities', query),
};
