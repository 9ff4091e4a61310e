import { isRefusal } from '@/core/api/errors';
import { soon } from '@/core/base/within';
import { keptFor } from '@/ui/useKept';

/**
 * A record as it is by now, just before somebody's changes are put over it. Where it can't be had, the first press says so,
 * and the next one goes by what is `held`.
 */
export async function latestOf<Held>(subject: string, read: () => Promise<Held>, held?: Held): Promise<Held> {
  const person = keptFor(`${subject} unread`, () => ({ warnedAt: 0 }));
  try {
    return await soon(read());
  } catch (failure) {
    if (isRefusal(failure)) throw failure;
    if (held && Date.now() - person.warnedAt < KNOWS_FOR_MS) return held;
    person.warnedAt = Date.now();
    throw new Error(held ? UNCHECKED : UNREAD, { cause: failure });
  }
}

/** Long enough for another press, and for all that it sends. */
const KNOWS_FOR_MS = 60_000;

const UNREAD = 'What is recorded could not be read, and nothing was sent. Try again.';
const UNCHECKED =
  'Whether a colleague has changed the record could not be checked, and nothing was sent. Press again to send it all the same.';
