import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { pharmacyQueueApi } from './pharmacy';

export interface PrescriptionReview {
  decision: string;
  notes: string;
  clinicalChecks?: Record<string, boolean>;
  localPharmacyId?: string;
  allowOpenNetwork?: boolean;
}

/** Prescriptions on their way to the patient: the platform's review of them, and the desk of the pharmacy they reach. */
export const pharmacyExtraApi = {
  platformQueue: (status = 'all') => apiClient.get('/pharmacies/platform/prescriptions/review', { status }),
  platformPrescription: (id: Id) => apiClient.get(path`/pharmacies/platform/prescriptions/${id}`),
  prescriberPrescription: (id: Id) => apiClient.get(path`/pharmacies/prescriptions/${id}/prescriber`),
  review: (id: Id, review: PrescriptionReview) =>
    apiClient.post(path`/pharmacies/platform/prescriptions/${id}/review`, review),

  pharmacies: () => apiClient.get('/pharmacies'),
  prescriptions: pharmacyQueueApi.incoming,
  prescription: (pharmacyId: Id, id: Id) => apiClient.get(path`/pharmacies/${pharmacyId}/prescriptions/${id}`),
  availability: (pharmacyId: Id, id: Id, body: { available: boolean; fulfillmentMethod: string; notes?: string }) =>
    apiClient.post(path`/pharmacies/${pharmacyId}/prescriptions/${id}/availability`, body, { isHarmless: true }),
  ready: (pharmacyId: Id, id: Id, notes?: string) =>
    apiClient.post(path`/pharmacies/${pharmacyId}/prescriptions/${id}/ready`, { notes }),

  reject: (id: Id, reason: string) => apiClient.post(path`/pharmacies/prescriptions/${id}/reject`, { reason }),
  fastReview: (id: Id, review: object) => apiClient.post(path`/prescriptions/${id}/review`, review),
  substitute: (id: Id, substitution: object) => apiClient.post(path`/prescriptions/${id}/substitute`, substitution),
  claimWalkIn: (claim: object) => apiClient.post('/prescriptions/claim-walk-in', claim),
  lineItemPricing: (id: Id, pricing: object) =>
    apiClient.post(path`/prescriptions/${id}/line-item-pricing`, pricing, { isHarmless: true }),
  dispense: (id: Id, body: object = {}) => apiClient.post(path`/pharmacies/prescriptions/${id}/dispense`, body),
};
