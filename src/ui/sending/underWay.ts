import { useSyncExternalStore } from 'react';

import { apiClient } from '@/core/api/client';
import { Emitter } from '@/core/api/emitters';

import { noteSent } from '../presses';

/** What is being sent, by its thing and name: known above every sheet, so that none gives a second go. */
const presses = new Map<string, object>();
const changes = new Emitter<[]>();
const BREAK = '\n';

// A call that a closed gate held never comes back.
apiClient.onGateCleared(() => {
  presses.clear();
  changes.emit();
});

const follow = (tell: () => void) => changes.on(tell);

const namesOf = (thing: string) =>
  [...presses.keys()].filter((name) => name.startsWith(thing + BREAK)).map((name) => name.slice(thing.length + 1));

/** The names of what is under way for this thing. */
export function useUnderWay(thing: string): string[] {
  const names = useSyncExternalStore(follow, () => namesOf(thing).join(BREAK));
  return names ? names.split(BREAK) : [];
}

export const isUnderWay = (thing: string, name?: string): boolean =>
  name === undefined ? namesOf(thing).length > 0 : presses.has(thing + BREAK + name);

/** Notes a press, before the next draw; gives what ends it. */
export function begin(thing: string, name: string): () => void {
  const press = {};
  const place = thing + BREAK + name;
  presses.set(place, press);
  const answered = noteSent();
  changes.emit();
  return () => {
    if (presses.get(place) !== press) return;
    presses.delete(place);
    answered();
    changes.emit();
  };
}
