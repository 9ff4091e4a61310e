import { useState } from 'react';

import { authApi } from '@/core/api/endpoints/auth';
import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { QrCode } from '@/ui/QrCode';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { CodeField } from '../CodeField';
import { AUTHENTICATOR_APPS } from './SecondStepChoice';
import type { PasskeyManager } from './StepUpSheet';
import { type AuthenticatorKey, isEnabledAlready, SECOND_FACTOR } from './useMfaSetup';

const NO_ANSWER = 'No answer came. Press again with the same code: your recovery codes come with the answer.';

interface AuthenticatorSetupProps {
  authenticatorKey: AuthenticatorKey;
  manager: PasskeyManager;
  onVerified: (answer: unknown) => unknown;
  onStartOver: () => void;
}

/** Hands the account's key to an authenticator app, and has its first code prove that it arrived. */
export function AuthenticatorSetup({ authenticatorKey, manager, onVerified, onStartOver }: AuthenticatorSetupProps) {
  const { secret, qrUri, resumed } = authenticatorKey;
  const email = useAuthStore(({ user }) => user?.email);
  const [code, setCode] = useState('');
  const { run, busy } = useAction(SECOND_FACTOR);

  const askForNewCode = () => {
    setCode('');
    toast.info('You’re confirmed. Enter the new code from your authenticator app to finish.');
  };
  const verify = () =>
    run(
      'verify',
      // By the time the person has confirmed, the code is worth nothing.
      () => manager.protect(() => authApi.mfaVerify(code), onVerified, { replay: false, onConfirmed: askForNewCode }),
      {
        on: code,
        word: (failure) =>
          isEnabledAlready(failure)
            ? null
            : getErrorMessage(failure, 'That code was not accepted. Try the next one.', NO_ANSWER),
        otherwise: (failure) => {
          // The first press did it, but its answer was lost.
          if (isEnabledAlready(failure)) void onVerified(undefined);
          // Pressed again with the same code it is the same attempt, whose answer brings the recovery codes.
          else if (!isAmbiguousApiFailure(failure)) setCode('');
        },
      },
    );

  return (
    <>
      <Card title="1. Install an authenticator app" gap="xs">
        <Text muted>{AUTHENTICATOR_APPS}</Text>
      </Card>
      <Card title="2. Scan this code" gap="md">
        {qrUri && (
          <Row center>
            <QrCode value={qrUri} label="QR code for your authenticator app" />
          </Row>
        )}
        {secret && (
          <Stack gap="xs">
            <Caption text="Can't scan? Enter this key manually:" />
            <Text selectable strong>
              {secret}
            </Text>
            <Caption text={`Account: ${email || 'your Quenmara account'} · Type: time-based (TOTP)`} />
          </Stack>
        )}
        {resumed && (
          <Caption text="Resuming the setup you already started — this is the same key you scanned before." />
        )}
      </Card>
      <Card title="3. Enter the 6-digit code" gap="md">
        <CodeField label="Authenticator code" value={code} onChange={setCode} />
        <Button label="Verify and enable" loading={busy('verify')} disabled={code.length < 6} onPress={verify} />
      </Card>
      <Button label="Start over with a new key" variant="ghost" size="sm" disabled={busy()} onPress={onStartOver} />
      <Caption text="Quenmara requires two-factor authentication for every staff account because a single password on a shared or lost phone is enough to reach patient records." />
    </>
  );
}
