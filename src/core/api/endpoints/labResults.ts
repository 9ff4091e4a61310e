import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export const labExtraApi = {
  costing: (orderId: Id, costing: object) => apiClient.post(path`/lab/orders/${orderId}/costing`, costing),
  submitResults: (orderId: Id, results: object) => apiClient.post(path`/lab/orders/${orderId}/results`, results),
};
