import { readVitals } from '@/core/rules/clinical/vitals';
import { capitalised, dots } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { Scroller } from '@/ui/Scroller';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { PatientSummary } from '../workspace/patientSummary';

export function PatientInfoOverlay({ summary }: { summary: PatientSummary }) {
  const { patient, priorComplaint, allergies, latestVitals } = summary;
  const { bp, hr, temp, spo2 } = readVitals(latestVitals);
  const who = dots(patient.age && `${patient.age} yrs`, capitalised(patient.gender ?? ''));
  const vitals = dots(bp && `BP ${bp}`, hr && `HR ${hr}`, temp && `Temp ${temp}`, spo2 && `SpO₂ ${spo2}%`);
  return (
    <Card style={{ maxHeight: 320, maxWidth: 420, flexShrink: 1 }}>
      <Scroller>
        <Stack gap="xs">
          <Text strong>{patient.name ?? 'Patient'}</Text>
          {!!who && <Text muted>{who}</Text>}
          {!!priorComplaint && <Text variant="label">{`Chief complaint: ${priorComplaint}`}</Text>}
          {allergies.length > 0 && <Text variant="label" tone="danger">{`Allergies: ${allergies.join(', ')}`}</Text>}
          {!!vitals && <Text variant="label">{`Latest vitals: ${vitals}`}</Text>}
        </Stack>
      </Scroller>
    </Card>
  );
}
