import { fieldsOf, isRecord, text, type Loose } from '@/core/base/readers';
import { textsOf } from '@/core/rules/answers';

/** A doctor's application for a practice of their own, and that practice once it exists. */
export type PracticeMe = ReturnType<typeof readPracticeMe>;
export type PracticeProfile = ReturnType<typeof readPracticeProfile>;

export interface PracticeGate {
  satisfied: boolean;
  detail?: string;
}

export function readPracticeMe(answer: unknown) {
  const me = fieldsOf(answer);
  const onboarding = fieldsOf(me.onboarding);
  return {
    /** Only a clear "no" asks the doctor to confirm the address. */
    emailVerified: fieldsOf(me.applicant).emailVerified !== false,
    onboarding: {
      ...namedTexts(onboarding, 'status', 'credentialId', 'verificationId'),
      draft: namedTexts(onboarding.draft, 'name', 'specialty', 'slug'),
      payout: namedTexts(onboarding.payout, 'bankCode', 'accountNumberMasked'),
    },
    credentialDraft: namedTexts(me.credentialDraft, 'registrationNumber', 'expiresAt', 'documentName', 'documentUrl'),
    /** What must be in order before the practice opens: "credential", "identity", "agreement" and "payout". */
    gates: Object.fromEntries(Object.entries(fieldsOf(me.gates)).map(([name, gate]) => [name, readGate(gate)])),
    unmet: textsOf(me.unmet),
    practice: isRecord(me.practice) ? readPracticeProfile(me.practice) : undefined,
    approvalLink: text(me.approvalLink),
  };
}

export const readPracticeProfile = (practice: Loose) => ({
  ...namedTexts(practice, 'practiceId', 'name', 'specialty', 'slug', 'status', 'mdcnRegistrationNumber'),
  licenceExpiresAt: practice.licenceExpiresAt,
  discoverable: practice.discoverable === true,
  payout: isRecord(practice.payout)
    ? namedTexts(practice.payout, 'accountName', 'accountNumberMasked', 'bankCode')
    : undefined,
});

const readGate = (gate: unknown): PracticeGate => {
  const { satisfied, detail } = fieldsOf(gate);
  return { satisfied: satisfied === true, detail: text(detail) };
};

const namedTexts = <Name extends string>(value: unknown, ...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, text(fieldsOf(value)[name])])) as Partial<Record<Name, string>>;
