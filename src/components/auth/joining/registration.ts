/** What the registration form offers, asks for and sends. */
import type { TesterRegistration } from '@/core/api/endpoints/invitations';
import { isPasswordValid } from '@/core/rules/password';
import { buildSiteInterest, type SiteInterestBody } from '@/core/rules/siteInterest';
import { compact } from '@/ui/useFields';

export type SiteType =
  | 'private_practice'
  | 'clinic'
  | 'maternity_home'
  | 'hospital'
  | 'pharmacy'
  | 'ppmv'
  | 'laboratory'
  | 'radiology_center'
  | 'care_home';

interface SiteChoice {
  value: SiteType;
  label: string;
  eyebrow: string;
  title: string;
  subtitle: string;
}

const PRACTICE: SiteChoice = {
  value: 'private_practice',
  label: 'Private Practice',
  eyebrow: 'Private practice',
  title: 'Set up your practice',
  subtitle: 'Create your doctor account and complete your MDCN setup inside Quenmara Pro.',
};

export const SITE_TYPES: readonly SiteChoice[] = [
  PRACTICE,
  {
    value: 'clinic',
    label: 'Small Clinic',
    eyebrow: 'Small clinic',
    title: 'Register your clinic',
    subtitle: 'Apply to onboard your outpatient or multi-service clinic onto Quenmara.',
  },
  {
    value: 'maternity_home',
    label: 'Maternity Home',
    eyebrow: 'Maternity home',
    title: 'Register your maternity home',
    subtitle: 'Onboard your maternity & antenatal clinic with 24/7 Quenmara remote physician backup.',
  },
  {
    value: 'hospital',
    label: 'Hospital',
    eyebrow: 'Hospital',
    title: 'Register your hospital',
    subtitle: 'Onboard your inpatient wards, outpatient clinics, diagnostics, and pharmacy.',
  },
  {
    value: 'pharmacy',
    label: 'Pharmacy',
    eyebrow: 'Community Pharmacy',
    title: 'Register your pharmacy',
    subtitle: 'Onboard your PCN-licensed pharmacy onto Quenmara Pro and Quenmara Counter.',
  },
  {
    value: 'ppmv',
    label: 'PPMV Store',
    eyebrow: 'Patent Medicine Store',
    title: 'Register your PPMV store',
    subtitle: 'Onboard your store with PCN / State registration and Central Pharmacist Rx cover.',
  },
  {
    value: 'laboratory',
    label: 'Laboratory',
    eyebrow: 'Diagnostic Lab',
    title: 'Register your laboratory',
    subtitle: 'Receive digital diagnostic orders and return verified MLSCN lab reports.',
  },
  {
    value: 'radiology_center',
    label: 'Imaging Centre',
    eyebrow: 'Radiology & Imaging',
    title: 'Register your imaging centre',
    subtitle: 'Accept structured radiology requisitions and sync reports back to clinicians.',
  },
  {
    value: 'care_home',
    label: 'Care Home',
    eyebrow: 'Elderly & Care Home',
    title: 'Register your care home',
    subtitle: 'Manage resident care plans, daily vitals, and 24/7 physician escalation.',
  },
];

export const siteChoice = (type: string): SiteChoice => SITE_TYPES.find(({ value }) => value === type) ?? PRACTICE;

/** The type that a link asks for, which other parts of the platform name in their own way. */
export function siteTypeOf(track: unknown): SiteType {
  const name = typeof track === 'string' ? track.trim().toLowerCase() : '';
  return siteChoice(['medicine_store', 'patent_medicine'].includes(name) ? 'ppmv' : name).value;
}

export const LICENCE_CATEGORIES = [
  { value: 'standard', label: 'PCN Standard', expires: true },
  { value: 'tier_1', label: 'PCN Tier 1', expires: true },
  { value: 'tier_2', label: 'PCN Tier 2', expires: true },
  { value: 'tier_3', label: 'PCN Tier 3', expires: true },
  { value: 'state_registration', label: 'State Registration', expires: false },
  { value: 'annual_state_registration', label: 'Annual State Reg.', expires: false },
  { value: 'business_registration', label: 'Business Reg.', expires: false },
];

export const licenceExpires = (category: string): boolean =>
  LICENCE_CATEGORIES.some(({ value, expires }) => value === category && expires);

export const CENTRE_SCALES = [
  { value: 'small_scan_center', label: 'Scan / Ultrasound Centre' },
  { value: 'multi_modality_center', label: 'Multi-Modality (CT / MRI / X-Ray)' },
];

export const MODALITIES = [
  { value: 'ultrasound', label: 'Ultrasound' },
  { value: 'xray', label: 'Digital X-Ray' },
  { value: 'ct', label: 'CT Scan' },
  { value: 'mri', label: 'MRI' },
  { value: 'mammography', label: 'Mammography' },
  { value: 'echo', label: 'Echo' },
  { value: 'fluoroscopy', label: 'Fluoroscopy' },
];

export const SIGN_OFF_MODELS = [
  { value: 'designated_radiologist_required', label: 'In-House Radiologist' },
  { value: 'visiting_radiologist', label: 'Visiting Radiologist' },
  { value: 'teleradiology_partner', label: 'Quenmara Network / Teleradiology' },
];

export const BLANK = {
  contactName: '',
  siteName: '',
  email: '',
  phone: '',
  password: '',
  registrationNumber: '',
  ppmvLicenceCategory: 'standard',
  ppmvLicenceNumber: '',
  ppmvLicenceExpiry: '',
  centerScale: 'small_scan_center',
  radiologistSignoffPolicy: 'designated_radiologist_required',
  rrbnFacilityReg: '',
  nnraLicenseNumber: '',
  state: '',
  city: '',
  notes: '',
};

