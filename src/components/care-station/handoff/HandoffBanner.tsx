import { formatTime } from '@/core/rules/time';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { QrCode } from '@/ui/QrCode';

import { useStationState } from '../station/station';
import { BigCode } from './BigCode';

export function HandoffBanner() {
  const handoff = useStationState((state) => state.handoff);
  if (!handoff) return null;
  const { handoffCode, handoffUrl, expiresAt } = handoff;
  return (
    <Card title="📱 Phone Handoff QR & Code Ready" tone="primary" gap="md">
      <Caption text="Scan the QR code with the patient's phone camera or enter this 6-character code to continue their consultation:" />
      {!!handoffUrl && <QrCode value={handoffUrl} size={148} label="Phone handoff QR code" />}
      <BigCode code={handoffCode} />
      <Caption text={handoffUrl} center numberOfLines={1} />
      {!!expiresAt && <Caption text={`Expires: ${formatTime(expiresAt) || expiresAt}`} center />}
    </Card>
  );
}
