/*
 * Presents an invitation that has already been read and offers the ways on from it. Patients are
 * led to their own app or the web, staff to the registration here or, where it suits, to the
 * counter app. The links into other apps are tried first, and a web page opens when that attempt
 * reports no success. Somebody who is signed in has to choose between signing out and going back
 * before registering.
 */
import { openWeb, webUrl } from '@/components/shell/navigation/openWeb';
import { useAuthStore, useIsSignedIn } from '@/core/session/authStore';
import { openLink } from '@/platform/links';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { getCounterHandoffFallbackUrl } from '../deployment';
import { GoTo } from '../GoTo';
import { SignOutFirst } from '../SignOutFirst';
import { registration } from './followLink';
import type { Invitation } from './invitation';

export function InvitationPanel({ invitation }: { invitation: Invitation }) {
  // The default stands in for an undefined description only; an empty one would be shown as it is.
  const { inviterName, note, description = 'Verified invitation for Quenmara.' } = invitation;
  return (
    <>
      <StatusBadge label="Verified Invitation" tone="info" dot={false} />
      <Text>{description}</Text>
      {note && (
        <Card elevation="none" gap="xs">
          <Caption text={inviterName ? `Note from ${inviterName}:` : 'Note:'} />
          <Text>{note}</Text>
        </Card>
      )}
      {invitation.isForPatient ? <PatientWays invitation={invitation} /> : <StaffWays invitation={invitation} />}
    </>
  );
}

function PatientWays({ invitation }: { invitation: Invitation }) {
  // Encoded once for both uses, as a path segment and as a query value: a "/" or "&" inside the
  // token would otherwise change the address.
  const token = encodeURIComponent(invitation.token);
  const openWebPage = () => openWeb(webUrl(`/invite/${token}`));
  const openPatientApp = async () => (await openLink(`quenmara://join?invite=${token}`)) || openWebPage();
  return (
    <>
      <Caption text="This is a patient invitation. Open it in Quenmara Patient or continue in your browser." />
      <Button label="Open in Quenmara Patient" onPress={openPatientApp} />
      <Button label="Continue in Web Browser" variant="outline" onPress={openWebPage} />
    </>
  );
}

function StaffWays({ invitation }: { invitation: Invitation }) {
  const email = useAuthStore((session) => session.user?.email);
  const isSignedIn = useIsSignedIn();
  const { token, facilityType, facilityName, recipientName, recipientEmail, suitsCounter } = invitation;
  // Built before the branch because both ways lead there: directly when signed out, and after the
  // sign-out otherwise. It gets the token as it is, unlike the counter link below, which encodes
  // it while putting its address together.
  const href = registration({
    inviteToken: token,
    track: facilityType,
    siteName: facilityName,
    name: recipientName,
    email: recipientEmail,
  });
  const openCounter = async () =>
    (await openLink(`quenmara-counter://continue?invite=${encodeURIComponent(token)}`)) ||
    openWeb(getCounterHandoffFallbackUrl());

  // The counter app and the sign-in are left out here; the invitation can be taken up only by way
  // of the sign-out.
  if (isSignedIn) {
    return (
      <>
        <Caption
          text={`You are currently signed in${email ? ` as ${email}` : ''}. Sign out to register this invitation, or return to your dashboard.`}
        />
        <SignOutFirst next={href} isRegistration />
      </>
    );
  }
  return (
    <>
      <GoTo label="Continue registration in Quenmara Pro" href={href} />
      {suitsCounter && <Button label="Open in Quenmara Counter instead" variant="outline" onPress={openCounter} />}
      <GoTo label="I already have an account" href="/(auth)/login" variant="ghost" />
    </>
  );
}
