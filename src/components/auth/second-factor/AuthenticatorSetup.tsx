import { useState } from 'react';
import { View } from 'react-native';

import { authApi } from '@/core/api/endpoints/auth';
import { useAuthStore } from '@/core/session/authStore';
import { Stack } from '@/ui/Stack';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { QrCode } from '@/ui/QrCode';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';

import { AuthenticatorCodeField } from './AuthenticatorCodeField';
import { AUTHENTICATOR_APPS } from './SecondStepChoice';
import type { PasskeyManager } from './StepUpSheet';
import type { AuthenticatorKey } from './useMfaSetup';

interface AuthenticatorSetupProps {
  authenticatorKey: AuthenticatorKey;
  manager: PasskeyManager;
  onVerified: (answer: unknown) => unknown;
  onStartOver: () => void;
}

/** Hands the account's key to an authenticator app, and has its first code prove that it arrived. */
export function AuthenticatorSetup({ authenticatorKey, manager, onVerified, onStartOver }: AuthenticatorSetupProps) {
  const { secret, qrUri, resumed } = authenticatorKey;
  const { fontFamily } = useTheme();
  const email = useAuthStore(({ user }) => user?.email);
  const [code, setCode] = useState('');
  const { run, busy } = useAction();

  const askForNewCode = () => {
    setCode('');
    toast.info('You’re confirmed. Enter the new code from your authenticator app to finish.');
  };
  const verify = () =>
    run(
      'verify',
      // By the time the person has confirmed, the code is worth nothing.
      () => manager.protect(() => authApi.mfaVerify(code), onVerified, { replay: false, onConfirmed: askForNewCode }),
      { fail: 'That code was not accepted. Try the next one.', otherwise: () => setCode('') },
    );

  return (
    <>
      <Card gap="xs">
        <Text variant="bodyMedium">1. Install an authenticator app</Text>
        <Text muted>{AUTHENTICATOR_APPS}</Text>
      </Card>
      <Card gap="md">
        <Text variant="bodyMedium">2. Scan this code</Text>
        {qrUri && (
          <View style={{ alignSelf: 'center' }}>
            <QrCode value={qrUri} label="QR code for your authenticator app" />
          </View>
        )}
        {secret && (
          <Stack gap="xs">
            <Text variant="caption" muted>
              Can&apos;t scan? Enter this key manually:
            </Text>
            <Text selectable style={{ fontFamily: fontFamily.semibold, letterSpacing: 0.5 }}>
              {secret}
            </Text>
            <Text variant="caption" muted>
              Account: {email || 'your Quenmara account'} · Type: time-based (TOTP)
            </Text>
          </Stack>
        )}
        {resumed && (
          <Text variant="caption" muted>
            Resuming the setup you already started — this is the same key you scanned before.
          </Text>
        )}
      </Card>
      <Card gap="md">
        <Text variant="bodyMedium">3. Enter the 6-digit code</Text>
        <AuthenticatorCodeField value={code} onChange={setCode} />
        <Button label="Verify and enable" loading={busy()} disabled={code.length < 6} onPress={verify} />
      </Card>
      <Button label="Start over with a new key" variant="ghost" size="sm" disabled={busy()} onPress={onStartOver} />
      <Text variant="caption" muted>
        Quenmara requires two-factor authentication for every staff account because a single password on a shared or
        lost phone is enough to reach patient records.
      </Text>
    </>
  );
}
