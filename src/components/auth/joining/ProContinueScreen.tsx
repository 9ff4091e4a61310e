/*
 * Follows a link from elsewhere and ends either on another screen or on a panel that asks or
 * explains. The route parameters are read into a link, which is followed once the session is known
 * to be there or not. The destination that comes back is a panel to show, or a place to go with
 * perhaps a session to open first. Heading and body are both drawn from the one panel in state,
 * and a retry resets it and follows the same link again.
 */
import { router } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import { useAuthStore, useIsSignedIn } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Waiting } from '@/ui/lists/Waiting';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { useAction } from '@/ui/sending/useAction';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { GoTo } from '../GoTo';
import { ProAuthShell } from '../ProAuthShell';
import { SignOutFirst } from '../SignOutFirst';
import { type Destination, followLink, type Link, type Panel, readLink } from './followLink';
import { InvitationPanel } from './InvitationPanel';

/** Carries on with what was begun elsewhere: in another app, on the web, in a mail or on WhatsApp. */
export function ProContinueScreen() {
  const link = readLink(useRouteParams());
  // The key is the content of the link. Another link while this screen is open mounts a fresh
  // `Continuation`, which starts at checking and follows it; a render with equal values keeps the
  // panel that is shown.
  return <Continuation key={JSON.stringify(link)} link={link} />;
}

const CHECKING: Panel = { panel: 'checking' };

function Continuation({ link }: { link: Link }) {
  const status = useAuthStore((session) => session.status);
  const email = useAuthStore((session) => session.user?.email);
  const [shown, setShown] = useState(CHECKING);
  const { run } = useAction();

  const isSignedIn = status === 'authenticated';
  // Other states mean that the store has not decided yet. Following the link then could treat
  // somebody who is signed in as signed out.
  const isSettled = isSignedIn || status === 'unauthenticated';

  const arrive = (destination: Destination) => {
    // A panel ends the matter here; other destinations carry a place in `go`.
    if ('panel' in destination) return setShown(destination);
    const { go, signIn } = destination;
    const enter = async () => {
      // Needs both tokens and user; with either missing the session stays as it is and the
      // destination is opened without a new one.
      if (signIn?.tokens && signIn.user) await useAuthStore.getState().applyTokens(signIn.tokens, signIn.user);
    };
    return run('session', enter, {
      // This issue carries no `canRetry`, so "Try again" appears only if the link was one that
      // confirms an e-mail address.
      say: (text) => setShown({ panel: 'issue', text }),
      open: () => router.replace(go),
    });
  };
  const follow = () => run('link', () => followLink(link), { then: arrive });
  const followAtFirst = useEffectEvent(follow);
  // Depends on `isSettled` and not on the status itself: going straight from signed out to signed
  // in leaves it true, so a session opened by `arrive` doesn't make the link be followed a second
  // time.
  useEffect(() => {
    if (isSettled) void followAtFirst();
  }, [isSettled]);

  const retry = () => {
    // Comes first, so that the old failure gives way to the waiting text while the new attempt
    // runs.
    setShown(CHECKING);
    void follow();
  };
  return (
    <ProAuthShell
      eyebrow="Mobile Continuation"
      {...headingOf(shown, email)}
      onBack={() => router.replace(isSignedIn ? '/(tabs)' : '/landing')}
    >
      <PanelBody shown={shown} link={link} onRetry={retry} />
    </ProAuthShell>
  );
}

