import { isRefusal } from '@/core/api/errors';
import { newIdempotencyKey } from '@/core/api/idempotency';

/** One key for each attempt, which the queue must know: an equal dispense keeps it until it was answered. */
export function dispenseKeys() {
  let last: { written: string; key: string } | undefined;

  return async <Answer>(payload: unknown, send: (key: string) => Promise<Answer>): Promise<Answer> => {
    const written = JSON.stringify(payload) ?? '';
    const attempt = last?.written === written ? last : { written, key: newIdempotencyKey('dispense') };
    last = attempt;
    const forget = () => {
      if (last === attempt) last = undefined;
    };
    try {
      const answer = await send(attempt.key);
      forget();
      return answer;
    } catch (failure) {
      if (isRefusal(failure)) forget();
      throw failure;
    }
  };
}
