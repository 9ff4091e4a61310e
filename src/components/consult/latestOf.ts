import { isRefusal } from '@/core/api/errors';
import { soon } from '@/core/base/within';
import { asOfNow } from '@/ui/sending/step';
import { keptFor } from '@/ui/sending/useKept';

/**
 * A record as it is by now, just before somebody's changes are put over it: else a colleague's words would be gone. Where it
 * can't be had, they go over what is `held`, once the person knows.
 */
export async function latestOf<Held>(subject: string, read: () => Promise<Held>, held?: Held): Promise<Held> {
  if (!held) return soon(read()).catch(sayUnread);
  const person = keptFor(`${subject} unread`, () => ({ warnedAt: 0 }));
  return (await asOfNow(read, person)) ?? held;
}

function sayUnread(failure: unknown): never {
  if (isRefusal(failure)) throw failure;
  throw new Error('What is recorded could not be read, and nothing was sent. Try again.', { cause: failure });
}
