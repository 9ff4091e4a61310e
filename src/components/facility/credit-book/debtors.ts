/** Who owes the facility what. Amounts are naira. */
import { posApi } from '@/core/api/endpoints/pos';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { isSafeExternalHttpUrl } from '@/core/rules/links';
import { naira } from '@/core/rules/money';
import { finiteNumber, round2 } from '@/core/rules/numbers';
import { DEFAULT_PAY_LATER_FEE_LABEL } from '@/core/rules/pricing/payLater';
import { openLink } from '@/platform/links';
import { type Step, stepInList } from '@/ui/sending/step';
import { share } from '@/ui/share';

import { typedAmount } from '../money/typedAmount';

export interface Debtor {
  id: string;
  customerName: string;
  customerPhone: string;
  sourceType: string;
  facilityType: string;
  totalDebt: number;
  totalPaid: number;
  outstanding: number;
  agingBracket: string;
  dueDate?: number;
  items: string;
  /** The same, each with its price. */
  lines: string[];
  sharedBillUrl: string;
  /** In words, when one was charged or waived. */
  fee?: { principal: string; line: string };
}

export const lineOf = (item: string, price: number): string => `${item} ${price}`;

export function readDebtor(debtor: Loose, place = 0): Debtor {
  const totalDebt = round2(debtor.totalDebt);
  const fee = round2(debtor.deferredBillingFeeTotal ?? debtor.payLaterFeeNgn);
  const isWaived = debtor.payLaterFeeWaived === true;
  const feeWords = {
    principal: `Principal ${naira(debtor.principalSubtotal ?? Math.max(0, totalDebt - fee))}`,
    line: `${wordOf(debtor.payLaterFeeLabel, DEFAULT_PAY_LATER_FEE_LABEL)}: ${isWaived ? 'Waived (₦0)' : naira(fee)}`,
  };
  return {
    id: wordOf(debtor.debtorId, place),
    customerName: wordOf(debtor.customerName),
    customerPhone: wordOf(debtor.customerPhone),
    sourceType: wordOf(debtor.sourceType),
    facilityType: wordOf(debtor.facilityType),
    totalDebt,
    totalPaid: round2(debtor.totalPaid),
    outstanding: round2(debtor.outstandingBalance),
    agingBracket: wordOf(debtor.agingBracket, '<30d'),
    dueDate: timeOf(debtor.dueDate),
    items: wordOf(rowsOf(debtor.items, ({ name }) => name)),
    lines: rowsOf(debtor.items, ({ name, unitPrice }) => lineOf(wordOf(name), round2(unitPrice))),
    sharedBillUrl: wordOf(debtor.sharedBillUrl),
    fee: fee > 0 || isWaived ? feeWords : undefined,
  };
}

/** Without a source, those of all. */
export async function loadDebtors(facilityId: string, source: string, onlyOpen: boolean): Promise<Debtor[]> {
  const query = { facilityId, sourceType: source || undefined, onlyOpen: String(onlyOpen) };
  return rowsOf(await posApi.listDebtors(query), readDebtor);
}

/** Taking money from one: a colleague may have done so since the book was read. */
export const collectionFrom = (facilityId: string, debtor: Debtor): Step =>
  stepInList(
    debtor,
    ({ outstanding }) => ({ by: outstanding }),
    () => loadDebtors(facilityId, '', true),
    'This balance has been settled meanwhile.',
  );

export const isOwing = ({ outstanding }: Debtor): boolean => outstanding > 0;
export const isLongOverdue = (debtor: Debtor): boolean =>
  isOwing(debtor) && ['60-90d', '90d+'].includes(debtor.agingBracket);

export function repaymentToast(answer: unknown): string {
  const left = finiteNumber(fieldsOf(answer).outstandingBalance);
  if (left === null) return 'Repayment recorded';
  return left > 0 ? `Repayment recorded — remaining ${naira(left)}` : 'Balance settled in full';
}

export function reminderText({ fee, outstanding, customerName, sharedBillUrl }: Debtor, facilityName?: string): string {
  return [
    `Friendly payment reminder from ${facilityName || 'facility'}:`,
    fee && `${fee.principal}, ${fee.line} (one-time flat · no compounding · ₦0 Quenmara fee).`,
    `Outstanding balance ${naira(outstanding)} for ${customerName}.`,
    sharedBillUrl && `Pay online: ${sharedBillUrl}`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** Through WhatsApp when the server gives a link that opens; else shared, in the server's words or our own. */
export async function sendReminder(debtor: Debtor, store: { facilityId: string; storeName?: string }): Promise<void> {
  const own = reminderText(debtor, store.storeName);
  try {
    const slip = fieldsOf(await posApi.generateDebtorWhatsappSlip(debtor.id, store));
    const link = wordOf(slip.waMeUrl, slip.whatsappUrl);
    if (isSafeExternalHttpUrl(link) && (await openLink(link))) return;
    await share({ message: wordOf(slip.whatsappText, slip.message, slip.text, own) });
  } catch {
    await share({ message: own });
  }
}

export const shareBillLink = ({ customerName, outstanding, sharedBillUrl }: Debtor) =>
  share({ message: `Quenmara Bill for ${customerName} (${naira(outstanding)}): ${sharedBillUrl}`, url: sharedBillUrl });

/** A typed amount; 0 for whatever is none. */
export const amountOf = (typed: string): number => typedAmount(typed) ?? 0;
