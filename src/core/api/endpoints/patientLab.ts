import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** A patient's own laboratory bookings. */
export const patientLabApi = {
  labs: () => apiClient.get('/patient-lab/labs'),
  tests: (query?: Query) => apiClient.get('/patient-lab/tests', query),
  categories: () => apiClient.get('/patient-lab/categories'),
  book: (booking: object) => apiClient.post('/patient-lab/book', booking),
  myOrders: () => apiClient.get('/patient-lab/my-orders'),
  cancelOrder: (orderId: Id) => apiClient.patch(path`/patient-lab/my-orders/${orderId}/cancel`),
  myResults: (dependentId?: Id) => apiClient.get('/patient-lab/my-results', { dependentId }),
  myResult: (resultId: Id) => apiClient.get(path`/patient-lab/my-results/${resultId}`),
};