function PanelBody({ shown, link, onRetry }: { shown: Panel; link: Link; onRetry: () => void }) {
  const isSignedIn = useIsSignedIn();
  switch (shown.panel) {
    case 'checking':
      return (
        <Waiting
          size="small"
          text={link.verifyEmailToken ? 'Confirming your email address…' : 'Verifying your continuation link…'}
        />
      );
    case 'emailConfirmed':
      return (
        <>
          <StatusBadge label="Email Verified" tone="success" dot={false} />
          <Text>Your email is confirmed. Continue setting up your independent practice in Quenmara Pro.</Text>
          {isSignedIn ? (
            <GoTo label="Continue Practice Setup" href="/practice/onboarding" />
          ) : (
            <GoTo label="Sign in to continue onboarding" href={SIGN_IN_TO_ONBOARD} />
          )}
        </>
      );
    // `to` completes the sentence: with "register a new account" it reads "Sign out first to
    // register a new account, or return…".
    case 'signedIn':
      return (
        <>
          <StatusBadge label="Signed-In Session Active" tone="warning" dot={false} />
          <Text>
            {`You are signed in to an existing Quenmara Pro account. Sign out first to ${shown.to}, or return to your current dashboard.`}
          </Text>
          <SignOutFirst next={shown.next} isRegistration={shown.isRegistration} />
        </>
      );
    case 'issue': {
      // A link that confirms an e-mail address can be tried again whatever the issue says. The
      // answer also sets the rank of "Sign in", which is the primary button only when there is no
      // retry above it.
      const canRetry = shown.canRetry || Boolean(link.verifyEmailToken);
      return (
        <>
          <Text role="alert" tone="danger">
            {shown.text}
          </Text>
          {canRetry && <Button label="Try again" onPress={onRetry} />}
          <GoTo label="Sign in" href="/(auth)/login" variant={canRetry ? 'outline' : 'primary'} />
          {isSignedIn ? (
            <GoTo label="Return to Dashboard" href="/(tabs)" variant="ghost" />
          ) : (
            <GoTo label="Register site or practice" href="/(auth)/register" variant="outline" />
          )}
        </>
      );
    }
    case 'invitation':
      return <InvitationPanel invitation={shown.invitation} />;
    // Phone and e-mail are passed on from the link itself, so that they need not be typed again;
    // either may be undefined.
    case 'whatsapp':
      return (
        <>
          <Text muted>
            If you started registration on WhatsApp, verify your phone number with an OTP to set your password, or sign
            in with your existing credentials.
          </Text>
          <GoTo
            label="Claim / Activate with Phone OTP"
            href={{
              pathname: '/(auth)/forgot-password',
              params: {
                mode: 'phone',
                source: 'whatsapp',
                channel: 'whatsapp',
                phone: link.phone,
                email: link.email,
              },
            }}
          />
          <GoTo label="Sign in to continue onboarding" href={SIGN_IN_TO_ONBOARD} variant="outline" />
        </>
      );
  }
}

/**
 * Hands the onboarding to the sign-in as its `redirect`, so the setup can go on afterwards. It is
 * read only when a panel is drawn, which is why it may stand below its users.
 */
const SIGN_IN_TO_ONBOARD = { pathname: '/(auth)/login', params: { redirect: '/practice/onboarding' } } as const;

/**
 * Goes through the same panels as `PanelBody`, so a new kind of panel needs a case in both. An
 * invitation without an inviter yields an undefined or empty subtitle, and the shell draws
 * neither.
 */
function headingOf(shown: Panel, email?: string): { title: string; subtitle?: string } {
  switch (shown.panel) {
    case 'checking':
      return { title: 'Opening Workspace' };
    case 'emailConfirmed':
      return { title: 'Email Confirmed', subtitle: 'Your practice email address has been verified.' };
    case 'signedIn':
      return { title: 'Already Signed In', subtitle: `You are currently signed in${email ? ` as ${email}` : ''}.` };
    case 'issue':
      return { title: 'Link Issue' };
    case 'invitation': {
      const { label, inviterName } = shown.invitation;
      return { title: label ?? 'Invitation Verified', subtitle: inviterName && `Invited by ${inviterName}` };
    }
    case 'whatsapp':
      return {
        title: 'Continue WhatsApp Onboarding',
        subtitle: 'Claim your WhatsApp-started account or sign in to finish verification.',
      };
  }
}
