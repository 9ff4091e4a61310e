import { router } from 'expo-router';

import type { Prescription } from '@/core/rules/clinical/prescription';
import { Notice } from '@/ui/Notice';

export const ControlledNotice = ({ names }: { names: string[] }) => (
  <Notice
    tone="danger"
    text="🔒 Controlled Substance Prescription"
    note={`This prescription contains controlled medication(s)${names.length ? ` (${names.join(', ')})` : ''}. Mandatory platform pharmacist review is required and PPMV dispensing sites are excluded.`}
  />
);

export const NoLinesNotice = () => (
  <Notice
    tone="danger"
    text="No medication items recorded"
    note="Do not approve or dispense this prescription. Ask the prescriber to correct it."
  />
);

export function CreditNotice({ prescription: { debtorId, paymentStatus } }: { prescription: Prescription }) {
  if (!debtorId && paymentStatus !== 'credit' && paymentStatus !== 'pay_later') return null;
  return (
    <Notice
      tone="warning"
      text={`Credit Ledger Linked (${paymentStatus ?? 'credit'})`}
      button={{ label: 'Open Credit Book (AR)', onPress: () => router.push('/facility/credit-book') }}
    />
  );
}
