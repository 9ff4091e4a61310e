import { WARD_METHODS } from '@/components/shared/credit/methods';
import { usePayment } from '@/components/shared/credit/usePayment';
import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { naira } from '@/core/rules/money';
import { readAmount, valueOf } from '@/core/rules/typed';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { stepOn } from '@/ui/sending/step';
import { useAction } from '@/ui/sending/useAction';
import { useKept } from '@/ui/sending/useKept';
import { Sheet } from '@/ui/sheets/Sheet';
import { SheetButtons } from '@/ui/sheets/SheetButtons';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useHeldStill } from '@/ui/useHeldStill';

import type { Chart } from '../admission/useChart';
import { loadBill } from './bill';

type Payment = Parameters<typeof inpatientApi.recordBillPayment>[2];

/** Another desk may just have taken it. */
const asPaid = ({ totalPaid }: { totalPaid: number }) => ({ by: totalPaid });

const KINDS = {
  deposit: {
    title: 'Record Inpatient Deposit',
    amount: { label: 'Deposit Amount (₦)', placeholder: 'e.g. 50000' },
    submit: 'Record Deposit',
    invalid: 'Enter a valid deposit amount in ₦',
    noun: 'Deposit',
    fail: 'Could not record inpatient deposit',
    send: ({ hospitalId, admissionId }: Chart, { amount, method, reference }: Payment) =>
      inpatientApi.recordDeposit(hospitalId, admissionId, {
        amountNgn: amount,
        paymentMethod: method === 'transfer' ? 'bank_transfer' : method,
        reference,
      }),
  },
  payment: {
    title: 'Record Bill Payment',
    amount: { label: 'Payment Amount (₦)', placeholder: 'e.g. 25000' },
    submit: 'Record Bill Payment',
    invalid: 'Enter a valid payment amount in ₦',
    noun: 'Bill payment',
    fail: 'Could not record inpatient bill payment',
    send: ({ hospitalId, admissionId }: Chart, payment: Payment) =>
      inpatientApi.recordBillPayment(hospitalId, admissionId, payment),
  },
};

interface PaymentSheetProps {
  kind: keyof typeof KINDS;
  chart: Chart;
  onClose: () => void;
}

/** Money for an admission. The balance is proposed, until it turns out that another desk has taken money meanwhile. */
export function PaymentSheet({ kind, chart, onClose }: PaymentSheetProps) {
  const { title, amount: words, submit, invalid, noun, fail, send } = KINDS[kind];
  const { bill } = chart;
  const subject = `${kind} ${chart.admissionId}`;
  const [usual, setUsual] = useKept(`usual method of a ${kind}`, 'cash');
  const payment = usePayment({
    subject,
    methods: WARD_METHODS,
    account: bill?.totalPaid,
    proposed: (kind === 'payment' && bill?.netDue && String(bill.netDue)) || '',
    own: { method: usual },
  });
  const { run, busy } = useAction({ thing: subject });
  const touches = useHeldStill(busy());

  const amount = valueOf(readAmount(payment.amount.value)) ?? 0;
  const reference = payment.fields.slip.trim() || undefined;
  const record = () =>
    run('pay', () => payment.send(() => send(chart, { amount, method: payment.method, reference })), {
      check: () => !amount && invalid,
      step: bill && stepOn(bill, asPaid, () => loadBill(chart)),
      ok: `${noun} ${naira(amount)} recorded`,
      fail,
      refresh: chart.reload,
      then: onClose,
    });
  return (
    <Sheet
      visible
      title={title}
      onClose={onClose}
      footer={
        <SheetButtons
          main={{ label: submit, loading: busy(), onPress: record }}
          cancel={{ label: 'Cancel', onPress: onClose }}
        />
      }
    >
      <Stack pointerEvents={touches}>
        {bill && <Text muted>{`Balance due: ${naira(bill.netDue)}`}</Text>}
        <Input {...words} keyboardType="decimal-pad" {...payment.amount.bind} />
        <Choices
          label="Payment method"
          {...payment.bindMethod}
          onChange={(method: string) => {
            setUsual(method);
            payment.bindMethod.onChange(method);
          }}
        />
        <Input label="Reference / Receipt # (optional)" {...payment.bind('slip')} />
      </Stack>
    </Sheet>
  );
}
