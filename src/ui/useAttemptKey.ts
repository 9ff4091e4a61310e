import { useState } from 'react';

import { isAmbiguousApiFailure, isRefusal } from '@/core/api/errors';
import { newIdempotencyKey } from '@/core/api/idempotency';

type Keep = 'never' | 'any-failure' | 'no-refusal' | 'no-answer';

/**
 * One idempotency key for each attempt at a write. A failed one that is tried again unchanged goes out under its former
 * key, whatever was tried in between, so that the server can tell that it has it already: after any failure (for money:
 * a gateway's 504 is an answer too), after any but a refusal, only when no answer came, or never. After success the
 * key is forgotten: a second, equal dose or payment is a new one. It is kept as long as the component that calls this:
 * where a sheet's content goes with the sheet, call it above, and name the subject in what is compared.
 *
 *     const attempt = useAttemptKey('payment', 'any-failure');
 *     run('pay', () => attempt([orderId, body], (key) => labApi.pay(orderId, body, key)));
 */
export function useAttemptKey(prefix: string, keep: Keep) {
  const [attempt] = useState(() => attemptKeys(prefix, keep));
  return attempt;
}

/** The same outside a component, for keys that must outlive a screen. */
export function attemptKeys(prefix: string, keep: Keep) {
  const open = new Map<string, string>();

  return async <Answer>(payload: unknown, send: (key: string) => Promise<Answer>): Promise<Answer> => {
    const written = JSON.stringify(payload) ?? '';
    const key = open.get(written) ?? newIdempotencyKey(prefix);
    open.set(written, key);
    const forget = () => open.get(written) === key && open.delete(written);
    try {
      const answer = await send(key);
      forget();
      return answer;
    } catch (failure) {
      if (keep === 'never' || (keep === 'no-answer' && !isAmbiguousApiFailure(failure))) forget();
      if (keep === 'no-refusal' && isRefusal(failure)) forget();
      throw failure;
    }
  };
}
