import { useState } from 'react';

import { practiceOnboardingApi, practiceSignupApi } from '@/core/api/endpoints/practiceSetup';
import { onlyDigits } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { useAction } from '@/ui/sending/useAction';
import { Text } from '@/ui/Text';

import { StepCard } from './StepCard';

interface EmailStepProps {
  email?: string;
  verified: boolean;
  onRecheck: () => Promise<void>;
}

export function EmailStep({ email, verified, onRecheck }: EmailStepProps) {
  const [code, setCode] = useState('');
  const [wasResent, setResent] = useState(false);
  const { run, busy } = useAction();

  const verify = () =>
    run('verify', () => practiceOnboardingApi.verifyEmail({ code }).then(haptic.medium), {
      check: () => code.length !== 6 && 'Enter the 6-digit confirmation code sent to your email.',
      ok: 'Email verified!',
      fail: 'Could not verify code',
      refresh: onRecheck,
    });
  const resend = () =>
    email &&
    run('resend', () => practiceSignupApi.resendVerification(email), {
      fail: 'We could not send that email again',
      then: () => setResent(true),
    });

  if (verified) {
    return (
      <StepCard title="Email confirmed" description="Every message about your application goes to this address.">
        <Text variant="bodyMedium">{email}</Text>
      </StepCard>
    );
  }
  return (
    <StepCard
      title="Confirm your email address"
      description="Enter the 6-digit code sent to your email, or confirm from your inbox before continuing."
    >
      <Text variant="bodyMedium">{email}</Text>
      <Input
        label="6-digit confirmation code"
        placeholder="123456"
        keyboardType="number-pad"
        value={code}
        onChangeText={(typed) => setCode(onlyDigits(typed).slice(0, 6))}
      />
      <Button label="Verify email code" loading={busy('verify')} onPress={verify} />
      <Caption text={wasResent && 'Sent. It can take a minute — check your spam folder too.'} />
      <Button
        label="I already clicked my email link"
        variant="outline"
        loading={busy('recheck')}
        onPress={() => run('recheck', onRecheck)}
      />
      <Button label="Send code again" variant="ghost" loading={busy('resend')} onPress={resend} />
    </StepCard>
  );
}
