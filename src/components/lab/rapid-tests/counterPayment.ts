import { isCreditMethod } from '@/components/shared/credit/useCreditPolicy';
import type { CreditTerms } from '@/core/api/endpoints/creditTerms';
import type { DiagnosticPayment } from '@/core/api/endpoints/diagnostics';
import { naira } from '@/core/rules/money';
import { round2 } from '@/core/rules/numbers';
import { readAmount, UNREADABLE } from '@/core/rules/typed';

interface CounterPayment {
  /** Why it can't be recorded. */
  fault?: string;
  body: DiagnosticPayment;
  said: string;
}

/** What was taken at the counter: the whole bill, or a deposit with the rest on credit. */
export function counterPayment(due: number, method: string, amount: string, terms: CreditTerms): CounterPayment {
  const typed = readAmount(amount) ?? 0;
  const received = typed === UNREADABLE ? 0 : typed;
  const body = { method, amountReceived: received };
  const isCredit = isCreditMethod(method);
  if (typed === UNREADABLE || (!isCredit && !received)) {
    return { body, said: '', fault: 'Enter how much the patient paid' };
  }
  if (isCredit) {
    const isNamed = terms.customerName && terms.customerPhone;
    const partialDeposit = (received > 0 && received < due) || undefined;
    return {
      body: { ...body, upfrontAmount: received, deferBalanceToCredit: true, partialDeposit, ...terms },
      fault: isNamed ? undefined : 'Debtor name and phone are required for Credit / Pay Later',
      said: received
        ? `Partial deposit ${naira(received)} recorded — balance deferred to Credit Book`
        : 'Approved on Credit / Pay Later — added to Credit Book',
    };
  }
  const change = round2(received - due);
  return {
    body,
    fault: change < 0 ? `Received ${naira(received)} is less than the bill ${naira(due)}` : undefined,
    said: change > 0 ? `Payment recorded — change due ${naira(change)}` : 'Payment recorded',
  };
}

/** The amount field once a method is chosen: the bill gives way to a deposit of 0 and back, what was typed stays. */
export function amountFor(method: string, amount: string, due: number): string {
  if (isCreditMethod(method)) return amount === String(due) ? '0' : amount;
  return amount === '0' || amount === '' ? String(due || '') : amount;
}
