import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Remote patient monitoring. */
export const rpmApi = {
  programs: () => apiClient.get('/rpm/programs'),
  program: (programId: Id) => apiClient.get(path`/rpm/programs/${programId}`),
  enrollments: () => apiClient.get('/rpm/enrollments'),
  enrollment: (enrollmentId: Id) => apiClient.get(path`/rpm/enrollments/${enrollmentId}`),
  createEnrollment: (enrollment: object) => apiClient.post('/rpm/enrollments', enrollment),
  readings: (enrollmentId: Id) => apiClient.get(path`/rpm/enrollments/${enrollmentId}/readings`),
  addReading: (enrollmentId: Id, reading: object) =>
    apiClient.post(path`/rpm/enrollments/${enrollmentId}/readings`, reading),
  trends: (enrollmentId: Id) => apiClient.get(path`/rpm/enrollments/${enrollmentId}/trends`),
  alerts: () => apiClient.get('/rpm/alerts'),
  alert: (alertId: Id) => apiClient.get(path`/rpm/alerts/${alertId}`),
  acknowledgeAlert: (alertId: Id) => apiClient.patch(path`/rpm/alerts/${alertId}/acknowledge`),
  resolveAlert: (alertId: Id) => apiClient.patch(path`/rpm/alerts/${alertId}/resolve`),
};
