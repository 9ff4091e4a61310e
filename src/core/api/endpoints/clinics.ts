import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export const clinicApi = {
  addAppointmentAddendum: (clinicId: Id, appointmentId: Id, body: { content: string }) =>
    apiClient.post(path`/clinics/${clinicId}/appointments/${appointmentId}/addendum`, body),
};
