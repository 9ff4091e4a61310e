import { useState } from 'react';

import { queueAdmissionVitals } from '@/components/patient-identity/vitals/queueAdmissionVitals';
import { VitalsSheet } from '@/components/patient-identity/vitals/VitalsSheet';
import type { VitalsPayload } from '@/core/rules/clinical/vitalLevels';
import { Button } from '@/ui/Button';
import { Column, Columns } from '@/ui/Columns';
import { useAction } from '@/ui/useAction';

import { ChartSection } from '../admission/ChartSection';
import type { Chart } from '../admission/useChart';
import { NO_VITALS, ReadingCard } from './ReadingCard';
import { ScoreCard } from './ScoreCard';
import { useNewerVitals } from './useNewerVitals';
import { VitalsTrendsCard } from './VitalsTrendsCard';

export function VitalsTab({ chart }: { chart: Chart }) {
  const { hospitalId, admissionId, patientName, isWritable, vitals } = chart;
  const [isRecording, setRecording] = useState(false);
  const newer = useNewerVitals(chart);
  const { run, busy } = useAction();

  const saveVitals = (payload: VitalsPayload) =>
    run('save', () => queueAdmissionVitals(hospitalId, admissionId, payload, `Vitals · ${patientName}`), {
      check: () => !isWritable && 'Vitals are not writable for the current admission scope',
      ok: 'Saved — will sync',
      then: () => {
        setRecording(false);
        newer.expect();
      },
    });
  return (
    <Columns>
      <Column>
        <Button label="Record vitals" disabled={!isWritable} onPress={() => setRecording(true)} />
        <ScoreCard vitals={vitals} isOutdated={newer.areOnTheirWay} />
        <VitalsTrendsCard readings={vitals} />
      </Column>
      <Column>
        <ChartSection chart={chart} of="vitals" empty={NO_VITALS}>
          {vitals.map((reading, place) => (
            <ReadingCard key={place} reading={reading} news2={reading.news2} />
          ))}
        </ChartSection>
      </Column>
      <VitalsSheet
        visible={isRecording}
        onClose={() => setRecording(false)}
        onSubmit={saveVitals}
        variant="hospital"
        submitting={busy()}
      />
    </Columns>
  );
}
