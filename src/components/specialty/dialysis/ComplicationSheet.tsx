import { dialysisApi } from '@/core/api/endpoints/dialysis';
import { choicesOf } from '@/core/rules/choices';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Caption } from '@/ui/Caption';
import { compact } from '@/ui/sending/useFields';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { Text } from '@/ui/Text';

import type { DialysisSession } from './dialysis';

const COMPLICATIONS = choicesOf([
  'hypotension',
  'cramps',
  'nausea',
  'chest_pain',
  'arrhythmia',
  'pyrexia',
  'clotting',
  'air_embolism',
  'dialyser_reaction',
  'infiltration',
  'bleeding',
]);

interface ComplicationSheetProps {
  session: DialysisSession;
  refresh: () => unknown;
  onClose: () => void;
}

export function ComplicationSheet({ session, ...sheet }: ComplicationSheetProps) {
  const facilityId = useFacilityId();
  return (
    <FormSheet
      {...sheet}
      visible
      title="Record a complication"
      about={session.name}
      above={<Text strong>{session.name}</Text>}
      fields={[
        { name: 'code', label: 'What happened', options: COMPLICATIONS },
        { name: 'intervention', label: 'Intervention (optional)', placeholder: 'What you did', multiline: true },
        { name: 'outcome', label: 'Outcome (optional)', placeholder: 'How the patient responded', multiline: true },
      ]}
      canSubmit={({ code }) => !!code}
      check={() => !session.id && 'This session has no identifier the server can act on.'}
      send={({ code, ...told }) => dialysisApi.recordComplication(facilityId, session.id, { code, ...compact(told) })}
      submit="Save complication"
      ok="Complication recorded"
      fail="Could not record this complication."
      readings={`dialysis ${session.id}`}
    >
      <Caption text="Recorded against this session with your name and the current time." />
    </FormSheet>
  );
}
