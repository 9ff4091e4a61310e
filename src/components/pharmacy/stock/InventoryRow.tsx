import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { SmallButtons } from '@/ui/SmallButtons';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { expiryOf, type InventoryItem, isLow } from './item';

export type StockTask = 'adjust' | 'restock' | 'reorder';

interface InventoryRowProps {
  item: InventoryItem;
  mayRestock: boolean;
  mayReorder: boolean;
  onOpen: (open: { task: StockTask; item: InventoryItem }) => void;
}

export function InventoryRow({ item, mayRestock, mayReorder, onOpen }: InventoryRowProps) {
  const { name, quantity, unit = 'units', daysUntilExpiry: days } = item;
  const expiry = days === undefined ? expiryOf(item) && `exp ${expiryOf(item)}` : `expires in ${days}d`;
  const isToReorder = mayReorder && isLow(item);
  return (
    <Card gap="md">
      <PressScale onPress={() => onOpen({ task: 'adjust', item })}>
        <Row>
          <Stack grow gap="xs">
            <Text variant="bodyMedium">{name}</Text>
            <Caption text={dots(`${quantity} ${unit}`, expiry)} />
          </Stack>
          <Stack gap="xs" align="end">
            {isLow(item) && <StatusBadge label="Low" tone="warning" />}
            {days !== undefined && days <= 60 && (
              <StatusBadge label={`${days}d`} tone={days <= 30 ? 'danger' : 'warning'} />
            )}
          </Stack>
        </Row>
      </PressScale>
      <SmallButtons
        buttons={[
          mayRestock && { label: 'Restock', variant: 'outline', onPress: () => onOpen({ task: 'restock', item }) },
          isToReorder && { label: 'Reorder', variant: 'secondary', onPress: () => onOpen({ task: 'reorder', item }) },
        ]}
      />
    </Card>
  );
}
