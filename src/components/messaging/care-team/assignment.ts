const STAFF_MANAGERS = [
  'clinic_admin',
  'hospital_admin',
  'care_home_admin',
  'pharmacy_admin',
  'lab_admin',
  'rad_admin',
];

export const CARE_TEAM_ASSIGNER_ROLES = ['nurse', 'admin', 'super_admin', ...STAFF_MANAGERS, 'cs_admin'];

export const canAssignCareTeamThread = (role = ''): boolean => CARE_TEAM_ASSIGNER_ROLES.includes(role);

export const canManageFacilityStaff = (role = ''): boolean => STAFF_MANAGERS.includes(role);

/** What to do when there is nobody to hand a thread to. */
export function emptyAssignableStaffMessage(role?: string): string {
  if (role === 'cs_admin') return 'No one else in the customer service team is active right now.';
  return canManageFacilityStaff(role)
    ? 'Add or activate a staff member in the facility console before assigning this message.'
    : 'Ask a facility administrator to add or reactivate an eligible staff member.';
}
