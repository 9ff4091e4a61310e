import { isUrgent, patientNameOf, type LabOrder } from '@/core/rules/lab/labOrder';
import { naira } from '@/core/rules/money';
import { dots } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { CardHead } from '@/ui/CardHead';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

/** The head of an order's card. `lead` stands before its price and age. */
export const OrderSummary = ({ order, lead }: { order: LabOrder; lead?: string }) => (
  <Stack gap="xs">
    <CardHead title={patientNameOf(order)}>
      <Row wrap gap="xs">
        {isUrgent(order) && (
          <StatusBadge label={order.isCritical ? 'CRITICAL' : order.priority?.toUpperCase()} tone="urgent" />
        )}
        <StatusBadge status={order.statusText ?? 'pending'} />
      </Row>
    </CardHead>
    <Text variant="label" muted numberOfLines={2}>
      {order.testSummary}
    </Text>
    <AgeCaption text={dots(lead, order.total > 0 && naira(order.total))} since={order.createdAt} />
  </Stack>
);
