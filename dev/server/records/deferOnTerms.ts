/*
 * Turns the unpaid part of a bill into an account in the credit book: it reads the facility's
 * profile, refuses if credit is off, works out the fee in naira and hands everything to `defer`.
 */
import { Refusal } from '../api';
import type { World } from '../world';
import { defer, type Debtor, type Deferral } from './debtors';
import { profileOf } from './facilityProfiles';

type Bill = Pick<Deferral, 'facilityId' | 'sourceType' | 'sourceId' | 'customerName' | 'item' | 'amount'>;

/** Leaves a balance to the facility's credit book on the terms that a payment names, with the facility's fee. */
export function deferOnTerms(world: World, bill: Bill, terms: Record<string, unknown>): Debtor {
  const { creditEnabled, payLaterFee } = profileOf(world, bill.facilityId);
  if (!creditEnabled) throw new Refusal(403, 'Credit is disabled for this facility', 'CREDIT_DISABLED');
  const { mode, value, allowPerInvoiceWaiver } = payLaterFee;
  // Both are needed: a facility that allows waivers, and `true` itself in the terms. The string
  // "true" doesn't waive the fee.
  const feeWaived = allowPerInvoiceWaiver && terms.waivePayLaterFee === true;
  // One division serves two units. A flat value of 50,000 kobo becomes 500 naira; any other mode
  // is read as a percentage, so 5 on a bill of 10,000 gives 500 too.
  const fee = feeWaived || mode === 'none' ? 0 : (mode === 'flat_kobo' ? value : value * bill.amount) / 100;
  return defer(world, {
    ...bill,
    customerName: String(terms.customerName ?? bill.customerName),
    customerPhone: String(terms.customerPhone ?? ''),
    dueDate: terms.dueDate ? String(terms.dueDate) : undefined,
    fee,
    feeWaived,
  });
}
