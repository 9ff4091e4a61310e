import { useState } from 'react';

import { queueAdmissionVitals } from '@/components/patient-identity/vitals/queueAdmissionVitals';
import { VitalsSheet } from '@/components/patient-identity/vitals/VitalsSheet';
import type { VitalsPayload } from '@/core/rules/clinical/vitalLevels';
import { Button } from '@/ui/Button';
import { useAction } from '@/ui/useAction';

import type { Chart } from '../admission/useChart';

interface RecordVitalsProps {
  chart: Chart;
  isAllowed: boolean;
  /** Off, and only a sheet that is open already stays. */
  isOffered?: boolean;
  onSaved?: () => void;
}

export function RecordVitals({ chart, isAllowed, isOffered = true, onSaved }: RecordVitalsProps) {
  const { hospitalId, admissionId, patientName } = chart;
  const [isRecording, setRecording] = useState(false);
  const { run, busy } = useAction();

  const saveVitals = (payload: VitalsPayload) =>
    run('save', () => queueAdmissionVitals(hospitalId, admissionId, payload, `Vitals · ${patientName}`), {
      check: () => !isAllowed && 'Vitals are not writable for the current admission scope',
      ok: 'Saved — will sync',
      then: () => {
        setRecording(false);
        onSaved?.();
      },
    });
  return (
    <>
      {isOffered && <Button label="Record vitals" disabled={!isAllowed} onPress={() => setRecording(true)} />}
      <VitalsSheet
        visible={isRecording}
        onClose={() => setRecording(false)}
        onSubmit={saveVitals}
        variant="hospital"
        submitting={busy()}
      />
    </>
  );
}
