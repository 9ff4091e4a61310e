import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** A visit that staff book for a patient, with the platform's own doctors if they ask for one. */
export interface StaffBookingRequest {
  patientId: Id;
  facilityId?: Id | null;
  date: string;
  startTime: string;
  type: 'video' | 'chat';
  reason: string;
  notes?: string;
  useCentralDoctor?: boolean;
}

const bookSlot = (booking: object) => apiClient.post('/scheduling/slots/book', booking);

/** Bookable doctors, their slots, and appointments. */
export const schedulingApi = {
  bookableDoctors: (query?: Query) => apiClient.get('/doctors', { limit: 50, ...query }),
  doctorSlots: (doctorId: Id, query?: Query) => apiClient.get(path`/scheduling/doctors/${doctorId}/slots`, query),
  nextAvailable: (query?: Query) => apiClient.get('/scheduling/next-available', query),
  agenda: (query?: Query) => apiClient.get('/scheduling/agenda', query),
  bookSlot,
  book: bookSlot,
  staffBook: (booking: StaffBookingRequest) => apiClient.post('/scheduling/staff-book', booking),

  appointments: (query?: Query) => apiClient.get('/scheduling/appointments', query),
  appointment: (appointmentId: Id) => apiClient.get(path`/scheduling/appointments/${appointmentId}`),
  checkIn: (appointmentId: Id) => apiClient.post(path`/scheduling/appointments/${appointmentId}/check-in`, {}),
  confirm: (appointmentId: Id, confirmation: object = {}) =>
    apiClient.post(path`/scheduling/appointments/${appointmentId}/confirm`, confirmation),
  reschedule: (appointmentId: Id, change: { scheduledAt: string; adminOverride: boolean }) =>
    apiClient.patch(path`/scheduling/appointments/${appointmentId}`, change),
  cancel: (appointmentId: Id) => apiClient.del(path`/scheduling/appointments/${appointmentId}`),
  acceptAdjustment: (appointmentId: Id, acceptance: object) =>
    apiClient.post(path`/scheduling/appointments/${appointmentId}/accept-adjustment`, acceptance),

  specialtyClinics: (hospitalId: Id) => apiClient.get(path`/hospitals/${hospitalId}/specialty-clinics`),
  facilityPatientPool: (facilityId: Id) => apiClient.get(path`/scheduling/facility/${facilityId}/patient-pool`),
  platformPatientPool: () => apiClient.get('/scheduling/platform/patient-pool'),
};

export const appointmentsApi = schedulingApi;

/** A patient's own schedule and reminders. */
export const patientScheduleApi = {
  mySchedule: (query?: Query) => apiClient.get('/patients/me/schedule', query),
  setPrescriptionRemindersMuted: (prescriptionId: Id, muted: boolean) =>
    apiClient.post(path`/patients/reminders/prescription/${prescriptionId}/mute`, { muted }),
  routeLabOrder: (orderId: Id, laboratoryId: Id) =>
    apiClient.post(path`/patients/lab-orders/${orderId}/route`, { laboratoryId }),
};
