import { slipOf } from '@/components/shared/credit/methods';
import { isCreditMethod } from '@/components/shared/credit/useCreditPolicy';
import type { CreditTerms } from '@/core/api/endpoints/creditTerms';
import type { FrontDeskPayment } from '@/core/api/endpoints/laboratory';
import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { isPayable, type LabOrder, readLabOrders } from '@/core/rules/lab/labOrder';
import { naira } from '@/core/rules/money';
import { round2 } from '@/core/rules/numbers';
import { readAmount, UNREADABLE, valueOf } from '@/core/rules/typed';
import { type Step, stepInList } from '@/ui/sending/step';

export const balanceOf = ({ balanceDue, total }: LabOrder): number => balanceDue ?? total;

/** That alone makes the order a new version, too. */
export const isPaidSince = (former: LabOrder, now: LabOrder): boolean =>
  former.gate.cleared !== now.gate.cleared || balanceOf(former) !== balanceOf(now);

/** Taking money for an order: another desk may just have done so. */
export const paymentOf = (labId: string, order: LabOrder): Step =>
  stepInList(
    order,
    (now) => ({ by: [balanceOf(now), isPayable(now)] }),
    async () => readLabOrders(await laboratoryApi.getOrders(labId)),
    'This order is no longer listed.',
  );

/** The payment form as it stands. */
export interface SettlementForm {
  tender: string;
  amount: string;
  reference: string;
  clientAccountId: string;
  /** How a deposit is paid when the tender is credit. */
  depositTender: string;
  /** How the rest of a part payment is deferred; nothing when it isn't. */
  deferredTender?: string;
  terms: CreditTerms;
}

export interface Settlement {
  /** Why it can't be recorded. */
  fault?: string;
  /** What is left of the bill after a part of it is paid now; 0 when nothing or all of it is. */
  rest: number;
  /** What goes to the credit book. */
  deferred: number;
  payment: FrontDeskPayment;
  said: string;
}

/** One form, three shapes: paid now, paid in part with the rest deferred, or on credit with or without a deposit. */
export function settle(balance: number, form: SettlementForm): Settlement {
  const { tender, deferredTender } = form;
  const { waivePayLaterFee, ...debtor } = form.terms;
  const amount = valueOf(readAmount(form.amount)) ?? 0;
  const rest = amount > 0 && amount < balance ? round2(balance - amount) : 0;
  const fault = faultOf(balance, form, rest);

  if (isCreditMethod(tender)) {
    const deposit = rest ? [{ tender: form.depositTender, amountNgn: amount }] : [];
    const entries = [...deposit, { tender, amountNgn: rest || amount || balance, ...debtor }];
    const said = 'Retail credit approved — Gate #1 cleared';
    return { fault, rest, deferred: rest || balance, payment: { entries, waivePayLaterFee }, said };
  }
  const paid = { tender, amountNgn: amount, ...proofOf(form) };
  const deferred = deferredTender ? Math.max(0, round2(balance - amount)) : 0;
  if (!deferredTender || !deferred) {
    const said = `${naira(amount)} recorded — Gate #1 & Gate #2 updated`;
    return { fault, rest, deferred, payment: { entries: [paid] }, said };
  }
  const entries = [paid, { tender: deferredTender, amountNgn: deferred, ...debtor }];
  const said = `${naira(amount)} collected + ${naira(deferred)} deferred to credit`;
  return { fault, rest, deferred, payment: { entries, waivePayLaterFee }, said };
}

function proofOf({ tender, reference, clientAccountId }: SettlementForm) {
  if (tender === 'b2b_credit') return { clientAccountId: clientAccountId.trim() };
  const field = slipOf(tender)?.field;
  return field && reference.trim() ? { [field]: reference.trim() } : {};
}

function faultOf(balance: number, form: SettlementForm, rest: number): string | undefined {
  const amount = readAmount(form.amount) ?? 0;
  const isCredit = isCreditMethod(form.tender);
  const isNamed = form.terms.customerName && form.terms.customerPhone;
  if (amount === UNREADABLE || (!isCredit && !amount)) return 'Enter a valid amount in Naira';
  if (isCredit) {
    if (balance > 0 && amount >= balance) {
      return 'Upfront deposit covers the full bill — select Cash, POS, or Bank Transfer instead of Credit.';
    }
    if (balance <= 0 && !amount) return 'Order balance due must be greater than ₦0';
    return isNamed ? undefined : 'Customer name and phone are required for Credit / Pay Later';
  }
  if (form.tender === 'b2b_credit' && !form.clientAccountId.trim()) {
    return 'Enter the corporate / hospital B2B client account ID';
  }
  const lacksDebtor = form.deferredTender && rest > 0 && !isNamed;
  return lacksDebtor ? 'Customer name and phone are required to defer the unpaid balance to credit' : undefined;
}
