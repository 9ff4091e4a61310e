/** Which consultation controls a person is offered. A permission widens a rule beyond its roles and never narrows it. */

type Role = string | null | undefined;

export const hasAnyPermission = (permissions: unknown, ...names: string[]): boolean =>
  Array.isArray(permissions) && names.some((name) => permissions.includes(name));

export const hasAllPermissions = (permissions: unknown, ...names: string[]): boolean =>
  Array.isArray(permissions) && names.every((name) => permissions.includes(name));

export const hasPermission = (permissions: unknown, name: string): boolean => hasAnyPermission(permissions, name);

const admits =
  (roles: readonly string[], ...permission: [string] | []) =>
  (role: Role, permissions?: unknown): boolean =>
    hasAnyPermission(permissions, ...permission) || roles.includes(role ?? '');

export const CONSULT_CLAIM_ROLES = ['doctor', 'anaesthesia_provider'] as const;

const PRESCRIBERS = ['doctor', 'midwife', 'anaesthesia_provider'];
const FACILITY_ADMINS = ['hospital_admin', 'clinic_admin'];
const PLATFORM_ADMINS = ['admin', 'super_admin'];
const NURSES = ['nurse', 'care_home_nurse'];

export const canAccessQueue = admits([...PRESCRIBERS, 'nurse', ...FACILITY_ADMINS], 'clinical.consult');
export const canClaimConsult: (role: Role) => boolean = admits(CONSULT_CLAIM_ROLES);
export const canRecordVitals = admits(
  [...PRESCRIBERS, ...NURSES, 'theatre_nurse', 'dialysis_nurse'],
  'clinical.vitals',
);
export const canPrescribe = admits(PRESCRIBERS, 'clinical.prescribe');
export const canEditDiagnosis = admits(PRESCRIBERS, 'clinical.diagnosis');
export const canAddConsultAddendum = admits(
  [...PRESCRIBERS, 'nurse', 'clinical_lead', ...PLATFORM_ADMINS],
  'clinical.diagnosis',
);
export const canManageRefills = admits(['doctor', ...FACILITY_ADMINS, ...PLATFORM_ADMINS]);
export const canAddWalkIn = admits(
  [...NURSES, 'midwife', 'receptionist', 'pharmacist', 'pharmacy_admin', 'doctor', ...FACILITY_ADMINS],
  'clinical.intake',
);
export const isSpecialist = admits(['specialist'], 'clinical.specialist');
