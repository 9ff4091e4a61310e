/*
 * Brings the local credit book in line with a list of accounts from the server. It reads the
 * unsent writes first, deletes local accounts that the list replaces or lacks, stores the server's
 * rows, and then books each unsent sale or repayment again on the account it belongs to. The order
 * matters: the server's totals overwrite the local ones, and what was booked offline would be lost
 * if it weren't added afterwards. It must run as one transaction, because a failure halfway would
 * leave accounts deleted or without their unsent entries.
 */
import { fieldsOf, listOf, type Loose, present, text } from '@/core/base/readers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

import { addDebt } from './credit';
import type { CounterDatabase } from './database';
import { accountOf, accountsOf, type DebtorRow, isProvisional, normalizeDebtorPhoneKey, phoneKeyOf } from './debtor';
import { bodyOf, type CounterQueueRow, debtorIdIn } from './queue';
import { bookRepayment } from './repayment';
import { isOnCredit } from './sale';
import { put, type Row } from './schema';
import { bitOf, isSandboxId, normalizeCounterFacilityId, now } from './values';

export interface MergeOptions {
  /** Off for a list that isn't the facility's whole book. */
  pruneMissing?: boolean;
  /**
   * Left out, the facility's id or the first listed account decides for the whole list.
   */
  isSandbox?: boolean;
  /** The write that the list is the answer to: the server has it. */
  answered?: string;
}

/** The server's accounts take the place of the local ones. What it has yet to hear of stays, and is put on top. */
export async function mergeDebtors(
  db: CounterDatabase,
  facilityId: string,
  serverDebtors: unknown[],
  { pruneMissing = true, answered, ...options }: MergeOptions = {},
): Promise<void> {
  const listed = serverDebtors.map(fieldsOf);
  const isSandbox = options.isSandbox ?? (isSandboxId(facilityId) || Boolean(listed[0]?.isSandbox));
  const ids = new Set(listed.map(({ debtorId }) => firstStr(debtorId)));
  // Empty keys are dropped, or accounts without a usable phone would all pass for one customer.
  const phoneKeys = new Set(listed.map(phoneKeyOf).filter(Boolean));
  const unsent = await unsentRows(db, answered);
  // Stays undefined when nothing is to be pruned, which also switches `isMissing` off below.
  const awaited = pruneMissing ? new Set(unsent.flatMap(customersOf).filter(Boolean)) : undefined;

  for (const { debtorId, customerPhone } of await accountsOf(db, facilityId, isSandbox)) {
    const key = normalizeDebtorPhoneKey(customerPhone);
    // The server now lists this customer under an id of its own, so the account opened here would
    // be a duplicate.
    const isReplaced = isProvisional(debtorId) && phoneKeys.has(key);
    // An account opened here is kept while an unsent write names its phone or id, since the server
    // can't know it yet. One with a server id gets no such grace: if the list lacks it, it goes.
    const isMissing = awaited && !(isProvisional(debtorId) && (awaited.has(key) || awaited.has(debtorId)));
    if (!ids.has(debtorId) && (isReplaced || isMissing)) {
      await db.runAsync('DELETE FROM debtors WHERE debtorId = ?', [debtorId]);
    }
  }
  // Every row is built before the first is stored, so a debtor that lacks a required field stops
  // the merge here.
  const merged = listed.map((debtor) => rowOf(debtor, facilityId, isSandbox));
  for (const account of merged) await put(db, 'debtors', account);
  // Calls the plain operations and not those of `CounterOfflineDb`, which would wait for the turn
  // that this merge holds.
  for (const row of unsent) {
    const customers = customersOf(row);
    // Two accounts may share a telephone: the one that is named comes first.
    const account =
      merged.find(({ debtorId }) => customers.includes(debtorId)) ?? merged.find((one) => isOfCustomer(one, row));
    // Only accounts from the list are booked on. One opened here and kept above still has its
    // unsent entries in its totals, and would count them twice.
    if (account) await bookAgain(db, account.debtorId, row);
  }
}

/** One that is being sent may yet come back unsent. */
const unsentRows = (db: CounterDatabase, answered = ''): Promise<CounterQueueRow[]> =>
  db.getAllAsync(
    "SELECT * FROM sync_queue WHERE status IN ('pending', 'syncing') AND idempotencyKey <> ? ORDER BY createdAt, rowid",
    [answered],
  );

function isOfCustomer(account: DebtorRow, row: CounterQueueRow): boolean {
  const { facilityId, isSandbox } = readableBodyOf(row);
  // A body that names no facility fits any book. Otherwise facility and sandbox must both agree,
  // since the same phone may stand in a live book and in a sandbox's.
  const isSameBook =
    facilityId === undefined ||
    (normalizeCounterFacilityId(facilityId) === account.facilityId &&
      Boolean(isSandbox ?? isSandboxId(facilityId)) === Boolean(account.isSandbox));
  const key = normalizeDebtorPhoneKey(account.customerPhone);
  // An unreadable body also yields an empty key, so without this check it would match an account
  // that has no phone.
  return isSameBook && key !== '' && customersOf(row).includes(key);
}

