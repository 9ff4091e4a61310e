import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { accountApi } from './account';

/** Who works in the sandbox, and the way from there to live. */
export const sandboxControlApi = {
  setAccountEnvironment: accountApi.setEnvironment,
  goLiveStore: (facilityId?: string) =>
    apiClient.post('/pos/environment/go-live', { facilityId: facilityId || undefined }, { isHarmless: true }),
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
