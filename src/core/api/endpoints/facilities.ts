import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Finding facilities, checking in at one, and claiming its listing. */
export const facilitiesApi = {
  search: (query?: Query) => apiClient.get('/public/facilities/search', query, { auth: false }),
  nearby: (query?: Query) => apiClient.get('/facilities/nearby', query, { auth: false }),
  submit: (facility: object) => apiClient.post('/facilities/submit', facility),
  checkIn: (facilityId: Id, checkIn: object) => apiClient.post(path`/facilities/${facilityId}/checkin`, checkIn),
  confirmCheckIn: (facilityId: Id, checkInId: Id) =>
    apiClient.post(path`/facilities/${facilityId}/checkin/${checkInId}/confirm`),
  claimToken: (facilityId: Id) => apiClient.post(path`/facilities/${facilityId}/claim-token`),
  verifyClaimToken: (token: string) =>
    apiClient.get(path`/facilities/claim/${token}/verify`, undefined, { auth: false }),
};
