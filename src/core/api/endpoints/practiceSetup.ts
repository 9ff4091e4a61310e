import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { signedOut } from '@/core/api/signedOut';
import { practiceApi } from './practice';

export const PRACTICE_BILLING_TIMINGS = ['before_booking', 'during_consultation', 'after_consultation'] as const;
export type PracticeBillingTiming = (typeof PRACTICE_BILLING_TIMINGS)[number];

export interface PracticeFee {
  mode: string;
  label: string;
  /** In naira. */
  price: number;
  active: boolean;
  serviceCode?: string;
  currency?: string;
}

export interface PracticeDraft {
  name: string;
  specialty: string | null;
  /** The practice's own part of its public link. */
  slug?: string;
  feeSchedule?: PracticeFee[];
}

export interface PracticeCredential {
  registrationNumber: string;
  expiresAt: string;
  documentName?: string;
  documentUrl?: string;
}

export interface PracticeSettingsChange {
  operatingHours?: Record<string, { enabled: boolean; start: string; end: string }>;
  /** In minutes. */
  appointmentDuration?: number;
  billingTiming?: PracticeBillingTiming;
  feeSchedule?: PracticeFee[];
}

/** Before a doctor has an account. */
export const practiceSignupApi = {
  availability: () => apiClient.get('/practice/availability', undefined, signedOut),
  signup: (application: object) => apiClient.post('/auth/practice-signup', application, signedOut),
  resendVerification: (email: string) =>
    apiClient.post('/auth/practice-signup/resend-verification', { email }, signedOut),
  verifyEmailByToken: (token: string) => apiClient.get('/auth/verify-email', { token }, signedOut),
};

/** The signed-in doctor's application, step by step. */
export const practiceOnboardingApi = {
  me: practiceApi.me,
  slugAvailable: (slug: string) => apiClient.get('/practice/slug-available', { slug }),
  saveDraft: (draft: PracticeDraft) => apiClient.post('/practice/onboarding', draft, { isHarmless: true }),
  saveCredential: (credential: PracticeCredential) =>
    apiClient.post('/practice/onboarding/credential', credential, { isHarmless: true }),
  uploadCredentialDocument: (document: { fileName: string; dataUrl: string }) =>
    apiClient.post('/practice/onboarding/credential/upload', document),
  verifyEmail: (body: { code: string }) => apiClient.post('/practice/onboarding/verify-email', body),
  savePayout: (payout: { bankCode: string; accountNumber: string }) =>
    apiClient.post('/practice/onboarding/payout', payout, { isHarmless: true }),
  agreement: () => apiClient.get('/practice/agreement'),
  signAgreement: (signature: { version: string; accepted: true; fullName: string }) =>
    apiClient.post('/practice/agreement/sign', signature),
  submit: () => apiClient.post('/practice/onboarding/submit', {}),
};

export const practiceSettingsApi = {
  get: (practiceId: Id) => apiClient.get(path`/practice/${practiceId}/settings`),
  saveFeeSchedule: (practiceId: Id, feeSchedule: PracticeFee[]) =>
    apiClient.put(path`/practice/${practiceId}/fee-schedule`, { feeSchedule }),
  updateSettings: (practiceId: Id, change: PracticeSettingsChange) =>
    apiClient.put(path`/practice/${practiceId}/settings`, change),
};
