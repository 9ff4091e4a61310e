import { userIdOf, type SessionUser } from '@/core/session/sessionUser';

import { canAddWalkIn, canClaimConsult, canManageRefills, canRecordVitals, isSpecialist } from '../permissions';

const NURSES = ['nurse', 'care_home_nurse'];
const WARD_ROLES = [...NURSES, 'midwife', 'hospital_admin', 'clinic_admin', 'care_home_admin'];

export const FACILITY_QUEUE_ROLES = [
  ...WARD_ROLES,
  'receptionist',
  'pharmacy_admin',
  'lab_admin',
  'rad_admin',
  'pharmacist',
  'lab_technician',
  'rad_technician',
  'caregiver',
  'medicine_store_attendant',
];

export const QUEUE_CONTROL_ROLES = [...WARD_ROLES, 'doctor', 'admin', 'super_admin', 'cs_admin'];

export type QueueViewer = ReturnType<typeof queueViewerOf>;

/** What the queue shows and offers to the person who is signed in. */
export function queueViewerOf(user: SessionUser | null) {
  const role = user?.role ?? '';
  const permissions = user?.permissions;
  return {
    id: userIdOf(user),
    isDoctor: role === 'doctor',
    isNurse: NURSES.includes(role),
    isReceptionist: role === 'receptionist',
    isSpecialist: isSpecialist(role, permissions),
    /** Everybody else reads their own consultations. */
    readsFacility: FACILITY_QUEUE_ROLES.includes(role) || (role === 'doctor' && !!user?.facilityId),
    mayClaim: canClaimConsult(role),
    mayControl: QUEUE_CONTROL_ROLES.includes(role),
    mayAddWalkIn: canAddWalkIn(role, permissions),
    mayRecordVitals: canRecordVitals(role, permissions),
    mayManageRefills: canManageRefills(role, permissions),
  };
}
