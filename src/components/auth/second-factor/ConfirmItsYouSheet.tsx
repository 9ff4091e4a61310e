import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import type { ReauthSecret } from '@/core/api/endpoints/auth';
import { getErrorCode } from '@/core/api/errors';
import { labelOf } from '@/core/rules/words';
import { describePasskeyError } from '@/core/session/passkeys';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { haptic } from '@/ui/haptic';
import { useAction } from '@/ui/sending/useAction';
import { useFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { CodeField } from '../CodeField';
import { PasswordField } from '../passwords/PasswordField';

/** What an account can be confirmed with. */
export interface ProofOptions {
  /** An authenticator app is set up. */
  hasTotp: boolean;
  /** This device can use one of the account's passkeys. */
  canUsePasskey: boolean;
  /** There are passkeys, and no authenticator app. */
  passkeyOnly?: boolean;
}

interface ConfirmationProps extends ProofOptions {
  /** False: the person closed the device's prompt. */
  onPasskey: () => Promise<boolean>;
  onSecret: (secret: ReauthSecret) => Promise<unknown>;
  onCancel: () => void;
  onSignOut?: () => Promise<unknown>;
}

interface ConfirmItsYouSheetProps extends ConfirmationProps {
  visible: boolean;
  /** The server wants a second factor. */
  mfaRequired?: boolean;
}

/** What is asked for. "none": a passkey and nothing typed. */
type Asked = 'password' | 'code' | 'both' | 'none' | 'sign in again';

/** Has the person prove that it is them, before something changes how they sign in. */
export function ConfirmItsYouSheet({ visible, mfaRequired = false, ...confirmation }: ConfirmItsYouSheetProps) {
  const { hasTotp, passkeyOnly = false, onCancel } = confirmation;
  const first = hasTotp ? 'code' : mfaRequired || passkeyOnly ? 'none' : 'password';
  return (
    <Sheet visible={visible} onClose={onCancel} title="Confirm it's you">
      <Confirmation key={first} first={first} {...confirmation} />
    </Sheet>
  );
}

function Confirmation({ first, ...props }: ConfirmationProps & { first: Asked }) {
  const { canUsePasskey, onPasskey, onSecret, onCancel, onSignOut } = props;
  const [asked, setAsked] = useState(first);
  const { fields, set, bind } = useFields({ password: '', code: '' });
  const codeField = useRef<TextInput>(null);
  const { run, busy } = useAction({ exclusive: true });

  const asksCode = asked === 'code' || asked === 'both';
  const asksPassword = asked === 'password' || asked === 'both';
  const asksSecret = asksCode || asksPassword;
  const mustSignIn = asked === 'sign in again';
  const offersPasskey = canUsePasskey && !mustSignIn;
  const isStuck = asked === 'none' && !canUsePasskey;

  const missing = () => {
    if (asksCode && fields.code.length < 6) return ENTER_CODE;
    if (!asksPassword || fields.password) return undefined;
    return asksCode ? 'Enter your password and a code from your authenticator app' : 'Enter your password';
  };
  const confirm = () => {
    const secret = { ...(asksPassword && { password: fields.password }), ...(asksCode && { totpCode: fields.code }) };
    return run('secret', () => onSecret(secret), {
      check: missing,
      word: (failure) => {
        const instead = askedInstead(failure);
        return instead ? instead.words : describePasskeyError(failure);
      },
      buzz: 'both',
      otherwise: (failure) => {
        const instead = askedInstead(failure)?.ask;
        set('code', '');
        if (instead) setAsked(instead === 'code' && asksPassword && asksCode ? 'both' : instead);
        else if (!asksCode) set('password', '');
      },
    });
  };

  const confirmWithPasskey = () =>
    run('passkey', async () => (await onPasskey()) && haptic.success(), {
      word: describePasskeyError,
      otherwise: haptic.error,
    });

  return (
    <Stack gap="base">
      <Text muted>
        {mustSignIn
          ? 'To confirm it’s you, sign out and sign in again.'
          : "For your security, confirm it's you before changing how you sign in."}
      </Text>
      {offersPasskey && (
        <Button
          label="Use your passkey"
          size="lg"
          loading={busy('passkey')}
          disabled={busy()}
          onPress={confirmWithPasskey}
        />
      )}
      {offersPasskey && asksSecret && <Caption center text={`or enter your ${labelOf(SECRETS, asked, '')}`} />}
      {asksPassword && (
        <PasswordField
          label="Password"
          shown={false}
          returnKeyType={asksCode ? 'next' : 'go'}
          submitBehavior={asksCode ? 'submit' : 'blurAndSubmit'}
          onSubmitEditing={() => (asksCode ? codeField.current?.focus() : void confirm())}
          {...bind('password')}
        />
      )}
      {asksCode && (
        <CodeField
          label="Authenticator code"
          ref={codeField}
          value={fields.code}
          onChange={(code) => set('code', code)}
          onSubmitEditing={confirm}
        />
      )}
      {asksSecret && (
        <Button
          label="Confirm"
          size="lg"
          variant={canUsePasskey ? 'outline' : 'primary'}
          loading={busy('secret')}
          disabled={busy()}
          onPress={confirm}
        />
      )}
      {isStuck && (
        <Caption text="This account confirms with a passkey. Use a device that has your passkey, or sign out and sign in again." />
      )}
      {onSignOut && (mustSignIn || isStuck) && (
        <Button
          label="Sign out and sign in again"
          size="lg"
          variant={mustSignIn ? 'primary' : 'outline'}
          loading={busy('sign out')}
          disabled={busy()}
          onPress={() => run('sign out', onSignOut, { word: () => null })}
        />
      )}
      <Button label="Cancel" variant="ghost" disabled={busy()} onPress={onCancel} />
    </Stack>
  );
}

const SECRETS = { password: 'password', code: 'authenticator code', both: 'password and authenticator code' };

const ENTER_CODE = 'Enter the 6-digit code from your authenticator app';

/** Refusals that ask for another proof than the one given. */
const INSTEAD: Record<string, { ask: Asked; words: string | null }> = {
  PASSWORD_AND_CODE_REQUIRED: {
    ask: 'both',
    words: 'For your security, enter your password and a new code from your authenticator app.',
  },
  TOTP_REQUIRED: { ask: 'code', words: ENTER_CODE },
  USE_PASSKEY: { ask: 'none', words: 'Your account signs in with a passkey. Use your passkey to confirm.' },
  REAUTH_SIGN_IN_AGAIN: { ask: 'sign in again', words: null },
};

const askedInstead = (failure: unknown) => labelOf(INSTEAD, getErrorCode(failure), undefined);
