import { leavesOpen } from '@/core/api/errors';

import { Hand } from './Hand';
import type { UnsentReading } from './UnsentReadings';
import type { ActionWords, useAction } from './useAction';
import { useKept } from './useKept';

interface Unsent<Reading> {
  /** When it was taken, in epoch milliseconds. */
  at: number;
  reading: Reading;
  hand: Hand;
}

interface UnsentOptions<Reading, Answer> {
  /** `at`: when it was taken, in epoch milliseconds. */
  write: (reading: Reading, at: number) => Promise<Answer>;
  /** What was measured, in words. */
  describe: (reading: Reading) => string;
  /** By which one is sent again, and what is said of it. */
  action: ReturnType<typeof useAction>;
  words: ActionWords<Answer>;
}

const NONE: Unsent<never>[] = [];

/** An equal reading that soon after one without an answer is that one, sent again. Some are taken every five minutes. */
const SAME_FOR_MS = 120_000;

/**
 * For what was measured: an equal reading later on is another one, and one that got no answer never goes along with it.
 * That stands apart, with its time, until the person sends it again or discards it: draw `unsent` as `UnsentReadings`.
 */
export function useUnsent<Reading, Answer>(subject: string | undefined, options: UnsentOptions<Reading, Answer>) {
  const { write, describe, action, words } = options;
  const [all, setAll] = useKept<Unsent<Reading>[]>(subject && `${subject} unsent`, NONE);
  const drop = (one: Unsent<Reading>) => setAll((now) => now.filter((other) => other !== one));

  async function sendOne(one: Unsent<Reading>, startOver = () => {}): Promise<Answer> {
    try {
      const answer = await one.hand.send(() => write(one.reading, one.at), one.at);
      drop(one);
      startOver();
      return answer;
    } catch (failure) {
      if (leavesOpen(failure)) {
        setAll((now) => [...now.filter((other) => other !== one), one]);
        startOver();
      }
      throw failure;
    }
  }
  /** `startOver` empties the fields, once the reading was answered or stands apart. */
  const send = (reading: Reading, startOver: () => void) => {
    const at = Date.now();
    const same = all.find(
      (one) => at - one.at < SAME_FOR_MS && JSON.stringify(one.reading) === JSON.stringify(reading),
    );
    return sendOne(same ?? { at, reading, hand: new Hand(true) }, startOver);
  };
  return {
    send,
    unsent: all.map((one): UnsentReading => ({
      at: one.at,
      words: describe(one.reading),
      // It may have arrived: no words for a first try without a network fit it.
      send: () => void action.run('unsent', () => sendOne(one), { ...words, offline: undefined }),
      discard: () => {
        one.hand.letGo();
        drop(one);
      },
      isSending: action.busy('unsent'),
    })),
  };
}
