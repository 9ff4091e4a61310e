import { formatDateTime } from '@/core/rules/time';
import { dots, labelOf, titleCase } from '@/core/rules/words';
import { Button, type ButtonProps } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { AttentionFlag } from './flags';

const TONES = { medium: 'warning', high: 'danger' } as const;

interface FlagCardProps {
  flag: AttentionFlag;
  /** The button of an open flag, where flags can be resolved. */
  resolve: Pick<ButtonProps, 'loading' | 'disabled' | 'onPress'> | false;
}

export const FlagCard = ({ flag, resolve }: FlagCardProps) => (
  <Card gap="sm">
    <Text strong>{flag.reason}</Text>
    <Caption text={dots(formatDateTime(flag.at) || 'Date unavailable', flag.raisedBy)} />
    <Row wrap>
      {!!flag.priority && (
        <StatusBadge
          label={titleCase(flag.priority)}
          tone={labelOf(TONES, flag.priority, 'neutral' as const)}
          dot={false}
        />
      )}
      {!!flag.status && <StatusBadge status={flag.status} label={titleCase(flag.status)} />}
    </Row>
    {flag.status === 'active' && resolve ? (
      <Button label="Resolve" variant="outline" size="sm" {...resolve} />
    ) : (
      !!flag.resolvedAt && <Caption text={`Resolved ${formatDateTime(flag.resolvedAt)}`} />
    )}
  </Card>
);
