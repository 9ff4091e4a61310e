import type { Href } from 'expo-router';

import { authApi } from '@/core/api/endpoints/auth';
import { testInvitationApi } from '@/core/api/endpoints/invitations';
import { practiceSignupApi } from '@/core/api/endpoints/practiceSetup';
import { facilityEnrollmentApi } from '@/core/api/endpoints/siteInterest';
import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';
import { fieldsOf, type Loose, text } from '@/core/base/readers';
import { sanitizeMobileRedirect } from '@/core/rules/links';
import { authStore } from '@/core/session/authStore';
import type { SessionUser } from '@/core/session/sessionUser';
import { readSignIn, type AuthResult } from '@/core/session/signIn';

import { isSettingUpPractice } from '../isSettingUpPractice';
import { readParams } from '../readParams';
import { type Invitation, readInvitation } from './invitation';

/** What a link into the app may say. */
export const readLink = (params: Loose) =>
  readParams(params, {
    token: 'token',
    handoffToken: 'token',
    logout: 'token',
    invite: 'token',
    enrollmentToken: 'token',
    verifyEmailToken: 'token',
    facilityType: 'token',
    type: 'token',
    source: 'token',
    next: 'next',
    phone: 40,
    email: 160,
    name: 120,
    siteName: 160,
  });

export type Link = ReturnType<typeof readLink>;

/** Something to tell or to ask before the person goes on. */
export type Panel =
  | { panel: 'checking' | 'emailConfirmed' | 'whatsapp' }
  | { panel: 'issue'; text: string; canRetry?: boolean }
  | { panel: 'invitation'; invitation: Invitation }
  /** Somebody is signed in, and what the link asks for has to wait. */
  | { panel: 'signedIn'; next: Href; to: string; isRegistration?: boolean };

/** On to another screen, perhaps in another session, or to a panel. */
export type Destination = { go: Href; signIn?: AuthResult } | Panel;

/** Where a link leads: of all that it may say, the first that it does say decides. */
export async function followLink(link: Link): Promise<Destination> {
  const { handoffToken, token, verifyEmailToken, invite, enrollmentToken, next, email, phone, source } = link;
  const track = link.facilityType ?? link.type;
  const { status, user: known } = authStore.getState();
  const isSignedIn = status === 'authenticated';
  const user = isSignedIn ? known : null;

  if (link.logout === '1' && !handoffToken) {
    const next = registration({ track });
    return isSignedIn ? { panel: 'signedIn', next, to: 'register a new account', isRegistration: true } : { go: next };
  }
  if (handoffToken) {
    // Anybody can send such a link: nobody may go on working in its sender's account unasked.
    if (isSignedIn) return { panel: 'signedIn', next: { pathname: '/continue', params: link }, to: 'follow this link' };
    return orIssue(redeem(handoffToken, next), 'Cross-app sign-in handoff expired or was already used.');
  }
  // Some links to a site's enrolment bring its token under both names.
  if (token && token !== enrollmentToken) {
    const activation: Href = { pathname: '/(auth)/activate', params: { token, next, email, phone, source } };
    const isForAnother = !!email && email.trim().toLowerCase() !== user?.email?.toLowerCase();
    if (user && isForAnother) return { panel: 'signedIn', next: activation, to: `activate the account of ${email}` };
    return { go: user ? workOf(user) : activation };
  }
  if (verifyEmailToken) {
    return orIssue(
      confirmEmail(verifyEmailToken),
      'That confirmation link is no longer valid. Ask for a new one inside practice onboarding.',
    );
  }
  if (invite) return orIssue(checkInvitation(invite), 'Could not verify invitation link.');
  if (enrollmentToken) {
    return orIssue(enrol(enrollmentToken, { ...link, track }), 'Enrollment link is invalid or expired.');
  }
  if (source === 'whatsapp' || phone) {
    if (!user) return { panel: 'whatsapp' };
    return { go: isSettingUpPractice(user) ? '/practice/onboarding' : '/staff-identity' };
  }
  if (user) return { go: '/(tabs)' };
  return { go: track ? registration({ track }) : '/landing' };
}

type RegistrationParams = Partial<
  Record<'track' | 'siteName' | 'name' | 'email' | 'phone' | 'enrollmentToken' | 'inviteToken', string>
>;

export const registration = (params: RegistrationParams): Href => ({ pathname: '/(auth)/register', params });

/** A link that wasn't answered can be followed again, also one that works once; one that was refused can't. */
const orIssue = (destination: Promise<Destination>, fail: string): Promise<Destination> =>
  destination.catch((failure: unknown) => {
    const text = getErrorMessage(failure, fail, NO_ANSWER);
    return { panel: 'issue', text, canRetry: isAmbiguousApiFailure(failure) };
  });

const NO_ANSWER = 'No answer came. Check your connection and try again.';

async function redeem(handoffToken: string, next = '/(tabs)'): Promise<Destination> {
  const answer = await authStore.getState().onWayIn(authApi.redeemAppHandoff(handoffToken));
  const asked = sanitizeMobileRedirect(fieldsOf(answer).redirectPath, { disallowAuthRoutes: true });
  // A bare word names a screen by its address.
  const place = asked ?? (next.startsWith('/') ? next : `/${next}`);
  return { signIn: readSignIn(answer), go: place as Href };
}

function workOf(user: SessionUser): Href {
  if (isSettingUpPractice(user)) return '/practice/onboarding';
  return user.practitionerId && user.selectedPractitionerRoleStatus !== 'active' ? '/staff-identity' : '/(tabs)';
}

async function confirmEmail(token: string): Promise<Destination> {
  await practiceSignupApi.verifyEmailByToken(token);
  return { panel: 'emailConfirmed' };
}

async function checkInvitation(token: string): Promise<Destination> {
  const { valid, data, error } = fieldsOf(await testInvitationApi.verify(token));
  return valid === true && data
    ? { panel: 'invitation', invitation: readInvitation(data, token) }
    : { panel: 'issue', text: text(error) ?? 'This invitation link is invalid or has expired.' };
}

async function enrol(enrollmentToken: string, link: Link & { track?: string }): Promise<Destination> {
  const answer = fieldsOf(await facilityEnrollmentApi.validateToken(enrollmentToken));
  const details = fieldsOf(answer.data ?? answer);
  const siteName = text(details.organizationName) ?? link.siteName;
  const go = registration({
    enrollmentToken,
    track: text(details.facilityType) ?? link.track,
    siteName,
    name: text(details.contactName) ?? link.name,
    email: text(details.contactEmail) ?? link.email,
    phone: text(details.contactPhone) ?? link.phone,
  });
  if (authStore.getState().status !== 'authenticated') return { go };
  return { panel: 'signedIn', next: go, to: `register ${siteName ?? 'facility enrollment'}`, isRegistration: true };
}
