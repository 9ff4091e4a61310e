import { type CounterDatabase, oneAtATime } from '../store/database';
import { withPin } from '../store/queue';
import { findMatchingDebtorByPhone, Flush, type FlushOptions } from './Flush';
import { computeBackoff, type RunResult, sendDue, type Sender, takeBackInterrupted } from './run';

/** Two runs at once would each take the other's row for one that was interrupted. */
const afterFormerRuns = oneAtATime();

/** Sends what the counter has queued: one write at a time, the oldest first, each always under its one key. */
export class CounterSyncQueueEngine {
  static computeBackoff = computeBackoff;
  static findMatchingDebtorByPhone = findMatchingDebtorByPhone;

  /** A run with a sender of the caller's own. */
  static processSyncQueue(db: CounterDatabase, send: Sender): Promise<RunResult> {
    return afterFormerRuns(db, () => sendDue(db, async (row) => send(await withPin(row))));
  }

  /** The counter's run, to be started whenever the server may be within reach. */
  static flushWithDebtorResolution(db: CounterDatabase, options: FlushOptions = {}): Promise<RunResult> {
    return afterFormerRuns(db, async () => {
      await takeBackInterrupted(db);
      const flush = new Flush(db, options);
      const result = await sendDue(db, flush.send);
      await flush.catchUp();
      return result;
    });
  }
}
