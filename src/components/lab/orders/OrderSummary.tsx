import { patientNameOf, type LabOrder } from '@/core/rules/labOrder';
import { naira } from '@/core/rules/money';
import { timeAgo } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

/** The head of an order's card. `lead` stands before its price and age. */
export const OrderSummary = ({ order, lead }: { order: LabOrder; lead?: string }) => (
  <Stack gap="xs">
    <Row between wrap>
      <Text variant="bodyMedium" strong numberOfLines={1}>
        {patientNameOf(order)}
      </Text>
      <StatusBadge status={order.statusText ?? 'pending'} />
    </Row>
    <Text variant="label" muted numberOfLines={2}>
      {order.testSummary}
    </Text>
    <Caption text={dots(lead, order.total > 0 && naira(order.total), timeAgo(order.createdAt))} />
  </Stack>
);
