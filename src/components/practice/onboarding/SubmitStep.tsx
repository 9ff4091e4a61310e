import type { PracticeMe } from '@/components/shell/access/practiceMe';
import { practiceOnboardingApi } from '@/core/api/endpoints/practiceSetup';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { haptic } from '@/ui/haptic';
import { useAction } from '@/ui/sending/useAction';
import { Text } from '@/ui/Text';

import { StepCard } from './StepCard';

/** Whether the application is complete is for the server to say. */
export function SubmitStep({ me, onSubmitted }: { me: PracticeMe; onSubmitted: () => Promise<void> }) {
  const { status, verificationId } = me.onboarding;
  const { run, busy } = useAction();
  const recheck = { loading: busy('recheck'), onPress: () => void run('recheck', onSubmitted) };
  const submit = () =>
    run('submit', () => practiceOnboardingApi.submit().then(haptic.medium), {
      fail: 'We could not submit your application',
      refresh: onSubmitted,
    });

  if (status === 'submitted') {
    return (
      <StepCard title="With Quenmara for verification">
        <Text>
          A Quenmara reviewer is checking your MDCN registration and practicing licence. You will be notified as soon as
          your practice is approved and activated.
        </Text>
        <Caption text={verificationId && `Verification ID: ${verificationId}`} />
        <Caption text={me.approvalLink && `Approval tracking: ${me.approvalLink}`} />
        <Button label="Check approval status" variant="outline" {...recheck} />
      </StepCard>
    );
  }
  return (
    <StepCard {...(status === 'rejected' ? SENT_BACK : UNSENT)}>
      <Button label="Send for verification" loading={busy('submit')} onPress={submit} />
      <Button label="Refresh status" variant="ghost" {...recheck} />
    </StepCard>
  );
}

const UNSENT = {
  title: 'Send for verification',
  description:
    'Your practice profile, MDCN registration and payout account must be captured first. The agreement can be signed while the reviewer works, but your practice cannot be activated until it is.',
};

const SENT_BACK = {
  title: 'Your application needs attention',
  description:
    'A reviewer could not verify your application as submitted. Check your MDCN registration number and licence year, then send it again.',
};
