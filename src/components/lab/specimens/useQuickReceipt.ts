import { useState } from 'react';

import type { LabOrder } from '@/core/rules/lab/labOrder';
import { naira } from '@/core/rules/money';
import { readAmount, UNREADABLE } from '@/core/rules/typed';
import type { useAction } from '@/ui/useAction';
import { useRecordFields } from '@/ui/useRecordFields';

import { recordBenchReceipt } from '../front-desk/recordPayment';
import { balanceOf } from '../front-desk/settlement';
import { mapTenderCode } from '../front-desk/tenders';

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
  const [opened] = useState(balance);
  const { fields, set } = useRecordFields({ amount: balance ? String(balance) : '' }, { amount: 'empties' });
  const typed = readAmount(fields.amount);
  // Left blank it is the whole bill; not so once a part of that has been paid meanwhile.
  const amountNgn = typed === UNREADABLE ? 0 : typed || (balance === opened ? balance : 0);
  const entries = [{ tender: mapTenderCode(tender), amountNgn }];

  const record = () =>
    run('receipt', () => recordBenchReceipt(labId, order, { entries }), {
      check: () => amountNgn <= 0 && 'Enter a valid amount paid (greater than ₦0).',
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
    amount: fields.amount,
    setAmount: (text: string) => set('amount', text),
    record,
    isRecording: busy('receipt'),
    isBlocked: busy(),
  };
}
