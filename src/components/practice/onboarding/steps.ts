import type { PracticeMe } from '@/components/shell/access/practiceMe';

/** In their order, each with the test of whether it is done. */
export const STEPS = [
  { step: 'email', label: 'Confirm email', isDone: (me) => me.emailVerified },
  { step: 'profile', label: 'Your practice', isDone: ({ onboarding: { draft } }) => !!draft.name && !!draft.slug },
  {
    step: 'credential',
    label: 'MDCN',
    isDone: (me) => !!me.onboarding.credentialId || !!me.credentialDraft.registrationNumber,
  },
  { step: 'payout', label: 'Payout', isDone: (me) => !!me.onboarding.payout.accountNumberMasked },
  { step: 'agreement', label: 'Agreement', isDone: (me) => me.gates.agreement?.satisfied === true },
  { step: 'submit', label: 'Submit', isDone: (me) => me.onboarding.status === 'submitted' || !!me.practice },
] as const satisfies readonly { step: string; label: string; isDone: (me: PracticeMe) => boolean }[];

export type Step = (typeof STEPS)[number]['step'];

export const firstOpenStep = (me: PracticeMe): Step => STEPS.find(({ isDone }) => !isDone(me))?.step ?? 'submit';

/** Of a step that saves a part of the application: the next one opens, and the application is read again. */
export interface SavedStepProps {
  me: PracticeMe;
  onSaved: () => void;
  refresh: () => unknown;
}
