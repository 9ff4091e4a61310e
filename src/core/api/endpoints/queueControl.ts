import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import type { RadiologyClinicalSafety, RadiologyStudyLine } from './radiology';
import type { DeclineOutcome } from '@/core/rules/queue/queueLabels';

/** What staff do with a patient who waits in the telehealth queue. */
export const queueControlApi = {
  assign: (queueId: Id, doctorId: Id) => apiClient.post('/telehealth-queue/assign', { queueId, doctorId }),
  autoAssign: (facilityId?: Id) =>
    apiClient.post('/telehealth-queue/auto-assign', { facilityId: facilityId || undefined }),
  release: (queueId: Id, reason: string) => apiClient.post(path`/telehealth-queue/${queueId}/release`, { reason }),
  noShow: (queueId: Id, reason: string) => apiClient.patch(path`/telehealth-queue/${queueId}/no-show`, { reason }),
  requeue: (queueId: Id, priority: string | null = 'back') =>
    apiClient.post(path`/telehealth-queue/${queueId}/requeue`, { priority }, { isHarmless: true }),
  hold: (queueId: Id, reason: string | null = 'unreached', notes?: string) =>
    apiClient.post(path`/telehealth-queue/${queueId}/hold`, { reason, notes }, { isHarmless: true }),
  reconnect: (queueId: Id) =>
    apiClient.post(path`/telehealth-queue/${queueId}/reconnect`, undefined, { isHarmless: true }),
};

export const consultationDispositionApi = {
  decline: (consultationId: Id, body: { outcome: DeclineOutcome; reason?: string }) =>
    apiClient.post(path`/consultations/${consultationId}/decline`, body),
};

/** Where the patient goes next; with `endOnly` nowhere. */
export interface Handoff {
  endOnly?: true;
  pharmacy?: { routingChannel?: string; pharmacyId?: Id };
  lab?: { tests?: { name: string }[]; priority: string };
  radiology?: {
    radiologyCenterId?: Id;
    studies: RadiologyStudyLine[];
    priority: string;
    contrastRequired: boolean;
    allergies: string[];
    pregnancyStatus: string;
    clinicalSafety: RadiologyClinicalSafety;
    notes?: string;
    clinicalIndication?: string;
  };
  referral?: { specialty?: string; reason?: string; facilityId?: Id; urgency: string };
  followUp?: { timeframe?: string; reason?: string };
}

/** A consultation ends by handing the patient on: to pharmacy, laboratory, a colleague, or home. */
export const consultHandoffApi = {
  complete: (consultationId: Id, body: { handoff?: Handoff; diagnosis?: string; note?: string } = {}) =>
    apiClient.post(path`/consultations/${consultationId}/complete`, body),
};