export type FieldName = keyof typeof BLANK;
export type Typed = Record<FieldName, string>;
export type FieldErrors = Partial<Record<FieldName, string>>;

export interface Registration {
  type: SiteType;
  typed: Typed;
  modalities: readonly string[];
  /** From the link of a facility that was asked to enrol. */
  enrollmentToken?: string;
  /** From the invitation to a workspace that exists. */
  inviteToken?: string;
}

/** "YYYY-MM-DD" as a day that the calendar has, today or later. */
export function isValidFutureIsoDate(text: string): boolean {
  const day = text.trim();
  const midnight = new Date(`${day}T00:00:00Z`);
  if (!/^\d{4}-\d\d-\d\d$/.test(day) || Number.isNaN(midnight.getTime())) return false;
  return midnight.toISOString().startsWith(day) && day >= new Date().toISOString().slice(0, 10);
}

/** What is wrong with the form, all at once, and otherwise the applicant as the platform knows one. */
export function checkRegistration({ type, typed, inviteToken }: Registration): {
  errors: FieldErrors;
  applicant?: SiteInterestBody;
} {
  const interest = buildSiteInterest({ siteType: type, ...typed, source: 'pro_app' });
  const errors: FieldErrors = {
    ...(!interest.ok && interest.errors),
    ...(!isPasswordValid(typed.password) && {
      password: 'Use 10–128 characters with an uppercase letter, number and symbol',
    }),
    ...(!inviteToken && checkSite(type, typed)),
  };
  return { errors, applicant: interest.ok && !Object.keys(errors).length ? interest.body : undefined };
}

function checkSite(type: SiteType, typed: Typed): FieldErrors {
  const errors: FieldErrors = {};
  if (type !== 'private_practice' && !typed.siteName.trim()) {
    errors.siteName = `Enter your ${siteChoice(type).label.toLowerCase()} name`;
  }
  if (type !== 'ppmv') return errors;
  if (!typed.ppmvLicenceNumber.trim() && !typed.registrationNumber.trim()) {
    errors.ppmvLicenceNumber = 'Enter your PCN or State registration number';
  }
  const expiry = typed.ppmvLicenceExpiry.trim();
  if (!expiry && licenceExpires(typed.ppmvLicenceCategory)) {
    errors.ppmvLicenceExpiry = 'Enter PCN licence expiry date (YYYY-MM-DD)';
  } else if (expiry && !isValidFutureIsoDate(expiry)) {
    errors.ppmvLicenceExpiry = 'Enter a valid future expiry date (YYYY-MM-DD)';
  }
  return errors;
}

/** The account of somebody who was invited. */
export function invitedBody(
  token: string,
  { type, typed }: Registration,
  { contactName, email, phone }: SiteInterestBody,
): TesterRegistration {
  const [firstName = '', ...others] = contactName.split(/\s+/);
  return {
    token,
    email,
    password: typed.password,
    firstName,
    lastName: others.join(' ') || 'User',
    phone,
    ...compact({
      facilityName: typed.siteName,
      facilityType: type === 'private_practice' ? undefined : type,
      facilityCity: typed.city,
      facilityState: typed.state,
      licenseNumber: typed.registrationNumber,
    }),
  };
}

/** A doctor's own practice. */
export const practiceBody = (
  { typed, enrollmentToken }: Registration,
  { siteType: _, ...applicant }: SiteInterestBody,
) => ({
  ...applicant,
  password: typed.password,
  source: enrollmentToken ? 'site_onboarding_invite' : 'pro_app',
});

/** A workspace for a facility, with its administrator. */
export function facilityBody(
  { type, typed, modalities, enrollmentToken }: Registration,
  { contactName, email, phone }: SiteInterestBody,
) {
  const licenseNumber = licenceNumberOf(type, typed);
  return {
    adminName: contactName,
    adminEmail: email,
    adminPhone: phone,
    password: typed.password,
    ...compact({
      facilityName: typed.siteName,
      facilityType: type,
      invitationToken: enrollmentToken,
      licenseNumber,
      description: typed.notes,
    }),
    ...(type === 'ppmv' &&
      compact({
        ppmvLicenceCategory: typed.ppmvLicenceCategory,
        ppmvLicenceNumber: licenseNumber,
        ppmvLicenceExpiry: typed.ppmvLicenceExpiry,
      })),
    ...(type === 'radiology_center' && {
      radiologyKyb: {
        centerScale: typed.centerScale,
        modalities,
        equipmentCount: modalities.length,
        ...compact({ rrbnFacilityReg: typed.rrbnFacilityReg, nnraLicenseNumber: typed.nnraLicenseNumber }),
        radiologistSignoffPolicy: typed.radiologistSignoffPolicy,
      },
    }),
    address: { ...compact({ city: typed.city, state: typed.state }), country: 'Nigeria' },
    quenmaraCentralCover: type === 'maternity_home' || type === 'ppmv',
    consentAccepted: true,
  };
}

/** The number that the person sees on the form goes before one typed while another type was chosen. */
function licenceNumberOf(type: SiteType, typed: Typed): string | undefined {
  const { ppmvLicenceNumber, rrbnFacilityReg, registrationNumber } = typed;
  const own: Partial<Record<SiteType, string>> = { ppmv: ppmvLicenceNumber, radiology_center: rrbnFacilityReg };
  return [own[type] ?? registrationNumber, ppmvLicenceNumber, rrbnFacilityReg, registrationNumber]
    .map((number) => number.trim())
    .find(Boolean);
}
