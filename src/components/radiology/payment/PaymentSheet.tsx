import { DebtorFields } from '@/components/shared/credit/DebtorFields';
import { DeferredFee } from '@/components/shared/credit/DeferredFee';
import { IMAGING_METHODS } from '@/components/shared/credit/methods';
import { type CreditPolicy, policyNote } from '@/components/shared/credit/useCreditPolicy';
import { usePayment } from '@/components/shared/credit/usePayment';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf, text } from '@/core/base/readers';
import { naira } from '@/core/rules/money';
import { readAmount, UNREADABLE, valueOf } from '@/core/rules/typed';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { stepOn } from '@/ui/sending/step';
import { Text } from '@/ui/Text';

import { loadOrder } from '../order/loadOrder';
import { OrderSheet } from '../order/OrderSheet';
import type { RadiologyOrder } from '../order/radiologyOrder';
import type { OrderDesk } from '../order/useOrderDesk';

/** A colleague may just have taken it. */
const asPaid = ({ amountPaid, payments }: RadiologyOrder) => ({ by: [amountPaid, payments] });

const DEBTOR_WORDS = {
  name: 'Customer Name',
  nameHint: 'Patient / payer name',
  phone: 'Customer Phone',
  due: 'Due Date (optional, YYYY-MM-DD)',
  dueHint: '2026-12-01',
};

export function PaymentSheet({ desk, policy }: { desk: OrderDesk; policy: CreditPolicy }) {
  const { id, totalCost, balance, amountPaid: paid, payments } = desk.order;
  const { amount, method, isCredit, debtor, bindMethod, send } = usePayment({
    subject: `payment ${id}`,
    methods: IMAGING_METHODS,
    account: [paid, payments],
    policy,
    patient: desk.order,
  });
  const typed = readAmount(amount.value);
  const amountPaid = valueOf(typed) ?? 0;

  const body = { amountPaid, paymentMethod: method, ...(isCredit && debtor.terms) };
  const record = () =>
    desk.write('payment', () => send(() => radiologyStaffApi.recordPayment(id, body)), {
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
      <Choices label="Payment method" {...bindMethod} />
      <Caption text={policyNote(policy)} />
      {isCredit && (
        <>
          <Caption text="Remaining balance will be posted to the facility Credit Book (AR) with a shareable bill link." />
          <DebtorFields debtor={debtor} words={DEBTOR_WORDS} />
          <DeferredFee principal={balance - amountPaid} policy={policy} debtor={debtor} />
        </>
      )}
    </OrderSheet>
  );
}
