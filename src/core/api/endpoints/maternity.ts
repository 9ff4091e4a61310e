import { apiClient, type Query } from '@/core/api/client';
import { helpCall } from '@/core/api/limits';
import { path, type Id } from '@/core/api/path';

export interface NewPregnancy {
  patientId: Id;
  patientName: string;
  gravida: number;
  parity: number;
  riskLevel: string;
  lmpDate?: string;
  eddDate?: string;
  notes?: string;
}

export interface AncContact {
  contactNumber: number;
  gestationalAgeWeeks?: number;
  findings: {
    systolicBP: number | null;
    diastolicBP: number | null;
    weightKg: number | null;
    fetalHeartRate: number | null;
    fundalHeightCm: number | null;
    notes: string | null;
  };
}

export interface LabourReading {
  definitionCode: string;
  value: number;
}

/** Pregnancies from registration through antenatal contacts to labour. */
export const maternityApi = {
  board: (facilityId: Id) => apiClient.get(path`/maternity/${facilityId}/board`),
  pregnancies: (facilityId: Id, query?: Query) => apiClient.get(path`/maternity/${facilityId}/pregnancies`, query),
  registerPregnancy: (facilityId: Id, pregnancy: NewPregnancy) =>
    apiClient.post(path`/maternity/${facilityId}/pregnancies`, pregnancy),
  pregnancy: (facilityId: Id, pregnancyId: Id) =>
    apiClient.get(path`/maternity/${facilityId}/pregnancies/${pregnancyId}`),
  addAddendum: (pregnancyId: Id, body: { content: string }) =>
    apiClient.post(path`/maternity/pregnancies/${pregnancyId}/addendum`, body),

  ancSchedule: (facilityId: Id) => apiClient.get(path`/maternity/${facilityId}/anc-schedule`),
  ancContacts: (facilityId: Id, pregnancyId: Id) =>
    apiClient.get(path`/maternity/${facilityId}/pregnancies/${pregnancyId}/anc-contacts`),
  recordAncContact: (facilityId: Id, pregnancyId: Id, contact: AncContact) =>
    apiClient.post(path`/maternity/${facilityId}/pregnancies/${pregnancyId}/anc-contacts`, contact),

  labour: (facilityId: Id, query?: Query) => apiClient.get(path`/maternity/${facilityId}/labour`, query),
  labourEpisode: (facilityId: Id, episodeId: Id) => apiClient.get(path`/maternity/${facilityId}/labour/${episodeId}`),
  labourPrompts: (facilityId: Id, episodeId: Id) =>
    apiClient.get(path`/maternity/${facilityId}/labour/${episodeId}/prompts`),
  recordObservation: (facilityId: Id, episodeId: Id, entries: LabourReading[]) =>
    apiClient.post(
      path`/maternity/${facilityId}/labour/${episodeId}/observations`,
      { entries },
      { keyInBody: true, keyName: 'labour-obs' },
    ),
  escalateDoctor: (facilityId: Id, episodeId: Id, body: { reason: string; urgency: string }) =>
    apiClient.post(path`/maternity/${facilityId}/labour/${episodeId}/escalate-doctor`, body, helpCall),
};

export const intrapartumApi = {
  deliveries: (facilityId: Id, query?: Query) =>
    apiClient.get(path`/maternity-intrapartum/${facilityId}/deliveries`, query),
  /** Courses of magnesium sulphate against eclampsia. */
  mgso4Courses: (facilityId: Id, query?: Query) =>
    apiClient.get(path`/maternity-intrapartum/${facilityId}/mgso4-courses`, query),
};

export const postnatalApi = {
  board: (facilityId: Id) => apiClient.get(path`/postnatal/${facilityId}/board`),
  overdue: (facilityId: Id) => apiClient.get(path`/postnatal/${facilityId}/overdue`),
  episodes: (facilityId: Id, query?: Query) => apiClient.get(path`/postnatal/${facilityId}/episodes`, query),
};
