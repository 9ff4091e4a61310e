import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { readNumber, valueOf } from '@/core/rules/typed';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { amountOf } from './item';
import { ItemFacts, type ItemSheetProps } from './ItemFacts';

export function ReorderSheet({ item, store, onClose }: ItemSheetProps) {
  const { id: itemId, name, unit = 'units', reorderLevel, costPrice, price } = item;
  return (
    <FormSheet
      visible
      thing={`reorder ${itemId}`}
      onClose={onClose}
      title="Create Purchase Order"
      above={
        <ItemFacts
          item={item}
          facts={[
            ['Current qty', amountOf(item)],
            ['Reorder at', reorderLevel],
          ]}
        />
      }
      fields={[
        {
          name: 'quantity',
          label: 'Reorder quantity',
          placeholder: 'Enter quantity to order',
          keyboardType: 'numeric',
        },
        { name: 'supplier', label: 'Supplier (optional)', placeholder: 'Supplier name' },
      ]}
      initial={{ quantity: String(Math.max(2 * (reorderLevel ?? 50), 50)) }}
      submit="Create Purchase Order"
      check={({ quantity }) => !valueOf(readNumber(quantity)) && 'Enter a valid reorder quantity'}
      send={({ quantity, supplier }) =>
        pharmacyApi.createPurchaseOrder(store.facilityId, {
          items: [{ itemId, name, quantity: valueOf(readNumber(quantity)) ?? 0, unit, unitCost: costPrice ?? price }],
          supplierName: supplier.trim() || undefined,
          notes: `Reorder from low-stock alert — current qty: ${item.quantity}`,
        })
      }
      ok="Purchase order created"
      fail="Could not create purchase order"
    />
  );
}
