import { useState } from 'react';

import { getErrorCode, getErrorMessage, hasStatus } from '@/core/api/errors';
import { type ActionWords, useAction } from '@/ui/sending/useAction';

/** An account that can't be recovered, only appealed for. */
interface Suspension {
  text: string;
  identifier: string;
}

interface AttemptWords<Answer> extends ActionWords<Answer> {
  /** The account that is being recovered, as an appeal would name it. */
  identifier: string;
  /** Said of a suspended account where the server has no words. */
  suspended?: string;
  /** In place of words, where no answer came. */
  lost?: () => void;
}

/** What both ways of recovering a password send goes through here: one busy state, one answer to a suspension. */
export function useRecovery() {
  const [suspension, setSuspension] = useState<Suspension>();
  const { run, busy } = useAction();

  const attempt = <Answer>(key: string, send: () => Promise<Answer>, words: AttemptWords<Answer>) =>
    run(
      key,
      () => {
        setSuspension(undefined);
        return send();
      },
      {
        ...words,
        refusals: { ...words.refusals, ACCOUNT_SUSPENDED: null, ACCOUNT_BANNED: null },
        word: (failure) => {
          if (words.lost && hasStatus(failure, 0)) return null;
          return words.word ? words.word(failure) : getErrorMessage(failure, words.fail);
        },
        otherwise: (failure) => {
          if (isSuspended(failure)) {
            setSuspension({
              identifier: words.identifier,
              text: getErrorMessage(failure, words.suspended ?? SUSPENDED),
            });
          } else if (hasStatus(failure, 0)) words.lost?.();
          else words.otherwise?.(failure);
        },
      },
    );
  return { attempt, busy, suspension, dropSuspension: () => setSuspension(undefined) };
}

export type Recovery = ReturnType<typeof useRecovery>;

export const isSuspended = (failure: unknown): boolean =>
  ['ACCOUNT_SUSPENDED', 'ACCOUNT_BANNED'].includes(getErrorCode(failure) ?? '');

/** Whether a code is on its way: after a request without an answer it may be. */
export type Sent = 'no' | 'yes' | 'perhaps';
export const PERHAPS_SENT = 'No answer came. If a code arrives, enter it here.';
export const MAYBE_RESET = 'Your password may have been changed all the same: try to sign in with the new one.';

const SUSPENDED = 'This account is suspended and must submit an appeal.';
