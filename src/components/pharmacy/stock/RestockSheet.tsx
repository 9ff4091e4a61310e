import { readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';
import { compact } from '@/ui/sending/useFields';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { amountOf, faultOfExpiry } from './item';
import { ItemFacts, type ItemSheetProps } from './ItemFacts';

export const RestockSheet = ({ item, store, refresh, onClose }: ItemSheetProps) => (
  <FormSheet
    visible
    thing={`restock ${item.id}`}
    // An equal delivery in the afternoon is another one.
    readings={`restock ${item.id}`}
    onClose={onClose}
    title="Restock Inventory"
    above={<ItemFacts item={item} facts={[['Current stock', amountOf(item)]]} />}
    fields={[
      {
        name: 'quantity',
        label: 'Quantity to add *',
        placeholder: 'e.g. 20',
        keyboardType: 'numeric',
      },
      { name: 'supplier', ifChanged: 'stays', label: 'Supplier', placeholder: 'Supplier name' },
      { name: 'batchNumber', ifChanged: 'stays', label: 'Batch number', placeholder: 'BAT-...' },
      { name: 'expiryDate', ifChanged: 'stays', label: 'Expiry (YYYY-MM-DD)', placeholder: '2028-12-31' },
      {
        name: 'costPrice',
        ifChanged: 'stays',
        label: 'Cost price (₦)',
        placeholder: '0',
        keyboardType: 'numeric',
        half: true,
      },
      { name: 'invoiceRef', label: 'Invoice ref', placeholder: 'INV-001', half: true },
      { name: 'notes', label: 'Notes', placeholder: 'Delivery / lot notes' },
    ]}
    // What this delivery brings is not what a colleague's has brought meanwhile.
    initial={{
      supplier: item.supplier,
      batchNumber: item.batchNumber,
      expiryDate: item.expiryDate?.slice(0, 10),
      costPrice: item.costPrice?.toString(),
    }}
    submit="Confirm Restock"
    check={({ quantity, costPrice, expiryDate }) =>
      !wholeOf(quantity)
        ? 'Enter a positive restock quantity'
        : readNumber(costPrice) === UNREADABLE
          ? 'Enter a valid non-negative cost price'
          : faultOfExpiry(expiryDate)
    }
    send={({ quantity, costPrice, ...texts }) =>
      store.restock(item.id, {
        quantity: wholeOf(quantity),
        ...compact(texts),
        costPrice: valueOf(readNumber(costPrice)),
      })
    }
    ok={`Restocked ${item.name}`}
    fail="Restock failed"
    refresh={refresh}
  />
);

const wholeOf = (typed: string): number => Math.trunc(valueOf(readNumber(typed)) ?? 0);
