import { readRefillRequest } from '@/components/queue/refills/refills';
import { useRefillDesk } from '@/components/queue/refills/useRefillDesk';
import type { Prescription } from '@/core/rules/prescription';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';

import { effectivePrescriptionStatus } from '../status';

export function Refills({ prescription: rx, onGranted }: { prescription: Prescription; onGranted: () => void }) {
  const { actions, sheets } = useRefillDesk({ onAnswered: onGranted });
  if (!actions.canManage || effectivePrescriptionStatus(rx) === 'cancelled') return null;
  const { id: prescriptionId, patientId, patientName = 'Patient', consultationId, medications } = rx;
  const request = readRefillRequest({ prescriptionId, patientId, patientName, consultationId, medications });
  return (
    <>
      <Button label="🔄 Re-authorize Refill" variant="outline" onPress={() => actions.onReauthorize(request)} />
      {rx.reauthorizations.length > 0 && (
        <Card title="Refill Reauthorization History">
          {rx.reauthorizations.map(({ additionalRefills, when, reason }, place) => (
            <Text key={place} variant="caption" muted>
              {`+${additionalRefills} refill(s) · ${when || 'Recorded'}${reason ? ` — ${reason}` : ''}`}
            </Text>
          ))}
        </Card>
      )}
      {sheets}
    </>
  );
}
