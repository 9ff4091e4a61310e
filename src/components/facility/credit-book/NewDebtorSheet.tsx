import { posApi } from '@/core/api/endpoints/pos';
import { isValidPhone, normalizePhone } from '@/core/rules/phone';
import { useAuthStore } from '@/core/session/authStore';
import { timesIn } from '@/ui/sending/useDraft';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { mayBeRecorded } from '../money/mayBeRecorded';
import { amountOf, type Debtor, lineOf } from './debtors';

interface NewDebtorSheetProps {
  visible: boolean;
  facilityId: string;
  /** Everybody who owes, as last read. */
  debtors?: Debtor[];
  refresh: () => unknown;
  onClose: () => void;
}

const nameOf = (item: string) => item.trim() || 'Deferred clinical balance';

/** A credit account that no order or sale has opened. */
export function NewDebtorSheet({ facilityId, debtors, ...sheet }: NewDebtorSheetProps) {
  const facilityType = useAuthStore(({ user }) => user?.facilityType || undefined);
  const linesOf = (phone: string) =>
    debtors
      ?.filter(({ customerPhone }) => isValidPhone(phone) && normalizePhone(customerPhone) === phone)
      .flatMap(({ lines }) => lines);
  return (
    <FormSheet
      {...sheet}
      title="Record Pay-Later / Credit Account"
      fields={[
        { name: 'name', label: 'Customer / Patient Name', placeholder: 'Full name' },
        { name: 'phone', label: 'Customer Phone', placeholder: '+23480…', keyboardType: 'phone-pad' },
        {
          name: 'amount',
          label: 'Credit Amount (₦)',
          placeholder: '0',
          keyboardType: 'numeric',
        },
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
              name: nameOf(item),
              quantity: 1,
              unitPrice: amountOf(amount),
              date: new Date().toISOString().slice(0, 10),
            },
          ],
        })
      }
      thing={`debtor ${facilityId}`}
      // What another desk lets them pay later says nothing about this.
      seen={({ phone, item, amount }) =>
        timesIn(linesOf(normalizePhone(phone)), lineOf(nameOf(item), amountOf(amount)))
      }
      ok="Credit ledger entry created"
      {...mayBeRecorded('the credit book', 'Could not create credit ledger entry')}
      buzz="success"
    />
  );
}
