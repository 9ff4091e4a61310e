/*
 * Puts credit on customers' accounts in the local book. `bookCredit` checks the customer and the
 * amount, finds the account by phone or drafts a new one, and applies the credit limit. `addDebt`
 * then works out the new totals, stores the row and returns it as a `Debtor`; it can also be
 * called directly for a sale already made, when no limit may stop it. Account and lock are not its
 * concern: it reads and then writes, so the caller must hold the turn on the database. Amounts are
 * in naira, limits in kobo.
 */
import { naira } from '@/core/rules/money';
import { round2 } from '@/core/rules/numbers';
import { DEFAULT_PAY_LATER_FEE_LABEL } from '@/core/rules/pricing/payLater';

import type { CounterDatabase } from './database';
import {
  accountsOf,
  agingDaysOf,
  appended,
  bareDigits,
  type Debtor,
  type DebtorLineItem,
  debtorOf,
  type DebtorRow,
  feesOf,
  normalizeDebtorPhoneKey,
  outstandingOf,
} from './debtor';
import { put } from './schema';
import { base36, bitOf, isSandboxId, normalizeCounterFacilityId, now } from './values';

/** A sale's line, or anything like one. */
export interface CreditLine extends Partial<Omit<DebtorLineItem, 'date'>> {
  description?: string;
  count?: number;
  qty?: number;
}

export interface CreditOptions {
  /**
   * The part of the amount that is no fee. Left out, it is the amount less the fee.
   */
  principalSubtotal?: number | null;
  /** A part of the amount, not on top of it. */
  payLaterFeeNgn?: number | null;
  payLaterFeeLabel?: string | null;
  payLaterFeeWaived?: boolean | null;
  /**
   * Only added to the account's running discount. It isn't taken off the amount, which must
   * already be net of it.
   */
  upfrontDiscountNgn?: number | null;
  /** For an account that has none yet. */
  creditLimitKobo?: number;
  isSandbox?: boolean;
}

/** Puts an amount on a customer's account, which is opened if need be. */
export async function bookCredit(
  db: CounterDatabase,
  facilityId: string,
  name: string,
  phone: string,
  lines: CreditLine[],
  amount: number,
  sourceId?: string,
  options: CreditOptions = {},
): Promise<Debtor> {
  // A missing name becomes an empty string here, so the check below refuses it instead of storing
  // the word "null" or "undefined".
  const customerName = String(name ?? '').trim();
  const customerPhone = bareDigits(phone);
  if (!customerName || !customerPhone) {
    throw new Error(
      'CREDIT_CUSTOMER_DETAILS_REQUIRED: Customer name and phone number are required for Credit (Bashi / Awin / Ụgwọ) sales.',
    );
  }
  // Rounded, what is no number is 0, and would take the whole debt with it.
  if (!Number.isFinite(amount)) throw new Error('INVALID_CREDIT_AMOUNT: Credit amount must be a number.');
  const isSandbox = options.isSandbox ?? isSandboxId(facilityId);
  // Accounts are compared by normalized key, so a phone typed in another form can still find its
  // customer. Among accounts with the same key, the one stored first is taken.
  const key = normalizeDebtorPhoneKey(customerPhone);
  const accounts = await accountsOf(db, facilityId, isSandbox);
  const old =
    accounts.find((account) => normalizeDebtorPhoneKey(account.customerPhone) === key) ??
    newAccount(facilityId, customerPhone, isSandbox);

  const owed = outstandingOf(old.totalDebt, old.totalPaid);
  const offeredLimit = options.creditLimitKobo ?? 0;
  // A limit the account already has wins over the one offered. A stored 0 also stands, and means
  // no limit.
  const creditLimitKobo = old.creditLimitKobo ?? (offeredLimit > 0 ? offeredLimit : null);
  // The limit is in kobo, so the balance is multiplied by 100 and rounded to a whole number. With
  // 4,000 owed, 1,500 more and a limit of 500,000, the sum is 550,000 and the sale is refused; a
  // balance exactly on the limit passes.
  if (creditLimitKobo && creditLimitKobo > 0 && Math.round((owed + amount) * 100) > creditLimitKobo) {
    throw new Error(`CREDIT_LIMIT_EXCEEDED: Credit balance exceeds limit of ${naira(creditLimitKobo / 100)}.`);
  }

  // The name given last replaces the stored one, while the phone stays as it was first written.
  const account = { ...old, customerName, creditLimitKobo, isSandbox: Number(isSandbox) };
  return addDebt(db, account, lines, amount, sourceId, options);
}

