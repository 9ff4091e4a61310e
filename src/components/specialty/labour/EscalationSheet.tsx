import { maternityApi } from '@/core/api/endpoints/maternity';
import { inCapitals } from '@/core/rules/choices';
import { useFacilityId } from '@/core/session/useFacilityId';
import { callForHelp } from '@/ui/sending/callForHelp';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { type LabourSheetProps, NO_LABOUR_ID } from './labour';

const URGENCIES = inCapitals(['urgent', 'emergency', 'routine']);

export function EscalationSheet({ episode, ...sheet }: LabourSheetProps) {
  const facilityId = useFacilityId();
  return (
    <FormSheet
      {...sheet}
      visible
      title={`Escalate · ${episode.name}`}
      intro="Alert Quenmara 24/7 Remote Doctors and your medical team immediately for intrapartum consultation or emergency transfer planning."
      fields={[
        { name: 'urgency', label: 'Urgency', options: URGENCIES },
        {
          name: 'reason',
          label: 'Clinical complication / reason',
          placeholder: 'e.g. Prolonged active stage, FHR deceleration, rising BP 160/110',
          multiline: true,
        },
      ]}
      initial={{ urgency: 'urgent' }}
      thing={`escalation ${episode.id}`}
      check={({ reason }) =>
        episode.id ? !reason.trim() && 'Describe why a 24/7 remote doctor review is needed' : NO_LABOUR_ID
      }
      send={({ reason, urgency }) =>
        maternityApi.escalateDoctor(facilityId, episode.id, { reason: reason.trim(), urgency })
      }
      submit="Send Escalation Now"
      ok="Quenmara 24/7 Remote Doctor escalated"
      {...callForHelp('Call the doctor directly.', 'Could not escalate to remote doctor')}
    />
  );
}
