/** The shelf's items and their batches. Nothing here takes a turn: its caller has one. */
import { fieldsOf, type Loose } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { readDay, valueOf } from '@/core/rules/typed';

import type { CounterPackaging } from '../PackagingUnitConverter';
import type { CounterDatabase } from './database';
import { insert, put, type Row } from './schema';
import { base36, now, utcDay, withoutAbsent } from './values';

export interface LocalInventoryItem {
  itemId: string;
  facilityId: string;
  sku: string;
  name: string;
  genericCode: string;
  strength: string;
  /** In base units. */
  quantity: number;
  packaging: Partial<CounterPackaging>;
  expiryDate: string | null;
  status: 'active' | 'archived';
  barcode?: string;
  gtin?: string;
  price?: number;
  costPrice?: number;
  reorderLevel?: number;
  availableBaseUnits?: number;
  daysUntilExpiry?: number | null;
  vatExempt?: boolean;
}

export interface InventoryBatch {
  batchId: string;
  batchNumber: string;
  expiryDate: string;
  receivedDate?: string;
  quantity: number;
  costPrice?: number;
}

type Optional = 'packaging' | 'expiryDate' | 'status';

/** An item as the client hands it in. */
export type ShelfItem = Omit<LocalInventoryItem, Optional> &
  Partial<Pick<LocalInventoryItem, Optional>> & { batches?: InventoryBatch[] };

export type ListedItem = Omit<ShelfItem, 'facilityId'> & { facilityId?: string };

export interface RestockRequest {
  itemId: string;
  facilityId: string;
  addBaseUnits: number | string;
  batchNumber?: string;
  expiryDate?: string;
  costPrice?: number;
}

export async function seedShelf(db: CounterDatabase, items: ShelfItem[]): Promise<void> {
  for (const item of items) {
    const { itemId, facilityId, batches } = item;
    await put(db, 'local_inventory', { ...item, packagingJson: packInventoryJson(item), updatedAt: now() });
    for (const batch of Array.isArray(batches) ? batches : []) {
      const receivedDate = batch.receivedDate || now();
      const costPrice = batch.costPrice || null;
      await put(db, 'local_inventory_batches', { ...batch, itemId, facilityId, receivedDate, costPrice });
    }
  }
}

/** Makes a facility's shelf equal to the list, less what the server has yet to hear of. Batches are never deleted. */
export async function replaceShelf(db: CounterDatabase, facilityId: string, items: ListedItem[]): Promise<void> {
  const listed = new Set(items.map(({ itemId }) => itemId));
  const held = await db.getAllAsync<{ itemId: string }>('SELECT itemId FROM local_inventory WHERE facilityId = ?', [
    facilityId,
  ]);
  for (const { itemId } of held) {
    if (!listed.has(itemId)) await db.runAsync('DELETE FROM local_inventory WHERE itemId = ?', [itemId]);
  }
  const sold = await unsentUnits(db);
  await seedShelf(
    db,
    items.map((item) => ({ ...without(item, sold.get(item.itemId)), facilityId: item.facilityId || facilityId })),
  );
}

/** What the sales that wait for the server took, by item. */
async function unsentUnits(db: CounterDatabase): Promise<Map<string, number>> {
  const sales = await db.getAllAsync<{ itemsJson: string }>(
    "SELECT itemsJson FROM transactions WHERE syncStatus IN ('pending', 'syncing')",
    [],
  );
  const units = new Map<string, number>();
  for (const { itemId, totalBaseUnits } of sales.flatMap(({ itemsJson }) => recordsOf(JSON.parse(itemsJson)))) {
    const id = String(itemId);
    units.set(id, (units.get(id) ?? 0) + (finiteNumber(totalBaseUnits) ?? 0));
  }
  return units;
}

/** The same item without the units that were sold of it, which came from the batches that expire first. */
function without(item: ListedItem, units = 0): ListedItem {
  if (!units) return item;
  const left = (quantity: number) => Math.max(0, quantity - units);
  let needed = units;
  const batches = [...(item.batches ?? [])]
    .sort((one, other) => (one.expiryDate < other.expiryDate ? -1 : 1))
    .map((batch) => {
      const taken = dayOf(batch.expiryDate) < utcDay() ? 0 : Math.min(batch.quantity, needed);
      needed -= taken;
      return { ...batch, quantity: batch.quantity - taken };
    });
  const { quantity, availableBaseUnits: available } = item;
  return {
    ...item,
    quantity: left(quantity),
    availableBaseUnits: available == null ? undefined : left(available),
    batches,
  };
}

export async function readShelf(db: CounterDatabase, facilityId?: string): Promise<LocalInventoryItem[]> {
  const rows = await db.getAllAsync<Row<'local_inventory'>>(
    `SELECT * FROM local_inventory ${facilityId ? 'WHERE facilityId = ?' : ''} ORDER BY name`,
    facilityId ? [facilityId] : [],
  );
  return rows.map(unpackInventoryRow);
}

export async function readShelfItem(db: CounterDatabase, itemId: string): Promise<LocalInventoryItem | null> {
  const row = await db.getFirstAsync<Row<'local_inventory'>>('SELECT * FROM local_inventory WHERE itemId = ?', [
    itemId,
  ]);
  return row ? unpackInventoryRow(row) : null;
}

