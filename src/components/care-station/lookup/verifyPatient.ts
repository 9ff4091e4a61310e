import { readStanding, type PatientLookupChallenge } from '@/components/patient-identity/verification/lookup';
import {
  FALLBACK,
  fallbackComplete,
  lacksFaceMatch,
  shownMethod,
  verificationOf,
  type Proof,
} from '@/components/patient-identity/verification/proof';
import { getErrorCode } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { personName } from '@/core/rules/names';
import type { LookupMethod } from '@/core/rules/identity/verification';
import { firstStr } from '@/core/rules/words';
import { haptic } from '@/ui/haptic';

import { intakeCalls } from '../station/identity';
import { mayLeave } from '../station/mayLeave';
import type { Identified } from '../station/session';
import type { Station } from '../station/station';
import { arrivalOf } from '../station/stationState';
import { ageProblem } from '../walk-ins/arrival';
import { createWalkIn, NOT_OPENED, openWalkInSessionForPatient } from './openSession';
import { whoIsIt } from './whoIsIt';

/** What keeps a proof from being sent, if anything does. */
export function proofProblem(challenge: PatientLookupChallenge, proof: Proof, method: LookupMethod): string | false {
  if (method === 'in_app_qr') return !proof.qrToken.trim() && 'Scan or enter the patient QNMP1 QR token.';
  if (method !== FALLBACK) return !proof.code.trim() && 'Enter the 6-digit verification code.';
  if (lacksFaceMatch(challenge, proof)) return 'Confirm visually that the patient matches their face photo on file.';
  return (
    !fallbackComplete(challenge, proof) &&
    'Complete the selected secondary identity evidence (DOB + MRN, Physical ID, or Caregiver OTP).'
  );
}

/** By the method on show, which is always one that this mode may use; a scanned token goes as it was read. */
export function handleVerifyLookupChallenge(station: Station, scanned?: string): void {
  const { lookup, mode } = station.get();
  if (!lookup) return;
  const isTheirTurn = station.stillTheirTurn();
  const { challenge, enquiry } = lookup;
  const arrival = arrivalOf(station.get(), enquiry);
  const proof = scanned ? { ...lookup.proof, qrToken: scanned } : lookup.proof;
  const method = scanned ? 'in_app_qr' : shownMethod(challenge, proof, mode === 'kiosk');
  const isCurrent = () => isTheirTurn() && station.get().lookup?.challenge === challenge;

  const prove = async (): Promise<Identified> => {
    const answer = await intakeCalls().lookupVerify(verificationOf(challenge.challengeId, method, proof));
    const verified = readVerified(answer, arrival.phone.trim());
    if (isCurrent()) station.set((now) => ({ lookup: now.lookup && { ...now.lookup, verified } }));
    return verified;
  };
  const verify = async () => {
    const verified = lookup.verified ?? (await prove());
    const [patient, told] = (await whoIsIt(station, verified, arrival)) ?? [];
    if (!patient || !told || !isCurrent()) return undefined;
    const { session, served, isWithDoctor } = station.get();
    const isServed = patient.patientId
      ? patient.patientId === session?.patientId
      : patient.patientName === session?.patientName && served.phone === arrival.phone;
    // Looked up again, perhaps to correct an age: their visit goes on. Whoever has been sent to a doctor comes for another.
    if (session && isServed && !isWithDoctor) return { session: { ...session, ...patient } };
    return (await mayLeave(station, 'switch')) && isCurrent() ? createWalkIn(patient, told) : undefined;
  };
  void station.act('verify', verify, {
    check: () => proofProblem(challenge, proof, method) || ageProblem(arrival.age),
    isCurrent,
    fail: 'Verification failed. Check code and try again.',
    then: (opening) =>
      opening && openWalkInSessionForPatient(station, opening, enquiry, { byPatient: mode === 'kiosk' }),
    otherwise: (failure) => {
      haptic.error();
      // It takes this proof no longer. Whatever else it refuses, such as an age, can be put right without a new one.
      if (getErrorCode(failure) === 'LOOKUP_VERIFICATION_REQUIRED')
        station.set((now) => ({ lookup: now.lookup && { ...now.lookup, verified: undefined } }));
    },
  });
}

/** Who can't wait for a proof is seen like somebody without an account. */
export function handleOpenUnproved(station: Station): void {
  const { lookup } = station.get();
  if (!lookup) return;
  const told = arrivalOf(station.get(), lookup.enquiry);
  const patient = { patientName: told.name.trim() || 'Walk-In Patient', phone: '' };
  const open = async () => ((await mayLeave(station, 'switch')) ? createWalkIn(patient, told) : undefined);
  void station.act('verify', open, {
    check: () => ageProblem(told.age),
    isCurrent: station.stillTheirTurn(),
    fail: NOT_OPENED,
    then: (opening) => opening && openWalkInSessionForPatient(station, opening, lookup.enquiry, { byPatient: false }),
  });
}

function readVerified(answer: unknown, typedPhone: string): Identified {
  const { patient, lookupVerificationToken } = fieldsOf(answer);
  const { userId, phone, fullName, firstName, lastName } = fieldsOf(patient);
  return {
    ...readStanding(patient),
    patientId: firstStr(userId),
    patientName: text(fullName, personName(firstName, lastName)) ?? 'Patient',
    phone: text(phone) ?? typedPhone,
    isReturningPatient: true,
    lookupVerificationToken: text(lookupVerificationToken),
  };
}
