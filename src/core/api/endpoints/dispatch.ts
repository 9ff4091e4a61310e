import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

const ofFacility = (facilityId?: string) => (facilityId ? { facilityId } : undefined);

/** The dispatcher's view of deliveries and riders, of one facility or of all that the person may see. */
export const deliveryAdminApi = {
  pendingRequests: (facilityId?: string) => apiClient.get('/deliveries/pending-requests', ofFacility(facilityId)),
  assign: (id: Id, agentId: string) => apiClient.patch(path`/deliveries/${id}/assign`, { agentId }),
  live: (facilityId?: string) => apiClient.get('/deliveries/live', ofFacility(facilityId)),
  analytics: (facilityId?: string) => apiClient.get('/deliveries/analytics', ofFacility(facilityId)),
  leaderboard: (facilityId?: string) => apiClient.get('/deliveries/agents/leaderboard', ofFacility(facilityId)),
  eta: (id: Id) => apiClient.get(path`/deliveries/${id}/eta`),
};
