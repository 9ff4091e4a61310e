import { testInvitationApi } from '@/core/api/endpoints/invitations';
import { siteInterestApi } from '@/core/api/endpoints/siteInterest';
import { fieldsOf, text } from '@/core/base/readers';
import type { SiteInterestBody } from '@/core/rules/siteInterest';
import { authStore } from '@/core/session/authStore';
import { setPostAuthRedirect } from '@/core/session/redirect';
import type { SessionUser } from '@/core/session/sessionUser';
import { readSignIn } from '@/core/session/signIn';
import { haptic } from '@/ui/haptic';

import type { Registration } from './registration';
import { facilityBody, invitedBody, practiceBody } from './registrationBodies';

/** Creates the account and signs in with it; false when the server opened no session. */
export async function register(registration: Registration, applicant: SiteInterestBody): Promise<boolean> {
  const { type, typed, inviteToken, enrollmentToken } = registration;
  const { onWayIn } = authStore.getState();
  if (inviteToken) {
    const answer = await onWayIn(testInvitationApi.register(invitedBody(inviteToken, registration, applicant)));
    haptic.medium();
    return enter(answer);
  }
  if (type === 'private_practice') {
    const answer = await onWayIn(siteInterestApi.applyPractice(practiceBody(registration, applicant)));
    haptic.medium();
    setPostAuthRedirect('/practice/onboarding');
    return enter(answer);
  }
  const answer = await onWayIn(siteInterestApi.selfOnboardFacility(facilityBody(registration, applicant)));
  // For the people who look after new sites; the workspace stands without it.
  if (!enrollmentToken) siteInterestApi.submit(applicant).catch(() => {});
  haptic.success();
  return enter(answer, { facilityName: text(fieldsOf(answer).facilityName) ?? typed.siteName.trim() });
}

async function enter(answer: unknown, more?: SessionUser): Promise<boolean> {
  const { tokens, user } = readSignIn(answer);
  if (!tokens || !user) return false;
  await authStore.getState().applyTokens(tokens, { ...user, ...more });
  return true;
}
