import { useState } from 'react';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { haptic } from '@/ui/haptic';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/theme';

import { distinctTextsOf } from '../distinctTextsOf';

export const TranscriptStrip = ({ lines }: { lines: string[] }) => (
  <Card gap="xs">
    <StatusBadge label="REC" tone="danger" />
    <Text variant="caption">{lines.slice(-5).join('\n')}</Text>
  </Card>
);

const SECTIONS = [
  { field: 'symptoms', title: 'Symptoms', icon: '🩹', color: 'warning' },
  { field: 'diagnoses', title: 'Diagnoses', icon: '📋', color: 'info' },
  { field: 'medications', title: 'Medications', icon: '💊', color: 'success' },
  { field: 'followUps', title: 'Follow-ups', icon: '📅', color: 'accent' },
  { field: 'redFlags', title: 'Red Flags', icon: '🚩', color: 'danger' },
] as const;

/** Has the server find the clinical facts in a transcript, and lets the doctor add each to the consultation. */
export function ExtractDetails({ consultationId, label }: { consultationId: string; label: string }) {
  const [found, setFound] = useState<{ entities?: Loose }>();
  const { run, busy } = useAction();

  const extract = () =>
    run('extract', () => consultationsApi.extractEntities(consultationId), {
      word: () => 'Could not extract entities from transcript',
      then: (answer) => setFound({ entities: isRecord(answer) ? answer : undefined }),
    });
  const add = (item: string, title: string) => {
    const content = `${title}: ${item}`;
    return run(content, () => consultationsApi.addNote(consultationId, { content, type: 'clinical-extraction' }), {
      ok: `Added: ${item}`,
      word: () => 'Failed to add to consultation',
      then: haptic.select,
    });
  };
  return (
    <>
      <Button label={busy('extract') ? 'Extracting…' : label} variant="secondary" onPress={extract} />
      <Sheet
        visible={!!found}
        onClose={() => setFound(undefined)}
        title="Extracted from transcript"
        maxHeightRatio={0.7}
      >
        <Stack>
          {!found?.entities && <Text muted>No entities extracted yet.</Text>}
          {SECTIONS.map(({ field, ...section }) => (
            <EntitySection key={field} {...section} items={fieldsOf(found?.entities)[field]} onAdd={add} />
          ))}
        </Stack>
      </Sheet>
    </>
  );
}

interface EntitySectionProps {
  title: string;
  icon: string;
  color: Tone;
  items: unknown;
  onAdd: (item: string, title: string) => void;
}

function EntitySection({ title, icon, color, items, onAdd }: EntitySectionProps) {
  const shown = distinctTextsOf(items);
  if (!shown.length) return null;
  return (
    <Stack gap="xs">
      <Text variant="label" tone={color} role="heading">{`${icon} ${title}`}</Text>
      {shown.map((item) => (
        <Row key={item}>
          <Text grow>{item}</Text>
          <Button
            label="+"
            accessibilityLabel={`Add ${item}`}
            size="sm"
            variant="outline"
            onPress={() => onAdd(item, title)}
          />
        </Row>
      ))}
    </Stack>
  );
}
