import { useState } from 'react';

import { authApi } from '@/core/api/endpoints/auth';
import { hasStatus } from '@/core/api/errors';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { EmailInput } from '@/ui/fields/EmailInput';
import { useFields } from '@/ui/sending/useFields';

import { checkNewPassword, NewPasswordEntry } from '../passwords/NewPasswordEntry';
import { useMayHaveWorked } from '../useMayHaveWorked';
import { isSuspended, MAYBE_RESET, PERHAPS_SENT, type Recovery, type Sent } from './useRecovery';

interface EmailRecoveryProps {
  recovery: Recovery;
  /** From the link that led here. */
  email: string;
  onReset: () => void;
}

/** A new password by a code sent to the work email. */
export function EmailRecovery({ recovery: { attempt, busy }, email, onReset }: EmailRecoveryProps) {
  const { fields, set, bind } = useFields({ email, code: '', password: '' });
  const [sent, setSent] = useState<Sent>('no');
  const wordReset = useMayHaveWorked(
    MAYBE_RESET,
    'Could not reset password. Check your email code or resend a new code.',
  );
  const typed = fields.email.trim();
  const address = typed.toLowerCase();

  const send = (isAgain = false) =>
    attempt('email code', () => mailCode(address), {
      identifier: typed,
      check: () => !typed && 'Enter your work email',
      suspended: 'Suspended accounts cannot reset password here. Submit a suspension appeal.',
      ok: `If an account matches, a ${isAgain ? 'fresh ' : ''}reset link and 6-digit code have been sent.`,
      then: () => setSent('yes'),
      lost: () => setSent('perhaps'),
    });
  const reset = () => {
    const { code, password } = fields;
    return attempt(
      'email reset',
      () => authApi.resetPasswordEmailOtp({ email: address, code, newPassword: password }),
      {
        identifier: address,
        check: () => checkNewPassword(fields, 'Enter the 6-digit code from your email'),
        word: wordReset,
        then: onReset,
      },
    );
  };

  return (
    <>
      <EmailInput label="Work email" {...bind('email')} />
      {sent !== 'no' ? (
        <>
          <Caption
            tone="info"
            text={
              sent === 'yes'
                ? `Check ${address} for your reset link or enter the 6-digit code below. If nothing comes, send it again.`
                : PERHAPS_SENT
            }
          />
          <NewPasswordEntry codeLabel="6-digit email recovery code" {...fields} set={set} />
          <Button label="Verify Code & Reset Password" size="lg" loading={busy('email reset')} onPress={reset} />
          <Button label="Resend Email & Code" variant="outline" disabled={busy()} onPress={() => send(true)} />
          <Button label="Use Different Email" variant="ghost" disabled={busy()} onPress={() => setSent('no')} />
        </>
      ) : (
        <Button label="Send reset link & code" size="lg" loading={busy()} onPress={() => send()} />
      )}
    </>
  );
}

/** A refusal passes for an acceptance: neither words nor steps may tell who has an account. */
async function mailCode(address: string): Promise<void> {
  try {
    await authApi.forgotPassword(address);
  } catch (failure) {
    if (isSuspended(failure) || hasStatus(failure, 0)) throw failure;
  }
}
