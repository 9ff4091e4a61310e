import type { Dispatch, SetStateAction } from 'react';
import { create } from 'zustand';

import { authStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';

/** What was typed and not yet sent, by what it belongs to. It lasts as long as the app runs. */
const useDrafts = create<Record<string, unknown>>(() => ({}));

authStore.subscribe((now, before) => {
  if (userIdOf(now.user) !== userIdOf(before.user)) useDrafts.setState({}, true);
});

/**
 * `useState` for what a person types about one subject: it is there again when they come back, and gone once somebody
 * else signs in. Set it back to blank when it was sent, not when somebody looks.
 *
 *     const [message, setMessage] = useDraft(`chat ${consultationId}`, '');
 */
export function useDraft<Value>(subject: string, blank: Value): [Value, Dispatch<SetStateAction<Value>>] {
  // One subject has one kind of draft.
  const read = (drafts: Record<string, unknown>) => (subject in drafts ? (drafts[subject] as Value) : blank);
  const value = useDrafts(read);
  const set: Dispatch<SetStateAction<Value>> = (next) =>
    useDrafts.setState((drafts) => ({
      [subject]: next instanceof Function ? next(read(drafts)) : next,
    }));
  return [value, set];
}

/** What lasts as long as the drafts, but is no plain value: a composer's store, or the keys of what was sent. */
export function keptFor<Held>(subject: string, make: () => Held): Held {
  if (!(subject in useDrafts.getState())) useDrafts.setState({ [subject]: make() });
  // One subject has one kind of draft.
  return useDrafts.getState()[subject] as Held;
}
