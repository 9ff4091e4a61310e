import { posApi } from '@/core/api/endpoints/pos';
import { naira } from '@/core/rules/money';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { compact } from '@/ui/sending/useFields';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { mayBeRecorded } from '../money/mayBeRecorded';
import { amountOf, collectionFrom, repaymentToast, type Debtor } from './debtors';

const REPAYMENT_TENDERS = [
  { value: 'cash', label: 'Cash' },
  { value: 'transfer', label: 'Transfer' },
  { value: 'pos_terminal', label: 'POS Terminal' },
  { value: 'card', label: 'Card' },
  { value: 'paystack', label: 'Paystack' },
  { value: 'wallet', label: 'Wallet' },
];

interface RepaymentSheetProps {
  debtor: Debtor;
  facilityId: string;
  refresh: () => unknown;
  onClose: () => void;
}

export const RepaymentSheet = ({ facilityId, debtor, ...sheet }: RepaymentSheetProps) => (
  <FormSheet
    {...sheet}
    visible
    thing={`repayment ${debtor.id}`}
    about={debtor.customerName}
    title="Collect Credit Repayment"
    above={
      <Card elevation="none">
        <CardHead title={debtor.customerName} caption={`Outstanding balance: ${naira(debtor.outstanding)}`} />
      </Card>
    }
    fields={[
      {
        name: 'amount',
        label: 'Repayment amount (₦)',
        placeholder: '0',
        keyboardType: 'numeric',
        against: debtor.outstanding,
      },
      { name: 'paymentMethod', label: 'Tender Method', options: REPAYMENT_TENDERS },
      { name: 'receiptNumber', label: 'Receipt / POS Reference (optional)', placeholder: 'e.g. POS-RRN-1234' },
      { name: 'note', label: 'Note (optional)', placeholder: 'e.g. Paid at front desk' },
    ]}
    initial={{ amount: String(debtor.outstanding), paymentMethod: 'cash' }}
    check={({ amount }) => !amountOf(amount) && 'Enter a positive repayment amount'}
    submit="Record Repayment"
    send={({ amount, paymentMethod, ...notes }) =>
      posApi.recordDebtorPayment(debtor.id, {
        amount: amountOf(amount),
        paymentMethod,
        facilityId,
        ...compact(notes),
      })
    }
    step={collectionFrom(facilityId, debtor)}
    ok={repaymentToast}
    {...mayBeRecorded('the balance above', 'Could not record repayment')}
    buzz="success"
  />
);
