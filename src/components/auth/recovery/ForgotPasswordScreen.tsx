import { router } from 'expo-router';
import { useState } from 'react';

import { moveTo } from '@/components/shell/navigation/moveTo';
import type { Loose } from '@/core/base/readers';
import { authStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { EmptyState } from '@/ui/EmptyState';
import { Kept } from '@/ui/Kept';
import { Notice } from '@/ui/Notice';
import { goBackOr } from '@/ui/screens/goBackOr';
import { useBackButton } from '@/ui/screens/useBackButton';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { SegmentedTabs } from '@/ui/SegmentedTabs';

import { ProAuthShell } from '../ProAuthShell';
import { readParams } from '../readParams';
import { EmailRecovery } from './EmailRecovery';
import { PhoneRecovery } from './PhoneRecovery';
import { useRecovery } from './useRecovery';

/** A new password for whoever can show that the account's email or phone is theirs. */
export function ForgotPasswordScreen() {
  const params = useRouteParams();
  const { phone = '', email = '', source } = readParams(params, { phone: 40, email: 160, source: 'token' });
  const byWhatsApp = params.channel === 'whatsapp' || (source === 'whatsapp' && params.channel !== 'sms');
  const [way, setWay] = useState<Way>(() => (asksForPhone(params) ? 'phone' : 'email'));
  const [isDone, setDone] = useState(false);
  const recovery = useRecovery();
  const { suspension, dropSuspension } = recovery;

  const link = { recovery, email, onReset: () => setDone(true) };
  /** Anew: the form that led here still holds the old password, and the session why that was refused. */
  const toSignIn = () => {
    authStore.getState().cancelMfa();
    moveTo('/(auth)/login');
  };
  useBackButton(isDone ? toSignIn : undefined);

  if (isDone) {
    return (
      <ProAuthShell eyebrow="Password reset" title="Password updated" onBack={toSignIn}>
        <EmptyState
          emoji="✅"
          title="Password updated"
          description="Your password has been reset. Sign in with your new password."
          actionLabel="Back to sign in"
          onAction={toSignIn}
        />
      </ProAuthShell>
    );
  }
  return (
    <ProAuthShell
      eyebrow="Self-service recovery"
      title="Reset password"
      subtitle="Recover your staff account via Email Link & 6-digit Code or Phone OTP."
      trust="Suspended accounts must submit an appeal rather than resetting password."
      onBack={() => goBackOr('/(auth)/login')}
    >
      <SegmentedTabs
        options={WAYS}
        value={way}
        onChange={(chosen) => {
          setWay(chosen);
          dropSuspension();
        }}
      />
      {suspension && (
        <Notice
          tone="danger"
          text={suspension.text}
          button={{
            label: 'Submit Suspension Appeal →',
            onPress: () =>
              router.push({
                pathname: '/(auth)/suspension-appeal',
                params: { identifier: suspension.identifier },
              }),
          }}
        />
      )}
      <Kept shown={way === 'email'}>
        <EmailRecovery {...link} />
      </Kept>
      <Kept shown={way === 'phone'}>
        <PhoneRecovery {...link} phone={phone} channel={byWhatsApp ? 'whatsapp' : 'sms'} />
      </Kept>
      <Button label="Back to sign in" variant="ghost" onPress={() => router.dismissTo('/(auth)/login')} />
    </ProAuthShell>
  );
}

type Way = 'email' | 'phone';

const WAYS: { value: Way; label: string }[] = [
  { value: 'email', label: '📧 Email & Code' },
  { value: 'phone', label: '📱 Phone / SMS OTP' },
];

const asksForPhone = ({ mode, phone }: Loose) => (mode ? mode === 'phone' : phone !== undefined);
