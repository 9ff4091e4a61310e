import { VitalTrends } from '@/components/shared/VitalTrends';
import { formatDate } from '@/core/rules/time';
import { measuredIn, VITAL_SIGNS } from '@/core/rules/clinical/vitalSigns';
import type { Vitals } from '@/core/rules/clinical/vitals';
import { Bullets } from '@/ui/Bullets';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Stack } from '@/ui/Stack';
import { StatChips } from '@/ui/StatChips';
import { Text } from '@/ui/Text';

import { SectionCard } from './SectionCard';

export const AllergiesCard = ({ allergies }: { allergies: string[] }) =>
  allergies.length ? (
    <Card tone="danger" tinted gap="xs">
      <Text variant="bodyMedium" strong tone="danger" role="heading" aria-level={2}>
        🚩 Allergies
      </Text>
      <Bullets lines={allergies} tone="danger" />
    </Card>
  ) : (
    <SectionCard title="Allergies" count={0} none="No known allergies on record." />
  );

export const RecentVitalsCard = ({ vitals }: { vitals: Vitals[] }) => (
  <SectionCard title="Recent vitals" count={vitals.length} none="No vitals recorded.">
    <VitalTrends vitals={vitals} />
    {vitals.map((entry, place) => (
      <Stack key={place} gap="xs" top="xs">
        <Caption text={formatDate(entry.recordedAt)} />
        <StatChips items={readingsOf(entry)} />
      </Stack>
    ))}
  </SectionCard>
);

const readingsOf = (vitals: Vitals) =>
  measuredIn('summary').flatMap((name) => {
    const { tag, tagInLine } = VITAL_SIGNS[name];
    return vitals[name] ? { label: tagInLine || tag, value: vitals[name] } : [];
  });
