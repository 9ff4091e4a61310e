/*
 * Shows the claim code and the two waits, for pharmacist clearance and for price confirmation,
 * each drawn on its own condition, so that several can appear together.
 */
import type { Prescription } from '@/core/rules/clinical/prescription';
import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';

import { isAwaitingClearance, isAwaitingPriceConfirmation } from '../status';

/** How it is claimed, and whom it still waits for. */
export function StageCard({ prescription: rx }: { prescription: Prescription }) {
  // The same three conditions as below, so no empty card is drawn. A further line in the card
  // needs its condition added here too.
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
