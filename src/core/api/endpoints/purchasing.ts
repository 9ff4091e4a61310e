import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Requisitions and purchase orders. The stock and asset screens use the object of this name in `procurement.ts`. */
export const procurementApi = {
  listLocations: (query?: Query) => apiClient.get('/procurement/locations', query),
  listLots: (query?: Query) => apiClient.get('/procurement/lots', query),
  adjustLot: (id: Id, adjustment: object) => apiClient.post(path`/procurement/lots/${id}/adjust`, adjustment),

  listRequisitions: (query?: Query) => apiClient.get('/procurement/requisitions', query),
  createRequisition: (requisition: object) => apiClient.post('/procurement/requisitions', requisition),
  approveRequisition: (id: Id) => apiClient.patch(path`/procurement/requisitions/${id}/approve`, {}),
  listPurchaseOrders: (query?: Query) => apiClient.get('/procurement/purchase-orders', query),
  createPurchaseOrder: (order: object) => apiClient.post('/procurement/purchase-orders', order),
  receivePurchaseOrder: (id: Id, receipt: object) =>
    apiClient.post(path`/procurement/purchase-orders/${id}/receive`, receipt),

  listAssets: (query?: Query) => apiClient.get('/procurement/assets', query),
  createAsset: (asset: object) => apiClient.post('/procurement/assets', asset),
  assetDowntime: (id: Id) => apiClient.get(path`/procurement/assets/${id}/downtime`),
  listWorkOrders: (query?: Query) => apiClient.get('/procurement/work-orders', query),
  createWorkOrder: (order: object) => apiClient.post('/procurement/work-orders', order),
  startWorkOrder: (id: Id) => apiClient.patch(path`/procurement/work-orders/${id}/start`, {}),
  completeWorkOrder: (id: Id, body: object = {}) =>
    apiClient.patch(path`/procurement/work-orders/${id}/complete`, body),
};
