import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import type { CreditPolicyBody } from './facilityAdmin';

/** What a facility bills for, and how. */
export const facilityBillingApi = {
  getServices: (facilityId: Id) => apiClient.get('/facility-billing/services', { facilityId }),
  updateSettings: (facilityId: Id, settings: object) =>
    apiClient.put('/facility-billing/settings', { facilityId, ...settings }),
  getConfig: (facilityId: Id) => apiClient.get(path`/facility-billing/${facilityId}/config`),
  updateConfig: (facilityId: Id, config: CreditPolicyBody) =>
    apiClient.put(path`/facility-billing/${facilityId}/config`, config),
};
