import { useState } from 'react';

import { isRefusal } from '@/core/api/errors';
import { newIdempotencyKey } from '@/core/api/idempotency';

import { keptFor } from './useDraft';

type Keep = 'any-failure' | 'no-refusal';

/**
 * One idempotency key for each attempt at a write, where the client's own isn't enough: for a queue that must know it, or
 * where more than the body tells a second try from a new write. A failed one that is tried again unchanged goes out under
 * its former key, after a refusal only where `keep` says so. It is forgotten after success, and once something else was
 * sent: "A lost, B sent, A again" is a new order. It is kept as long as the component that calls this, or with a subject
 * as long as its drafts are.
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
      if (keep === 'no-refusal' && isRefusal(failure)) forget();
      throw failure;
    }
  };
}
