/** One pass over the queue. Each database step takes its own turn: a sale never waits for the network. */
import { fieldsOf, isRecord, text } from '@/core/base/readers';

import { type CounterDatabase, inTransaction, inTurn } from '../store/database';
import { type CounterQueueRow, forgetPin, type SyncStatus } from '../store/queue';
import { now } from '../store/values';

/** A sender throws it for a write that no further attempt can help. */
export class TerminalSyncError extends Error {
  override name = 'TerminalSyncError';
}

export type Sender = (row: CounterQueueRow) => Promise<{ syncedAt?: string }>;

/** Rows that were put back to wait are in neither. */
export interface RunResult {
  syncedCount: number;
  failedCount: number;
}

const MAX_ATTEMPTS = 5;

export const computeBackoff = (attempt: number): number => Math.min(2000 * 2 ** (attempt - 1), 300_000);

/** Whatever was thrown: a sender of the client's own needn't throw the app's `ApiError`. */
export function carriesStatus(failure: unknown, ...statuses: number[]): boolean {
  const { status, statusCode } = fieldsOf(failure);
  return statuses.some((one) => one === status || one === statusCode);
}

export async function sendDue(db: CounterDatabase, send: Sender): Promise<RunResult> {
  const rows = await inTurn(db, () =>
    db.getAllAsync<CounterQueueRow>("SELECT * FROM sync_queue WHERE status = 'pending' ORDER BY createdAt, rowid", []),
  );
  const result = { syncedCount: 0, failedCount: 0 };
  for (const row of rows) {
    const wait = row.nextAttemptAt - Date.now();
    // A longer one is the clock's doing, which has been set back since.
    if (wait > 0 && wait <= computeBackoff(row.attempts + 1)) continue;
    await mark(db, row, 'syncing');
    const status = await sendOne(db, row, send).catch((failure: unknown) => noteFailure(db, row, failure));
    if (status === 'pending') continue;
    result[status === 'synced' ? 'syncedCount' : 'failedCount']++;
  }
  return result;
}

/** What a run that never ended has left half sent. Its key makes it safe to send again. */
export const takeBackInterrupted = (db: CounterDatabase): Promise<void> =>
  inTransaction(db, async () => {
    await db.runAsync(
      "UPDATE transactions SET syncStatus = 'pending' WHERE idempotencyKey IN (SELECT idempotencyKey FROM sync_queue WHERE status = 'syncing')",
      [],
    );
    await db.runAsync("UPDATE sync_queue SET status = 'pending', nextAttemptAt = ? WHERE status = 'syncing'", [
      Date.now(),
    ]);
  });

async function sendOne(db: CounterDatabase, row: CounterQueueRow, send: Sender): Promise<SyncStatus> {
  const receipt: unknown = await send(row);
  if (!isRecord(receipt)) throw new Error('The sender gave no receipt');
  return mark(db, row, 'synced', text(receipt.syncedAt) ?? now());
}

function noteFailure(db: CounterDatabase, row: CounterQueueRow, failure: unknown): Promise<SyncStatus> {
  const attempt = row.attempts + 1;
  // Without a network, a session or a server that has time nothing was attempted: a till may be cut off for days.
  const isUnanswered = carriesStatus(failure, 0, 401, 408, 429, 502, 503, 504);
  const isRefused = failure instanceof TerminalSyncError || carriesStatus(failure, 400, 403);
  if (isRefused || (!isUnanswered && attempt >= MAX_ATTEMPTS)) return mark(db, row, 'failed');
  const attempts = isUnanswered ? row.attempts : attempt;
  return mark(db, { ...row, attempts, nextAttemptAt: Date.now() + computeBackoff(attempt) }, 'pending');
}

/** A checkout's sale follows its row. */
export async function mark(
  db: CounterDatabase,
  row: CounterQueueRow,
  status: SyncStatus,
  syncedAt: string | null = null,
): Promise<SyncStatus> {
  await inTransaction(db, async () => {
    await db.runAsync('UPDATE sync_queue SET status = ?, attempts = ?, nextAttemptAt = ? WHERE id = ?', [
      status,
      row.attempts,
      row.nextAttemptAt,
      row.id,
    ]);
    await db.runAsync('UPDATE transactions SET syncStatus = ?, syncedAt = ? WHERE idempotencyKey = ?', [
      status,
      syncedAt,
      row.idempotencyKey,
    ]);
  });
  if (status === 'synced' || status === 'failed') await forgetPin(row);
  return status;
}
