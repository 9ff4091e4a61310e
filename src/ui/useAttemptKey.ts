import { useState } from 'react';

import { isRefusal, isAmbiguousApiFailure } from '@/core/api/errors';
import { newIdempotencyKey } from '@/core/api/idempotency';

import { keptFor } from './useDraft';

type Keep = 'never' | 'any-failure' | 'no-refusal' | 'no-answer';

/**
 * One idempotency key for each attempt at a write, where the client's own isn't enough: for a queue that must know it, or
 * where more than the body tells a second try from a new write. A failed one that is tried again unchanged goes out under
 * its former key: after any failure (for money), after any but a refusal, only where it may have arrived, or never. It is
 * forgotten after success, and once something else was sent: "A lost, B sent, A again" is a new order. It is kept as long
 * as the component that calls this, or with a subject as long as its drafts are.
 *
 *     const attempt = useAttemptKey('payment', 'any-failure');
 *     run('pay', () => attempt([orderId, body], (key) => labApi.pay(orderId, body, key)));
 */
export function useAttemptKey(prefix: string, keep: Keep, subject?: string) {
  const make = () => attemptKeys(prefix, keep);
  const [attempt] = useState(() => (subject ? keptFor(`${prefix} keys ${subject}`, make) : make()));
  return attempt;
}

/** The same outside a component, for keys that must outlive a screen. */
export function attemptKeys(prefix: string, keep: Keep) {
  let last: { written: string; key: string } | undefined;

  return async <Answer>(payload: unknown, send: (key: string) => Promise<Answer>): Promise<Answer> => {
    const written = JSON.stringify(payload) ?? '';
    const attempt = last?.written === written ? last : { written, key: newIdempotencyKey(prefix) };
    last = attempt;
    const forget = () => {
      if (last === attempt) last = undefined;
    };
    try {
      const answer = await send(attempt.key);
      forget();
      return answer;
    } catch (failure) {
      const isKept = {
        never: false,
        'any-failure': true,
        'no-refusal': !isRefusal(failure),
        'no-answer': isAmbiguousApiFailure(failure),
      };
      if (!isKept[keep]) forget();
      throw failure;
    }
  };
}
