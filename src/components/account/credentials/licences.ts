/** Professional licences: what kinds there are, who issues them, and which need their holder's attention. */
import { calendarDaysUntil } from '@/core/rules/days';
import { isAmong } from '@/core/rules/roles';
import { isDayText, readDay, UNREADABLE } from '@/core/rules/typed';
import { capitalised, dots, inWords, labelOf, plural, titleCase } from '@/core/rules/words';
import type { ProfessionalCredential } from '@/core/session/practitioner';

export type LicenceType = 'medical' | 'nursing' | 'midwifery' | 'pharmacy' | 'lab_science' | 'radiography';

export const LICENCE_TYPE_OPTIONS: readonly { value: LicenceType; label: string }[] = [
  { value: 'medical', label: 'Medical' },
  { value: 'nursing', label: 'Nursing' },
  { value: 'midwifery', label: 'Midwifery' },
  { value: 'pharmacy', label: 'Pharmacy' },
  { value: 'lab_science', label: 'Laboratory science' },
  { value: 'radiography', label: 'Radiography' },
];

export const LICENCE_AUTHORITY_OPTIONS = [
  { value: 'MDCN', label: 'MDCN — Medical & Dental Council' },
  { value: 'NMCN', label: 'NMCN — Nursing & Midwifery Council' },
  { value: 'PCN', label: 'PCN — Pharmacy Council' },
  { value: 'MLSCN', label: 'MLSCN — Medical Lab Science Council' },
  { value: 'RRBN', label: 'RRBN — Radiographers Board' },
  { value: 'foreign', label: 'Foreign / other regulator' },
] as const;

export type LicenceAuthority = (typeof LICENCE_AUTHORITY_OPTIONS)[number]['value'];

/** Who usually issues it. */
export const AUTHORITY_BY_LICENCE_TYPE: Record<LicenceType, LicenceAuthority> = {
  medical: 'MDCN',
  nursing: 'NMCN',
  midwifery: 'NMCN',
  pharmacy: 'PCN',
  lab_science: 'MLSCN',
  radiography: 'RRBN',
};

const ROLES: [type: LicenceType, roles: string][] = [
  ['nursing', 'nurse care_home_nurse theatre_nurse dialysis_nurse'],
  ['midwifery', 'midwife'],
  ['pharmacy', 'pharmacist pharmacy_admin'],
  ['lab_science', 'lab_technician lab_admin blood_bank_scientist'],
  ['radiography', 'rad_technician rad_admin'],
];

/** The licence that a role works under. */
export const credentialTypeForRole = (role: string | null | undefined): LicenceType =>
  ROLES.find(([, roles]) => isAmong(role, roles))?.[0] ?? 'medical';

/** The typed day as the server takes it, or what is wrong with it. */
export function parseExpiry(typed: string): { expiresAt: string } | { error: string } {
  const day = typed.trim();
  if (!isDayText(day)) return { error: 'Use the format YYYY-MM-DD, e.g. 2027-06-30' };
  const expiresAt = `${day}T00:00:00.000Z`;
  if (readDay(day) === UNREADABLE) return { error: 'That is not a real date' };
  return Date.parse(expiresAt) > Date.now() ? { expiresAt } : { error: 'The expiry date must be in the future' };
}

const LICENCE_LABELS = {
  medical_lab_scientist: 'Medical Laboratory Scientist (MLSCN)',
  lab_science: 'Medical Laboratory Science (MLSCN)',
  medical: 'Medical Practice Licence (MDCN)',
  nursing: 'Nursing & Midwifery Licence (NMCN)',
  pharmacy: 'Pharmacy Practice Licence (PCN)',
  radiography: 'Radiography Practice Licence (RRBN)',
};

export function licenceLabel(type: string): string {
  const known = type.trim().toLowerCase();
  return labelOf(LICENCE_LABELS, known, titleCase(known)) || 'Professional Licence';
}

/** Who issued it, and under which number. */
export const registryLine = ({ authority, registrationNumber }: ProfessionalCredential, unnamed = 'Registry'): string =>
  dots(capitalised(authority || unnamed), registrationNumber);

/** So long before its end a licence can be renewed, and its holder is reminded of it. */
const NOTICE_DAYS = 90;
const LOST = ['expired', 'revoked', 'rejected'];
/** Its holder can send these again, with what is missing. */
const WANTING = { additional_info_required: 'needs additional information', unverifiable: 'could not be verified' };

const daysLeft = ({ expiresAt }: ProfessionalCredential) => calendarDaysUntil(expiresAt);

export function expiryLine(licence: ProfessionalCredential): string | undefined {
  const days = daysLeft(licence);
  if (days === null) return undefined;
  return days < 0 ? `Expired ${plural(-days, 'day')} ago` : `Expires in ${plural(days, 'day')}`;
}

export function canRenew(licence: ProfessionalCredential): boolean {
  const days = daysLeft(licence);
  return (
    [...LOST, ...Object.keys(WANTING)].includes(licence.verificationStatus ?? '') ||
    (days !== null && days <= NOTICE_DAYS)
  );
}

/** What the holder should know of a licence that isn't simply in order. */
export function attentionTo(licence: ProfessionalCredential): string | undefined {
  const { type, verificationStatus: status = '' } = licence;
  const days = daysLeft(licence);
  const name = capitalised(inWords(type));
  if ([...LOST, 'suspended'].includes(status)) return `${name} credential is ${status}`;
  const wanting = labelOf(WANTING, status, undefined);
  if (wanting) return `${name} credential ${wanting}`;
  if (status !== 'verified') return `${name} credential is awaiting verification`;
  if (days === null || days > NOTICE_DAYS) return undefined;
  return days < 0 ? `${name} credential has expired` : `${name} credential expires in ${plural(days, 'day')}`;
}
