import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export const ROTA_MANAGER_ROLES: readonly string[] = Object.freeze([
  'hospital_admin',
  'clinic_admin',
  'care_home_admin',
  'pharmacy_admin',
  'lab_admin',
  'rad_admin',
  'hr_admin',
  'admin',
  'super_admin',
]);

export const staffShiftsApi = {
  mine: (query?: Query) => apiClient.get('/staff-shifts', query),
  roster: (query?: Query) => apiClient.get('/staff-shifts/roster', query),
  swaps: (query?: Query) => apiClient.get('/staff-shifts/swaps', query),
  requestSwap: (shiftId: Id, body: object) => apiClient.post(path`/staff-shifts/${shiftId}/swap-request`, body),
  resolveSwap: (swapId: Id, action: string) => apiClient.patch(path`/staff-shifts/swap/${swapId}`, { action }),
};

interface Range {
  from?: string;
  to?: string;
}

interface RotaFilters {
  facilityId?: Id;
  status?: string;
  mine?: boolean;
}

export interface LeaveRequest {
  leaveType: string;
  startDate: string;
  endDate: string;
  reason: string;
}

const rotaQuery = ({ facilityId, status, mine }: RotaFilters) => ({ facilityId, status, mine: mine || undefined });

/** The rota of a facility: shifts, leave, and who covers for whom. */
export const enterpriseSchedulingApi = {
  listSchedules: (query?: Query) => apiClient.get('/enterprise-scheduling/schedules', query),

  listShifts: ({ facilityId, from, to, staffId, mine }: Range & Omit<RotaFilters, 'status'> & { staffId?: Id } = {}) =>
    apiClient.get('/enterprise-scheduling/shifts', { facilityId, from, to, staffId, mine: mine || undefined }),
  myShifts: ({ from, to }: Range = {}) => apiClient.get('/enterprise-scheduling/shifts', { from, to, mine: true }),
  createShift: (shift: object) => apiClient.post('/enterprise-scheduling/shifts', shift),
  updateShift: (shiftId: Id, changes: object) =>
    apiClient.patch(path`/enterprise-scheduling/shifts/${shiftId}`, changes),

  listLeave: (filters: RotaFilters = {}) => apiClient.get('/enterprise-scheduling/leave', rotaQuery(filters)),
  requestLeave: (leave: LeaveRequest) => apiClient.post('/enterprise-scheduling/leave', leave),
  approveLeave: (leaveId: Id) => apiClient.patch(path`/enterprise-scheduling/leave/${leaveId}/approve`, {}),
  denyLeave: (leaveId: Id) => apiClient.patch(path`/enterprise-scheduling/leave/${leaveId}/deny`, {}),
  cancelLeave: (leaveId: Id) => apiClient.patch(path`/enterprise-scheduling/leave/${leaveId}/cancel`, {}),

  listSubstitutions: (filters: RotaFilters = {}) =>
    apiClient.get('/enterprise-scheduling/substitutions', rotaQuery(filters)),
  requestSubstitution: (shiftId: Id, body: { reason?: string } = {}) =>
    apiClient.post(path`/enterprise-scheduling/shifts/${shiftId}/substitute`, body),
  approveSubstitution: (id: Id, body: { toStaffUserId?: Id } = {}) =>
    apiClient.patch(path`/enterprise-scheduling/substitutions/${id}/approve`, body),
  denySubstitution: (id: Id) => apiClient.patch(path`/enterprise-scheduling/substitutions/${id}/deny`, {}),
  cancelSubstitution: (id: Id) => apiClient.patch(path`/enterprise-scheduling/substitutions/${id}/cancel`, {}),

  getCoverage: (facilityId: Id, date: string) =>
    apiClient.get(path`/enterprise-scheduling/coverage/${facilityId}/${date}`),
  bookAppointment: (appointment: object) => apiClient.post('/enterprise-scheduling/appointments', appointment),
  cancelAppointment: (id: Id) => apiClient.del(path`/enterprise-scheduling/appointments/${id}`),
};
