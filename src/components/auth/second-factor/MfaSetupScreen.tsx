import { signOutToLogin } from '@/components/shell/gates/signOut';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { useAction } from '@/ui/sending/useAction';
import { Skeleton } from '@/ui/Skeleton';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { AuthenticatorSetup } from './AuthenticatorSetup';
import { SaveRecoveryCodes } from './SaveRecoveryCodes';
import { SecondStepChoice } from './SecondStepChoice';
import { StepUpSheet } from './StepUpSheet';
import { goToWork, type Phase, useMfaSetup } from './useMfaSetup';

/** Sets up the second step that every staff account needs at sign-in. */
export function MfaSetupScreen() {
  const setup = useMfaSetup(useRouteParams().method === 'totp');
  const { phase, mustStay, manager, proof } = setup;
  return (
    <Screen scroll {...HEADINGS[phase.at]} back={mustStay ? false : undefined} maxWidth={640} gap="base">
      <Body {...setup} />
      <StepUpSheet manager={manager} {...proof} />
    </Screen>
  );
}

const TWO_FACTOR = { title: 'Two-factor authentication' };
const SET_UP = { title: 'Set up two-factor', subtitle: 'Required for staff accounts' };

const HEADINGS: Record<Phase['at'], { title: string; subtitle?: string }> = {
  loading: TWO_FACTOR,
  error: TWO_FACTOR,
  'already-enabled': TWO_FACTOR,
  choose: SET_UP,
  scan: SET_UP,
  'passkey-more': { title: 'One more step', subtitle: 'Administrator accounts' },
  'saved-codes': { title: 'Save your recovery codes' },
};

function Body({ phase, manager, ...setup }: ReturnType<typeof useMfaSetup>) {
  switch (phase.at) {
    case 'loading':
      return (
        <>
          <Skeleton height={24} width="60%" />
          <Skeleton height={220} radius={20} />
        </>
      );
    case 'error':
      return (
        <>
          <Notice tone="danger" text="Setup could not be started" note={phase.text} />
          <Button label="Try again" onPress={setup.retry} />
        </>
      );
    case 'already-enabled':
      return <AlreadyEnabled />;
    case 'choose':
    case 'passkey-more':
      return <SecondStepChoice {...setup} needsMore={phase.at === 'passkey-more'} setUpApp={() => setup.setUpApp()} />;
    case 'scan':
      return (
        <AuthenticatorSetup
          key={phase.key.secret}
          authenticatorKey={phase.key}
          manager={manager}
          onVerified={setup.appVerified}
          onStartOver={() => setup.setUpApp({ regenerate: true })}
        />
      );
    case 'saved-codes':
      return (
        <SaveRecoveryCodes
          codes={phase.codes}
          mustSignIn={phase.next === 'sign in'}
          button={NEXT[phase.next]}
          onDone={setup.codesSaved}
          onSetUpAnother={setup.setUpAnother}
        />
      );
  }
}

const NEXT = { work: 'Continue', 'sign in': 'Sign in again', 'passkey-more': 'Next' };

function AlreadyEnabled() {
  const { run, busy } = useAction();
  return (
    <>
      <Card gap="md">
        <StatusBadge tone="success" label="Enabled" />
        <Text>Two-factor authentication is already on for this account.</Text>
        <Caption text="If Quenmara is still asking you to verify, this device's sign-in never completed the second step. Sign in again and confirm with your passkey or a code from your authenticator app." />
      </Card>
      <Button
        label="Sign in again to verify this device"
        loading={busy()}
        onPress={() => run('sign out', signOutToLogin)}
      />
      <Button label="Back to work" variant="outline" onPress={goToWork} />
      <Caption text="Lost your authenticator and your recovery codes? Only a platform super-administrator can reset two-factor for you." />
    </>
  );
}
