import { DebtorFields } from '@/components/shared/credit/DebtorFields';
import { DeferredFee } from '@/components/shared/credit/DeferredFee';
import { DEPOSIT_TENDERS, LAB_TENDERS, slipOf } from '@/components/shared/credit/methods';
import { creditMethodsOf, policyNote, useCreditPolicy } from '@/components/shared/credit/useCreditPolicy';
import { usePayment } from '@/components/shared/credit/usePayment';
import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { isPayable, type LabOrder } from '@/core/rules/lab/labOrder';
import { naira } from '@/core/rules/money';
import { openLink } from '@/platform/links';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { useAction } from '@/ui/sending/useAction';
import { Sheet } from '@/ui/sheets/Sheet';
import { SheetButtons } from '@/ui/sheets/SheetButtons';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { PatientCard } from '../orders/PatientCard';
import type { OrderSheetProps } from '../orders/sheetProps';
import { balanceOf, paymentOf, settle } from './settlement';

/** Settles an order's bill, which lets its specimen be drawn. */
export function LabFrontDeskPaymentSheet({ order, labId, refresh, onClose }: OrderSheetProps) {
  const balance = balanceOf(order);
  const policy = useCreditPolicy(labId);
  const { amount, method, isCredit, debtor, fields, set, bind, bindMethod, bindChoice, send } = usePayment({
    subject: `payment ${order.id}`,
    methods: LAB_TENDERS,
    account: balance,
    proposed: balance > 0 ? String(balance) : '',
    policy,
    patient: order,
    own: { depositTender: 'cash', deferredTender: '', clientAccountId: order.clientAccountId ?? '' },
  });
  const { run, busy } = useAction();
  const isLocked = busy();

  const { fault, rest, deferred, payment, said } = settle(balance, {
    ...fields,
    tender: method,
    reference: fields.slip,
    amount: amount.value,
    terms: debtor.terms,
  });
  // Its terms are to be passed on the way to the button.
  const isOnCredit = isCredit || !!fields.deferredTender;
  const slip = slipOf(method);

  const pay = async () => {
    const record = () =>
      laboratoryApi.recordFrontDeskPayment(labId, order.id, payment, { keyInBody: true, keyName: 'lab_fd_pay' });
    const isDone = await run('pay', () => send(record), {
      check: () => {
        if (isPayable(order)) return fault;
        return order.status === 'cancelled'
          ? 'This order has been cancelled. Take no money for it.'
          : 'This order has been paid for or cleared meanwhile.';
      },
      step: paymentOf(labId, order),
      ok: said,
      fail: 'Could not record front-desk payment',
      buzz: 'success',
      refresh,
    });
    // Only now: until the list is read again, it would offer the same bill a second time.
    if (isDone) onClose();
  };

  const buttons = (
    <SheetButtons
      main={{
        label: isCredit ? 'Approve Retail Credit & Clear Gate #1' : 'Issue Receipt & Clear Gate #1',
        loading: isLocked,
        onPress: pay,
      }}
      cancel={{ label: 'Cancel', disabled: isLocked, onPress: onClose }}
    />
  );
  return (
    <Sheet
      visible
      onClose={onClose}
      title="Collect Front-Desk Payment"
      locked={isLocked}
      footer={!isOnCredit && buttons}
    >
      <Stack>
        <Bill order={order} />
        <Choices label="Tender Method" {...bindMethod} />
        <Caption text={policyNote(policy)} />
        <Input
          label={isCredit ? 'Upfront Deposit Collected Now (₦, optional / 0)' : 'Amount Collected (₦)'}
          placeholder={isCredit ? '0 or partial upfront' : 'e.g. 8000'}
          keyboardType="numeric"
          {...amount.bind}
        />
        {rest > 0 && isCredit && (
          <Choices
            label={`Upfront Deposit Method (remaining ${naira(rest)} posted to Credit Book)`}
            options={DEPOSIT_TENDERS}
            {...bindChoice('depositTender')}
          />
        )}
        {rest > 0 && !isCredit && policy.credit && (
          <>
            <SwitchRow
              title={`Defer remaining ${naira(rest)} to Credit`}
              note="Creates an open Credit Book ledger balance for the difference."
              isOn={!!fields.deferredTender}
              onChange={(isOn) => set('deferredTender', isOn ? 'credit' : '')}
            />
            {!!fields.deferredTender && (
              <Choices<string>
                label="Deferred as"
                hideLabel
                options={creditMethodsOf(policy)}
                {...bindChoice('deferredTender')}
              />
            )}
          </>
        )}
        {isOnCredit && (
          <DebtorFields
            debtor={debtor}
            words={{ name: 'Debtor / Customer Full Name', nameHint: 'Patient or guarantor name' }}
          />
        )}
        {method === 'b2b_credit' && (
          <Input
            label="B2B Corporate / Hospital Client Account ID"
            placeholder="e.g. acct_clinic_01"
            autoCapitalize="none"
            {...bind('clientAccountId')}
          />
        )}
        {deferred > 0 && <DeferredFee principal={deferred} policy={policy} debtor={debtor} />}
        {slip && <Input label={slip.label} placeholder="Optional reference number" {...bind('slip')} />}
        {isOnCredit && buttons}
      </Stack>
    </Sheet>
  );
}

function Bill({ order }: { order: LabOrder }) {
  const { sharedBillUrl } = order;
  const balance = balanceOf(order);
  return (
    <PatientCard order={order}>
      <Caption text={order.billedTests || order.id} />
      {balance > 0 && <Text variant="label" tone="primary">{`Bill / Balance Due: ${naira(balance)}`}</Text>}
      {!!sharedBillUrl && (
        <Button label="Open Shared Bill Link ›" variant="ghost" size="sm" onPress={() => openLink(sharedBillUrl)} />
      )}
    </PatientCard>
  );
}
