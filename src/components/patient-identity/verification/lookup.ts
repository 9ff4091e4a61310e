import { fieldsOf, listOf, text } from '@/core/base/readers';
import { flagOf, wordOf } from '@/core/rules/answers';
import { personName } from '@/core/rules/names';
import { normalizeVerificationTier, type VerificationTier } from '@/core/rules/identity/verification';
import { firstStr } from '@/core/rules/words';

/** An account was found, and whoever stands at the counter has yet to prove that it is theirs. */
export interface PatientLookupChallenge {
  challengeId: string;
  /** Empty when the server restricts nothing. */
  availableMethods: string[];
  /** Unsaid, it is left to the list. */
  staffFallbackAllowed?: boolean;
  maskedName?: string;
  maskedPhone?: string;
  hasFacePhoto?: boolean;
}

/** Nothing when no account matched. One that can't be proved is not taken for none: it would be opened unverified. */
export function readChallenge(answer: unknown): PatientLookupChallenge | undefined {
  const fields = fieldsOf(answer);
  const challengeId = firstStr(fields.challengeId);
  if (fields.found !== true) return undefined;
  if (!challengeId) throw new Error('An account was found, but it cannot be verified just now. Please try again.');
  return {
    challengeId,
    availableMethods: listOf(fields.availableMethods).map(String),
    staffFallbackAllowed: flagOf(fields.staffFallbackAllowed),
    maskedName: text(fields.maskedName),
    maskedPhone: text(fields.maskedPhone),
    hasFacePhoto: flagOf(fields.hasFacePhoto),
  };
}

/** How far a patient's identity is established. */
export interface Standing {
  facePhotoUrl: string | null;
  hasFacePhoto: boolean;
  verificationTier: VerificationTier;
  tierLabel?: string;
}

export function readStanding(answer: unknown): Standing {
  const fields = fieldsOf(answer);
  const facePhotoUrl = text(fields.facePhotoUrl) ?? null;
  return {
    facePhotoUrl,
    hasFacePhoto: flagOf(fields.hasFacePhoto) ?? facePhotoUrl !== null,
    verificationTier: normalizeVerificationTier(fields.verificationTier),
    tierLabel: text(fields.tierLabel),
  };
}

/** What the answer to a saved face photo changes. `taken` shows until the server has an address for it. */
export function standingWithPhoto(before: Standing, answer: unknown, taken: string): Standing {
  const after = readStanding(answer);
  const isTiered = typeof fieldsOf(answer).verificationTier === 'number';
  return {
    facePhotoUrl: after.facePhotoUrl ?? taken,
    hasFacePhoto: true,
    verificationTier: isTiered ? after.verificationTier : before.verificationTier,
    tierLabel: after.tierLabel ?? before.tierLabel,
  };
}

export interface LookedUpPatient extends Standing {
  userId: string;
  /** Empty when the record has none. */
  name: string;
  email: string;
  physicalIdVerified: boolean;
}

export function readLookedUpPatient(answer: unknown): LookedUpPatient {
  const fields = fieldsOf(answer);
  return {
    ...readStanding(fields),
    userId: wordOf(fields.userId),
    name: personName(fields.firstName, fields.lastName),
    email: text(fields.email) ?? '',
    physicalIdVerified: fields.physicalIdVerified === true,
  };
}
