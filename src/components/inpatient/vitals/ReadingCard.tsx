import { formatDateTime } from '@/core/rules/time';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { StatChips } from '@/ui/StatChips';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { news2BadgeTone } from './news2';
import type { Reading } from './reading';

export const NO_VITALS = {
  emoji: '❤',
  title: 'No vitals recorded',
  description: 'Recorded vitals appear here, newest first.',
};

export const ReadingCard = ({ reading, score }: { reading: Reading; score?: number }) => (
  <Card gap="sm">
    <Row between wrap>
      <Text variant="label" muted>
        {formatDateTime(reading.at) || '—'}
      </Text>
      {score !== undefined && <StatusBadge label={`NEWS2: ${score}`} tone={news2BadgeTone(score).tone} dot={false} />}
    </Row>
    <StatChips items={reading.pills} />
    {!!reading.notes && <Text muted>{reading.notes}</Text>}
  </Card>
);
