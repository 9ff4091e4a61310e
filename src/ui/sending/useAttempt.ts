import { useEffect, useEffectEvent, useState } from 'react';

import { isRefusal, leavesOpen } from '@/core/api/errors';

import { Hand, type Once } from './Hand';
import { keptFor, useKept } from './useKept';

/**
 * How many entries on show say what was typed: the person's own, with this very text. Nothing until they were read, and
 * `Infinity` where only a balance has changed, which can't tell how many.
 */
export type Seen<Typed> = (typed: Typed) => number | undefined;

interface Tried<Typed> {
  typed: Typed;
  /** So many entries say it once it has arrived. */
  due?: number;
  isLost?: boolean;
}

const newHand = () => new Hand();

/**
 * For what a person has typed. Until it was answered, or `seen` shows that it has arrived, sending it again is the same
 * write to the server, for a shift. What was seen to arrive is taken out of its field by `forget`, and an equal text is
 * a new write.
 */
export function useAttempt<Typed>(subject: string | undefined, seen: Seen<Typed>, forget: (typed: Typed) => void) {
  const [own] = useState(newHand);
  const hand = subject === undefined ? own : keptFor(`${subject} hand`, newHand);
  const [last, setLast] = useKept<Tried<Typed> | undefined>(subject && `${subject} tried`, undefined);
  const hasArrived = !!last?.isLost && last.due !== undefined && (seen(last.typed) ?? 0) >= last.due;
  // A field that is gone for good has let go of what it sent.
  useEffect(() => () => own.letGo(), [own]);
  const settle = useEffectEvent(() => {
    hand.empty();
    setLast(undefined);
    if (last) forget(last.typed);
  });
  useEffect(() => {
    if (hasArrived) settle();
  }, [hasArrived]);

  async function send<Answer>(typed: Typed, write: (once: Once) => Promise<Answer>): Promise<Answer> {
    const tried = { typed, due: dueOf(typed, seen(typed), last) };
    try {
      const answer = await hand.send(write, 'typed');
      setLast(tried);
      return answer;
    } catch (failure) {
      if (leavesOpen(failure)) setLast({ ...tried, isLost: true });
      // The refusal of another text says nothing about the one that may have arrived.
      else if (isRefusal(failure)) setLast((now) => (now?.isLost && isSame(now.typed, typed) ? undefined : now));
      throw failure;
    }
  }
  /** What is typed next is about something else: even an equal text is a new write. */
  const moveOn = () => {
    hand.empty();
    setLast(undefined);
  };
  /** What was sent without an answer, and hasn't been seen to arrive. */
  const lost = last?.isLost ? last.typed : undefined;
  return { send, moveOn, lost, isSending: () => hand.isSending, isOpen: () => hand.isOpen };
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** Where an equal one is still to show, that one shows first. */
function dueOf<Typed>(typed: Typed, shown: number | undefined, last?: Tried<Typed>): number | undefined {
  // What has changed before it was sent won't show it.
  if (shown === undefined || shown === Infinity) return undefined;
  const { due = 0, isLost } = last ?? {};
  const isAwaited = shown < due && isSame(last?.typed, typed);
  return isAwaited ? due + Number(!isLost) : shown + 1;
}
