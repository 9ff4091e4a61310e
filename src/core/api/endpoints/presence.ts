import { apiClient, type Query } from '@/core/api/client';

const getOverview = (query?: Query) => apiClient.get('/presence/overview', query);
const getDashboardSummary = (query?: Query) => apiClient.get('/presence/dashboard-summary', query);

export interface PresenceBeat {
  status: 'available';
  facilityId: string | null;
  userName?: string;
}

/** Which staff are available. */
export const presenceApi = {
  getOverview,
  overview: getOverview,
  getDashboardSummary,
  dashboardSummary: getDashboardSummary,
  /** Each is a new sign of life, also after one that got no answer. */
  heartbeat: (beat: Partial<PresenceBeat> = {}) => apiClient.post('/presence/heartbeat', beat, { isHarmless: true }),
  setOnline: (status: object = {}) => apiClient.post('/presence/online', status),
  setOffline: () => apiClient.post('/presence/offline', {}),
};
