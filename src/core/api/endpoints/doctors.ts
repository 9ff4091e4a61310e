import { apiClient, type Query } from '@/core/api/client';
import { heavy } from '@/core/api/limits';
import { path, type Id } from '@/core/api/path';
import { consultationsApi } from './consultations';
import { intakeApi } from './intake';

/** The periods of each day that is worked, by its name. */
export interface DoctorSchedule {
  weeklySchedule: Record<string, { start: string; end: string }[]>;
  slotDurationMinutes: number;
  maxDailyConsultations: number;
}

interface RefillReauthorization {
  additionalRefills: number;
  refillRequestId?: Id;
  reason?: string;
}

/** A doctor's own work, the clinical documents written for a consultation, and refills. */
export const doctorApi = {
  myConsultations: consultationsApi.doctorQueue,
  myResults: () => apiClient.get('/doctors/me/results'),
  brief: intakeApi.brief,
  analytics: () => apiClient.get('/analytics/doctors/me'),
  earnings: () => apiClient.get('/doctors/me/earnings'),
  schedule: () => apiClient.get('/doctors/me/schedule'),
  availability: () => apiClient.get('/doctors/me/availability'),

  soapNote: (consultationId: Id) =>
    apiClient.post(path`/clinical-docs/consultations/${consultationId}/soap-note`, undefined, heavy),
  dischargeSummary: (consultationId: Id) =>
    apiClient.post(path`/clinical-docs/consultations/${consultationId}/discharge-summary`, undefined, heavy),
  referralLetter: (consultationId: Id, letter: object) =>
    apiClient.post(path`/clinical-docs/consultations/${consultationId}/referral-letter`, letter),
  medicalCertificate: (consultationId: Id, certificate: object) =>
    apiClient.post(path`/clinical-docs/consultations/${consultationId}/medical-certificate`, certificate),
  updateClinicalNote: (consultationId: Id, noteId: Id, change: { content: string; finalized: boolean }) =>
    apiClient.patch(path`/clinical-docs/consultations/${consultationId}/clinical-notes/${noteId}`, change),

  getRefillRequests: (filter?: string | Query) =>
    apiClient.get('/doctors/me/refill-requests', typeof filter === 'string' ? { status: filter } : filter),
  reauthorizeRefill: (prescriptionId: Id, reauthorization: RefillReauthorization) =>
    apiClient.post(path`/prescriptions/${prescriptionId}/reauthorize-refill`, reauthorization),
  declineRefillRequest: (requestId: Id, decline?: { reason?: string }) =>
    apiClient.post(path`/doctors/me/refill-requests/${requestId}/decline`, decline),
};

/** The signed-in doctor's own profile, working week and availability. */
export const doctorSelfApi = {
  profile: () => apiClient.get('/doctors/me/profile'),
  getSchedule: doctorApi.schedule,
  setSchedule: (schedule: DoctorSchedule) => apiClient.put('/doctors/me/schedule', schedule),
  /** The server knows the one switch under two names. */
  setAvailability: (available: boolean) =>
    apiClient.put('/doctors/me/availability', { isAcceptingConsultations: available, isAvailable: available }),
};
