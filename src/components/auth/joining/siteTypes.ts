/** The kinds of site that can register, and what each of them may choose from. */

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
