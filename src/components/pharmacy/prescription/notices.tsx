/*
 * Warnings that stand above or beside a prescription's own details, drawn from props alone and
 * keeping no state. Two of them offer a button, one to read the quantities again and one to open
 * the credit book; the others only inform. Except for the credit notice, the caller decides when a
 * notice applies.
 */
import { router } from 'expo-router';

import type { Prescription } from '@/core/rules/clinical/prescription';
import { Notice } from '@/ui/Notice';

/**
 * With no names the sentence drops its brackets and the warning stays the same.
 */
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

/**
 * It tells of a reset and does none itself, so it belongs where the ticks, counts and notes have
 * really been cleared.
 */
export const ChangedNotice = () => (
  <Notice
    tone="warning"
    text="This prescription has changed meanwhile"
    note="What you had ticked, counted and noted started over: check each line again."
  />
);

/** Whoever goes by quantities that lack the last dispense hands it over twice. */
export const WithheldNotice = ({ isWaiting, onRetry }: { isWaiting: boolean; onRetry: () => unknown }) =>
  isWaiting ? (
    <Notice
      tone="warning"
      text="A dispense of this prescription is still waiting on this device"
      note="These quantities don't include it. Hand nothing more over until it has been sent."
    />
  ) : (
    <Notice
      tone="warning"
      text="These quantities may lack the last dispense"
      note="Hand nothing more over until they have been read again."
      button={{ label: 'Read again', onPress: () => void onRetry() }}
    />
  );

export function CreditNotice({ prescription: { debtorId, paymentStatus } }: { prescription: Prescription }) {
  // A linked debtor is enough even when paymentStatus is 'paid', and the text would then read
  // "(paid)".
  if (!debtorId && paymentStatus !== 'credit' && paymentStatus !== 'pay_later') return null;
  return (
    <Notice
      tone="warning"
      text={`Credit Ledger Linked (${paymentStatus ?? 'credit'})`}
      button={{ label: 'Open Credit Book (AR)', onPress: () => router.push('/facility/credit-book') }}
    />
  );
}