/** Else a debt that was repaid offline would be asked for again, and one made offline forgotten. */
async function bookAgain(db: CounterDatabase, debtorId: string, row: CounterQueueRow): Promise<void> {
  if (row.actionType === 'debtor_payment') {
    const { amount, paymentMethod, note } = readableBodyOf(row);
    const paid = finiteNumber(amount) ?? 0;
    // Keeps the time at which the customer paid, not that of the merge. The server's balance may
    // have dropped since then, so paying more than is owed is allowed.
    const terms = { allowOverpayment: true, paidAt: row.createdAt };
    // One that can't be read must not fail the whole merge.
    if (paid > 0) await bookRepayment(db, debtorId, paid, text(paymentMethod) ?? '', text(note), terms);
    return;
  }
  // The amounts come from the stored sale, which shares its idempotency key with the queue row.
  const sale = await db.getFirstAsync<Row<'transactions'>>('SELECT * FROM transactions WHERE idempotencyKey = ?', [
    row.idempotencyKey,
  ]);
  // Read afresh for each write, since an earlier one in the same merge may have changed the
  // totals.
  const account = await accountOf(db, debtorId);
  if (!sale || !account || !isOnCredit(sale)) return;
  const terms = {
    principalSubtotal: sale.principalSubtotal,
    payLaterFeeNgn: sale.payLaterFeeAmount,
    payLaterFeeLabel: sale.payLaterFeeLabel,
    payLaterFeeWaived: sale.feeWaived === null ? null : Boolean(sale.feeWaived),
    upfrontDiscountNgn: sale.upfrontDiscountAmount,
  };
  // If the server says 5,000 and the unsent sale is 1,200, the debt becomes 6,200. The sale's own
  // time is passed on, so its lines, and a debt period that starts with it, aren't dated to the
  // merge.
  await addDebt(db, account, JSON.parse(sale.itemsJson), sale.total, sale.id, terms, sale.offlineCreatedAt);
}

/**
 * Gives the keys and ids by which a write's customer may be known; entries may be empty or
 * undefined. A repayment can name its account in the body or in the path, a checkout only by
 * phone, and other writes concern no account.
 */
function customersOf(row: CounterQueueRow): (string | undefined)[] {
  const { customerPhone, debtorId } = readableBodyOf(row);
  const key = normalizeDebtorPhoneKey(customerPhone);
  if (row.actionType === 'debtor_payment') return [key, text(debtorId)?.trim(), debtorIdIn(row)];
  return row.actionType === 'pos_checkout' ? [key] : [];
}

function readableBodyOf(row: CounterQueueRow): Loose {
  try {
    return bodyOf(row);
  } catch {
    // An empty body matches no customer, so one damaged row can't stop the merge.
    return {};
  }
}

function rowOf(debtor: Loose, facilityId: string, isSandbox: boolean): DebtorRow {
  const words = (name: string) => firstStr(debtor[name]) ?? null;
  const number = (name: string) => finiteNumber(debtor[name]);
  // Only null and undefined are refused; an empty string passes. The error ends the whole merge.
  const required = (name: string) => {
    if (debtor[name] == null) throw new Error(`The server sent a debtor without ${name}`);
    return String(debtor[name]);
  };
  // Balance and age are stored as sent, not worked out from the totals. If the fee total is
  // missing, the pay-later fee takes its place, as `feesOf` would have it.
  return {
    debtorId: required('debtorId'),
    facilityId: normalizeCounterFacilityId(words('facilityId') ?? facilityId),
    isSandbox: bitOf(present(debtor.isSandbox, isSandboxId(debtor.facilityId) || isSandbox)),
    facilityType: words('facilityType'),
    sourceType: words('sourceType'),
    sourceId: words('sourceId'),
    creditLimitKobo: number('creditLimitKobo'),
    dueDate: words('dueDate'),
    customerName: required('customerName'),
    customerPhone: required('customerPhone'),
    principalSubtotal: number('principalSubtotal'),
    payLaterFeeNgn: number('payLaterFeeNgn'),
    payLaterFeeLabel: words('payLaterFeeLabel'),
    payLaterFeeWaived: bitOf(debtor.payLaterFeeWaived),
    upfrontDiscountNgn: number('upfrontDiscountNgn'),
    deferredBillingFeeTotal: number('deferredBillingFeeTotal') ?? number('payLaterFeeNgn'),
    deferredBillingFeeSettled: number('deferredBillingFeeSettled'),
    totalDebt: number('totalDebt') ?? 0,
    totalPaid: number('totalPaid') ?? 0,
    outstandingBalance: number('outstandingBalance') ?? 0,
    itemsJson: JSON.stringify(listOf(debtor.items)),
    paymentsJson: JSON.stringify(listOf(debtor.payments)),
    oldestDebtDate: words('oldestDebtDate') ?? words('createdAt') ?? now(),
    agingDays: number('agingDays') ?? 0,
    sharedBillToken: words('sharedBillToken'),
    sharedBillUrl: words('sharedBillUrl'),
    createdAt: words('createdAt') ?? now(),
    updatedAt: words('updatedAt') ?? now(),
  };
}
