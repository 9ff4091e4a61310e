import { router } from 'expo-router';
import { useState } from 'react';

import { readPracticeMe, type PracticeMe, type PracticeProfile } from '@/components/shell/access/practiceMe';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { PRACTICE_DISABLED_CODE } from '@/core/api/endpoints/practice';
import { practiceOnboardingApi } from '@/core/api/endpoints/practiceSetup';
import { getErrorCode } from '@/core/api/errors';
import { getWebOrigin } from '@/core/api/settings';
import { useLoad } from '@/core/data/useLoad';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { Kept } from '@/ui/Kept';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Screen } from '@/ui/screens/Screen';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { ActivationChecklist } from './ActivationChecklist';
import { loadAgreement } from './agreement';
import { AgreementStep } from './AgreementStep';
import { CredentialStep } from './CredentialStep';
import { EmailStep } from './EmailStep';
import { PayoutStep } from './PayoutStep';
import { ProfileStep } from './ProfileStep';
import { StepRail } from './StepRail';
import { firstOpenStep, type Step } from './steps';
import { SubmitStep } from './SubmitStep';

const TITLE = 'Set up your practice';

/** A doctor applies for a practice of their own, and follows the application until it is live. */
export function PracticeOnboardingScreen() {
  const application = useLoad('me', () => practiceOnboardingApi.me().then(readPracticeMe), {
    on: 'open',
    fail: 'We could not load your application',
  });
  const { data: me, error, loading, reload } = application;
  if (getErrorCode(error) === PRACTICE_DISABLED_CODE) return <Disabled />;
  if (!me) {
    return (
      <Screen title={TITLE} back="/(tabs)">
        {error && !loading ? <Unread error={error} onRetry={reload} /> : <LoadingList count={3} />}
      </Screen>
    );
  }
  // A suspended practice exists too, and is anything but live.
  if (me.practice && (me.practice.status ?? 'active') === 'active') return <Live practice={me.practice} />;
  return <Wizard me={me} error={error} reload={reload} />;
}

function Wizard({ me, error, reload }: { me: PracticeMe; error: Error | null; reload: () => Promise<void> }) {
  const email = useAuthStore(({ user }) => user?.email);
  const [step, setStep] = useState(() => firstOpenStep(me));
  const agreement = useLoad(step === 'agreement' ? step : null, loadAgreement, { on: 'open' });
  // Who has gone on to another step meanwhile stays there.
  const thenOpen = (next: Step) => () => setStep((open) => (open === step ? next : open));
  return (
    <Screen
      scroll
      page={step}
      title={TITLE}
      back="/(tabs)"
      headerRight={<HeaderActions />}
      onRefresh={() => void Promise.all([reload(), !agreement.data && agreement.reload()])}
    >
      {error && <Unread error={error} onRetry={reload} />}
      <Kept shown={!error}>
        <Stack gap="base">
          <Caption text="Your practice goes live once Quenmara has confirmed your MDCN registration." />
          <StepRail me={me} step={step} onSelect={setStep} />
          <Columns>
            <Column>
              {step === 'email' && <EmailStep email={email} verified={me.emailVerified} onRecheck={reload} />}
              {step === 'profile' && <ProfileStep me={me} onSaved={thenOpen('credential')} refresh={reload} />}
              {step === 'credential' && <CredentialStep me={me} onSaved={thenOpen('payout')} refresh={reload} />}
              {step === 'payout' && <PayoutStep me={me} onSaved={thenOpen('agreement')} refresh={reload} />}
              {step === 'agreement' && (
                <AgreementStep
                  agreement={agreement}
                  signed={!!me.gates.agreement?.satisfied}
                  onSigned={thenOpen('submit')}
                  refresh={reload}
                />
              )}
              {step === 'submit' && <SubmitStep me={me} onSubmitted={reload} />}
            </Column>
            <Column>
              <ActivationChecklist gates={me.gates} />
            </Column>
          </Columns>
        </Stack>
      </Kept>
    </Screen>
  );
}

const toWork = () => router.replace('/(tabs)');

const Unread = ({ error, onRetry }: { error: Error; onRetry: () => void }) => (
  <EmptyState
    variant="error"
    title="Could not load your application"
    description={error.message}
    actionLabel="Try again"
    onAction={onRetry}
  />
);

const Disabled = () => (
  <Screen title="Private practice" headerRight={<HeaderActions />}>
    <EmptyState
      title="Not available on this deployment"
      description="Independent practice is not switched on here yet."
      actionLabel="Back"
      onAction={toWork}
    />
  </Screen>
);

const Live = ({ practice: { name = 'Your practice', slug } }: { practice: PracticeProfile }) => (
  <Screen scroll gap="base" title="Your practice is live">
    <Card tone="success" tinted gap="sm">
      <CardHead title="✓ Verified & Active Practice">
        <StatusBadge status="active" label="Live" />
      </CardHead>
      <Text>Your MDCN licence is confirmed and your private practice is active.</Text>
    </Card>
    <Card title={name} gap="md">
      {!!slug && <Text selectable>{`Practice link: ${getWebOrigin()}/p/${slug}`}</Text>}
      <Caption text="Your patient panel, invite links, clinical notes, network referrals and earnings are ready in the Practice tab." />
      <Button label="Open my workspace" onPress={toWork} />
    </Card>
  </Screen>
);
