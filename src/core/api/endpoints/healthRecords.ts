import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export const ehrApi = {
  getPatientRecords: (patientId: Id) => apiClient.get(path`/ehr/patients/${patientId}/records`),
};
