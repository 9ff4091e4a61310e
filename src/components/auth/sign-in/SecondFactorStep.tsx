import { useState } from 'react';

import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';
import { authStore, type MfaChallenge } from '@/core/session/authStore';
import { describePasskeyError, isPasskeySupported } from '@/core/session/passkeys';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';
import { OTPInput } from '@/ui/fields/OTPInput';
import { useAction } from '@/ui/sending/useAction';
import { useTheme } from '@/ui/theme';

import { ProAuthShell } from '../ProAuthShell';

/** A code works once, but pressed again after a lost answer it is the same attempt. */
const orNoAnswer = (fail: string) => (failure: unknown) =>
  getErrorMessage(failure, fail, 'No answer came. Press again with the same code.');

/** The second half of a sign-in: a code, a passkey or one of the codes kept for when both are out of reach. */
export function SecondFactorStep({ challenge }: { challenge: MfaChallenge }) {
  const { email, methods = ['totp'] } = challenge;
  const offersCode = methods.includes('totp');
  const offersPasskey = methods.includes('passkey') && isPasskeySupported();
  const { verifyMfa, verifyRecoveryCode, verifyMfaWithPasskey, cancelMfa } = authStore.getState();

  const { color } = useTheme();
  const [code, setCode] = useState('');
  const [recoveryCode, setRecoveryCode] = useState('');
  const [choseRecovery, setChoseRecovery] = useState(false);
  const check = useAction();
  const passkey = useAction();

  // Under its own key, a corrected code doesn't wait for the answer to the wrong one.
  const verify = (typed: string) =>
    check.run(typed, () => verifyMfa(typed), {
      word: orNoAnswer('Invalid code'),
      on: typed,
      otherwise: (failure) => !isAmbiguousApiFailure(failure) && setCode((now) => (now === typed ? '' : now)),
    });
  const verifyRecovery = () =>
    check.run('recovery', () => verifyRecoveryCode(recoveryCode.trim()), {
      word: orNoAnswer('Invalid recovery code'),
      on: recoveryCode,
    });
  const verifyPasskey = () => passkey.run('passkey', verifyMfaWithPasskey, { word: describePasskeyError });

  const entry = choseRecovery ? 'recovery' : offersCode ? 'code' : offersPasskey ? 'passkey' : 'recovery';
  const subtitle = () => {
    if (choseRecovery) return `Enter one of your one-time recovery codes for ${email}.`;
    if (offersPasskey && offersCode) {
      return `Use your passkey, or enter the 6-digit code from your authenticator app for ${email}.`;
    }
    if (offersPasskey) return `Confirm it's you with your passkey for ${email}.`;
    if (offersCode) return `Enter the 6-digit code from your authenticator app for ${email}.`;
    return `Passkeys aren't available on this device. Enter one of your recovery codes for ${email}, or sign in on a device that has your passkey.`;
  };
  const toRecovery = <Button label="Use a recovery code" variant="ghost" onPress={() => setChoseRecovery(true)} />;

  return (
    <ProAuthShell
      eyebrow="Security check"
      title="Verify it's you"
      subtitle={subtitle()}
      trust="Multi-factor authentication protects patient data."
      onBack={cancelMfa}
    >
      {offersPasskey && !choseRecovery && (
        <Button
          label="Use your passkey"
          size="lg"
          loading={passkey.busy()}
          disabled={check.busy()}
          onPress={verifyPasskey}
        />
      )}
      {offersPasskey && entry === 'code' && <Caption center text="or enter your 6-digit code" />}

      {entry === 'passkey' && toRecovery}
      {entry === 'code' && (
        <>
          <OTPInput value={code} onChange={setCode} onComplete={verify} />
          <Button
            label="Verify"
            size="lg"
            variant={offersPasskey ? 'outline' : 'primary'}
            loading={check.busy()}
            disabled={code.length < 6 || passkey.busy()}
            onPress={() => verify(code)}
          />
          {toRecovery}
        </>
      )}
      {entry === 'recovery' && (
        <>
          <Input
            label="Recovery code"
            autoCapitalize="characters"
            autoCorrect={false}
            autoComplete="off"
            value={recoveryCode}
            onChangeText={setRecoveryCode}
          />
          <Button
            label="Verify recovery code"
            size="lg"
            loading={check.busy()}
            disabled={!recoveryCode.trim()}
            onPress={verifyRecovery}
          />
          {(offersCode || offersPasskey) && (
            <Button
              label={offersCode ? 'Use authenticator code instead' : 'Use your passkey instead'}
              variant="ghost"
              onPress={() => setChoseRecovery(false)}
            />
          )}
        </>
      )}
      <Button
        label="Sign in with a different account"
        variant="ghost"
        textStyle={{ color: color.textMuted }}
        onPress={cancelMfa}
      />
    </ProAuthShell>
  );
}
