import { apiClient, type EnvironmentMode } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Who works in the sandbox, and the way from there to live. */
export const sandboxControlApi = {
  setAccountEnvironment: (mode: EnvironmentMode) => apiClient.post('/account/environment', { mode }),
  goLiveStore: (facilityId?: string) =>
    apiClient.post('/pos/environment/go-live', { facilityId: facilityId || undefined }),
  requestSandboxAccess: (reason?: string) =>
    apiClient.post('/account/sandbox-access-request', { reason: reason || undefined }),
  toggleUserSandbox: (userId: Id, canAccessSandbox: boolean) =>
    apiClient.patch(path`/admin/users/${userId}/sandbox`, { canAccessSandbox }),
  togglePosStaffSandbox: (staffId: Id, canAccessSandbox: boolean, facilityId?: string) =>
    apiClient.patch(path`/pos/staff/${staffId}/sandbox-access`, {
      canAccessSandbox,
      facilityId: facilityId || undefined,
    }),
};
