import { posApi } from '@/core/api/endpoints/pos';
import { naira } from '@/core/rules/money';
import { readAmount, valueOf } from '@/core/rules/typed';
import { useAuthStore } from '@/core/session/authStore';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { FormSheet } from '@/ui/FormSheet';
import { compact } from '@/ui/useFields';

import { repaymentToast, type Debtor } from './debtors';

const REPAYMENT_TENDERS = [
  { value: 'cash', label: 'Cash' },
  { value: 'transfer', label: 'Transfer' },
  { value: 'pos_terminal', label: 'POS Terminal' },
  { value: 'card', label: 'Card' },
  { value: 'paystack', label: 'Payment gateway' },
  { value: 'wallet', label: 'Wallet' },
];

interface CreditSheetProps {
  facilityId: string;
  refresh: () => unknown;
  onClose: () => void;
}

/** 0 for whatever is no amount. */
const amountOf = (typed: string) => valueOf(readAmount(typed)) ?? 0;

export const RepaymentSheet = ({ facilityId, debtor, ...sheet }: CreditSheetProps & { debtor: Debtor }) => (
  <FormSheet
    {...sheet}
    visible
    title="Collect Credit Repayment"
    above={
      <Card elevation="none">
        <CardHead title={debtor.customerName} caption={`Outstanding balance: ${naira(debtor.outstanding)}`} />
      </Card>
    }
    fields={[
      { name: 'amount', label: 'Repayment amount (₦)', placeholder: '0', keyboardType: 'numeric' },
      { name: 'paymentMethod', label: 'Tender Method', options: REPAYMENT_TENDERS },
      { name: 'receiptNumber', label: 'Receipt / POS Reference (optional)', placeholder: 'e.g. POS-RRN-1234' },
      { name: 'note', label: 'Note (optional)', placeholder: 'e.g. Paid at front desk' },
    ]}
    initial={{ amount: String(debtor.outstanding), paymentMethod: 'cash' }}
    check={({ amount }) => !amountOf(amount) && 'Enter a positive repayment amount'}
    submit="Record Repayment"
    send={({ amount, paymentMethod, ...notes }) =>
      posApi.recordDebtorPayment(debtor.id, { amount: amountOf(amount), paymentMethod, facilityId, ...compact(notes) })
    }
    ok={repaymentToast}
    fail="Could not record repayment"
    buzz="success"
  />
);

export function NewDebtorSheet({ facilityId, ...sheet }: CreditSheetProps & { visible: boolean }) {
  const facilityType = useAuthStore(({ user }) => user?.facilityType || undefined);
  return (
    <FormSheet
      {...sheet}
      title="Record Pay-Later / Credit Account"
      fields={[
        { name: 'name', label: 'Customer / Patient Name', placeholder: 'Full name' },
        { name: 'phone', label: 'Customer Phone', placeholder: '+23480…', keyboardType: 'phone-pad' },
        { name: 'amount', label: 'Credit Amount (₦)', placeholder: '0', keyboardType: 'numeric' },
        { name: 'item', label: 'Service / Item Description', placeholder: 'e.g. Obstetric Ultrasound' },
        { name: 'dueDate', label: 'Due Date (optional, YYYY-MM-DD)', placeholder: '2026-12-01' },
      ]}
      check={({ name, phone, amount }) =>
        !(name.trim() && phone.trim() && amountOf(amount)) && 'Enter customer name, phone, and positive credit amount'
      }
      submit="Create Credit Account"
      send={({ name, phone, amount, item, dueDate }) =>
        posApi.createDebtor({
          facilityId,
          facilityType,
          sourceType: 'manual',
          customerName: name.trim(),
          customerPhone: phone.trim(),
          creditAmount: amountOf(amount),
          dueDate: dueDate.trim() || undefined,
          items: [
            {
              name: item.trim() || 'Deferred clinical balance',
              quantity: 1,
              unitPrice: amountOf(amount),
              date: new Date().toISOString().slice(0, 10),
            },
          ],
        })
      }
      ok="Credit ledger entry created"
      fail="Could not create credit ledger entry"
      buzz="success"
    />
  );
}
