import { router } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

import type { Loose } from '@/core/base/readers';
import { EmptyState } from '@/ui/EmptyState';
import { goBackOr } from '@/ui/goBackOr';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { useRouteParams } from '@/ui/useRouteParams';

import { EmailRecovery } from './EmailRecovery';
import { GoTo } from '../GoTo';
import { Notice } from '@/ui/Notice';
import { PhoneRecovery } from './PhoneRecovery';
import { ProAuthShell } from '../ProAuthShell';
import { readParams } from '../readParams';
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
  const toSignIn = () => router.replace('/(auth)/login');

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
      <Tab isOpen={way === 'email'}>
        <EmailRecovery {...link} />
      </Tab>
      <Tab isOpen={way === 'phone'}>
        <PhoneRecovery {...link} phone={phone} channel={byWhatsApp ? 'whatsapp' : 'sms'} />
      </Tab>
      <GoTo label="Back to sign in" href="/(auth)/login" variant="ghost" />
    </ProAuthShell>
  );
}

type Way = 'email' | 'phone';

const WAYS: { value: Way; label: string }[] = [
  { value: 'email', label: '📧 Email & Code' },
  { value: 'phone', label: '📱 Phone / SMS OTP' },
];

const asksForPhone = ({ mode, phone }: Loose) => (mode ? mode === 'phone' : phone !== undefined);

/** Keeps what was typed while the other one is open. */
const Tab = ({ isOpen, children }: { isOpen: boolean; children: ReactNode }) => (
  <View style={{ display: isOpen ? 'flex' : 'none', gap: 14 }}>{children}</View>
);
