import { apiClient } from '@/core/api/client';
import { newIdempotencyKey } from '@/core/api/idempotency';
import { path, type Id } from '@/core/api/path';

/** An admitted patient's calls for a nurse, and the ward's board of them. */
export const nurseCallApi = {
  createPatient: (admissionId: Id, call: object, idempotencyKey = newIdempotencyKey('nurse-call')) =>
    apiClient.post(path`/patients/admissions/${admissionId}/nurse-calls`, call, { idempotencyKey }),
  patientStatus: (admissionId: Id) => apiClient.get(path`/patients/admissions/${admissionId}/nurse-calls`),
  staffList: (hospitalId: Id) => apiClient.get(path`/nurse-calls/${hospitalId}`),
  staffDetail: (hospitalId: Id, nurseCallId: Id) => apiClient.get(path`/nurse-calls/${hospitalId}/${nurseCallId}`),
  acknowledge: (hospitalId: Id, nurseCallId: Id) =>
    apiClient.post(path`/nurse-calls/${hospitalId}/${nurseCallId}/acknowledge`),
  resolve: (hospitalId: Id, nurseCallId: Id, resolutionCode: string) =>
    apiClient.post(path`/nurse-calls/${hospitalId}/${nurseCallId}/resolve`, { resolutionCode }),
};
