import { useState } from 'react';

import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { inCapitals } from '@/core/rules/choices';
import { naira } from '@/core/rules/money';
import { readAmount, valueOf } from '@/core/rules/typed';
import { stepOn } from '@/ui/sending/step';
import type { Values } from '@/ui/sending/form';
import { FormSheet } from '@/ui/sheets/FormSheet';

import type { Chart } from '../admission/useChart';
import { loadBill } from './bill';

interface Payment {
  amount: number;
  method: string;
  reference?: string;
}

/** Another desk may just have taken it. */
const asPaid = ({ totalPaid }: { totalPaid: number }) => ({ by: totalPaid });

const METHODS = inCapitals(['cash', 'pos', 'transfer', 'paystack']);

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
  visible: boolean;
  onClose: () => void;
}

/** Money for an admission. The balance is proposed, until it turns out that another desk has taken money meanwhile. */
export function PaymentSheet({ kind, chart, visible, onClose }: PaymentSheetProps) {
  const { title, amount, submit, invalid, noun, fail, send } = KINDS[kind];
  const due = chart.bill?.netDue;
  // Until the bill shows the last payment, it would propose the same money once more.
  const [paidOver, setPaidOver] = useState<number>();
  const isProposed = kind === 'payment' && chart.bill?.totalPaid !== paidOver;

  const record = async (typed: Values<'amount' | 'method' | 'reference'>) => {
    const payment = { amount: amountOf(typed), method: typed.method, reference: typed.reference.trim() || undefined };
    await send(chart, payment);
    setPaidOver(chart.bill?.totalPaid);
    return payment.amount;
  };
  return (
    <FormSheet
      visible={visible}
      thing={`${kind} ${chart.admissionId}`}
      onClose={onClose}
      title={title}
      intro={due === undefined ? undefined : `Balance due: ${naira(due)}`}
      fields={[
        { name: 'amount', ...amount, keyboardType: 'decimal-pad', against: chart.bill?.totalPaid },
        { name: 'method', label: 'Payment method', options: METHODS, habit: true },
        { name: 'reference', label: 'Reference / Receipt # (optional)' },
      ]}
      initial={{ method: 'cash', amount: (isProposed && due && String(due)) || '' }}
      check={(typed) => amountOf(typed) <= 0 && invalid}
      step={chart.bill && stepOn(chart.bill, asPaid, () => loadBill(chart))}
      submit={submit}
      send={record}
      ok={(paid) => `${noun} ${naira(paid)} recorded`}
      fail={fail}
      refresh={chart.reload}
    />
  );
}

const amountOf = ({ amount }: { amount: string }): number => valueOf(readAmount(amount)) ?? 0;
