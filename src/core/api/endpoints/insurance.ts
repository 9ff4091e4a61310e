import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import type { Loose } from '@/core/data/readers';

/** HMO providers, patients' policies with them, and claims. */
export const insuranceApi = {
  providers: (activeOnly = false) => apiClient.get('/insurance/providers', activeOnly ? { active: true } : undefined),
  createProvider: (provider: Loose) => apiClient.post('/insurance/providers', provider),
  updateProvider: (id: Id, changes: Loose) => apiClient.patch(path`/insurance/providers/${id}`, changes),

  policies: (patientId?: string) => apiClient.get('/insurance/policies', patientId ? { patientId } : undefined),
  policy: (id: Id) => apiClient.get(path`/insurance/policies/${id}`),
  createPolicy: (policy: Loose) => apiClient.post('/insurance/policies', policy),
  updatePolicy: (id: Id, changes: Loose) => apiClient.patch(path`/insurance/policies/${id}`, changes),
  checkEligibility: (request: Loose) => apiClient.post('/insurance/eligibility', request),
  requestPreAuth: (request: Loose) => apiClient.post('/insurance/pre-auth', request),

  claims: (query?: Query) => apiClient.requestFull('/insurance/claims', { query }),
  claim: (id: Id) => apiClient.get(path`/insurance/claims/${id}`),
  createClaim: (claim: Loose) => apiClient.post('/insurance/claims', claim),
  updateClaim: (id: Id, changes: Loose) => apiClient.patch(path`/insurance/claims/${id}`, changes),
  submitClaim: (id: Id) => apiClient.post(path`/insurance/claims/${id}/submit`),
  refreshClaimStatus: (id: Id) => apiClient.post(path`/insurance/claims/${id}/status/refresh`),
  appealClaim: (id: Id, reason: string) => apiClient.post(path`/insurance/claims/${id}/appeal`, { reason }),
};
