import { fieldsOf, listOf, type Loose, present, text } from '@/core/base/readers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

import type { CounterDatabase } from './database';
import { accountsOf, type DebtorRow, isProvisional, normalizeDebtorPhoneKey, phoneKeyOf } from './debtor';
import { bodyOf, type CounterQueueRow, debtorIdIn } from './queue';
import { put } from './schema';
import { bitOf, isSandboxId, normalizeCounterFacilityId, now } from './values';

export interface MergeOptions {
  /** Off for a list that isn't the facility's whole book. */
  pruneMissing?: boolean;
  isSandbox?: boolean;
}

/** The server's accounts take the place of the local ones. A debt that it has yet to hear of stays. */
export async function mergeDebtors(
  db: CounterDatabase,
  facilityId: string,
  serverDebtors: unknown[],
  { pruneMissing = true, ...options }: MergeOptions = {},
): Promise<void> {
  const listed = serverDebtors.map(fieldsOf);
  const isSandbox = options.isSandbox ?? (isSandboxId(facilityId) || Boolean(listed[0]?.isSandbox));
  const ids = new Set(listed.map(({ debtorId }) => firstStr(debtorId)));
  const phoneKeys = new Set(listed.map(phoneKeyOf).filter(Boolean));
  const awaited = pruneMissing ? await awaitedCustomers(db) : undefined;

  for (const { debtorId, customerPhone } of await accountsOf(db, facilityId, isSandbox)) {
    const key = normalizeDebtorPhoneKey(customerPhone);
    const isReplaced = isProvisional(debtorId) && phoneKeys.has(key);
    const isMissing = awaited && !(isProvisional(debtorId) && (awaited.has(key) || awaited.has(debtorId)));
    if (!ids.has(debtorId) && (isReplaced || isMissing)) {
      await db.runAsync('DELETE FROM debtors WHERE debtorId = ?', [debtorId]);
    }
  }
  for (const debtor of listed) await put(db, 'debtors', rowOf(debtor, facilityId, isSandbox));
}

/** The phone keys and debtor ids of unsent writes. One that is being sent may yet come back unsent. */
async function awaitedCustomers(db: CounterDatabase): Promise<Set<string | undefined>> {
  const rows = await db.getAllAsync<CounterQueueRow>(
    "SELECT * FROM sync_queue WHERE status IN ('pending', 'syncing')",
    [],
  );
  return new Set(rows.flatMap(customersOf).filter(Boolean));
}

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
    return {};
  }
}

function rowOf(debtor: Loose, facilityId: string, isSandbox: boolean): DebtorRow {
  const words = (name: string) => firstStr(debtor[name]) ?? null;
  const number = (name: string) => finiteNumber(debtor[name]);
  const required = (name: string) => {
    if (debtor[name] == null) throw new Error(`The server sent a debtor without ${name}`);
    return String(debtor[name]);
  };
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
