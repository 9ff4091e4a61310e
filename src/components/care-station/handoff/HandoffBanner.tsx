import { Card } from '@/ui/Card';
import { QrCode } from '@/ui/QrCode';
import { Text } from '@/ui/Text';

import { useStationState } from '../station/station';
import { BigCode } from './BigCode';

export function HandoffBanner() {
  const handoff = useStationState((state) => state.handoff);
  if (!handoff) return null;
  const { handoffCode, handoffUrl, expiresAt } = handoff;
  return (
    <Card tone="primary" gap="md">
      <Text variant="label">📱 Phone Handoff QR & Code Ready</Text>
      <Text variant="caption" muted>
        {
          "Scan the QR code with the patient's phone camera or enter this 6-character code to continue their consultation:"
        }
      </Text>
      {!!handoffUrl && <QrCode value={handoffUrl} size={148} label="Phone handoff QR code" />}
      <BigCode code={handoffCode} />
      {!!handoffUrl && (
        <Text variant="caption" muted center numberOfLines={1}>
          {handoffUrl}
        </Text>
      )}
      {!!expiresAt && <Text variant="caption" muted center>{`Expires: ${expiresAt}`}</Text>}
    </Card>
  );
}
