import { useState } from 'react';

import { type CreditMethod, offers, useCreditPolicy } from '@/components/shared/credit/useCreditPolicy';
import { useDebtor } from '@/components/shared/credit/useDebtor';
import type { DispenseBody } from '@/core/api/endpoints/pharmacy';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { readAmount, UNREADABLE, valueOf } from '@/core/rules/typed';
import { useKept } from '@/ui/sending/useKept';

import { isUnanswered } from './dispense';

const PAID = { mode: 'cash' as 'cash' | CreditMethod, depositText: '' };

export type Settlement = ReturnType<typeof useSettlement>;

/** How the patient pays for a full dispense: now, or later through the credit book. */
export function useSettlement(rx: Prescription, facilityId: string) {
  const policy = useCreditPolicy(facilityId);
  const debtor = useDebtor(policy, rx, `dispense ${rx.id}`);
  // Credit that was only looked at is no choice; a dispense without an answer goes out again as it was.
  const [last, keep] = useKept(`settlement ${rx.id}`, PAID);
  const [chosen, choose] = useState(isUnanswered(rx) ? last : PAID);
  const change = (to: Partial<typeof PAID>) => {
    choose({ ...chosen, ...to });
    keep({ ...chosen, ...to });
  };
  const { depositText } = chosen;
  const mode = offers(policy, chosen.mode) ? chosen.mode : 'cash';
  const isDeferred = mode !== 'cash';
  const deposit = readAmount(depositText);
  const body: DispenseBody = isDeferred
    ? { paymentMode: mode, upfrontAmount: valueOf(deposit), ...debtor.terms }
    : { paymentMode: mode };
  const fault = !debtor.isNamed
    ? 'Debtor name and phone are required when dispensing on Credit / Pay Later'
    : deposit === UNREADABLE && 'Upfront deposit must be 0 or a positive amount in ₦';
  const reset = () => {
    change(PAID);
    debtor.setWaived(false);
  };
  return {
    policy,
    debtor,
    mode,
    setMode: (to: typeof mode) => change({ mode: to }),
    isDeferred,
    depositText,
    setDepositText: (text: string) => change({ depositText: text }),
    body,
    fault: isDeferred && fault,
    reset,
  };
}
