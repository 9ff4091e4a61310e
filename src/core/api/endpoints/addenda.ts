import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

// A signed record is never rewritten: what was forgotten is added below it.

/** For clients without the maternity unit's own screens, which use the object of this name in `maternity.ts`. */
export const maternityApi = {
  addAddendum: (pregnancyId: Id, body: object) =>
    apiClient.post(path`/maternity/pregnancies/${pregnancyId}/addendum`, body),
};

export const clinicApi = {
  addAppointmentAddendum: (clinicId: Id, appointmentId: Id, body: { content: string }) =>
    apiClient.post(path`/clinics/${clinicId}/appointments/${appointmentId}/addendum`, body),
};
