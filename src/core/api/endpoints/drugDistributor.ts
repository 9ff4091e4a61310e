import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** A drug distributor's catalogue, open to all, and orders from it. */
export const drugstocApi = {
  search: (q: string) => apiClient.get('/drugstoc/search', { q }, { auth: false }),
  getPrice: (productId: Id) => apiClient.get(path`/drugstoc/price/${productId}`, undefined, { auth: false }),
  placeOrder: (order: object) => apiClient.post('/drugstoc/order', order),
};
