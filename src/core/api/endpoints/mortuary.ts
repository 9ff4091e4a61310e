import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export const mortuaryApi = {
  worklists: (facilityId: Id) => apiClient.get(path`/deaths/${facilityId}/worklists`),
  verifications: (facilityId: Id, query?: Query) => apiClient.get(path`/deaths/${facilityId}/verifications`, query),
  admissions: (facilityId: Id, query?: Query) => apiClient.get(path`/deaths/${facilityId}/mortuary/admissions`, query),
  admission: (facilityId: Id, admissionId: Id) =>
    apiClient.get(path`/deaths/${facilityId}/mortuary/admissions/${admissionId}`),
  /** What must be settled before a body may be released. */
  releaseGate: (facilityId: Id, admissionId: Id) =>
    apiClient.get(path`/deaths/${facilityId}/mortuary/admissions/${admissionId}/release-gate`),
};
