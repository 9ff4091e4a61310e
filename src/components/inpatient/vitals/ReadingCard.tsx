import { formatDateTime } from '@/core/rules/time';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { StatChips } from '@/ui/StatChips';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { news2BadgeTone, type News2Assessment } from './news2';
import type { Reading } from './reading';

export const NO_VITALS = {
  emoji: '❤',
  title: 'No vitals recorded',
  description: 'Recorded vitals appear here, newest first.',
};

export const ReadingCard = ({ reading, news2 }: { reading: Reading; news2?: News2Assessment }) => (
  <Card gap="sm">
    <Row between wrap>
      <Text variant="label" muted>
        {formatDateTime(reading.at) || '—'}
      </Text>
      {news2 && <Score {...news2} />}
    </Row>
    <StatChips items={reading.pills} />
    {!!reading.notes && <Text muted>{reading.notes}</Text>}
  </Card>
);

function Score({ score, missing }: News2Assessment) {
  const { label, tone } = news2BadgeTone(score, !missing.length);
  return <StatusBadge label={tone === 'neutral' ? label : `NEWS2: ${score}`} tone={tone} dot={false} />;
}
