import { REPAYMENT_METHODS } from '@/components/shared/credit/methods';
import { usePayment } from '@/components/shared/credit/usePayment';
import { type DebtorPayment, posApi } from '@/core/api/endpoints/pos';
import { naira } from '@/core/rules/money';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { compact } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { SheetButtons } from '@/ui/sheets/SheetButtons';
import { Stack } from '@/ui/Stack';
import { useHeldStill } from '@/ui/useHeldStill';

import { mayBeRecorded } from '../money/mayBeRecorded';
import { amountOf, collectionFrom, repaymentToast, type Debtor } from './debtors';

interface RepaymentSheetProps {
  debtor: Debtor;
  facilityId: string;
  refresh: () => unknown;
  onClose: () => void;
}

export function RepaymentSheet({ facilityId, debtor, refresh, onClose }: RepaymentSheetProps) {
  const { id, customerName, outstanding } = debtor;
  const { amount, method, fields, bind, bindMethod, send } = usePayment({
    subject: `repayment ${id}`,
    methods: REPAYMENT_METHODS,
    account: outstanding,
    proposed: String(outstanding),
    own: { note: '' },
  });
  const { run, busy } = useAction({ thing: `repayment ${id}` });
  const touches = useHeldStill(busy());

  const repayment = {
    amount: amountOf(amount.value),
    paymentMethod: method,
    facilityId,
    ...compact<DebtorPayment>({ receiptNumber: fields.slip, note: fields.note }),
  };
  const record = () =>
    run('pay', () => send(() => posApi.recordDebtorPayment(id, repayment)), {
      about: customerName,
      check: () => !repayment.amount && 'Enter a positive repayment amount',
      step: collectionFrom(facilityId, debtor),
      ok: repaymentToast,
      ...mayBeRecorded('the balance above', 'Could not record repayment'),
      buzz: 'success',
      refresh,
      then: onClose,
    });
  return (
    <Sheet
      visible
      title="Collect Credit Repayment"
      onClose={onClose}
      footer={
        <SheetButtons
          main={{ label: 'Record Repayment', loading: busy(), onPress: record }}
          cancel={{ label: 'Cancel', onPress: onClose }}
        />
      }
    >
      <Stack pointerEvents={touches}>
        <Card elevation="none">
          <CardHead title={customerName} caption={`Outstanding balance: ${naira(outstanding)}`} />
        </Card>
        <Input label="Repayment amount (₦)" placeholder="0" keyboardType="numeric" {...amount.bind} />
        <Choices label="Tender Method" {...bindMethod} />
        <Input label="Receipt / POS Reference (optional)" placeholder="e.g. POS-RRN-1234" {...bind('slip')} />
        <Input label="Note (optional)" placeholder="e.g. Paid at front desk" {...bind('note')} />
      </Stack>
    </Sheet>
  );
}
