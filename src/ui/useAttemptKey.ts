import { useRef } from 'react';

import { isAmbiguousApiFailure } from '@/core/api/errors';
import { newIdempotencyKey } from '@/core/api/idempotency';

type Keep = 'never' | 'any-failure' | 'no-answer';

/**
 * One idempotency key for each attempt at a write. A failed one that is tried again unchanged goes out under its former
 * key, so that the server can tell that it has it already: after any failure, only when no answer came, or never. After
 * success the key is forgotten: a second, equal dose or payment is a new one. It is kept as long as the component that
 * calls this: where a sheet's content goes with the sheet, call it above.
 *
 *     const attempt = useAttemptKey('dispense', 'no-answer');
 *     run('dispense', () => attempt(body, (key) => pharmacyApi.dispense(id, body, key)));
 */
export function useAttemptKey(prefix: string, keep: Keep) {
  const last = useRef<{ key: string; payload: string } | undefined>(undefined);

  return async <Answer>(payload: unknown, send: (key: string) => Promise<Answer>): Promise<Answer> => {
    const written = JSON.stringify(payload) ?? '';
    const attempt =
      last.current?.payload === written ? last.current : { key: newIdempotencyKey(prefix), payload: written };
    last.current = attempt;
    const forget = () => {
      if (last.current === attempt) last.current = undefined;
    };
    try {
      const answer = await send(attempt.key);
      forget();
      return answer;
    } catch (failure) {
      if (keep === 'never' || (keep === 'no-answer' && !isAmbiguousApiFailure(failure))) forget();
      throw failure;
    }
  };
}
