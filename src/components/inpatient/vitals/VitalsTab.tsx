import { useEffect, useEffectEvent, useState } from 'react';

import { queueAdmissionVitals } from '@/components/patient-identity/vitals/queueAdmissionVitals';
import { VitalsSheet } from '@/components/patient-identity/vitals/VitalsSheet';
import type { VitalsPayload } from '@/core/rules/clinical/vitalLevels';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';

import { ChartSection } from '../admission/ChartSection';
import type { Chart } from '../admission/useChart';
import { type News2Assessment, news2BadgeTone, news2ClinicalResponse } from './news2';
import { NO_VITALS, ReadingCard } from './ReadingCard';
import { VitalsTrendsCard } from './VitalsTrendsCard';

/** Time for the queue to deliver a reading where there is a signal. */
const DELIVERY_MS = 600;

export function VitalsTab({ chart }: { chart: Chart }) {
  const { hospitalId, admissionId, patientName, isWritable, vitals } = chart;
  const [isRecording, setRecording] = useState(false);
  const [saved, setSaved] = useState(0);
  const { run, busy } = useAction();

  const saveVitals = (payload: VitalsPayload) =>
    run('save', () => queueAdmissionVitals(hospitalId, admissionId, payload, `Vitals · ${patientName}`), {
      check: () => !isWritable && 'Vitals are not writable for the current admission scope',
      ok: 'Saved — will sync',
      then: () => {
        setRecording(false);
        setSaved(saved + 1);
      },
    });
  const reload = useEffectEvent(() => void chart.reload());
  useEffect(() => {
    if (!saved) return;
    const timer = setTimeout(() => reload(), DELIVERY_MS);
    return () => clearTimeout(timer);
  }, [saved]);

  const [latest] = vitals;
  return (
    <Columns>
      <Column>
        <Button label="Record vitals" disabled={!isWritable} onPress={() => setRecording(true)} />
        {latest && <ScoreCard {...latest.news2} />}
        <VitalsTrendsCard readings={vitals} />
      </Column>
      <Column>
        <ChartSection chart={chart} of="vitals" empty={NO_VITALS}>
          {vitals.map((reading, place) => (
            <ReadingCard key={place} reading={reading} score={reading.news2.score} />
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

function ScoreCard({ score, triggers }: News2Assessment) {
  const { label, tone } = news2BadgeTone(score);
  return (
    <Card gap="sm" tone={tone} tinted elevation="none">
      <CardHead isHeading title="🩺 Bedside NEWS2 Acuity Score">
        <Text strong>Score {score}</Text>
      </CardHead>
      <Text variant="heading" tone={tone}>
        {label}
      </Text>
      <Text>{news2ClinicalResponse(score)}</Text>
      {triggers.length > 0 && <Text variant="caption">Triggers: {triggers.join(', ')}</Text>}
    </Card>
  );
}
