import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { fieldsOf, isRecord } from '@/core/base/readers';

export interface CareStationSettings {
  enabled: boolean;
  careStationEnabled: boolean;
  assistedIntakeEnabled: boolean;
  enabledRoles: string[];
  kioskExitPin?: string;
}

/** The platform as a whole: its facilities, its waiting queue, and the care stations of a facility. */
export const adminApi = {
  platformAnalytics: () => apiClient.get('/admin/analytics/platform'),
  moduleAnalytics: () => apiClient.get('/admin/analytics/modules'),
  facilities: (query?: Query) => apiClient.requestFull('/admin/facilities', { query }),
  facility: (facilityId: Id) => apiClient.get(path`/admin/facilities/${facilityId}`),
  updateFacility: (facilityId: Id, changes: { enabledModules: string[] }) =>
    apiClient.patch(path`/admin/facilities/${facilityId}`, changes),

  slaDashboard: (facilityId?: Id) =>
    apiClient.get('/telehealth-queue/sla-dashboard', { facilityId: facilityId || undefined }),
  clearQueue: ({ facilityId, scope }: { facilityId?: Id; scope?: string } = {}) =>
    apiClient.del('/telehealth-queue/clear', undefined, { query: { facilityId, scope } }),
  bulkUpdateQueue: (queueIds: Id[], status: string, reason: string) =>
    apiClient.patch('/telehealth-queue/bulk-update', { queueIds, status, reason }),

  async getCareStationConfig(facilityId: Id) {
    const answer = fieldsOf(await apiClient.get(path`/admin/facilities/${facilityId}/care-station-config`));
    return isRecord(answer.careStationConfig) ? answer.careStationConfig : answer;
  },
  updateCareStationConfig: (facilityId: Id, settings: CareStationSettings) =>
    apiClient.put(path`/admin/facilities/${facilityId}/care-station-config`, settings),
  verifyCareStationPin: (facilityId: Id, pin: string) =>
    apiClient.post(path`/admin/facilities/${facilityId}/care-station-config/verify-pin`, { pin }),
};

export const adminOpsApi = {
  /** Consultations that are stuck and wait for an operator. */
  attention: (query?: Query) => apiClient.requestFull('/admin-ops/consultations/attention', { query }),
  cancelConsult: (consultationId: Id, reason: string) =>
    apiClient.post(path`/admin-ops/consultations/${consultationId}/cancel`, { reason }),
  refundConsult: (consultationId: Id, reason: string) =>
    apiClient.post(path`/admin-ops/consultations/${consultationId}/refund`, { reason }),
  jobsStatus: () => apiClient.get('/admin-ops/jobs/status'),
};

export const adminToolsApi = {
  users: (query?: Query) => apiClient.requestFull('/admin/users', { query }),
  setUserStatus: (userId: Id, status: string, otpCode?: string) =>
    apiClient.patch(path`/admin/users/${userId}/status`, { status, otpCode: otpCode || undefined }),
  forceLogout: (userId: Id) =>
    apiClient.post(path`/admin/users/${userId}/force-logout`, undefined, { isHarmless: true }),
  resetPassword: (userId: Id) => apiClient.post(path`/admin/users/${userId}/reset-password`),
  expiringCredentials: (daysAhead: number) => apiClient.get('/admin/credentials/expiring', { daysAhead }),
  broadcast: (message: { title: string; body: string; targetRole: string }) =>
    apiClient.post('/admin/broadcast', message),
};
