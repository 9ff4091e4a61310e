import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import type { Loose } from '@/core/data/readers';

export const labExtraApi = {
  costing: (orderId: Id, costing: Loose) => apiClient.post(path`/lab/orders/${orderId}/costing`, costing),
  submitResults: (orderId: Id, results: Loose) => apiClient.post(path`/lab/orders/${orderId}/results`, results),
};
