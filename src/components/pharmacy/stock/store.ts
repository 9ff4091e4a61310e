import { facilityInventoryApi, type RestockBody } from '@/core/api/endpoints/facilityInventory';
import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { rowsOf } from '@/core/rules/answers';

import { IN_VIEW, type InventoryItem, readInventoryItem, type StockView } from './item';

export type Store = ReturnType<typeof storeOf>;

export interface Adjustment {
  by: number;
  reason: string;
  batch?: string;
}

/** The stock that a role keeps, and what it may do with it: a pharmacy's has endpoints of its own. */
export function storeOf(role = '', facilityId: string) {
  const isBuyer = role === 'pharmacist' || role === 'pharmacy_admin';
  const isPharmacy = isBuyer || role === 'medicine_store_attendant';
  const reads = isPharmacy
    ? { all: pharmacyApi.inventory, low: pharmacyApi.lowStock, expiring: pharmacyApi.expiring }
    : {
        all: () => facilityInventoryApi.list(),
        low: facilityInventoryApi.lowStock,
        expiring: facilityInventoryApi.expiring,
      };
  return {
    facilityId,
    isLaboratory: role === 'lab_admin' || role === 'lab_technician',
    /** Reorders, and imports the supplier's bill. */
    mayBuy: isBuyer,
    mayRestock: role !== 'medicine_store_attendant',
    mayAdd: !isPharmacy && role !== 'receptionist',

    load: async (view: StockView): Promise<InventoryItem[]> => {
      const answer = facilityId ? await reads[view](facilityId) : [];
      return rowsOf(answer, readInventoryItem).filter(IN_VIEW[view]);
    },
    adjust: (itemId: string, { by, reason, batch }: Adjustment) =>
      isPharmacy
        ? pharmacyApi.adjustInventory(facilityId, itemId, { quantity: by, reason, batchNumber: batch })
        : facilityInventoryApi.adjust(itemId, { delta: by, reason, notes: batch && `Batch ${batch}` }),
    restock: (itemId: string, delivery: RestockBody) =>
      isPharmacy ? pharmacyApi.restock(facilityId, itemId, delivery) : facilityInventoryApi.restock(itemId, delivery),
  };
}
