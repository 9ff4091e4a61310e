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

/** Where stock lies and in which lots, and the facility's equipment. What is bought in stands in `purchasing.ts`. */
export const procurementApi = {
  locations: () => apiClient.get('/procurement/locations'),
  createLocation: (location: object) => apiClient.post('/procurement/locations', location),
  lots: (query?: Query) => apiClient.get('/procurement/lots', query),
  lot: (lotId: Id) => apiClient.get(path`/procurement/lots/${lotId}`),
  adjustLot: (lotId: Id, adjustment: { delta: number; reason: string }) =>
    apiClient.post(path`/procurement/lots/${lotId}/adjust`, adjustment),
  lotLedger: (lotId: Id) => apiClient.get(path`/procurement/lots/${lotId}/ledger`),
  reconcileLot: (lotId: Id) => apiClient.get(path`/procurement/lots/${lotId}/reconcile`),
  reconciliationReport: () => apiClient.get('/procurement/reconciliation-report'),

  assets: (query?: Query) => apiClient.get('/procurement/assets', query),
  asset: (assetId: Id) => apiClient.get(path`/procurement/assets/${assetId}`),
  assetDowntime: (assetId: Id) => apiClient.get(path`/procurement/assets/${assetId}/downtime`),
  workOrders: (query?: Query) => apiClient.get('/procurement/work-orders', query),
  startWorkOrder: (workOrderId: Id, body: { trackDowntime?: boolean } = {}) =>
    apiClient.patch(path`/procurement/work-orders/${workOrderId}/start`, body),
  completeWorkOrder: (workOrderId: Id, body: object = {}) =>
    apiClient.patch(path`/procurement/work-orders/${workOrderId}/complete`, body),
};
