import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ProgressRing } from '@/ui/charts/ProgressRing';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

import { adherenceTone, type PatientAdherence } from './adherence';

/** The summary says a little more than the chart. */
export type CardVariant = 'summary' | 'chart';

export function AdherenceHistoryCard({ adherence, variant }: { adherence: PatientAdherence; variant: CardVariant }) {
  const { color } = useTheme();
  const { overallAdherence, totalTaken, totalMissed, bestStreak, medications } = adherence;
  const tone = adherenceTone(overallAdherence);
  const score = `${Math.round(overallAdherence)}%`;
  const noStreak = variant === 'summary' ? 'Active reminder regimen' : 'Regimen tracked';
  return (
    <Card gap="md">
      <CardHead title="Medication Adherence History" isHeading>
        <StatusBadge label={`${score} score`} tone={tone} dot={false} />
      </CardHead>
      <Row gap="base">
        <ProgressRing progress={overallAdherence / 100} size={76} strokeWidth={8} color={color[tone]} label={score} />
        <Stack gap="xs" grow>
          <Text variant="label">
            {totalTaken} doses taken · {totalMissed} missed
          </Text>
          <Caption text={bestStreak ? `🔥 ${bestStreak} day adherence streak` : noStreak} />
        </Stack>
      </Row>
      {variant === 'summary' &&
        medications.slice(0, 3).map(({ name, adherenceRate, taken, missed }, place) => (
          <Row key={place} between>
            <Text variant="caption" grow>
              • {name}
            </Text>
            <Caption text={`${Math.round(adherenceRate)}% (${taken}/${taken + missed})`} />
          </Row>
        ))}
    </Card>
  );
}
