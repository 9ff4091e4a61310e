import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export interface StaffInvitation {
  email: string;
  firstName: string;
  lastName: string;
  phone?: string;
  role?: string;
}

/** The running of one facility: its staff and what each may do, and who else may decide. */
export const facilityAdminApi = {
  staff: (facilityId: Id) => apiClient.get(path`/admin/facilities/${facilityId}/staff`),
  inviteStaff: (facilityId: Id, invitation: StaffInvitation) =>
    apiClient.post(path`/admin/facilities/${facilityId}/staff/invite`, invitation),
  permissionModules: (facilityId: Id) => apiClient.get(path`/admin/facilities/${facilityId}/permission-modules`),
  staffPermissions: (facilityId: Id, userId: Id) =>
    apiClient.get(path`/admin/facilities/${facilityId}/staff/${userId}/permissions`),
  updateStaffPermissions: (facilityId: Id, userId: Id, permissions: string[]) =>
    apiClient.put(path`/admin/facilities/${facilityId}/staff/${userId}/permissions`, { permissions }),

  delegateAdmin: (body: { userId: Id; facilityId: Id }) => apiClient.post('/admin/delegate', body),
  listDelegations: (query?: Query) => apiClient.get('/admin/delegations', query),
  myDelegation: () => apiClient.get('/admin/me/delegation'),
  revokeDelegation: (delegationId: Id, reason?: string) =>
    apiClient.post(path`/admin/delegations/${delegationId}/revoke`, { reason: reason || undefined }),
  pendingApprovals: (query?: Query) => apiClient.get('/admin/pending-approvals', query),
  approveAction: (actionId: Id, note?: string) =>
    apiClient.post(path`/admin/approve/${actionId}`, { note: note || undefined }),
  denyAction: (actionId: Id, note?: string) =>
    apiClient.post(path`/admin/deny/${actionId}`, { note: note || undefined }),

  recordVaccination: (vaccination: object) => apiClient.post('/admin/clinical/vaccinations', vaccination),
  slaDashboard: (facilityId: Id) => apiClient.get('/telehealth-queue/sla-dashboard', { facilityId }),
  broadcast: (message: { title: string; body: string; targetFacilityId: Id }) =>
    apiClient.post('/admin/broadcast', message),
};

export interface CreditPolicyBody {
  creditEnabled: boolean;
  payLaterAllowed: boolean;
  defaultCreditLimitKobo: number;
  creditReportReleaseMode: string;
  payLaterFee: { mode: string; value: number; allowPerInvoiceWaiver: boolean; label: string };
  upfrontDiscount: { mode: string; value: number; label: string };
}

interface FacilityProfileBody extends CreditPolicyBody {
  deliveryEnabled: boolean;
  supportHandlingMode: string;
  radiologyModalities: string[];
  radiologySlaTargets: { routineHours: number; urgentHours: number; statMinutes: number };
}

/** The facility's settings record. Callers send the group of settings that changed. */
export const facilityProfileApi = {
  get: (facilityId: Id) => apiClient.get(path`/facilities/${facilityId}/profile`),
  update: (facilityId: Id, settings: Partial<FacilityProfileBody>) =>
    apiClient.put(path`/facilities/${facilityId}/profile`, settings),
};

export const facilityAgreementsApi = {
  texts: () => apiClient.get('/facility-agreements/texts'),
  status: (facilityId: Id) => apiClient.get(path`/facility-agreements/${facilityId}`),
  accept: (facilityId: Id, type: string) => apiClient.post(path`/facility-agreements/${facilityId}/accept`, { type }),
};
