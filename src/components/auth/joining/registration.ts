/** What the registration form asks for, and what it takes as an answer. */
import { isPasswordValid } from '@/core/rules/password';
import { buildSiteInterest, type SiteInterestBody } from '@/core/rules/siteInterest';
import { readDay, valueOf } from '@/core/rules/typed';

import { licenceExpires, siteChoice, type SiteType } from './siteTypes';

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
  const day = valueOf(readDay(text));
  return day !== undefined && day >= new Date().toISOString().slice(0, 10);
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
