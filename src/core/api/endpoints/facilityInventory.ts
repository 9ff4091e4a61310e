import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export interface StockItemBody {
  name: string;
  category: string;
  quantity: number;
  reorderLevel: number;
  unit: string;
  costPrice?: number;
  batchNumber?: string;
  expiryDate?: string;
}

export interface RestockBody {
  quantity: number;
  supplier?: string;
  batchNumber?: string;
  expiryDate?: string;
  costPrice?: number;
  invoiceRef?: string;
  notes?: string;
}

/** The stock of a facility that is no pharmacy. */
export const facilityInventoryApi = {
  list: (query?: Query) => apiClient.get('/facility-inventory', query),
  lowStock: () => apiClient.get('/facility-inventory/low-stock'),
  expiring: () => apiClient.get('/facility-inventory/expiring'),
  barcode: (code: string) => apiClient.get(path`/facility-inventory/barcode/${code}`),
  create: (item: StockItemBody) => apiClient.post('/facility-inventory', item),
  adjust: (itemId: Id, adjustment: { delta: number; reason: string; notes?: string }) =>
    apiClient.post(path`/facility-inventory/${itemId}/adjust`, adjustment),
  restock: (itemId: Id, restock: RestockBody) => apiClient.post(path`/facility-inventory/${itemId}/restock`, restock),
};
