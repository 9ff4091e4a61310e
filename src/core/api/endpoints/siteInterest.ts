import { apiClient } from '@/core/api/client';
import { signedOut } from '@/core/api/signedOut';
import type { SiteInterestBody } from '@/core/rules/siteInterest';

/** A workspace for a facility, with its administrator. */
export interface FacilityOnboarding {
  adminName: string;
  adminEmail: string;
  adminPhone: string;
  password: string;
  facilityName?: string;
  facilityType?: string;
  invitationToken?: string;
  licenseNumber?: string;
  description?: string;
  ppmvLicenceCategory?: string;
  ppmvLicenceNumber?: string;
  ppmvLicenceExpiry?: string;
  radiologyKyb?: {
    centerScale?: string;
    modalities: readonly string[];
    equipmentCount: number;
    rrbnFacilityReg?: string;
    nnraLicenseNumber?: string;
    radiologistSignoffPolicy?: string;
  };
  address: { city?: string; state?: string; country: string };
  quenmaraCentralCover: boolean;
  consentAccepted: boolean;
}

/** A doctor's own practice, with the account of the doctor. */
export interface PracticeApplication extends Omit<SiteInterestBody, 'siteType'> {
  password: string;
}

/** How a site, or a doctor with a practice, comes onto the platform without an account. */
export const siteInterestApi = {
  submit: (interest: SiteInterestBody) => apiClient.post('/site-interest', interest, signedOut),
  selfOnboardFacility: (onboarding: FacilityOnboarding) =>
    apiClient.post('/facility-enrollment/self-onboard', onboarding, signedOut),
  applyFacility: (application: object) => apiClient.post('/facility-enrollment/apply', application, signedOut),
  applyPractice: (application: PracticeApplication) =>
    apiClient.post('/site-interest/practice-apply', application, signedOut),
};

export const facilityEnrollmentApi = {
  validateToken: (token: string) => apiClient.get('/facility-enrollment/validate-token', { token }, signedOut),
  selfOnboard: siteInterestApi.selfOnboardFacility,
  apply: siteInterestApi.applyFacility,
};
