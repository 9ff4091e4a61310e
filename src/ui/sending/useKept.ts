import { type Dispatch, type SetStateAction, useState } from 'react';
import { create } from 'zustand';

import { authStore, scopeOf, useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';

import { Hand } from './Hand';

/** By what it belongs to. It lasts as long as the app runs. */
const useAllKept = create<Record<string, unknown>>(() => ({}));

let owner = userIdOf(authStore.getState().user);
authStore.subscribe(({ user }) => {
  // A session that has ended takes nothing from who begins the next one, only from anybody else.
  const person = userIdOf(user);
  if (!person || person === owner) return;
  owner = person;
  useAllKept.setState({}, true);
  things.forEach((thing) => thing instanceof Hand && thing.letGo());
  things.clear();
});

/**
 * `useState` for what belongs to a subject: it is there again when the person comes back to it, at the facility where they
 * left it, and gone for anybody else. Without a subject it lasts as long as the component, and what was typed before it was
 * known about whom goes with them.
 */
export function useKept<Value>(subject: string | undefined, blank: Value): [Value, Dispatch<SetStateAction<Value>>] {
  const own = useState(blank);
  const [atFirst] = useState(blank);
  const before = own[0] === atFirst ? blank : own[0];
  const place = placeOf(subject, useAuthStore(scopeOf));
  // One subject has one kind of value.
  const read = (all: Record<string, unknown>) => (all[place] === undefined ? before : (all[place] as Value));
  const value = useAllKept(read);
  const set: Dispatch<SetStateAction<Value>> = (next) =>
    useAllKept.setState((all) => ({ [place]: next instanceof Function ? next(read(all)) : next }));
  return subject === undefined ? own : [value, set];
}

const things = new Map<string, unknown>();

/** What lasts as long, but is no plain value: a composer's store. */
export function keptFor<Thing>(subject: string, make: () => Thing): Thing {
  const place = placeOf(subject, scopeOf(authStore.getState()));
  if (!things.has(place)) things.set(place, make());
  // One subject has one kind of thing.
  return things.get(place) as Thing;
}

const placeOf = (subject = '', scope = '') => `${scope} ${subject}`;
