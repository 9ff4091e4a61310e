import { useState } from 'react';

import type { Choice } from '@/ui/fields/Choices';
import { useAmount } from '@/ui/sending/useAmount';
import { useSheetFields } from '@/ui/sending/useFields';

import { type CreditPolicy, isCreditMethod, NO_CREDIT, offers } from './useCreditPolicy';
import { owedBy, type Patient, termsOf } from './useDebtor';

interface PaymentOptions<Own extends string> {
  /** What is paid for, such as `payment 7`. */
  subject: string;
  /** The desk's, of which the policy may leave some out. */
  methods: readonly Choice<string>[];
  /** What a payment changes, such as the balance: once it is another one, so is the payment that is typed next. */
  account: unknown;
  /** The amount that stands there first. */
  proposed?: string;
  policy?: CreditPolicy;
  patient?: Patient;
  /** What this desk alone asks for, as it stands there first. */
  own?: Record<Own, string>;
}

/**
 * All that a payment is made of, at whichever desk it is taken: amount, method and slip number, who will owe the rest and
 * until when, and whether the fee for that is waived. For a sheet that is mounted for each opening: closing it gives up
 * all but what may have arrived.
 *
 *     const payment = usePayment({ subject: `payment ${order.id}`, methods: WARD_METHODS, account: order.balance });
 *     run('pay', () => payment.send(() => ordersApi.pay(order.id, payment.method, payment.amount.value)));
 */
export function usePayment<Own extends string = never>(options: PaymentOptions<Own>) {
  const { subject, methods, account, proposed, policy = NO_CREDIT, patient = {}, own } = options;
  // Opened again after another payment, it begins anew: the next one is no longer by the card of the last.
  const [openedOver] = useState(JSON.stringify(account));
  const first = { method: 'cash', slip: '', waiver: '', ...owedBy(patient), ...own };
  // A desk's own fields have names of their own.
  const form = useSheetFields(`${subject} over ${openedOver}`, first as Record<keyof typeof first | Own, string>);
  const { fields, set } = form;
  const offered = methods.filter(({ value }) => offers(policy, value));
  const method = offered.some(({ value }) => value === fields.method) ? fields.method : 'cash';

  const amount = useAmount(subject, account, proposed, () => {
    // What got no answer may be the payment that shows by now: neither its slip nor its credit is the next one's.
    set('slip', '');
    if (isCreditMethod(method)) set('method', 'cash');
  });
  return {
    ...form,
    policy,
    amount,
    method,
    bindMethod: { options: offered, value: method, onChange: (chosen: string) => set('method', chosen) },
    isCredit: isCreditMethod(method),
    debtor: {
      bind: form.bind,
      setWaived: (isOn: boolean) => set('waiver', isOn ? 'yes' : ''),
      ...termsOf(policy, fields, !!fields.waiver),
    },
    send: <Answer>(write: () => Promise<Answer>) => form.send(() => amount.send(write)),
  };
}
