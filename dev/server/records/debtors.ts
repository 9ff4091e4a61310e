/** The credit book: who owes a facility what, from whichever desk let them pay later. Amounts are naira. */
import { kept, type World } from '../world';
import { dayIn, daysAgo, now } from './when';

/**
 * The totals are stored, not worked out on reading. Whoever records a payment must move
 * `totalPaid` and `outstandingBalance` together, or they stop agreeing with `totalDebt`.
 */
export interface Debtor {
  debtorId: string;
  facilityId: string;
  sourceType: string;
  sourceId?: string;
  customerName: string;
  customerPhone: string;
  dueDate?: string;
  totalDebt: number;
  totalPaid: number;
  outstandingBalance: number;
  principalSubtotal: number;
  deferredBillingFeeTotal: number;
  payLaterFeeWaived: boolean;
  items: { name: string; quantity: number; unitPrice: number }[];
  /**
   * Starts empty even if a deposit was made, so `totalPaid` can be more than these add up to.
   */
  payments: { amount: number; paymentMethod: string; paidAt: string }[];
  oldestDebtDate: string;
  sharedBillUrl: string;
}

export interface Deferral {
  facilityId: string;
  /** "radiology_order", "lab_order", "diagnostic_order", "inpatient_bill", "prescription", "pos_sale" or "manual". */
  sourceType: string;
  sourceId?: string;
  customerName: string;
  customerPhone?: string;
  /** What was bought, in words. */
  item: string;
  /** The bill without the fee. */
  amount: number;
  /**
   * In naira, and added on top of `amount`.
   */
  fee?: number;
  feeWaived?: boolean;
  /** A deposit. */
  paid?: number;
  dueDate?: string;
}

/**
 * Pulls out the fields that are renamed or need a default, and passes the rest through unchanged:
 * facility, source, name and due date. The fee counts towards the debt but not the principal. For
 * 96,000 with a fee of 500 and a deposit of 40,000, the debt is 96,500 and 56,500 is outstanding.
 */
function debtorOf(debtorId: string, deferral: Deferral, since: string): Debtor {
  const { item, amount, fee = 0, feeWaived = false, paid = 0, customerPhone = '', ...account } = deferral;
  return {
    ...account,
    debtorId,
    customerPhone,
    totalDebt: amount + fee,
    totalPaid: paid,
    outstandingBalance: amount + fee - paid,
    principalSubtotal: amount,
    deferredBillingFeeTotal: fee,
    payLaterFeeWaived: feeWaived,
    items: [{ name: item, quantity: 1, unitPrice: amount }],
    payments: [],
    oldestDebtDate: since,
    sharedBillUrl: `https://pay.quenmara.example/bill/${debtorId}`,
  };
}

/**
 * `owed` is the bill without the fee, and `age` is in days. The third row is settled: 2,500 and
 * the fee of 500 equal the 3,000 paid, so its balance is zero.
 */
const OWING: [
  facilityId: string,
  source: string,
  name: string,
  item: string,
  owed: number,
  paid: number,
  age: number,
][] = [
  ['fac-1', 'inpatient_bill', 'Hadiza Usman', 'Ward stay, 4 nights', 96_000, 40_000, 12],
  ['fac-1', 'lab_order', 'Segun Oladipo', 'Liver function tests', 14_000, 0, 71],
  ['fac-1', 'diagnostic_order', 'Mercy Tarka', 'Malaria rapid test', 2_500, 3_000, 20],
  ['fac-3', 'prescription', 'Wale Akintola', 'Amlodipine 10 mg', 8_400, 2_000, 34],
  ['fac-5', 'lab_order', 'Nneka Onuoha', 'HbA1c', 9_500, 0, 5],
  ['fac-6', 'radiology_order', 'Yetunde Afolabi', 'Obstetric ultrasound', 18_000, 5_000, 95],
];

export const debtors = kept(() =>
  OWING.map(([facilityId, sourceType, customerName, item, amount, paid, age], place) => {
    // Starting at 10 keeps the ending at two digits, so the numbers are all of one length.
    const customerPhone = `+23480355502${10 + place}`;
    const deferral = { facilityId, sourceType, customerName, customerPhone, item, amount, paid, fee: 500 };
    // Due thirty days after the debt began. A debt of 12 days falls due in 18; one of 71 days has
    // been overdue for 41.
    return debtorOf(`debt-${place + 1}`, { ...deferral, dueDate: dayIn(30 - age) }, daysAgo(age));
  }),
);

/** Opens a credit account for a bill that is paid later. */
export function defer(world: World, deferral: Deferral): Debtor {
  // Runs from this moment and goes to the front of the book. The caller gets the stored account,
  // so its id and bill link can be copied to the order.
  const debtor = debtorOf(world.newId('debt'), deferral, now());
  debtors(world).unshift(debtor);
  return debtor;
}
