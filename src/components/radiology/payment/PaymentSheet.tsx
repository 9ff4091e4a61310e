import { useState } from 'react';

import { DebtorFields } from '@/components/shared/credit/DebtorFields';
import { DeferredFee } from '@/components/shared/credit/DeferredFee';
import { type CreditPolicy, isCreditMethod, offers, policyNote } from '@/components/shared/credit/useCreditPolicy';
import { useDebtor } from '@/components/shared/credit/useDebtor';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf, text } from '@/core/base/readers';
import { naira } from '@/core/rules/money';
import { readAmount, UNREADABLE, valueOf } from '@/core/rules/typed';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { stepOn } from '@/ui/sending/step';
import { useAmount } from '@/ui/sending/useAmount';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { Text } from '@/ui/Text';

import { loadOrder } from '../order/loadOrder';
import { OrderSheet } from '../order/OrderSheet';
import type { RadiologyOrder } from '../order/radiologyOrder';
import type { OrderDesk } from '../order/useOrderDesk';

/** A colleague may just have taken it. */
const asPaid = ({ amountPaid, payments }: RadiologyOrder) => ({ by: [amountPaid, payments] });

const METHODS = [
  { value: 'cash', label: 'Cash' },
  { value: 'pos', label: 'POS' },
  { value: 'transfer', label: 'Transfer' },
  { value: 'card', label: 'Card' },
  { value: 'hmo', label: 'HMO' },
  { value: 'wallet', label: 'Wallet' },
  { value: 'credit', label: 'Credit' },
  { value: 'pay_later', label: 'Pay Later' },
  { value: 'other', label: 'Other' },
];

const DEBTOR_WORDS = {
  name: 'Customer Name',
  nameHint: 'Patient / payer name',
  phone: 'Customer Phone',
  due: 'Due Date (optional, YYYY-MM-DD)',
  dueHint: '2026-12-01',
};

/** How it is paid, chosen after so many payments. */
const CASH = { method: 'cash', after: 0 };

/** Mounted for each opening: a payment begins as cash. */
export function PaymentSheet({ desk, policy }: { desk: OrderDesk; policy: CreditPolicy }) {
  const { id, totalCost, balance, patientName, patientPhone, amountPaid: paid, payments } = desk.order;
  // Opened again after another payment, it begins anew: the next one is no longer by the card of the last.
  const [openedAfter] = useState(payments.length);
  const subject = `payment ${id} ${openedAfter}`;
  const debtor = useDebtor(policy, { name: patientName, phone: patientPhone }, subject, { inSheet: true });
  const [chosen, choose, sendMethod] = useSheetDraft(`method of ${subject}`, CASH);
  // After another payment nothing goes on credit unless that is chosen anew: it may be the approval that got no answer.
  const method = isCreditMethod(chosen.method) && chosen.after !== payments.length ? CASH.method : chosen.method;
  const amount = useAmount(`payment ${id}`, [paid, payments]);
  const paymentMethod = offers(policy, method) ? method : 'cash';
  const isCredit = isCreditMethod(paymentMethod);
  const typed = readAmount(amount.value);
  const amountPaid = valueOf(typed) ?? 0;

  const body = { amountPaid, paymentMethod, ...(isCredit && debtor.terms) };
  const send = () => sendMethod(() => debtor.send(() => amount.send(() => radiologyStaffApi.recordPayment(id, body))));
  const record = () =>
    desk.write('payment', send, {
      step: stepOn(desk.order, asPaid, () => loadOrder(id)),
      check: () =>
        isCredit
          ? typed === UNREADABLE && 'Upfront deposit must be 0 or greater.'
          : !amountPaid && 'Enter the amount received.',
      ok: (answer) => `Payment recorded (${text(fieldsOf(answer).paymentStatus) ?? 'ok'})`,
      then: desk.close,
    });

  const total = totalCost === undefined ? '' : ` (total ${naira(totalCost)})`;
  return (
    <OrderSheet
      desk={desk}
      name="payment"
      title="Record payment"
      submit={isCredit ? 'Approve Credit / Pay-Later' : 'Record payment'}
      sending="Recording…"
      onSubmit={record}
    >
      {/* After a lost answer, this is where the person sees that it has arrived. */}
      {(desk.order.payments.length > 0 || !!desk.order.amountPaid) && (
        <Text variant="label" muted>{`Paid ${naira(desk.order.amountPaid)} · Balance due ${naira(balance)}`}</Text>
      )}
      <Input
        label={`${isCredit ? 'Upfront deposit (₦, 0 allowed)' : 'Amount received'}${total}`}
        placeholder="0"
        keyboardType="numeric"
        {...amount.bind}
      />
      <Choices
        label="Payment method"
        options={METHODS.filter(({ value }) => offers(policy, value))}
        value={paymentMethod}
        onChange={(one: string) => choose({ method: one, after: payments.length })}
      />
      <Caption text={policyNote(policy)} />
      {isCredit && (
        <>
          <Caption text="Remaining balance will be posted to the facility Credit Book (AR) with a shareable bill link." />
          <DebtorFields debtor={debtor} words={DEBTOR_WORDS} />
          <DeferredFee
            principal={balance - amountPaid}
            policy={policy}
            waive={debtor.isWaived}
            onWaive={debtor.setWaived}
          />
        </>
      )}
    </OrderSheet>
  );
}
