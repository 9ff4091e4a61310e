import { router } from 'expo-router';

import { getErrorCode, getErrorMessage } from '@/core/api/errors';
import { classifyAccessError } from '@/core/data/accessErrors';
import { OVERTAKEN, useAuthStore } from '@/core/session/authStore';
import { AccessErrorState, type AccessRefusal } from '@/ui/AccessErrorState';
import { Button } from '@/ui/Button';
import { Notice } from '@/ui/Notice';

const SUSPENSIONS: Record<string, string> = {
  ACCOUNT_SUSPENDED: 'Account suspended',
  ACCOUNT_BANNED: 'Account permanently suspended',
};

/** A new password, proved by a code, opens these accounts. */
const RECOVERABLE = [
  'ACCOUNT_LOCKED',
  'INVALID_PASSWORD',
  'ACCOUNT_NOT_SETUP',
  'ACCOUNT_PENDING_ACTIVATION',
  'ACCOUNT_INACTIVE',
];

/** Refusals with a next step, which stand in the form and need no toast; and what is nobody's news any more. */
export const TOLD_IN_FORM = Object.fromEntries(
  [...Object.keys(SUSPENSIONS), ...RECOVERABLE, OVERTAKEN].map((code) => [code, null]),
);

interface SignInTroubleProps {
  /** The failure of the last sign-in. */
  refusal: unknown;
  email: string;
}

/** Why the person isn't signed in, and what to do about it. */
export function SignInTrouble({ refusal, email }: SignInTroubleProps) {
  // Also tells why a session has ended.
  const error = useAuthStore((session) => session.error);
  const code = getErrorCode(refusal) ?? '';
  const suspension = SUSPENSIONS[code];

  if (suspension) {
    const told: AccessRefusal = classifyAccessError(refusal) ?? {
      kind: 'permission',
      title: suspension,
      message: getErrorMessage(refusal, 'Your account is suspended. Submit an appeal for review.'),
    };
    const appeal = () =>
      router.push({ pathname: '/(auth)/suspension-appeal', params: email ? { identifier: email } : {} });
    return (
      <>
        <AccessErrorState error={told} inline />
        <Button label="Submit an appeal" variant="outline" size="sm" fullWidth={false} onPress={appeal} />
      </>
    );
  }
  if (RECOVERABLE.includes(code)) {
    return (
      <Notice
        tone="warning"
        text={getErrorMessage(
          refusal,
          'Need access? Use self-service Email or Phone/SMS OTP recovery to reset your password.',
        )}
        button={{ label: 'Reset via Email or Phone OTP →', onPress: () => router.push('/(auth)/forgot-password') }}
      />
    );
  }
  return error && <Notice tone="danger" text={error} />;
}
