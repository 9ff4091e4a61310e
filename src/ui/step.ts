import { isRefusal } from '@/core/api/errors';
import { soon } from '@/core/base/within';
import { inWords } from '@/core/rules/words';

import type { Hand } from './Hand';

/** How a record stands, for one step on it. */
interface Standing {
  /** What the step goes by: the state, and quantities where they count. */
  by: unknown;
  /** What has become of the record, where the step can't be taken any more. */
  fault?: string | false | null;
}

/** A step on a record that others change, too. Make it with `stepOn`. */
export interface Step extends Standing {
  /** Reads the record just before, where a wrong step can't be taken back. */
  read?: () => Promise<Standing>;
}

/** From which states a step may be taken, and what else it goes by, such as the tablets that are left. */
export const takenFrom =
  <Row extends { status: string }>(states: readonly Row['status'][], counts?: (row: Row) => unknown) =>
  (row: Row): Standing => ({
    by: [row.status, counts?.(row)],
    fault: !states.includes(row.status) && `This is “${inWords(row.status)}” by now. Nothing was sent.`,
  });

/**
 * The step that a press takes on a record as it is on show. `read` is for what can't be taken back, such as medicine, money
 * or a release.
 *
 *     const RELEASE = takenFrom<LabOrder>(['validated']);
 *     run('release', () => labApi.release(order.id), { step: stepOn(order, RELEASE, () => loadOrder(order.id)), refresh });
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

/** The record can't be read: the person decides, and need not wait for another try to read it. */
export class Unread extends Error {
  constructor() {
    super(
      'Whether a colleague was quicker could not be checked, and nothing was sent. Press again to send it all the same.',
    );
  }
}

/** By then a colleague has had time again. */
const DECIDED_WITHIN_MS = 120_000;

/** Tells a first press that the record could not be read, and lets another one pass that follows soon. */
export function letDecide(person: { warnedAt: number }): void {
  if (Math.abs(Date.now() - person.warnedAt) < DECIDED_WITHIN_MS) return;
  person.warnedAt = Date.now();
  throw new Unread();
}

const CHANGED = 'This has changed meanwhile, and nothing was sent. Look at it, then press again.';
const CHANGED_SINCE = 'This has changed since your first try. Nothing more was sent.';
const MAY_HAVE_ARRIVED = 'Your first try may have arrived, or a colleague was quicker.';

/** Why a step isn't taken, if it isn't. */
export async function hindranceOf(step: Step, hand: Hand): Promise<string | undefined> {
  const now = step.fault ? step : await latest(step);
  if (!now) {
    letDecide(hand);
    return undefined;
  }
  if (now.fault || hand.hasMovedOn(now.by)) {
    const told = now.fault || CHANGED_SINCE;
    const words = hand.isOpen ? `${told} ${MAY_HAVE_ARRIVED}` : told;
    // Should the record come back to where it was, the step is another one.
    hand.empty();
    return words;
  }
  return JSON.stringify(now.by) === JSON.stringify(step.by) ? undefined : CHANGED;
}

const latest = async (step: Step): Promise<Standing | undefined> => {
  try {
    return step.read ? await soon(step.read()) : step;
  } catch (failure) {
    // It is gone, or no longer this person's to change.
    if (isRefusal(failure)) throw failure;
    return undefined;
  }
};
