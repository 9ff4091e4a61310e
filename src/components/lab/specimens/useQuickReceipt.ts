import { useState } from 'react';

import { mapTenderCode } from '@/components/shared/credit/methods';
import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import type { LabOrder } from '@/core/rules/lab/labOrder';
import { naira } from '@/core/rules/money';
import { readAmount, UNREADABLE } from '@/core/rules/typed';
import type { useAction } from '@/ui/sending/useAction';
import { useAmount } from '@/ui/sending/useAmount';

import { balanceOf, paymentOf } from '../front-desk/settlement';

export type Till = ReturnType<typeof useTill>;
export type QuickReceipt = ReturnType<typeof useQuickReceipt>;

/** The tender last used, which outlives a specimen's sheet. */
export function useTill() {
  const [tender, setTender] = useState('cash');
  return { tender, setTender };
}

interface QuickReceiptOptions {
  labId: string;
  order: LabOrder;
  till: Till;
  action: ReturnType<typeof useAction>;
  onPaid: () => Promise<void>;
}

/** A payment taken at the bench, so that the patient needn't go back to the desk. */
export function useQuickReceipt({ labId, order, till, action: { run, busy }, onPaid }: QuickReceiptOptions) {
  const { tender, setTender } = till;
  // Not the total: part of it may have been paid at the desk.
  const balance = balanceOf(order);
  const amount = useAmount(`payment ${order.id}`, balance, balance ? String(balance) : '');
  const typed = readAmount(amount.value);
  // Left blank it is the whole bill.
  const amountNgn = typed === UNREADABLE ? 0 : typed || balance;
  const entries = [{ tender: mapTenderCode(tender), amountNgn }];

  const send = () =>
    laboratoryApi.recordFrontDeskPayment(labId, order.id, { entries }, { keyInBody: true, keyName: 'lab_rcpt' });
  const record = () =>
    run('receipt', () => amount.send(send), {
      check: () => amountNgn <= 0 && 'Enter a valid amount paid (greater than ₦0).',
      step: paymentOf(labId, order),
      ok:
        amountNgn < balance
          ? `Front-desk receipt recorded — ${naira(balance - amountNgn)} still due`
          : 'Front-desk receipt recorded — Gate #1 cleared',
      fail: 'Could not record front-desk receipt',
      refusals: { 403: 'Front Desk or Lab Admin must record payment, or enter a STAT Supervisor PIN below.' },
      buzz: 'success',
      refresh: onPaid,
    });

  return {
    tender,
    setTender,
    amount,
    record,
    isRecording: busy('receipt'),
    isBlocked: busy(),
  };
}
