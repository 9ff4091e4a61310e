import { facilityInventoryApi } from '@/core/api/endpoints/facilityInventory';
import { readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';
import { inWords } from '@/core/rules/words';
import type { Values } from '@/ui/sending/form';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { faultOfExpiry } from './item';
import type { ItemSheetProps } from './ItemFacts';

export function AddItemSheet({ store, refresh, onClose }: Omit<ItemSheetProps, 'item'>) {
  const { title, example, categories, unit, submit } = store.isLaboratory ? REAGENT : OTHER;
  return (
    <FormSheet
      visible
      thing="new stock item"
      onClose={onClose}
      title={title}
      fields={[
        { name: 'name', label: 'Item name *', placeholder: example },
        { name: 'category', label: 'Category', options: categories.map((value) => ({ value, label: inWords(value) })) },
        { name: 'quantity', label: 'Initial quantity *', placeholder: '20', keyboardType: 'numeric', half: true },
        { name: 'unit', label: 'Unit', placeholder: 'kits / packs / mL', half: true },
        { name: 'reorderLevel', label: 'Reorder at', placeholder: '10', keyboardType: 'numeric', half: true },
        { name: 'costPrice', label: 'Unit cost (₦)', placeholder: '0', keyboardType: 'numeric', half: true },
        { name: 'batchNumber', label: 'Batch / Lot', placeholder: 'LOT-2026A' },
        { name: 'expiryDate', label: 'Expiry (YYYY-MM-DD)', placeholder: '2027-12-31' },
      ]}
      initial={{ category: categories[0], unit, reorderLevel: '10' }}
      submit={submit}
      check={faultOf}
      send={addItem}
      ok={(name) => `Added ${name}`}
      fail="Could not add stock item"
      refresh={refresh}
    />
  );
}

const REAGENT = {
  title: 'Add Reagent / Stock Item',
  example: 'e.g. Malaria RDT Cassette (25s)',
  categories: ['reagents', 'sample_containers', 'consumables', 'calibrators', 'ppe'],
  unit: 'kits',
  submit: 'Save Reagent',
};

const OTHER = {
  title: 'Add Stock Item',
  example: 'Item name',
  categories: ['consumables', 'medical_supplies', 'ppe', 'other'],
  unit: 'units',
  submit: 'Save Item',
};

type NewItem = Values<
  'name' | 'category' | 'quantity' | 'unit' | 'reorderLevel' | 'costPrice' | 'batchNumber' | 'expiryDate'
>;

function faultOf({ name, quantity, reorderLevel, costPrice, expiryDate }: NewItem): string | false {
  if (!name.trim()) return 'Enter an item or reagent name';
  const numbers = { Quantity: quantity, 'Reorder level': reorderLevel, 'Unit cost': costPrice };
  const [wrong] = Object.entries(numbers).find(([, typed]) => readNumber(typed) === UNREADABLE) ?? [];
  return wrong ? `${wrong} must be a valid non-negative number` : faultOfExpiry(expiryDate);
}

async function addItem(item: NewItem): Promise<string> {
  const name = item.name.trim();
  await facilityInventoryApi.create({
    name,
    category: item.category,
    quantity: Math.trunc(valueOf(readNumber(item.quantity)) ?? 0),
    reorderLevel: Math.trunc(valueOf(readNumber(item.reorderLevel)) ?? 10),
    unit: item.unit.trim() || 'units',
    costPrice: valueOf(readNumber(item.costPrice)) ?? 0,
    batchNumber: item.batchNumber.trim() || undefined,
    expiryDate: item.expiryDate.trim() || undefined,
  });
  return name;
}
