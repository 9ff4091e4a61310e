import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export const preventiveStaffApi = {
  status: (patientId: Id) => apiClient.get(path`/patients/${patientId}/preventive-status`),
};

/** Patients who are due for a check-up or a vaccination and are called in. */
export const preventiveRecallApi = {
  facilityQueue: (facilityId: Id, query?: Query) =>
    apiClient.get(path`/preventive-care/recalls/facility/${facilityId}`, query),
  centralQueue: (query?: Query) => apiClient.get('/preventive-care/recalls/central', query),
  logOutreach: (recallId: Id, body: object) =>
    apiClient.post(path`/preventive-care/recalls/${recallId}/outreach`, body),
  bookAppointment: (recallId: Id, body: object) =>
    apiClient.post(path`/preventive-care/recalls/${recallId}/book`, body),
};
