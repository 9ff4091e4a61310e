import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

const locations = (query?: Query) => apiClient.get('/procurement/locations', query);
const lots = (query?: Query) => apiClient.get('/procurement/lots', query);
const assets = (query?: Query) => apiClient.get('/procurement/assets', query);
const workOrders = (query?: Query) => apiClient.get('/procurement/work-orders', query);

/** What a facility buys, where its stock lies and in which lots, and its equipment. */
export const procurementApi = {
  listRequisitions: (query?: Query) => apiClient.get('/procurement/requisitions', query),
  createRequisition: (requisition: object) => apiClient.post('/procurement/requisitions', requisition),
  approveRequisition: (id: Id) => apiClient.patch(path`/procurement/requisitions/${id}/approve`, {}),
  listPurchaseOrders: (query?: Query) => apiClient.get('/procurement/purchase-orders', query),
  createPurchaseOrder: (order: object) => apiClient.post('/procurement/purchase-orders', order),
  receivePurchaseOrder: (id: Id, receipt: object) =>
    apiClient.post(path`/procurement/purchase-orders/${id}/receive`, receipt),

  locations,
  listLocations: locations,
  createLocation: (location: object) => apiClient.post('/procurement/locations', location),
  lots,
  listLots: lots,
  lot: (id: Id) => apiClient.get(path`/procurement/lots/${id}`),
  adjustLot: (id: Id, adjustment: { delta: number; reason: string }) =>
    apiClient.post(path`/procurement/lots/${id}/adjust`, adjustment),
  lotLedger: (id: Id) => apiClient.get(path`/procurement/lots/${id}/ledger`),
  reconcileLot: (id: Id) => apiClient.get(path`/procurement/lots/${id}/reconcile`),
  reconciliationReport: () => apiClient.get('/procurement/reconciliation-report'),

  assets,
  listAssets: assets,
  asset: (id: Id) => apiClient.get(path`/procurement/assets/${id}`),
  createAsset: (asset: object) => apiClient.post('/procurement/assets', asset),
  assetDowntime: (id: Id) => apiClient.get(path`/procurement/assets/${id}/downtime`),
  workOrders,
  listWorkOrders: workOrders,
  createWorkOrder: (order: object) => apiClient.post('/procurement/work-orders', order),
  startWorkOrder: (id: Id, body: { trackDowntime?: boolean } = {}) =>
    apiClient.patch(path`/procurement/work-orders/${id}/start`, body),
  completeWorkOrder: (id: Id, body: object = {}) =>
    apiClient.patch(path`/procurement/work-orders/${id}/complete`, body),
};
