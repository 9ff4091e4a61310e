import { path } from '@/core/api/path';
import { naira } from '@/core/rules/money';
import { round2 } from '@/core/rules/numbers';

import type { CounterDatabase } from './database';
import { accountOf, agingDaysOf, appended, type Debtor, debtorOf, feesOf, outstandingOf } from './debtor';
import { enqueue } from './queue';
import { base36, now } from './values';

export async function bookRepayment(
  db: CounterDatabase,
  debtorId: string,
  amount: number,
  paymentMethod: string,
  note?: string,
  { allowOverpayment = false, paidAt = now() } = {},
): Promise<Debtor> {
  if (!Number.isFinite(amount) || amount <= 0) {
    throw new Error('INVALID_PAYMENT_AMOUNT: Repayment amount must be a positive number.');
  }
  const old = await accountOf(db, debtorId);
  if (!old) throw new Error(`Debtor ${debtorId} not found in offline database`);
  const owed = outstandingOf(old.totalDebt, old.totalPaid);
  const paid = round2(amount);
  if (!allowOverpayment && !owed) throw new Error('DEBTOR_ALREADY_SETTLED: This credit balance is already settled.');
  if (!allowOverpayment && paid > owed) {
    throw new Error(`REPAYMENT_EXCEEDS_BALANCE: Repayment amount exceeds outstanding balance of ${naira(owed)}.`);
  }

  const totalPaid = round2(old.totalPaid + paid);
  const outstandingBalance = outstandingOf(old.totalDebt, totalPaid);
  const oldestDebtDate = outstandingBalance ? old.oldestDebtDate : paidAt;
  const { deferredBillingFeeSettled: settled } = old;
  const changes = {
    totalPaid,
    outstandingBalance,
    // Fees are paid off first.
    deferredBillingFeeSettled: feesOf(old) > 0 ? Math.min(feesOf(old), round2((settled ?? 0) + amount)) : settled,
    paymentsJson: appended(old.paymentsJson, [
      { paymentId: `pay_${base36(7)}`, amount: paid, paymentMethod, paidAt, note },
    ]),
    oldestDebtDate,
    agingDays: agingDaysOf(oldestDebtDate),
    updatedAt: now(),
  };
  const columns = Object.keys(changes).map((column) => `${column} = ?`);
  await db.runAsync(`UPDATE debtors SET ${columns.join(', ')} WHERE debtorId = ?`, [
    ...Object.values(changes),
    debtorId,
  ]);
  return debtorOf({ ...old, ...changes, isSandbox: null });
}

/** Unless told otherwise the server alone judges the balance: the local book may be behind it. */
export async function bookAndQueueRepayment(
  db: CounterDatabase,
  debtorId: string,
  amount: number,
  paymentMethod: string,
  note?: string,
  { enforceLocalBalance = false } = {},
): Promise<Debtor> {
  const debtor = await bookRepayment(db, debtorId, amount, paymentMethod, note, {
    allowOverpayment: !enforceLocalBalance,
  });
  const key = `debpay_${debtorId}_${Date.now()}_${base36(6)}`;
  await enqueue(db, {
    id: key,
    actionType: 'debtor_payment',
    endpoint: path`/pos/debtors/${debtorId}/payments`,
    body: {
      debtorId,
      customerPhone: debtor.customerPhone,
      amount,
      paymentMethod,
      note: note || undefined,
      // Whose book it is in: by the time it is sent, the account may have made way for the server's.
      facilityId: debtor.facilityId,
      isSandbox: Boolean((await accountOf(db, debtorId))?.isSandbox),
    },
    idempotencyKey: key,
    createdAt: now(),
  });
  return debtor;
}
