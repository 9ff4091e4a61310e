import { VitalTrends } from '@/components/shared/VitalTrends';
import { formatDate } from '@/core/rules/time';
import type { Vitals } from '@/core/rules/vitals';
import { plural } from '@/core/rules/words';
import { Bullets } from '@/ui/Bullets';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Marks } from '@/ui/Marks';
import { Stack } from '@/ui/Stack';
import { StatChips } from '@/ui/StatChips';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { SectionCard } from './SectionCard';
import type { SummaryRecord } from './summaryRecord';

export function SynthesisCard({ synthesis }: { synthesis: NonNullable<SummaryRecord['synthesis']> }) {
  const { isReturning, visitCount, narrative, lastVisit, flags, trends } = synthesis;
  return (
    <Card tone="primary" tinted gap="sm">
      <CardHead title={isReturning ? 'Returning Patient Synthesis' : 'First-Time Patient Baseline'}>
        <StatusBadge
          status="active"
          label={visitCount > 0 ? plural(visitCount, 'prior visit') : 'New patient'}
          dot={false}
        />
      </CardHead>
      {!!narrative && <Text>{narrative}</Text>}
      {!!lastVisit && <Text variant="caption">Last visit: {lastVisit}</Text>}
      <Marks marks={flags.map((flag) => [`⚠️ ${flag}`, 'warning'])} />
      {trends.length > 0 && (
        <StatChips
          items={trends.map(({ metric, latest, previous }) => ({
            label: `${metric}:`,
            value: previous ? `${latest} (prev ${previous})` : latest,
          }))}
        />
      )}
    </Card>
  );
}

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

const readingsOf = ({ bp, hr, temp, spo2, rr, weight }: Vitals) =>
  Object.entries({ BP: bp, HR: hr, Temp: temp, 'SpO₂': spo2, RR: rr, Wt: weight })
    .filter(([, value]) => value)
    .map(([label, value]) => ({ label, value }));
