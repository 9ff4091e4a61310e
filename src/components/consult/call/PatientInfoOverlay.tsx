import { capitalised, dots } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { Scroller } from '@/ui/screens/Scroller';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';

import { ageOf } from '../context/signs';
import type { CalledPatient } from './useCalledConsultation';

/** Whom the doctor speaks to. It tells what the workspace's header does: this visit first. */
export function PatientInfoOverlay({ patient }: { patient: CalledPatient }) {
  const { name, age, gender, complaint, priorComplaint, allergies, signs } = patient;
  const now = useNow(60_000);
  const who = dots(age, capitalised(gender ?? ''));
  const vitals = signs.map((sign) => [`${sign.label} ${sign.value}`, ageOf(sign, now)].filter(Boolean).join(', '));
  return (
    <Card style={{ maxHeight: 320, maxWidth: 420, flexShrink: 1 }}>
      <Scroller>
        <Stack gap="xs">
          <Text strong>{name ?? 'Patient'}</Text>
          {!!who && <Text muted>{who}</Text>}
          {!!complaint && <Text variant="label">{`Chief complaint: ${complaint}`}</Text>}
          {!!priorComplaint && <Text variant="label" muted>{`Last visit: ${priorComplaint}`}</Text>}
          {allergies.length > 0 && <Text variant="label" tone="danger">{`Allergies: ${allergies.join(', ')}`}</Text>}
          {vitals.length > 0 && <Text variant="label">{`Latest vitals: ${vitals.join(' · ')}`}</Text>}
        </Stack>
      </Scroller>
    </Card>
  );
}
