import { DebtorFields } from '@/components/shared/credit/DebtorFields';
import { DeferredFee } from '@/components/shared/credit/DeferredFee';
import { isCreditMethod, NO_CREDIT, offers, useCreditPolicy } from '@/components/shared/credit/useCreditPolicy';
import { useDebtor } from '@/components/shared/credit/useDebtor';
import { diagnosticsApi } from '@/core/api/endpoints/diagnostics';
import { inCapitals } from '@/core/rules/choices';
import { naira } from '@/core/rules/money';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Section } from '@/ui/Section';
import { useAmount } from '@/ui/sending/useAmount';
import { useSheetFields } from '@/ui/sending/useFields';

import { amountFor, counterPayment } from './counterPayment';
import { hasBalance, type DiagnosticOrder } from './diagnosticOrder';
import type { OrderWrites } from './useOrderWrites';

const METHODS = inCapitals(['cash', 'pos', 'transfer', 'credit', 'pay_later']);

/** What is typed into the section, held by its sheet. */
export function useCounterPayment(order: DiagnosticOrder) {
  const ownFacility = useFacilityId();
  const allowed = useCreditPolicy(order.performerFacilityId ?? ownFacility);
  const policy = order.mayDefer ? allowed : NO_CREDIT;
  const debtor = useDebtor(policy, { name: order.patientName }, `rapid test ${order.id}`, { inSheet: true });
  const amount = useAmount(`rapid test payment ${order.id}`, order.due, String(order.due || ''));
  const { fields, set, send } = useSheetFields(`rapid test method ${order.id}`, { method: 'cash' });
  const method = offers(policy, fields.method) ? fields.method : 'cash';
  const choose = (chosen: string) => {
    set('method', chosen);
    amount.set(amountFor(chosen, amount.value, order.due));
  };
  return { policy, debtor, amount, method, choose, send };
}

interface PaymentSectionProps {
  order: DiagnosticOrder;
  payment: ReturnType<typeof useCounterPayment>;
  writes: OrderWrites;
}

export function PaymentSection({ order, payment, writes: { write, busy } }: PaymentSectionProps) {
  const { id, due } = order;
  const { policy, debtor, amount, method, choose, send } = payment;
  const { fault, body, said } = counterPayment(due, method, amount.value, debtor.terms);
  const isCredit = isCreditMethod(method);
  const pay = () => send(() => debtor.send(() => amount.send(() => diagnosticsApi.markPaid(id, body))));
  const verb = isCredit ? 'Approve Credit / Deposit' : 'Record payment received';
  return (
    <Section title={`${hasBalance(order) ? 'Balance due' : 'Awaiting payment'} — ${naira(due)}`}>
      <Caption text="Record full payment, partial deposit, or defer the balance to Credit / Pay Later." />
      <Input
        label={isCredit ? 'Upfront deposit (₦, 0 or partial)' : 'Amount received (₦)'}
        placeholder={isCredit ? '0' : String(due || '')}
        keyboardType="numeric"
        editable={!busy()}
        {...amount.bind}
      />
      <Choices
        label="Payment method"
        hideLabel
        options={METHODS.filter(({ value }) => offers(policy, value))}
        value={method}
        disabled={busy()}
        onChange={choose}
      />
      {isCredit && (
        <>
          <DebtorFields debtor={debtor} disabled={busy()} />
          <DeferredFee
            principal={due - body.amountReceived}
            policy={policy}
            waive={debtor.isWaived}
            onWaive={debtor.setWaived}
            disabled={busy()}
          />
        </>
      )}
      <Button
        label={busy('pay') ? 'Recording…' : verb}
        disabled={busy()}
        onPress={() => write('pay', pay, said, fault)}
      />
    </Section>
  );
}
