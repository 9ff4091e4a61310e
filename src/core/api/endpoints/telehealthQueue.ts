import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

const getCoverageStatus = (facilityId?: Id) =>
  apiClient.get('/telehealth-queue/coverage-status', { facilityId: facilityId || undefined });

/** The telehealth waiting queue. */
export const queueApi = {
  join: (entry: object) => apiClient.post('/telehealth-queue/join', entry),
  leave: () => apiClient.del('/telehealth-queue/leave'),
  myStatus: (dependentId?: Id) => apiClient.get('/telehealth-queue/my-status', { dependentId }),
  slaDashboard: (facilityId?: Id) => apiClient.get('/telehealth-queue/sla-dashboard', { facilityId }),
  queue: (status?: string) => apiClient.get('/telehealth-queue/queue', { status }),
  getCoverageStatus,
  coverageStatus: getCoverageStatus,
  notifyOnDuty: (request: { message?: string } = {}) => apiClient.post('/telehealth-queue/notify-on-duty', request),
  reconnect: (queueId?: Id) =>
    apiClient.post(queueId ? path`/telehealth-queue/${queueId}/reconnect` : '/telehealth-queue/reconnect'),
};

export const telehealthQueueApi = queueApi;
