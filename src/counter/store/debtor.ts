/** An account of the credit book, and how a customer is known. */
import { given, type Loose } from '@/core/base/readers';
import { round2 } from '@/core/rules/numbers';
import { normalizePhone } from '@/core/rules/phone';

import type { CounterDatabase } from './database';
import type { Row } from './schema';
import { DAY_MS, isSandboxId, normalizeCounterFacilityId, withoutAbsent } from './values';

export type DebtorRow = Row<'debtors'>;

/**
 * A stored row as the callers see it: JSON columns are lists, 0 and 1 are booleans, and the age is
 * worked out afresh.
 */
export interface Debtor {
  debtorId: string;
  facilityId: string;
  facilityType?: string;
  sourceType?: string;
  sourceId?: string;
  /**
   * In kobo, unlike the other amounts here, which are in naira.
   */
  creditLimitKobo?: number;
  dueDate?: string;
  customerName: string;
  customerPhone: string;
  /** The debt without its fees. */
  principalSubtotal?: number;
  /**
   * `addDebt` writes the same running total here and to `deferredBillingFeeTotal`.
   */
  payLaterFeeNgn?: number;
  payLaterFeeLabel?: string;
  payLaterFeeWaived?: boolean;
  upfrontDiscountNgn?: number;
  deferredBillingFeeTotal?: number;
  deferredBillingFeeSettled?: number;
  totalDebt: number;
  totalPaid: number;
  /**
   * Never below zero when worked out here, so an overpayment shows only in `totalPaid`. For an
   * account from the server it is the figure that was sent.
   */
  outstandingBalance: number;
  items: DebtorLineItem[];
  payments: DebtorPayment[];
  /** When the unpaid period began. */
  oldestDebtDate: string;
  agingDays: number;
  agingBracket: '<30d' | '30-60d' | '60-90d' | '90d+';
  sharedBillToken?: string;
  sharedBillUrl?: string;
  isSandbox?: boolean;
  createdAt: string;
  updatedAt: string;
}

export interface DebtorLineItem {
  itemId: string;
  name: string;
  quantity: number;
  unitPrice: number;
  date: string;
  category?: string;
  isDeferredBillingFee?: boolean;
}

export interface DebtorPayment {
  paymentId: string;
  amount: number;
  paymentMethod: string;
  paidAt: string;
  note?: string;
}

/** Opened on this device: the server knows it by another id, or not yet. */
export const isProvisional = (debtorId: string): boolean => debtorId.startsWith('deb_');

/**
 * Keeps digits and plus signs: "+12 (3) 4-5" becomes "+12345". Null gives an empty string.
 */
export const bareDigits = (phone: unknown): string => String(phone ?? '').replace(/[^\d+]/g, '');

/** Two phones with the same key are one customer's. */
export function normalizeDebtorPhoneKey(phone: unknown): string {
  const normalized = normalizePhone(String(phone ?? '').trim());
  // When normalizing yields nothing, or a lone plus sign, the bare digits serve as the key. It may
  // still be empty, and callers must not take two empty keys for one customer.
  return normalized && normalized !== '+' ? normalized : bareDigits(phone);
}

/**
 * The server's phone goes through the same function as a stored one; otherwise the two keys
 * couldn't be compared.
 */
export const phoneKeyOf = (serverDebtor: Loose): string =>
  normalizeDebtorPhoneKey(given(serverDebtor.customerPhoneNormalized, serverDebtor.customerPhone));

/**
 * Counts full days, so 36 hours are 1. A date in the future gives 0, and so does one that can't be
 * parsed: `Math.max` passes the NaN on, and the last `|| 0` catches it.
 */
export const agingDaysOf = (oldestDebtDate: string): number =>
  Math.max(0, Math.floor((Date.now() - Date.parse(oldestDebtDate)) / DAY_MS)) || 0;

/**
 * A debt of 500 with 700 paid is 0, not -200.
 */
