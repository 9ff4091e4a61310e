import { type CreditMethod, offers, useCreditPolicy } from '@/components/shared/credit/useCreditPolicy';
import { useDebtor } from '@/components/shared/credit/useDebtor';
import type { DispenseBody } from '@/core/api/endpoints/pharmacy';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { readAmount, UNREADABLE, valueOf } from '@/core/rules/typed';
import { useKept } from '@/ui/useKept';

export type Settlement = ReturnType<typeof useSettlement>;

/** How the patient pays for a full dispense: now, or later through the credit book. */
export function useSettlement(rx: Prescription, facilityId: string) {
  const policy = useCreditPolicy(facilityId);
  const debtor = useDebtor(policy, { name: rx.patientName, phone: rx.patientPhone }, `dispense ${rx.id}`);
  const [chosen, setMode] = useKept<'cash' | CreditMethod>(`settlement ${rx.id}`, 'cash');
  const [depositText, setDepositText] = useKept(`deposit ${rx.id}`, '');
  const mode = offers(policy, chosen) ? chosen : 'cash';
  const isDeferred = mode !== 'cash';
  const deposit = readAmount(depositText);
  const body: DispenseBody = isDeferred
    ? { paymentMode: mode, upfrontAmount: valueOf(deposit), ...debtor.terms }
    : { paymentMode: mode };
  const fault = !debtor.isNamed
    ? 'Debtor name and phone are required when dispensing on Credit / Pay Later'
    : deposit === UNREADABLE && 'Upfront deposit must be 0 or a positive amount in ₦';
  const reset = () => {
    setMode('cash');
    setDepositText('');
    debtor.setWaived(false);
  };
  return {
    policy,
    debtor,
    mode,
    setMode,
    isDeferred,
    depositText,
    setDepositText,
    body,
    fault: isDeferred && fault,
    reset,
  };
}
