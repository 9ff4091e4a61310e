import { useState } from 'react';

import { queueAdmissionVitals } from '@/components/patient-identity/vitals/queueAdmissionVitals';
import { VitalsSheet } from '@/components/patient-identity/vitals/VitalsSheet';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';

import type { Chart } from '../admission/useChart';

interface RecordVitalsProps {
  chart: Chart;
  isAllowed: boolean;
  /** Off, and only a sheet that is open already stays. */
  isOffered?: boolean;
  onSaved?: () => void;
}

export function RecordVitals({ chart, isAllowed, isOffered = true, onSaved }: RecordVitalsProps) {
  const { hospitalId, admissionId, admission, patientName } = chart;
  const [isRecording, setRecording] = useState(false);
  return (
    <>
      {isOffered && <Button label="Record vitals" disabled={!isAllowed} onPress={() => setRecording(true)} />}
      <VitalsSheet
        visible={isRecording}
        onClose={() => setRecording(false)}
        subject={`admission ${admissionId}`}
        send={(vitals) =>
          queueAdmissionVitals(hospitalId, admissionId, vitals, dots('Vitals', patientName, admission?.bedId))
        }
        check={() => !isAllowed && 'Vitals are not writable for the current admission scope'}
        ok="Saved — will sync"
        then={onSaved}
      />
    </>
  );
}
