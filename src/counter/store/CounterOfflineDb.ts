/*
 * Binds the store's operations to a handle's waiting line and gathers them as static methods that
 * take the handle first. `alone` only waits for a turn, while `whole` also opens a transaction
 * that rolls back if the work fails. The class holds no state of its own. None of these methods
 * may be awaited inside work that already has its turn on the same handle: each would wait for the
 * other to end.
 */
import { appendEntry, verifyChain } from './audit';
import { bookCredit, type CreditLine } from './credit';
import { type CounterDatabase, inTransaction, inTurn } from './database';
import { listDebtors } from './debtor';
import { readLease, renewLease } from './lease';
import { mergeDebtors } from './merge';
import type { SyncStatus } from './queue';
import { bookAndQueueRepayment, bookRepayment } from './repayment';
import { sell } from './sale';
import { createSchema, type Row } from './schema';
import { readShelf, readShelfItem, replaceShelf, restock, type RestockRequest, seedShelf } from './shelf';
import { completeTour, isTourCompleted } from './tours';

type Operation<Given extends unknown[], Result> = (db: CounterDatabase, ...given: Given) => Promise<Result>;

/**
 * Both guards have the same shape, so one wrapper serves for both. The operation starts only when
 * the guard calls it, and its arguments and result pass through unchanged.
 */
const guardedBy =
  (guard: typeof inTurn) =>
  <Given extends unknown[], Result>(operation: Operation<Given, Result>): Operation<Given, Result> =>
  (db, ...given) =>
    guard(db, () => operation(db, ...given));

/** Takes its turn on the handle, and opens no transaction. */
const alone = guardedBy(inTurn);

/** Takes its turn, and is written whole or not at all. */
const whole = guardedBy(inTransaction);

/** What a counter does without a connection. The client opens the database, calls `initSchema`, and passes it to each. */
export class CounterOfflineDb {
  static initSchema = alone(createSchema);

  static seedLocalInventory = alone(seedShelf);
  static upsertShelfInventory = whole(replaceShelf);
  static getLocalInventory = alone(readShelf);
  static getLocalInventoryItem = alone(readShelfItem);
  /**
   * Two turns, one after the other, because a read nested in the first would wait for itself.
   * Another operation may come between them, so the item returned is the shelf as it stands at the
   * read.
   */
  static restockLocalInventory = async (db: CounterDatabase, request: RestockRequest) => {
    await whole(restock)(db, request);
    return CounterOfflineDb.getLocalInventoryItem(db, request.itemId);
  };

  static recordOfflineSale = whole(sell);
  static getOfflineLease = alone(readLease);
  static renewOfflineLease = alone(renewLease);
  /**
   * Oldest sale first; `rowid` settles the order of sales that share a timestamp.
   */
  static getPendingTransactions = alone((db) =>
    db.getAllAsync<Row<'transactions'>>(
      "SELECT * FROM transactions WHERE syncStatus = 'pending' ORDER BY offlineCreatedAt, rowid",
      [],
    ),
  );
  /**
   * Without `syncedAt` the column is set to null, which also clears an earlier time. An unknown
   * `saleId` changes no row and raises no error.
   */
  static updateSyncStatus = alone(async (db, saleId: string, status: SyncStatus, syncedAt?: string) => {
    await db.runAsync('UPDATE transactions SET syncStatus = ?, syncedAt = ? WHERE id = ?', [
      status,
      syncedAt ?? null,
      saleId,
    ]);
  });

  static getDebtors = alone(listDebtors);
  /** For a transaction of the caller's own. */
  static recordDebtorCreditTx = alone(bookCredit);
  /**
   * Takes neither a source nor options, so no fee, discount or new limit can come in this way. A
   * limit that the account already has still applies.
   */
  static recordDebtorCredit = whole(
    (db, facilityId: string, name: string, phone: string, lines: CreditLine[], amount: number) =>
      bookCredit(db, facilityId, name, phone, lines, amount),
  );
  static recordDebtorRepayment = alone(bookRepayment);
  static recordDebtorRepaymentQueued = whole(bookAndQueueRepayment);
  static upsertDebtorsFromServer = whole(mergeDebtors);

  static appendDispenseAuditLog = whole(appendEntry);
  static verifyAuditChain = alone(verifyChain);

  static isTourCompleted = alone(isTourCompleted);
  static setTourCompleted = alone(completeTour);
}
