import { isRefusal } from '@/core/api/errors';
import { soon } from '@/core/base/within';
import { letDecide } from '@/ui/step';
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
    if (!held) throw new Error(UNREAD, { cause: failure });
    letDecide(person);
    return held;
  }
}

const UNREAD = 'What is recorded could not be read, and nothing was sent. Try again.';
