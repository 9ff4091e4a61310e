import { plural } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Marks } from '@/ui/Marks';
import { StatChips } from '@/ui/StatChips';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { LongitudinalSynthesis } from './synthesis';

interface SynthesisCardProps {
  synthesis: LongitudinalSynthesis;
  withTrends?: boolean;
}

export function LongitudinalSynthesisCard({ synthesis, withTrends = false }: SynthesisCardProps) {
  const { isReturningPatient, visitCount, clinicalNarrative, lastVisitSummary, activeFlags, keyTrends } = synthesis;
  const trends = keyTrends.map(({ metric, latest, previous }) => ({
    label: `${metric}:`,
    value: previous ? `${latest} (prev ${previous})` : latest,
  }));
  return (
    <Card tone="primary" tinted gap="sm">
      <CardHead title={isReturningPatient ? 'Returning Patient Synthesis' : 'First-Time Patient Baseline'} isHeading>
        <StatusBadge
          label={visitCount > 0 ? plural(visitCount, 'prior visit') : 'New patient'}
          tone="success"
          dot={false}
        />
      </CardHead>
      {!!clinicalNarrative && <Text>{clinicalNarrative}</Text>}
      {!!lastVisitSummary && <Text variant="caption">{`Last visit: ${lastVisitSummary}`}</Text>}
      <Marks marks={activeFlags.map((flag) => [`⚠️ ${flag}`, 'warning'])} />
      {withTrends && trends.length > 0 && <StatChips items={trends} />}
    </Card>
  );
}
