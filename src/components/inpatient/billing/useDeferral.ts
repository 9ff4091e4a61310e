import { useState } from 'react';

import { type CreditMethod, offers, useCreditPolicy } from '@/components/shared/credit/useCreditPolicy';
import { useDebtor } from '@/components/shared/credit/useDebtor';
import type { BalanceDeferral } from '@/core/api/endpoints/inpatient';
import { naira } from '@/core/rules/money';
import type { PayLaterAdjustment } from '@/core/rules/pricing/payLater';

import type { Chart } from '../admission/useChart';

export type Deferral = ReturnType<typeof useDeferral>;

/** Whether what is unpaid goes to the credit book as the patient leaves: one setting for clearance and discharge. */
export function useDeferral({ hospitalId, admissionId, patientName, bill }: Chart) {
  const policy = useCreditPolicy(hospitalId);
  const debtor = useDebtor(policy, {}, `admission ${admissionId}`);
  const [isWanted, setWanted] = useState(false);
  const [chosen, setMethod] = useState<CreditMethod>('credit');
  const isOn = isWanted && policy.credit;
  const method = offers(policy, chosen) ? chosen : 'credit';

  const turn = (on: boolean) => {
    setWanted(on);
    if (on && !debtor.fields.customerName) debtor.set('customerName', patientName);
  };
  const clear = () => {
    setWanted(false);
    debtor.reset();
    debtor.setWaived(false);
  };
  const terms: BalanceDeferral = isOn ? { deferBalanceToCredit: true, settlementMethod: method, ...debtor.terms } : {};
  return {
    policy,
    debtor,
    isOn,
    method,
    setMethod,
    terms,
    clear,
    /** For its `SwitchRow`. */
    toggle: { isOn, onChange: turn, disabled: !policy.credit },
    /** For its `DeferredFee`, once the balance is known. */
    fee: bill && { principal: bill.netDue, policy, debtor },
  };
}

export const FEE_TERMS = 'no compounding · ₦0 Quenmara cut';

/** "Admin Fee: 2% flat (₦400)". */
export function describeFee({ label, waived, mode, value, feeNgn }: PayLaterAdjustment): string {
  if (waived) return `${label}: Waived (₦0)`;
  return `${label}: ${mode === 'flat_kobo' ? `${naira(value / 100)} flat` : `${value}% flat (${naira(feeNgn)})`}`;
}
