import { apiClient } from '@/core/api/client';
import { signedOut } from '@/core/api/signedOut';
import type { SiteInterestBody } from '@/core/rules/siteInterest';

/** How a site, or a doctor with a practice, comes onto the platform without an account. */
export const siteInterestApi = {
  submit: (interest: SiteInterestBody) => apiClient.post('/site-interest', interest, signedOut),
  selfOnboardFacility: (onboarding: object) =>
    apiClient.post('/facility-enrollment/self-onboard', onboarding, signedOut),
  applyFacility: (application: object) => apiClient.post('/facility-enrollment/apply', application, signedOut),
  applyPractice: (application: object) => apiClient.post('/site-interest/practice-apply', application, signedOut),
};

export const facilityEnrollmentApi = {
  validateToken: (token: string) => apiClient.get('/facility-enrollment/validate-token', { token }, signedOut),
  selfOnboard: siteInterestApi.selfOnboardFacility,
  apply: siteInterestApi.applyFacility,
};