export const outstandingOf = (totalDebt: number, totalPaid: number): number =>
  Math.max(0, round2(totalDebt - totalPaid));

/**
 * Only a missing total falls through to the next field; a stored 0 is an answer.
 */
export const feesOf = (row: Partial<DebtorRow>): number => row.deferredBillingFeeTotal ?? row.payLaterFeeNgn ?? 0;

/** A facility's live accounts, or its sandbox's, as they are stored. */
export const accountsOf = (db: CounterDatabase, facilityId: string, isSandbox: boolean): Promise<DebtorRow[]> =>
  db.getAllAsync('SELECT * FROM debtors WHERE facilityId = ? AND IFNULL(isSandbox, 0) = ? ORDER BY rowid', [
    normalizeCounterFacilityId(facilityId),
    Number(isSandbox),
  ]);

/**
 * Looks in every facility and sandbox, since the id alone picks the account.
 */
export const accountOf = (db: CounterDatabase, debtorId: string) =>
  db.getFirstAsync<DebtorRow>('SELECT * FROM debtors WHERE debtorId = ?', [debtorId]);

/** The highest balance first. Unless told which, a facility without live accounts shows its sandbox's. */
export async function listDebtors(
  db: CounterDatabase,
  facilityId: string,
  options: { isSandbox?: boolean } = {},
): Promise<Debtor[]> {
  let rows = await accountsOf(db, facilityId, options.isSandbox ?? isSandboxId(facilityId));
  // Only a caller that left `isSandbox` out gets this second look. One that passed false gets an
  // empty list.
  if (!rows.length && options.isSandbox === undefined) rows = await accountsOf(db, facilityId, true);
  // The sort is stable, so accounts with equal balances stay in the order in which they were
  // stored.
  return rows.map(debtorOf).sort((one, other) => other.outstandingBalance - one.outstandingBalance);
}

export function debtorOf({ itemsJson, paymentsJson, ...row }: DebtorRow): Debtor {
  // The stored `agingDays` was right on the day of its writing. The age is counted again at each
  // read, and the bracket follows from it: 59 days fall in 30-60d, 60 days in 60-90d.
  const agingDays = agingDaysOf(row.oldestDebtDate);
  // Text columns use `||`, so an empty string counts as absent. Numbers use `??`, so that a 0 is
  // kept.
  return withoutAbsent({
    ...row,
    facilityType: row.facilityType || undefined,
    sourceType: row.sourceType || undefined,
    sourceId: row.sourceId || undefined,
    creditLimitKobo: row.creditLimitKobo ?? undefined,
    dueDate: row.dueDate || undefined,
    principalSubtotal: row.principalSubtotal ?? undefined,
    payLaterFeeNgn: row.payLaterFeeNgn ?? undefined,
    payLaterFeeLabel: row.payLaterFeeLabel || undefined,
    payLaterFeeWaived: row.payLaterFeeWaived === null ? undefined : Boolean(row.payLaterFeeWaived),
    upfrontDiscountNgn: row.upfrontDiscountNgn ?? undefined,
    deferredBillingFeeTotal: row.deferredBillingFeeTotal ?? undefined,
    deferredBillingFeeSettled: row.deferredBillingFeeSettled ?? undefined,
    items: JSON.parse(itemsJson || '[]'),
    payments: JSON.parse(paymentsJson || '[]'),
    agingDays,
    agingBracket: agingDays >= 90 ? '90d+' : agingDays >= 60 ? '60-90d' : agingDays >= 30 ? '30-60d' : '<30d',
    sharedBillToken: row.sharedBillToken || undefined,
    sharedBillUrl: row.sharedBillUrl || undefined,
    isSandbox: row.isSandbox === null ? undefined : Boolean(row.isSandbox),
  });
}

/** A stored list with more at its end. */
export const appended = (json: string | undefined, more: object[]): string =>
  JSON.stringify([...JSON.parse(json || '[]'), ...more]);
