/**
 * How money is paid at each desk: in the order in which it offers the ways, by the codes that its endpoint takes. A new way
 * of paying is added here.
 */
import { inCapitals } from '@/core/rules/choices';
import { labelOf } from '@/core/rules/words';
import type { Choice } from '@/ui/fields/Choices';

/** "POS Terminal" is `pos_terminal`. */
const ways = (...labels: string[]) => labels.map((label) => ({ value: label.toLowerCase().replace(' ', '_'), label }));

export const WARD_METHODS = inCapitals(['cash', 'pos', 'transfer', 'paystack']);
export const RAPID_TEST_METHODS = inCapitals(['cash', 'pos', 'transfer', 'credit', 'pay_later']);
export const IMAGING_METHODS = ways('Cash', 'POS', 'Transfer', 'Card', 'HMO', 'Wallet', 'Credit', 'Pay Later', 'Other');
/** What a debtor brings later. */
export const REPAYMENT_METHODS = ways('Cash', 'Transfer', 'POS Terminal', 'Card', 'Paystack', 'Wallet');
/** At the laboratory's bench, where a specimen is drawn. */
export const BENCH_METHODS = inCapitals(['cash', 'pos', 'transfer']);

const GATEWAY = { label: 'Gateway Payment Reference', field: 'transferRef' };

/** At the laboratory's front desk, with what a slip's number is called there and the field that carries it. */
export const LAB_TENDERS: (Choice<string> & { slip?: { label: string; field: string } })[] = [
  { value: 'cash', label: 'Cash' },
  { value: 'pos_card', label: 'POS Card', slip: { label: 'POS RRN / Slip Reference', field: 'posRrn' } },
  { value: 'bank_transfer', label: 'Bank Transfer', slip: { label: 'Transfer Reference', field: 'transferRef' } },
  { value: 'paystack', label: 'Paystack', slip: GATEWAY },
  { value: 'korapay', label: 'Korapay', slip: GATEWAY },
  { value: 'hmo_claim', label: 'HMO Claim', slip: { label: 'HMO Pre-Auth Code', field: 'hmoPreAuthCode' } },
  { value: 'b2b_credit', label: 'B2B Account' },
  { value: 'credit', label: 'Credit' },
  { value: 'pay_later', label: 'Pay Later' },
];
const DEPOSITS = ['cash', 'pos_card', 'bank_transfer'];
export const DEPOSIT_TENDERS = LAB_TENDERS.filter(({ value }) => DEPOSITS.includes(value));
export const slipOf = (tender: string) => LAB_TENDERS.find(({ value }) => value === tender)?.slip;

const SHORT_NAMES = { pos: 'pos_card', transfer: 'bank_transfer', hmo: 'hmo_claim' };

export const mapTenderCode = (method: string): string =>
  labelOf(SHORT_NAMES, method, LAB_TENDERS.some(({ value }) => value === method) ? method : 'cash');
