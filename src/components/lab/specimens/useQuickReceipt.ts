import { useState } from 'react';

import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import type { LabOrder } from '@/core/rules/labOrder';
import { readAmount, UNREADABLE } from '@/core/rules/typed';
import type { useAction } from '@/ui/useAction';
import { useAttemptKey } from '@/ui/useAttemptKey';

import { balanceOf } from '../front-desk/settlement';
import { mapTenderCode } from '../front-desk/tenders';

export type Till = ReturnType<typeof useTill>;
export type QuickReceipt = ReturnType<typeof useQuickReceipt>;

/** What outlives a specimen's sheet: the tender last used, and the key of a receipt whose outcome is unknown. */
export function useTill() {
  const [tender, setTender] = useState('cash');
  const attempt = useAttemptKey('lab_rcpt', 'any-failure');
  return { tender, setTender, attempt };
}

interface Desk {
  labId: string;
  order: LabOrder;
  till: Till;
  action: ReturnType<typeof useAction>;
  onPaid: () => Promise<void>;
}

/** A payment taken at the bench, so that the patient needn't go back to the desk. */
export function useQuickReceipt({ labId, order, till, action: { run, busy }, onPaid }: Desk) {
  const { tender, setTender, attempt } = till;
  const [amount, setAmount] = useState(order.total ? String(order.total) : '');
  const typed = readAmount(amount);
  const amountNgn = typed === UNREADABLE ? 0 : typed || order.total;
  const entries = [{ tender: mapTenderCode(tender), amountNgn }];

  const send = () =>
    attempt([labId, order.id, balanceOf(order), entries], (idempotencyKey) =>
      laboratoryApi.recordFrontDeskPayment(labId, order.id, { entries, idempotencyKey }),
    );
  const record = () =>
    run('receipt', send, {
      check: () => amountNgn <= 0 && 'Enter a valid amount paid (greater than ₦0).',
      ok: 'Front-desk receipt recorded — Gate #1 cleared',
      fail: 'Could not record front-desk receipt',
      refusals: { 403: 'Front Desk or Lab Admin must record payment, or enter a STAT Supervisor PIN below.' },
      buzz: 'success',
      then: onPaid,
    });

  return { tender, setTender, amount, setAmount, record, isRecording: busy('receipt'), isBlocked: busy() };
}
