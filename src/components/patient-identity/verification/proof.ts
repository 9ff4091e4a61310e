/** How somebody proves that an account is theirs: the same rules at the counter and on the care station. */
import type { LookupVerificationBody } from '@/core/api/endpoints/intakeRoutes';
import { requiresNoPhoneFallbackFaceMatch, type LookupMethod } from '@/core/rules/identity/verification';
import { compact } from '@/ui/sending/useFields';

import type { PatientLookupChallenge } from './lookup';

export const FALLBACK = 'staff_no_phone_fallback';
const OWN_METHODS = ['sms_otp', 'in_app_code', 'in_app_qr'] as const;

export type SecondaryMethod = 'dob_and_mrn' | 'physical_id' | 'caregiver_otp';

/** All that is entered for one challenge. None of it may be there for the next. */
export interface Proof {
  method: string;
  /** From the SMS or from the patient's app. */
  code: string;
  qrToken: string;
  reason: string;
  secondaryMethod: SecondaryMethod;
  dob: string;
  mrn: string;
  idType: string;
  idLast4: string;
  caregiverOtpCode: string;
  faceMatchConfirmed: boolean;
}

export const emptyProof = (method: string, reason: string): Proof => ({
  method,
  code: '',
  qrToken: '',
  reason,
  secondaryMethod: 'dob_and_mrn',
  dob: '',
  mrn: '',
  idType: 'nin',
  idLast4: '',
  caregiverOtpCode: '',
  faceMatchConfirmed: false,
});

/** Never none. A patient alone at a kiosk can't attest their own face. */
export function offeredMethods(challenge: PatientLookupChallenge, isKiosk = false): [LookupMethod, ...LookupMethod[]] {
  const { availableMethods, staffFallbackAllowed } = challenge;
  const isListed = (method: string) => !availableMethods.length || availableMethods.includes(method);
  const mayFallBack = !isKiosk && staffFallbackAllowed !== false;
  const offered: LookupMethod[] = OWN_METHODS.filter(isListed);
  if (mayFallBack && (staffFallbackAllowed || isListed(FALLBACK))) offered.push(FALLBACK);
  const [first = mayFallBack ? FALLBACK : 'in_app_code', ...others] = offered;
  return [first, ...others];
}

/** The chosen method where it is offered, else the first that is. */
export function shownMethod(challenge: PatientLookupChallenge, { method }: Proof, isKiosk = false): LookupMethod {
  const offered = offeredMethods(challenge, isKiosk);
  return offered.find((one) => one === method) ?? offered[0];
}

/** The server's first choice, of those that may be used here. */
export const firstListedMethod = (
  { availableMethods, staffFallbackAllowed }: PatientLookupChallenge,
  isKiosk = false,
) =>
  availableMethods.find((method) => method !== FALLBACK || (!isKiosk && staffFallbackAllowed !== false)) ?? 'sms_otp';

export const lacksFaceMatch = ({ hasFacePhoto }: PatientLookupChallenge, proof: Proof): boolean =>
  !proof.faceMatchConfirmed && requiresNoPhoneFallbackFaceMatch(hasFacePhoto, proof.secondaryMethod);

export function fallbackComplete(challenge: PatientLookupChallenge, proof: Proof): boolean {
  const { reason, dob, mrn, idType, idLast4 = '', caregiverOtpCode = '' } = compact<Proof>(proof);
  const hasEvidence = {
    dob_and_mrn: dob && mrn,
    physical_id: idType && idLast4.length >= 4,
    caregiver_otp: /^\d{6}$/.test(caregiverOtpCode),
  }[proof.secondaryMethod];
  return !lacksFaceMatch(challenge, proof) && Boolean(reason && hasEvidence);
}

/** Only what belongs to the method is sent. */
export function verificationOf(challengeId: string, method: LookupMethod, proof: Proof): LookupVerificationBody {
  const named = { challengeId, method };
  if (method === 'sms_otp') return { ...named, otpCode: proof.code.trim() };
  if (method === 'in_app_code') return { ...named, inAppCode: proof.code.trim() };
  if (method === 'in_app_qr') return { ...named, qrToken: proof.qrToken.trim() };

  const { reason, faceMatchConfirmed, secondaryMethod, dob, mrn, idType, idLast4, caregiverOtpCode } = proof;
  const evidence = {
    dob_and_mrn: compact({ dob, mrn }),
    physical_id: { idType, ...compact({ idLast4 }) },
    caregiver_otp: compact({ caregiverOtpCode }),
  };
  return {
    ...named,
    ...(secondaryMethod === 'caregiver_otp' && evidence.caregiver_otp),
    fallbackEvidence: { reason: reason.trim(), faceMatchConfirmed, secondaryMethod, ...evidence[secondaryMethod] },
  };
}
