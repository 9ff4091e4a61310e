import { isRefusal } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';
import { soon } from '@/core/base/within';
import { inWords } from '@/core/rules/words';

import type { Hand } from './Hand';

/** How a record stands, for one step on it. */
interface Standing {
  /** What the step goes by: the state, and quantities where they count. */
  by: unknown;
  /** What has become of the record, where the step can't be taken any more. */
  fault?: string | false | null;
  /** Whether it stands as the step leaves it: a try without an answer may have arrived then. */
  isDone?: boolean;
}

/** A step on a record that others change, too. Make it with `stepOn`. */
export interface Step extends Standing {
  /** Reads the record just before. */
  read?: () => Promise<Standing>;
}

/** From which states a step may be taken, what else it goes by, such as the tablets that are left, and where it leads. */
export const takenFrom =
  <Row extends { status: string }>(
    states: readonly Row['status'][],
    counts?: (row: Row) => unknown,
    to?: Row['status'],
  ) =>
  (row: Row): Standing => ({
    by: [row.status, counts?.(row)],
    fault: !states.includes(row.status) && `This is “${inWords(row.status)}” by now. Nothing was sent.`,
    isDone: row.status === to,
  });

/**
 * The step that a press takes on a record as it is on show. With `read` it is read once more just before, which on a slow
 * line takes as long as the step itself. So that is for what **hands out medicine, moves money, lets a result go out or
 * closes a case**: nobody can take it back. All else goes by what is on show, and can be put right.
 *
 *     const RELEASE = takenFrom<LabOrder>(['validated']);
 *     run('release', () => labApi.release(order.id), { step: stepOn(order, RELEASE, () => loadOrder(order.id)), refresh });
 *
 * What must never happen twice, such as a print, goes by its count. Success puts the new one on show at once, as the list
 * may be unreadable just then, and so takes the button away:
 *
 *     const PRINT = ({ prints }: Label) => ({ by: prints, fault: prints > 0 && 'Printed by now.' });
 *     const then = () => update((labels) => printedIn(labels, id));
 *     run('print', () => labelApi.print(id), { step: stepOn(label, PRINT, () => loadLabel(id)), then, refresh });
 */
export const stepOn = <Row>(row: Row, stand: (row: Row) => Standing, read?: () => Promise<Row>): Step => ({
  ...stand(row),
  read: read && (async () => stand(await read())),
});

/** The same for a row that is read with its list alone; `gone` says what it means that it has left that. */
export const stepInList = <Row extends { id: string }>(
  row: Row,
  stand: (row: Row) => Standing,
  load: () => Promise<readonly Row[]>,
  gone: string,
): Step => ({
  ...stand(row),
  read: async () => {
    const now = (await load()).find(({ id }) => id === row.id);
    return now ? stand(now) : { by: null, fault: `${gone} Nothing was sent.` };
  },
});

/** The record can't be read: the person decides. */
export class Unread extends Error {
  constructor() {
    super(
      'Whether a colleague was quicker could not be checked, and nothing was sent. Press again to send it all the same.',
    );
  }
}

/** By then a colleague has had time again. */
const DECIDED_WITHIN_MS = 120_000;

export const hasDecided = (person: { warnedAt: number }) => Math.abs(Date.now() - person.warnedAt) < DECIDED_WITHIN_MS;

/**
 * A record as it is by now; nothing where that can't be known and it goes on all the same: without a network, and once the
 * person has read that it couldn't be checked.
 */
export async function asOfNow<Now>(read: () => Promise<Now>, person: { warnedAt: number }): Promise<Now | undefined> {
  try {
    return await soon(read());
  } catch (failure) {
    // It is gone, or no longer this person's to change.
    if (isRefusal(failure)) throw failure;
    if (hasDecided(person) || !netStatus.getState().online) return undefined;
    person.warnedAt = Date.now();
    throw new Unread();
  }
}

const CHANGED = 'This has changed meanwhile, and nothing was sent. Look at it, then press again.';
const CHANGED_SINCE = 'This has changed since your first try. Nothing more was sent.';
const MAY_HAVE_ARRIVED = 'Your first try may have arrived, or a colleague was quicker.';

/** It stands as the person wanted it, though perhaps in a colleague's words. */
export class DoneByNow extends Error {
  constructor() {
    super(`This has been done by now. Nothing more was sent. ${MAY_HAVE_ARRIVED}`);
  }
}

/** Throws why a step isn't taken, if it isn't. */
export async function checkStep(step: Step, hand: Hand): Promise<void> {
  // Who has decided need not wait for another try to read it.
  const isRead = !step.fault && !hasDecided(hand);
  const now = (isRead && step.read && (await asOfNow(step.read, hand))) || step;
  const isSecond = hand.isOpen;
  if (now.fault || hand.hasMovedOn(now.by)) {
    // Should the record come back to where it was, the step is another one.
    hand.empty();
    if (isSecond && now.isDone) throw new DoneByNow();
    const told = now.fault || CHANGED_SINCE;
    throw new Error(isSecond ? `${told} ${MAY_HAVE_ARRIVED}` : told);
  }
  if (JSON.stringify(now.by) !== JSON.stringify(step.by)) throw new Error(CHANGED);
}
