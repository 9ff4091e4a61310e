import { dots } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';

import { expiryOf, type InventoryItem, isLow } from './item';

export type StockTask = 'adjust' | 'restock' | 'reorder';

interface InventoryRowProps {
  item: InventoryItem;
  mayRestock: boolean;
  mayReorder: boolean;
  onOpen: (id: string, task: StockTask) => void;
}

export function InventoryRow({ item, mayRestock, mayReorder, onOpen }: InventoryRowProps) {
  const { id, name, quantity, unit = 'units', daysUntilExpiry: days } = item;
  const expiry = days === undefined ? expiryOf(item) && `exp ${expiryOf(item)}` : `expires in ${days}d`;
  const isToReorder = mayReorder && isLow(item);
  return (
    <Card gap="md">
      <PressScale disabled={!id} onPress={() => onOpen(id, 'adjust')}>
        <CardHead title={name} caption={dots(`${quantity} ${unit}`, expiry)}>
          <Row gap="xs">
            {isLow(item) && <StatusBadge label="Low" tone="warning" />}
            {days !== undefined && days <= 60 && (
              <StatusBadge label={`${days}d`} tone={days <= 30 ? 'danger' : 'warning'} />
            )}
          </Row>
        </CardHead>
      </PressScale>
      <SmallButtons
        disabled={!id}
        buttons={[
          mayRestock && { label: 'Restock', variant: 'outline', onPress: () => onOpen(id, 'restock') },
          isToReorder && { label: 'Reorder', variant: 'secondary', onPress: () => onOpen(id, 'reorder') },
        ]}
      />
    </Card>
  );
}
