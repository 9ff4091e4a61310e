import { evaluateLabGate1Clearance, type LabGateOrder } from './labGate';

const LOCKED = 'Gate #1 Locked — Collect Receipt or STAT PIN';
const owed = { totalCost: 2500, paymentStatus: 'unpaid' };

test.each<[order: LabGateOrder | null, reason: string, badgeLabel: string]>([
  [null, 'unpaid', LOCKED],
  [owed, 'unpaid', LOCKED],
  [{ ...owed, status: 'SAMPLE_REJECTED' }, 'redraw', 'Paid / Cleared (Redraw ₦0)'],
  [{ ...owed, admissionId: 'a-1' }, 'inpatient', 'Paid / Cleared (Inpatient)'],
  [{ ...owed, paymentStatus: 'Waived' }, 'paid', 'Paid / Cleared'],
  [{ ...owed, gate1Cleared: 'true' }, 'unpaid', LOCKED],
  [{ ...owed, hmoPreAuthCode: 'PA-1' }, 'hmo_pa', 'Paid / Cleared (HMO PA)'],
  [{ ...owed, billingType: 'hmo', hmoApproved: true }, 'hmo_pa', 'Paid / Cleared (HMO PA)'],
  [{ ...owed, billingType: 'hmo', hmoApproved: 'true' }, 'unpaid', LOCKED],
  [{ ...owed, clientAccountId: 'c-1', creditApproved: true }, 'b2b_credit', 'Paid / Cleared (B2B Credit)'],
  [{ ...owed, debtorId: 'd-1', creditApproved: true }, 'retail_credit', 'Paid / Cleared (Credit / Pay Later)'],
  [{ ...owed, paymentStatus: 'pay_later' }, 'retail_credit', 'Paid / Cleared (Credit / Pay Later)'],
  [{ ...owed, creditApproved: true }, 'unpaid', LOCKED],
  [
    { ...owed, statOverride: { authorizedBy: 'u-1', reason: 'Sepsis' } },
    'stat_override',
    'Paid / Cleared (STAT Override)',
  ],
  [{ ...owed, statOverride: { authorizedBy: 'u-1', reason: '' } }, 'unpaid', LOCKED],
])('%j is %s', (order, reason, badgeLabel) => {
  expect(evaluateLabGate1Clearance(order)).toEqual({ cleared: reason !== 'unpaid', reason, badgeLabel });
});

test.each<[order: LabGateOrder, cleared: boolean]>([
  [{}, true],
  [{ totalCost: null, totalPrice: 2500 }, false],
  [{ totalCost: 0, totalPrice: 2500 }, true],
  [{ gate1Enforced: 1 }, false],
  [{ gate1Enforced: 1, allowZeroPriceClearance: true }, true],
  [{ gate1Enforced: true, allowZeroPriceClearance: true }, false],
  [{ ...owed, allowZeroPriceClearance: true }, false],
])('an order without any clearance is judged by its price: %j', (order, cleared) => {
  expect(evaluateLabGate1Clearance(order).cleared).toBe(cleared);
});