export async function restock(db: CounterDatabase, request: RestockRequest): Promise<void> {
  const { itemId, batchNumber, expiryDate } = request;
  const quantity = Math.trunc(finiteNumber(request.addBaseUnits) ?? 0);
  if (quantity <= 0) throw new Error('Restock addBaseUnits must be a positive integer');
  if (expiryDate && !dayOf(expiryDate)) throw new Error('Restock expiryDate must be a date, YYYY-MM-DD');
  await db.runAsync('UPDATE local_inventory SET quantity = quantity + ?, updatedAt = ? WHERE itemId = ?', [
    quantity,
    now(),
    itemId,
  ]);
  if (!batchNumber && !expiryDate) return;
  await insert(db, 'local_inventory_batches', {
    ...request,
    batchId: `bat_${Date.now()}_${base36(6)}`,
    batchNumber: batchNumber || `BAT-${utcDay().replaceAll('-', '')}`,
    expiryDate: dayOf(expiryDate) || utcDay(365),
    receivedDate: now(),
    quantity,
  });
}

/** Takes units off the shelf, from the unexpired batches that expire first. It may fail halfway: for a transaction. */
export async function takeStock(db: CounterDatabase, itemId: string, name: string, units: number): Promise<void> {
  if (!Number.isFinite(units) || units < 0) throw new Error(`Invalid quantity for ${name}`);
  const item = await db.getFirstAsync<{ quantity: number }>('SELECT quantity FROM local_inventory WHERE itemId = ?', [
    itemId,
  ]);
  if (!item) throw new Error(`Inventory item not found: ${itemId}`);
  if (item.quantity < units) {
    throw new Error(`Insufficient shelf stock for ${name}: available ${item.quantity}, requested ${units}`);
  }

  const batches = await db.getAllAsync<Row<'local_inventory_batches'>>(
    'SELECT * FROM local_inventory_batches WHERE itemId = ? ORDER BY expiryDate, receivedDate',
    [itemId],
  );
  const today = utcDay();
  let needed = units;
  for (const { batchId, quantity, expiryDate } of batches) {
    // Without a date that can be read, nobody knows that it may still be sold.
    const taken = dayOf(expiryDate) < today ? 0 : Math.min(quantity, needed);
    if (!taken) continue;
    await db.runAsync('UPDATE local_inventory_batches SET quantity = quantity - ? WHERE batchId = ?', [taken, batchId]);
    needed -= taken;
  }
  if (batches.length && needed > 0) {
    throw new Error(`409 EXPIRED_STOCK_BLOCKED: Earliest batch for ${name} has expired and cannot be dispensed.`);
  }

  const { changes } = await db.runAsync(
    'UPDATE local_inventory SET quantity = quantity - ? WHERE itemId = ? AND quantity >= ?',
    [units, itemId, units],
  );
  if (!changes) throw new Error(`Insufficient shelf stock for ${name}: concurrent sale depleted available stock`);
}

/** The day of a date or a time, "YYYY-MM-DD"; an empty text when it is neither. */
const dayOf = (expiryDate = ''): string => valueOf(readDay(expiryDate.slice(0, 10))) ?? '';

/** What has no column of its own travels inside the packaging text. */
function packInventoryJson(item: ShelfItem): string {
  const { __meta: _former, ...packaging }: Loose = { ...item.packaging };
  const meta = {
    barcode: item.barcode || undefined,
    gtin: item.gtin || undefined,
    price: item.price,
    costPrice: item.costPrice,
    reorderLevel: item.reorderLevel,
    availableBaseUnits: item.availableBaseUnits,
    daysUntilExpiry: item.daysUntilExpiry,
    expiryDate: item.expiryDate,
    vatExempt: booleanOf(item.vatExempt),
    status: item.status || undefined,
  };
  return JSON.stringify({ ...packaging, __meta: meta });
}

function unpackInventoryRow({ packagingJson, updatedAt: _, ...columns }: Row<'local_inventory'>): LocalInventoryItem {
  const { __meta, ...packaging } = fieldsOf(
    typeof packagingJson === 'string' ? JSON.parse(packagingJson || '{}') : packagingJson,
  );
  const meta = fieldsOf(__meta);
  return withoutAbsent({
    ...columns,
    packaging,
    expiryDate: meta.expiryDate == null ? null : String(meta.expiryDate),
    status: meta.status === 'archived' ? 'archived' : 'active',
    barcode: meta.barcode ? String(meta.barcode) : undefined,
    gtin: meta.gtin ? String(meta.gtin) : undefined,
    price: finiteNumber(meta.price) ?? undefined,
    costPrice: finiteNumber(meta.costPrice) ?? undefined,
    reorderLevel: finiteNumber(meta.reorderLevel) ?? undefined,
    availableBaseUnits: finiteNumber(meta.availableBaseUnits) ?? undefined,
    daysUntilExpiry: meta.daysUntilExpiry === undefined ? undefined : finiteNumber(meta.daysUntilExpiry),
    vatExempt: booleanOf(meta.vatExempt),
  });
}

const booleanOf = (value: unknown) => (value === undefined ? undefined : Boolean(value));
