import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** A patient's reminders to take medicines, and how well they are kept to. */
export const medicationReminderApi = {
  create: (reminder: object) => apiClient.post('/patients/reminders', reminder),
  list: (status?: string) => apiClient.get('/patients/reminders', status ? { status } : undefined),
  update: (id: Id, changes: object) => apiClient.patch(path`/patients/reminders/${id}`, changes),
  remove: (id: Id) => apiClient.del(path`/patients/reminders/${id}`),
  snooze: (id: Id, minutes: number) => apiClient.post(path`/patients/reminders/${id}/snooze`, { minutes }),
  markTaken: (id: Id, time?: string) => apiClient.post(path`/patients/reminders/${id}/taken`, { time }),
  markSkipped: (id: Id, reason?: string) => apiClient.post(path`/patients/reminders/${id}/skip`, { reason }),
  /** The signed-in patient's own, unless one is named. */
  adherence: (patientId?: string) =>
    apiClient.get('/patients/reminders/adherence', patientId ? { patientId } : undefined),
  patientAdherence: (patientId: string) => apiClient.get('/patients/reminders/adherence', { patientId }),
};