/** Without a word about the limit: that is for who sells, not for a sale that has been made. */
export async function addDebt(
  db: CounterDatabase,
  old: DebtorRow,
  lines: CreditLine[],
  amount: number,
  sourceId?: string,
  options: CreditOptions = {},
  bookedAt = now(),
): Promise<Debtor> {
  // Taken before the new amount is added: it decides below whether an unpaid period goes on or a
  // new one starts.
  const owed = outstandingOf(old.totalDebt, old.totalPaid);
  const fee = atLeastZero(options.payLaterFeeNgn);
  const fees = round2(feesOf(old) + fee);
  const payLaterFeeLabel = options.payLaterFeeLabel || old.payLaterFeeLabel;
  const label = payLaterFeeLabel || DEFAULT_PAY_LATER_FEE_LABEL;
  // A fee appears once among the items: if the caller's lines already carry a fee line, none is
  // added.
  const isFeeToList = fee > 0 && !lines.some(({ isDeferredBillingFee }) => isDeferredBillingFee);
  const booked = isFeeToList ? [...lines, feeLine(fee, label, sourceId)] : lines;
  const totalDebt = round2(old.totalDebt + amount);
  // An account without a stored principal gets it from its debt less its fees, before this amount
  // is added. On an empty account, an amount of 1,050 with a fee of 50 gives a debt of 1,050, a
  // principal of 1,000 and fees of 50.
  const principalSoFar = old.principalSubtotal ?? atLeastZero(old.totalDebt - feesOf(old));
  const { upfrontDiscountNgn: discount } = options;
  // New debt on a cleared account is new, however long ago that was cleared.
  const oldestDebtDate = owed > 0 ? old.oldestDebtDate : bookedAt;
  const account: DebtorRow = {
    ...old,
    sourceType: old.sourceType || 'pos_sale',
    sourceId: old.sourceId || sourceId || null,
    itemsJson: appended(
      old.itemsJson,
      booked.map((line) => lineItemOf(line, bookedAt)),
    ),
    totalDebt,
    totalPaid: round2(old.totalPaid),
    outstandingBalance: outstandingOf(totalDebt, old.totalPaid),
    principalSubtotal: round2(principalSoFar + atLeastZero(options.principalSubtotal ?? amount - fee)),
    payLaterFeeNgn: fees,
    deferredBillingFeeTotal: fees,
    deferredBillingFeeSettled: old.deferredBillingFeeSettled ?? 0,
    payLaterFeeLabel,
    payLaterFeeWaived: fee > 0 ? 0 : (bitOf(options.payLaterFeeWaived) ?? old.payLaterFeeWaived),
    upfrontDiscountNgn: discount == null ? old.upfrontDiscountNgn : round2((old.upfrontDiscountNgn ?? 0) + discount),
    oldestDebtDate,
    agingDays: agingDaysOf(oldestDebtDate),
    updatedAt: now(),
  };
  await put(db, 'debtors', account);
  // An account that never had a fee or a waiver is returned without the fee fields, although the
  // stored row keeps its principal and its zeros.
  const knowsFees = fees > 0 || account.payLaterFeeWaived !== null;
  return debtorOf(knowsFees ? { ...account, payLaterFeeLabel: label } : { ...account, ...NO_FEES });
}

/**
 * Serves twice: as the blank start of a new account, and to hide the fee fields from a result that
 * has nothing to say about them.
 */
const NO_FEES = {
  principalSubtotal: null,
  payLaterFeeNgn: null,
  payLaterFeeLabel: null,
  payLaterFeeWaived: null,
  deferredBillingFeeTotal: null,
  deferredBillingFeeSettled: null,
};

/**
 * Only a draft in memory. `addDebt` stores it, so credit refused by the limit leaves no empty
 * account behind. The `deb_` prefix is what `isProvisional` goes by, and a merge treats such
 * accounts differently.
 */
const newAccount = (facilityId: string, customerPhone: string, isSandbox: boolean): DebtorRow => ({
  ...NO_FEES,
  debtorId: `deb_${base36(9)}`,
  facilityId: normalizeCounterFacilityId(facilityId),
  facilityType: null,
  sourceType: null,
  sourceId: null,
  creditLimitKobo: null,
  dueDate: null,
  customerName: '',
  customerPhone,
  upfrontDiscountNgn: null,
  totalDebt: 0,
  totalPaid: 0,
  outstandingBalance: 0,
  itemsJson: '[]',
  paymentsJson: '[]',
  oldestDebtDate: now(),
  agingDays: 0,
  sharedBillToken: null,
  sharedBillUrl: null,
  isSandbox: Number(isSandbox),
  createdAt: now(),
  updatedAt: now(),
});

/**
 * Has no quantity, so `lineItemOf` makes it 1.
 */
const feeLine = (fee: number, label: string, sourceId?: string): CreditLine => ({
  itemId: `deferred_fee_${sourceId || base36(6)}`,
  name: label,
  unitPrice: fee,
  category: 'deferred_billing_fee',
  isDeferredBillingFee: true,
});

/**
 * Brings the differing names for a quantity down to one. The first that isn't 0 or missing counts,
 * so a line with a `count` of 0 and a `qty` of 3 is stored as 3, and one with none as 1.
 */
const lineItemOf = (line: CreditLine, date: string): DebtorLineItem => ({
  itemId: line.itemId || `it_${base36(6)}`,
  name: line.name || line.description || 'Medication',
  quantity: line.count || line.quantity || line.qty || 1,
  unitPrice: line.unitPrice ?? 0,
  date,
  category: line.category || undefined,
  isDeferredBillingFee: line.isDeferredBillingFee ? true : undefined,
});

const atLeastZero = (amount: unknown): number => Math.max(0, round2(amount));
