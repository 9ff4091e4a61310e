import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** HMO providers, patients' policies with them, and claims. */
export const insuranceApi = {
  providers: (activeOnly = false) => apiClient.get('/insurance/providers', activeOnly ? { active: true } : undefined),
  createProvider: (provider: object) => apiClient.post('/insurance/providers', provider),
  updateProvider: (id: Id, changes: object) => apiClient.patch(path`/insurance/providers/${id}`, changes),

  policies: (patientId?: string) => apiClient.get('/insurance/policies', patientId ? { patientId } : undefined),
  policy: (id: Id) => apiClient.get(path`/insurance/policies/${id}`),
  createPolicy: (policy: object) => apiClient.post('/insurance/policies', policy),
  updatePolicy: (id: Id, changes: object) => apiClient.patch(path`/insurance/policies/${id}`, changes),
  checkEligibility: (request: object) => apiClient.post('/insurance/eligibility', request),
  requestPreAuth: (request: object) => apiClient.post('/insurance/pre-auth', request),

  claims: (query?: Query) => apiClient.requestFull('/insurance/claims', { query }),
  claim: (id: Id) => apiClient.get(path`/insurance/claims/${id}`),
  createClaim: (claim: object) => apiClient.post('/insurance/claims', claim),
  updateClaim: (id: Id, changes: object) => apiClient.patch(path`/insurance/claims/${id}`, changes),
  submitClaim: (id: Id) => apiClient.post(path`/insurance/claims/${id}/submit`),
  refreshClaimStatus: (id: Id) =>
    apiClient.post(path`/insurance/claims/${id}/status/refresh`, undefined, { isHarmless: true }),
  appealClaim: (id: Id, reason: string) => apiClient.post(path`/insurance/claims/${id}/appeal`, { reason }),
};
