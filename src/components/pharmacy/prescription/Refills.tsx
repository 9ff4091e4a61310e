/*
 * Lets those who may manage refills reauthorize one, and lists the reauthorizations already
 * recorded. The button turns the prescription into a refill request for the refill desk, whose
 * sheets are drawn here and whose answer is reported through onGranted.
 */
import { readRefillRequest } from '@/components/queue/refills/refills';
import { useRefillDesk } from '@/components/queue/refills/useRefillDesk';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';

import { effectivePrescriptionStatus } from '../status';

/** Nobody is to have more of what was found to be wrong for them. */
const WITHDRAWN = ['cancelled', 'rejected'];

export function Refills({ prescription: rx, onGranted }: { prescription: Prescription; onGranted: () => void }) {
  const { actions, sheets } = useRefillDesk({ onAnswered: onGranted });
  // The effective status decides, not the raw field. The return hides the history and the sheets
  // along with the button, and it has to follow the hook above.
  if (!actions.canManage || WITHDRAWN.includes(effectivePrescriptionStatus(rx))) return null;
  const { id: prescriptionId, patientId, patientName = 'Patient', consultationId, medications } = rx;
  // The prescription's id goes in as prescriptionId, and a patient without a name is called
  // 'Patient'.
  const request = readRefillRequest({ prescriptionId, patientId, patientName, consultationId, medications });
  return (
    <>
      <Button label="🔄 Re-authorize Refill" variant="outline" onPress={() => actions.onReauthorize(request)} />
      {rx.reauthorizations.length > 0 && (
        <Card title="Refill Reauthorization History">
          {rx.reauthorizations.map(({ additionalRefills, when, reason }, place) => (
            <Caption
              key={place}
              text={`+${additionalRefills} refill(s) · ${when || 'Recorded'}${reason ? ` — ${reason}` : ''}`}
            />
          ))}
        </Card>
      )}
      {sheets}
    </>
  );
}
