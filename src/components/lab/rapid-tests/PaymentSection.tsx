import { DebtorFields } from '@/components/shared/credit/DebtorFields';
import { DeferredFee } from '@/components/shared/credit/DeferredFee';
import { RAPID_TEST_METHODS } from '@/components/shared/credit/methods';
import { NO_CREDIT, useCreditPolicy } from '@/components/shared/credit/useCreditPolicy';
import { usePayment } from '@/components/shared/credit/usePayment';
import { diagnosticsApi } from '@/core/api/endpoints/diagnostics';
import { naira } from '@/core/rules/money';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Section } from '@/ui/Section';

import { amountFor, counterPayment } from './counterPayment';
import { hasBalance, type DiagnosticOrder } from './diagnosticOrder';
import type { OrderWrites } from './useOrderWrites';

/** What is typed into the section, held by its sheet. */
export function useCounterPayment(order: DiagnosticOrder) {
  const ownFacility = useFacilityId();
  const allowed = useCreditPolicy(order.performerFacilityId ?? ownFacility);
  return usePayment({
    subject: `rapid test payment ${order.id}`,
    methods: RAPID_TEST_METHODS,
    account: order.due,
    proposed: String(order.due || ''),
    policy: order.mayDefer ? allowed : NO_CREDIT,
    patient: order,
  });
}

interface PaymentSectionProps {
  order: DiagnosticOrder;
  payment: ReturnType<typeof useCounterPayment>;
  writes: OrderWrites;
}

export function PaymentSection({ order, payment, writes: { write, busy } }: PaymentSectionProps) {
  const { id, due } = order;
  const { policy, debtor, amount, method, isCredit, bindMethod, send } = payment;
  const { fault, body, said } = counterPayment(due, method, amount.value, debtor.terms);
  const choose = (chosen: string) => {
    bindMethod.onChange(chosen);
    amount.set(amountFor(chosen, amount.value, due));
  };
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
      <Choices label="Payment method" hideLabel {...bindMethod} disabled={busy()} onChange={choose} />
      {isCredit && (
        <>
          <DebtorFields debtor={debtor} disabled={busy()} />
          <DeferredFee principal={due - body.amountReceived} policy={policy} debtor={debtor} disabled={busy()} />
        </>
      )}
      <Button
        label={busy('pay') ? 'Recording…' : verb}
        disabled={busy()}
        onPress={() => write('pay', () => send(() => diagnosticsApi.markPaid(id, body)), said, fault)}
      />
    </Section>
  );
}
