import { labelOf } from '@/core/rules/words';
import type { Choice } from '@/ui/fields/Choices';

export const LAB_TENDERS: Choice<string>[] = [
  { value: 'cash', label: 'Cash' },
  { value: 'pos_card', label: 'POS Card' },
  { value: 'bank_transfer', label: 'Bank Transfer' },
  { value: 'paystack', label: 'Paystack' },
  { value: 'korapay', label: 'Korapay' },
  { value: 'hmo_claim', label: 'HMO Claim' },
  { value: 'b2b_credit', label: 'B2B Account' },
  { value: 'credit', label: 'Credit' },
  { value: 'pay_later', label: 'Pay Later' },
];

export const DEPOSIT_TENDERS = LAB_TENDERS.slice(0, 3);

const SHORT_NAMES = { pos: 'pos_card', transfer: 'bank_transfer', hmo: 'hmo_claim' };

export const mapTenderCode = (method: string): string =>
  labelOf(SHORT_NAMES, method, LAB_TENDERS.some(({ value }) => value === method) ? method : 'cash');

const GATEWAY = { label: 'Gateway Payment Reference', field: 'transferRef' };
const REFERENCES = {
  pos_card: { label: 'POS RRN / Slip Reference', field: 'posRrn' },
  bank_transfer: { label: 'Transfer Reference', field: 'transferRef' },
  paystack: GATEWAY,
  korapay: GATEWAY,
  hmo_claim: { label: 'HMO Pre-Auth Code', field: 'hmoPreAuthCode' },
};

/** What a tender's reference is called, and the field that carries it; cash has none. */
export const referenceOf = (tender: string) => labelOf(REFERENCES, tender, undefined);
