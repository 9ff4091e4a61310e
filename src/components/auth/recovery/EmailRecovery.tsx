import { useState } from 'react';

import { authApi } from '@/core/api/endpoints/auth';
import { isAmbiguousApiFailure } from '@/core/api/errors';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { EmailInput } from '@/ui/EmailInput';
import { useFields } from '@/ui/useFields';

import { checkNewPassword, NewPasswordEntry } from '../passwords/NewPasswordEntry';
import { isSuspended, type Recovery } from './useRecovery';

interface EmailRecoveryProps {
  recovery: Recovery;
  /** From the link that led here. */
  email: string;
  onReset: () => void;
}

/** A new password by a code sent to the work email. */
export function EmailRecovery({ recovery: { attempt, busy }, email, onReset }: EmailRecoveryProps) {
  const { fields, set, bind } = useFields({ email, code: '', password: '' });
  const [isSent, setSent] = useState(false);
  const typed = fields.email.trim();
  const address = typed.toLowerCase();

  const send = (isAgain = false) =>
    attempt('email', () => mailCode(address), {
      identifier: typed,
      check: () => !typed && 'Enter your work email',
      ok: (isAccepted) => {
        if (!isAccepted)
          return `If an account matches, a ${isAgain ? 'fresh ' : ''}reset link and 6-digit code have been sent.`;
        return isAgain
          ? 'A fresh reset link and 6-digit recovery code have been sent.'
          : 'Reset link and 6-digit recovery code sent to your email.';
      },
      then: () => setSent(true),
    });
  const reset = () => {
    const { code, password } = fields;
    return attempt('email', () => authApi.resetPasswordEmailOtp({ email: address, code, newPassword: password }), {
      identifier: address,
      check: () => checkNewPassword(fields, 'Enter the 6-digit code from your email'),
      fail: 'Could not reset password. Check your email code or resend a new code.',
      then: onReset,
    });
  };

  return (
    <>
      <EmailInput label="Work email" {...bind('email')} />
      {isSent ? (
        <>
          <Caption tone="info" text={`Check ${address} for your reset link or enter the 6-digit code below.`} />
          <NewPasswordEntry codeLabel="6-digit email recovery code" {...fields} set={set} />
          <Button label="Verify Code & Reset Password" size="lg" loading={busy()} onPress={reset} />
          <Button label="Resend Email & Code" variant="outline" disabled={busy()} onPress={() => send(true)} />
          <Button label="Use Different Email" variant="ghost" disabled={busy()} onPress={() => setSent(false)} />
        </>
      ) : (
        <Button label="Send reset link & code" size="lg" loading={busy()} onPress={() => send()} />
      )}
    </>
  );
}

/** Whether the server took the request. A refusal goes on all the same: it mustn't tell who has an account. */
async function mailCode(address: string): Promise<boolean> {
  try {
    await authApi.forgotPassword(address);
    return true;
  } catch (failure) {
    if (isSuspended(failure) || isAmbiguousApiFailure(failure)) throw failure;
    return false;
  }
}
