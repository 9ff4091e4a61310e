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

/** A patient's own check-ups, vaccinations and reminders. */
export const preventiveApi = {
  wellness: () => apiClient.get('/patients/preventive/wellness'),
  immunizations: () => apiClient.get('/patients/preventive/immunizations'),
  visitSchedule: () => apiClient.get('/patients/preventive/visit-schedule'),
  annualChecklists: () => apiClient.get('/patients/preventive/annual-checklists'),
  logVaccination: (record: object) => apiClient.post('/patients/preventive/vaccinations', record),
  reminders: () => apiClient.get('/patients/preventive/reminders'),
  createReminder: (reminder: object) => apiClient.post('/patients/preventive/reminders', reminder),
  updateReminder: (reminderId: Id, changes: object) =>
    apiClient.patch(path`/patients/preventive/reminders/${reminderId}`, changes),
  bookAnnualVisit: (booking: object) => apiClient.post('/patients/preventive/book-annual-visit', booking),
  bookScreening: (booking: object) => apiClient.post('/patients/preventive/book-screening', booking),
};
