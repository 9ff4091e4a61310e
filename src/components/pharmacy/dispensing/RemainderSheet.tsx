import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Facts } from '@/ui/Facts';
import { Notice } from '@/ui/Notice';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { RemainderPrescription } from './dispense';

/** What the patient needs to claim the rest, however the partial dispense got through. */
export function RemainderSheet({ remainder, onClose }: { remainder: RemainderPrescription; onClose: () => void }) {
  const { code, transferPin, pharmacyId } = remainder;
  const pin = transferPin && (
    <Text variant="display" tone="primary" selectable>
      {transferPin}
    </Text>
  );
  return (
    <Sheet visible title="Partial Dispense (-REM)" onClose={onClose}>
      <Stack>
        <Notice
          tone="success"
          text="✅ Partial Dispense Recorded"
          note="Dispensed items have been deducted. Unfilled balance was split into an approved -REM follow-up prescription."
        />
        <Card elevation="none">
          <Facts
            stacked
            facts={[
              ['Follow-up -REM Code', code],
              ['Patient Transfer PIN', pin],
              ['Routing', pharmacyId ? `Facility ${pharmacyId}` : 'Open Walk-In (Any Partner)'],
            ]}
          />
        </Card>
        <Button label="Done" onPress={onClose} />
      </Stack>
    </Sheet>
  );
}
