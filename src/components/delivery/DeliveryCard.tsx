import type { ReactNode } from 'react';

import { openDelivery } from '@/components/shared/openDelivery';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { type Delivery, deliveryTitle, UNKNOWN_ADDRESS } from './delivery';

interface DeliveryCardProps {
  delivery: Delivery;
  emoji?: string;
  title?: string;
  address?: string;
  /** A line below the address. */
  meta?: string;
  /** At the right: the status unless given. */
  aside?: ReactNode;
  /** More of what is pressed, such as badges. */
  more?: ReactNode;
  isFeatured?: boolean;
  /** Opens the delivery unless given. */
  onPress?: () => void;
  /** Buttons, below what is pressed. */
  children?: ReactNode;
}

export function DeliveryCard({ delivery, emoji, title, address, meta, aside, ...card }: DeliveryCardProps) {
  return (
    <Card gap="md" tone={card.isFeatured ? 'primary' : undefined}>
      <PressScale onPress={card.onPress ?? (() => openDelivery(delivery.id))}>
        <Row gap="md" align="start">
          {!!emoji && (
            <Text variant="title" aria-hidden>
              {emoji}
            </Text>
          )}
          <Stack grow gap="sm">
            <CardHead
              title={title ?? deliveryTitle(delivery)}
              caption={[address ?? delivery.address ?? UNKNOWN_ADDRESS, meta]}
            >
              {aside ?? <StatusBadge status={delivery.status ?? 'assigned'} />}
            </CardHead>
            {card.more}
          </Stack>
        </Row>
      </PressScale>
      {card.children}
    </Card>
  );
}
