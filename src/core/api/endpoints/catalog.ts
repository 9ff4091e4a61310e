import { apiClient } from '@/core/api/client';

/** The platform's catalogue of drugs and laboratory tests, searched as one types. */
export const catalogApi = {
  drugs: (q: string) => apiClient.get('/catalog/drugs', { q }),
  labTests: (q: string) => apiClient.get('/catalog/lab-tests', { q }),
};
