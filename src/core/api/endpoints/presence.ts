import { apiClient, type Query } from '@/core/api/client';

const getOverview = (query?: Query) => apiClient.get('/presence/overview', query);
const getDashboardSummary = (query?: Query) => apiClient.get('/presence/dashboard-summary', query);

/** Which staff are available. */
export const presenceApi = {
  getOverview,
  overview: getOverview,
  getDashboardSummary,
  dashboardSummary: getDashboardSummary,
  heartbeat: (beat: object = {}) => apiClient.post('/presence/heartbeat', beat),
  setOnline: (status: object = {}) => apiClient.post('/presence/online', status),
  setOffline: () => apiClient.post('/presence/offline', {}),
};
