import { fieldsOf, listOf, text, type Loose } from '@/core/base/readers';
import { rowsOf } from '@/core/rules/answers';
import { roleOf, type StaffRole } from '@/core/rules/roles';

/** One provider identity, which follows a person from site to site, with their appointments and licences. */
export interface PractitionerIdentity {
  globalProviderId?: string;
  status?: string;
  identityAssurance?: string;
  /** Appointments of any status; only "active" ones can be worked under. */
  roles: PractitionerRole[];
  selectedPractitionerRoleId?: string;
  credentials: ProfessionalCredential[];
}

/** One appointment ("hat") at one facility. */
export interface PractitionerRole {
  practitionerRoleId: string;
  practitionerId?: string;
  role: StaffRole | '';
  status: string;
  facilityId?: string;
  facilityName?: string;
  facilityCategory?: string;
  employmentType?: string;
  recertificationDueAt?: unknown;
  suspensionReason?: string;
  /** The codes of what the appointment permits. */
  privileges: string[];
  title?: string;
}

export interface ProfessionalCredential {
  credentialId: string;
  type: string;
  authority?: string;
  registrationNumber?: string;
  expiresAt?: unknown;
  verificationStatus?: string;
}

/** The facility of an appointment on the platform's own staff. */
export const PLATFORM_FACILITY = 'QUENMARA_PLATFORM';

/** The roles in which a person can work at a facility; without one, on the platform's own staff. */
export const rolesAt = (facilityId: string | undefined, { roles }: PractitionerIdentity): string[] =>
  roles
    .filter((hat) => hat.status === 'active' && hat.facilityId === (facilityId || PLATFORM_FACILITY))
    .map(({ role }) => role);

export function readPractitionerIdentity(answer: unknown): PractitionerIdentity {
  const record = fieldsOf(answer);
  const practitioner = fieldsOf(record.practitioner);
  const { identityAssurance } = practitioner;
  return {
    globalProviderId: text(practitioner.globalProviderId),
    status: text(practitioner.status),
    identityAssurance: typeof identityAssurance === 'number' ? String(identityAssurance) : text(identityAssurance),
    roles: rowsOf(record.roles, readRole),
    selectedPractitionerRoleId: text(record.selectedPractitionerRoleId),
    credentials: rowsOf(record.credentials, readCredential),
  };
}

const readRole = (role: Loose): PractitionerRole => ({
  practitionerRoleId: text(role.practitionerRoleId) ?? '',
  practitionerId: text(role.practitionerId),
  role: roleOf(role.role) ?? '',
  status: text(role.status) ?? '',
  facilityId: text(role.facilityId),
  facilityName: text(role.facilityName),
  facilityCategory: text(role.facilityCategory),
  employmentType: text(role.employmentType),
  recertificationDueAt: role.recertificationDueAt,
  suspensionReason: text(role.suspensionReason),
  privileges: listOf(role.privileges).flatMap((privilege) => text(fieldsOf(privilege).code) ?? []),
  title: text(role.title),
});

const readCredential = (credential: Loose): ProfessionalCredential => ({
  credentialId: text(credential.credentialId) ?? '',
  type: text(credential.type) ?? '',
  authority: text(credential.authority),
  registrationNumber: text(credential.registrationNumber),
  expiresAt: credential.expiresAt,
  verificationStatus: text(credential.verificationStatus),
});
