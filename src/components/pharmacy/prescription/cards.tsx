/** What a prescription says of itself, with nothing to send. */
import { router } from 'expo-router';

import type { Prescription, PrescriptionStatusEntry } from '@/core/rules/prescription';
import { dots, inWords, titleCase } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { isAwaitingClearance, isAwaitingPriceConfirmation } from '../status';

/**
 * The names are put in brackets when there are some: ['A', 'B'] gives "medication(s) (A, B)". An
 * empty list leaves the brackets out and the warning still stands.
 */
export const ControlledNotice = ({ names }: { names: string[] }) => (
  <Notice
    tone="danger"
    text="🔒 Controlled Substance Prescription"
    note={`This prescription contains controlled medication(s)${names.length ? ` (${names.join(', ')})` : ''}. Mandatory platform pharmacist review is required and PPMV dispensing sites are excluded.`}
  />
);

/**
 * Each line has its own condition, so a claim code and both waits can stand in the card at once.
 */
export function StageCard({ prescription: rx }: { prescription: Prescription }) {
  // Repeats the conditions of the lines below, so that a prescription with none of them gets no
  // empty card.
  if (!rx.claimCode && !isAwaitingClearance(rx) && !isAwaitingPriceConfirmation(rx)) return null;
  return (
    <Card gap="sm">
      {!!rx.claimCode && <Text strong selectable>{`🏷️ Claim Code: ${rx.claimCode}`}</Text>}
      {isAwaitingClearance(rx) && (
        <Text variant="label" tone="warning">
          ⏳ Awaiting Quenmara Onboard Pharmacist clearance before dispensing and patient checkout.
        </Text>
      )}
      {isAwaitingPriceConfirmation(rx) && (
        <Text variant="label" tone="danger">
          {"💰 Patient pickup checkout is waiting for your store's stock & shelf price confirmation."}
        </Text>
      )}
    </Card>
  );
}

/**
 * Draws the text as it comes. An empty one would still give a card with its heading, so the caller
 * decides whether there is anything to show.
 */
export const Instructions = ({ text }: { text: string }) => (
  <Card gap="xs">
    <Text variant="label" muted>
      Instructions
    </Text>
    <Text>{text}</Text>
  </Card>
);

/**
 * Only warns. It checks no lines and blocks no button itself, so whoever draws it must do both.
 */
export const NoLinesNotice = () => (
  <Notice
    tone="danger"
    text="No medication items recorded"
    note="Do not approve or dispense this prescription. Ask the prescriber to correct it."
  />
);

/**
 * Takes the entries in the order given, without sorting. A missing actorRole reads as 'care team',
 * and an entry without a note simply lacks that line.
 */
export const Workflow = ({ entries }: { entries: PrescriptionStatusEntry[] }) => (
  <Card title="Care workflow" gap="md">
    {entries.map(({ status, when, note, actorRole = 'care team' }, place) => {
      // The last entry is the current step: with a single entry, place 0 equals length - 1 and no
      // ticked step is shown.
      const isCurrent = place === entries.length - 1;
      return (
        <Stack key={place} gap="xs">
          {isCurrent ? (
            <StatusBadge status={status} />
          ) : (
            <StatusBadge label={`✓ ${titleCase(status)}`} tone="neutral" dot={false} />
          )}
          {!!note && <Text muted={!isCurrent}>{note}</Text>}
          <Text variant="caption" muted tone={isCurrent ? 'primary' : undefined}>
            {dots(when, inWords(actorRole))}
          </Text>
        </Stack>
      );
    })}
  </Card>
);

/**
 * Either sign of credit is enough: a debtor, or a payment status of 'credit' or 'pay_later'.
 */
export function CreditNotice({ prescription: { debtorId, paymentStatus } }: { prescription: Prescription }) {
  // A debtorId shows the notice whatever the payment status is. If that status is missing, the
  // text falls back to "(credit)".
  if (!debtorId && paymentStatus !== 'credit' && paymentStatus !== 'pay_later') return null;
  return (
    <Notice
      tone="warning"
      text={`Credit Ledger Linked (${paymentStatus ?? 'credit'})`}
      button={{ label: 'Open Credit Book (AR)', onPress: () => router.push('/facility/credit-book') }}
    />
  );
}
