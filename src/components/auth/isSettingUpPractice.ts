import type { SessionUser } from '@/core/session/sessionUser';

/** A doctor whose own practice isn't open yet: their work goes on there. */
export const isSettingUpPractice = ({ practiceSignup, practiceOnboardingState }: SessionUser): boolean =>
  practiceSignup === true || Boolean(practiceOnboardingState);
