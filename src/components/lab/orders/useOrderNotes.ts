import { useEffect, useEffectEvent } from 'react';

import { fieldsOf } from '@/core/base/readers';
import { storedRecord } from '@/core/base/stored';
import { useAuthStore } from '@/core/session/authStore';
import { useKept } from '@/ui/sending/useKept';

/** By the order's id. */
type Notes<Note> = Partial<Record<string, Note>>;

const NONE = {};

/**
 * What this device alone knows of a laboratory's orders: it outlives the app, and a colleague who signs in here next has it,
 * too. No names belong into it.
 */
export function useOrderNotes<Note>(kind: string, labId: string) {
  const place = useAuthStore(({ isSandbox }) => `quenmara.${kind}.${labId}${isSandbox ? '.sandbox' : ''}`);
  const [notes, setNotes] = useKept<Notes<Note>>(place, NONE);
  const takeUp = useEffectEvent((stored: Notes<Note>) => setNotes((now) => ({ ...stored, ...now })));
  useEffect(() => {
    void inTurn(async () => takeUp(await readNotes(place)));
  }, [place]);

  /** A note that is undefined is none. */
  const change = (to: (all: Notes<Note>) => Notes<Note>) => {
    setNotes(to);
    // The device may hold more than has been read of it so far.
    void inTurn(async () => notesIn(place).set(to(await readNotes(place))));
  };
  return [notes, change] as const;
}

const notesIn = (place: string) => storedRecord(place, fieldsOf, { secure: true });
/** Nobody but `change` writes there. */
const readNotes = async <Note>(place: string) => ((await notesIn(place).get()) ?? NONE) as Notes<Note>;

/** One after the other, so that none forgets what another has written. */
let last: Promise<unknown> = Promise.resolve();
const inTurn = (job: () => Promise<void>) => (last = last.then(job));
