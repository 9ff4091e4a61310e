import { fieldsOf } from '@/core/base/readers';
import { lenientNumber } from '../numbers';

/** Whether a laboratory order is paid for, or need not be, so that its specimen may be collected. */
export interface LabGateClearance {
  cleared: boolean;
  reason: 'unpaid' | 'redraw' | 'inpatient' | 'paid' | 'hmo_pa' | 'b2b_credit' | 'retail_credit' | 'stat_override';
  badgeLabel: string;
}

/** The fields of an order that decide, as the server sends them. */
export type LabGateOrder = Partial<
  Record<
    | 'status'
    | 'redrawRequired'
    | 'redrawGate1Inherited'
    | 'inpatientOrderId'
    | 'admissionId'
    | 'gate1Cleared'
    | 'paymentCleared'
    | 'paymentStatus'
    | 'hmoPreAuthCode'
    | 'billingType'
    | 'hmoApproved'
    | 'b2bCreditApproved'
    | 'clientAccountId'
    | 'creditApproved'
    | 'retailCreditApproved'
    | 'debtorId'
    | 'statOverride'
    | 'totalCost'
    | 'totalPrice'
    | 'gate1Enforced'
    | 'allowZeroPriceClearance',
    unknown
  >
>;

export function evaluateLabGate1Clearance(order?: LabGateOrder | null): LabGateClearance {
  return order ? (RULES.find(([holds]) => holds(order))?.[1] ?? PAID) : LOCKED;
}

/** Whether the laboratory's own desk is to be paid: a redraw, or a supervisor who let it pass, has settled no bill. */
export const isBilledHere = (order: LabGateOrder): boolean =>
  !evaluateLabGate1Clearance({ ...order, ...LET_PASS, status: null }).cleared;

const LET_PASS = {
  redrawRequired: null,
  redrawGate1Inherited: null,
  gate1Cleared: null,
  paymentCleared: null,
  statOverride: null,
};

const cleared = (reason: LabGateClearance['reason'], how?: string): LabGateClearance => ({
  cleared: true,
  reason,
  badgeLabel: how ? `Paid / Cleared (${how})` : 'Paid / Cleared',
});

const PAID = cleared('paid');
const LOCKED: LabGateClearance = {
  cleared: false,
  reason: 'unpaid',
  badgeLabel: 'Gate #1 Locked — Collect Receipt or STAT PIN',
};

/** The first rule that holds decides. Flags that grant something must be exactly true. */
const RULES: [holds: (order: LabGateOrder) => unknown, verdict: LabGateClearance][] = [
  [
    (order) => isOneOf(order.status, 'sample_rejected') || order.redrawRequired || order.redrawGate1Inherited,
    cleared('redraw', 'Redraw ₦0'),
  ],
  [(order) => order.inpatientOrderId || order.admissionId, cleared('inpatient', 'Inpatient')],
  [
    (order) =>
      order.gate1Cleared === true ||
      order.paymentCleared === true ||
      isOneOf(order.paymentStatus, 'paid', 'settled', 'waived'),
    PAID,
  ],
  [
    (order) => order.hmoPreAuthCode || (order.billingType === 'hmo' && order.hmoApproved === true),
    cleared('hmo_pa', 'HMO PA'),
  ],
  [
    (order) => order.b2bCreditApproved === true || (order.clientAccountId && order.creditApproved === true),
    cleared('b2b_credit', 'B2B Credit'),
  ],
  [
    (order) =>
      order.retailCreditApproved === true ||
      (order.debtorId && order.creditApproved === true) ||
      isOneOf(order.paymentStatus, 'credit', 'pay_later', 'credit_approved'),
    cleared('retail_credit', 'Credit / Pay Later'),
  ],
  [
    ({ statOverride }) => fieldsOf(statOverride).authorizedBy && fieldsOf(statOverride).reason,
    cleared('stat_override', 'STAT Override'),
  ],
  [(order) => isToBePaid(order), LOCKED],
  [(order) => order.allowZeroPriceClearance === true, PAID],
  [(order) => order.gate1Enforced, LOCKED],
];

const isToBePaid = ({ gate1Enforced, totalCost, totalPrice, paymentStatus }: LabGateOrder) =>
  gate1Enforced === true ||
  lenientNumber(totalCost ?? totalPrice ?? 0) > 0 ||
  isOneOf(paymentStatus, 'pending', 'awaiting_payment', 'unpaid', 'partial');

const isOneOf = (word: unknown, ...words: string[]) => words.includes(String(word ?? '').toLowerCase());
