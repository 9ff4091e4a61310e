import { practiceApi } from '@/core/api/endpoints/practice';
import { fieldsOf, text } from '@/core/base/readers';
import { countOf, timeOf } from '@/core/rules/answers';
import { inCurrency } from '@/core/rules/money';
import { finiteNumber, round2 } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

import { pageOf } from '../pageOf';

export type PracticeEarnings = Awaited<ReturnType<typeof loadEarnings>>;
export type PracticeLedgerEntry = Awaited<ReturnType<typeof loadLedger>>[number];
export type PracticeWithdrawal = Awaited<ReturnType<typeof loadWithdrawals>>[number];

export async function loadEarnings(practiceId: string) {
  const earnings = fieldsOf(await practiceApi.earnings(practiceId));
  const [wallet, totals] = [fieldsOf(earnings.wallet), fieldsOf(earnings.totals)];
  return {
    currency: text(earnings.currency, wallet.currency) ?? 'NGN',
    balance: countOf(wallet.balance),
    settled: countOf(totals.settled),
    settledConsultations: countOf(totals.settledConsultations),
    withdrawn: countOf(totals.withdrawn),
    refunded: countOf(totals.refunded),
    refundedConsultations: countOf(totals.refundedConsultations),
  };
}

export const loadLedger = async (practiceId: string) =>
  pageOf(await practiceApi.ledger(practiceId, { limit: 50 })).map((entry) => {
    const breakdown = fieldsOf(entry.settlementBreakdown);
    const isCredit = entry.type === 'credit';
    const amount = finiteNumber(entry.amount);
    return {
      isCredit,
      // Its sign is drawn from its type, and must not stand twice.
      amount: amount && Math.abs(amount),
      description: text(entry.description) ?? (isCredit ? 'Consultation settled' : 'Wallet debit'),
      createdAt: timeOf(entry.createdAt),
      currency: text(breakdown.currency),
      fee: finiteNumber(breakdown.fee),
      credited: finiteNumber(breakdown.credited) ?? (isCredit ? amount : null),
    };
  });

export const loadWithdrawals = async (practiceId: string) =>
  pageOf(await practiceApi.withdrawals(practiceId, { limit: 25 })).map((payout) => ({
    amount: finiteNumber(payout.amount),
    netAmount: finiteNumber(payout.netAmount),
    lastFour: firstStr(payout.accountNumberLast4),
    createdAt: timeOf(payout.createdAt),
    processedAt: timeOf(payout.processedAt),
    rejectionReason: text(payout.rejectionReason),
    walletDebited: payout.walletDebited === true,
    status: text(payout.status),
  }));

/** Unlike a bill's `naira`: in the wallet's own currency, kobo always in two digits, and a missing amount is no 0. */
export function naira(amount: number | null | undefined, currency = 'NGN'): string {
  if (typeof amount !== 'number' || !Number.isFinite(amount)) return '—';
  const decimals = Number.isInteger(round2(amount)) ? 0 : 2;
  try {
    return inCurrency(amount, currency, decimals);
  } catch {
    const digits = { minimumFractionDigits: decimals, maximumFractionDigits: decimals };
    return `${currency === 'NGN' ? '₦' : ''}${amount.toLocaleString(undefined, digits)}`;
  }
}
