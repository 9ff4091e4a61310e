import { apiClient } from '@/core/api/client';
import { useLoad } from '@/core/data/useLoad';
import { getPasskeyServerStatus } from '@/core/session/usePasskey';
import { Button } from '@/ui/Button';
import { useReturnTo } from '@/ui/screens/useReturnTo';
import { Text } from '@/ui/Text';

import { Gate } from './Gate';
import { signOut, signOutToLogin } from './signOut';
import { useGate } from './useGate';

/** Asks for a second factor, or for the second step of a sign-in that went without it. */
export function MfaGate() {
  return useGate() === 'second factor' && <OpenGate />;
}

function OpenGate() {
  const { data: passkeys } = useLoad('passkeys', getPasskeyServerStatus, { on: 'open' });
  const hasPasskeys = passkeys?.staffMfa ?? false;
  // The gate stands aside there, and is back when the person leaves without a second factor.
  const openSetup = useReturnTo('mfa-setup');
  const { title, text, action, onPress } =
    apiClient.getMfaGateCode() === 'MFA_ENROLLMENT_REQUIRED' ? enrolment(hasPasskeys, openSetup) : stepUp(hasPasskeys);
  return (
    <Gate
      label={title}
      scroll
      maxWidth={520}
      contentStyle={{ flexGrow: 1, justifyContent: 'center', gap: 16 }}
      footer={<Button label={action} size="lg" onPress={onPress} />}
      onSignOut={signOut}
    >
      <Text aria-hidden center style={{ fontSize: 44 }}>
        🔐
      </Text>
      <Text variant="title" role="heading" center>
        {title}
      </Text>
      <Text muted center>
        {text}
      </Text>
      <Text variant="caption" subtle center>
        If a patient in front of you needs emergency care, follow your facility&apos;s emergency protocol — do not wait
        on this screen.
      </Text>
    </Gate>
  );
}

const enrolment = (hasPasskeys: boolean, onPress: () => void) => ({
  title: 'Two-factor is required',
  text:
    `Quenmara requires a second sign-in step — ${hasPasskeys ? 'a passkey or ' : ''}an authenticator app — on every ` +
    'staff account before it will open patient data. It takes about a minute and you only do it once.',
  action: 'Set up two-factor now',
  onPress,
});

const stepUp = (hasPasskeys: boolean) => ({
  title: 'Verify this sign-in',
  text:
    'You are enrolled in two-factor authentication, but this sign-in never completed the second step. Sign in again ' +
    (hasPasskeys
      ? 'and confirm with your passkey or authenticator app.'
      : 'and enter a code from your authenticator app.'),
  action: 'Sign in again',
  onPress: () => void signOutToLogin(),
});
