import { fieldsOf, given, present } from '@/core/base/readers';
import { lenientNumber, round2 } from '../numbers';

/** What is still owed on a point-of-care order, in naira. */
export function resolveDiagnosticOrderDue(order: unknown): number {
  const { balanceDue, totalAmount, billing } = fieldsOf(order);
  const bill = fieldsOf(billing);
  return Math.max(0, round2(present(balanceDue, bill.balanceDue, unpaidPart(bill), totalAmount)));
}

function unpaidPart({ amount, paidAmount, amountPaid }: Record<string, unknown>): number | undefined {
  if (present(amount) === undefined) return undefined;
  return lenientNumber(amount) - lenientNumber(present(paidAmount, amountPaid, 0));
}

/** The credit account that the order is billed to. */
export function resolveDiagnosticOrderDebtorId(order: unknown): string | null {
  const { debtorId, creditAccountId, billing } = fieldsOf(order);
  const bill = fieldsOf(billing);
  const account = given(debtorId, bill.debtorId, creditAccountId, bill.creditAccountId);
  return String(account ?? '').trim() || null;
}
