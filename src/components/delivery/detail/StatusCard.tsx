import { titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Disc } from '@/ui/Disc';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { type Delivery, DELIVERY_STEPS } from '../delivery';

export function StatusCard({ delivery: { status = 'pending', reached } }: { delivery: Delivery }) {
  const current = status === 'delivered' ? DELIVERY_STEPS.length : DELIVERY_STEPS.indexOf(status);
  return (
    <Card gap="md">
      <CardHead title="Delivery status" isHeading>
        <StatusBadge status={status} />
      </CardHead>
      {DELIVERY_STEPS.map((step, place) => (
        <Row key={step} gap="md">
          <Disc
            mark={place < current ? '✓' : place + 1}
            label={place < current ? 'Done' : undefined}
            tone={place < current ? 'success' : place > current ? 'neutral' : undefined}
          />
          <Stack grow gap="none">
            <Text variant="label" muted={place > current} strong={place === current}>
              {titleCase(step)}
            </Text>
            <Caption text={reached.find((entry) => entry.status === step)?.when} />
          </Stack>
        </Row>
      ))}
    </Card>
  );
}
