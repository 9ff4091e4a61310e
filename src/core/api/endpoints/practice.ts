import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { facilityWithdrawalApi } from './facilityWallet';

/** The server's word that independent practice is switched off: a state of the feature, no failure. */
export const PRACTICE_DISABLED_CODE = 'INDEPENDENT_PRACTICE_DISABLED';

export interface PracticeNote {
  subjective: string;
  objective: string;
  assessment: string;
  plan: string;
}

export interface PracticeVitals {
  bloodPressure?: string;
  temperature?: number;
  heartRate?: number;
  respiratoryRate?: number;
  oxygenSaturation?: number;
  weight?: number;
}

export interface PracticePrescription {
  medications: { name: string; dosage: string; frequency: string; duration: string }[];
  instructions?: string;
}

export interface PracticeInvite {
  channelHint?: string;
  label?: string;
  maxUses?: number;
  expiresInDays?: number;
}

const redeemPath = (token: string) => path`/practice-invites/${token}/redeem`;

/** A doctor's own practice, and the patient's side of belonging to one. */
export const practiceApi = {
  me: () => apiClient.get('/practice/me'),
  dashboard: (practiceId: Id) => apiClient.get(path`/practice/${practiceId}/dashboard`),

  panel: (practiceId: Id, query?: Query) => apiClient.requestFull(path`/practice/${practiceId}/panel`, { query }),
  folder: (practiceId: Id, patientId: Id) => apiClient.get(path`/practice/${practiceId}/panel/${patientId}`),
  results: (practiceId: Id, patientId: Id) => apiClient.get(path`/practice/${practiceId}/panel/${patientId}/results`),
  acknowledgeResult: (practiceId: Id, patientId: Id, resultId: Id, note?: string) =>
    apiClient.post(
      path`/practice/${practiceId}/panel/${patientId}/results/${resultId}/acknowledge`,
      note ? { note } : undefined,
    ),
  archivePatient: (practiceId: Id, patientId: Id) =>
    apiClient.requestFull(path`/practice/${practiceId}/panel/${patientId}/archive`, { method: 'POST' }),

  createNote: (practiceId: Id, patientId: Id, note: PracticeNote) =>
    apiClient.post(path`/practice/${practiceId}/patients/${patientId}/notes`, note),
  recordVitals: (practiceId: Id, patientId: Id, vitals: PracticeVitals) =>
    apiClient.post(path`/practice/${practiceId}/patients/${patientId}/vitals`, vitals),
  createPrescription: (practiceId: Id, patientId: Id, prescription: PracticePrescription) =>
    apiClient.post(path`/practice/${practiceId}/patients/${patientId}/prescriptions`, prescription),
  orderLabs: (practiceId: Id, patientId: Id, order: { tests: string[]; clinicalIndication?: string }) =>
    apiClient.post(path`/practice/${practiceId}/patients/${patientId}/labs`, order),
  records: (practiceId: Id, patientId: Id) =>
    apiClient.get(path`/practice/${practiceId}/patients/${patientId}/records`),
  addAddendum: (practiceId: Id, patientId: Id, addendum: { content: string }) =>
    apiClient.post(path`/practice/${practiceId}/patients/${patientId}/addendum`, addendum),

  /** Its address is told once: a link whose answer was lost lets nobody in, and may have been revoked since. */
  createInvite: (practiceId: Id, invite: PracticeInvite = {}) =>
    apiClient.post(path`/practice/${practiceId}/invites`, invite, { isHarmless: true }),
  invites: (practiceId: Id, query?: Query) => apiClient.requestFull(path`/practice/${practiceId}/invites`, { query }),
  revokeInvite: (practiceId: Id, inviteId: Id) =>
    apiClient.post(path`/practice/${practiceId}/invites/${inviteId}/revoke`),
  inviteFunnel: (practiceId: Id) => apiClient.requestFull(path`/practice/${practiceId}/invites/analytics`),

  earnings: (practiceId: Id) => apiClient.get(path`/practice/${practiceId}/earnings`),
  ledger: (practiceId: Id, query?: Query) =>
    apiClient.requestFull(path`/practice/${practiceId}/earnings/ledger`, { query }),
  withdrawals: (practiceId: Id, query?: Query) =>
    apiClient.requestFull(path`/practice/${practiceId}/earnings/withdrawals`, { query }),
  receipt: (practiceId: Id, consultationId: Id) =>
    apiClient.get(path`/practice/${practiceId}/consultations/${consultationId}/receipt`),
  /** A practice is paid out as any facility is; its own id stands in `facilityId`. */
  requestWithdrawal: facilityWithdrawalApi.request,

  myPractices: (query?: Query) => apiClient.requestFull('/my-practices', { query }),
  revokeMembership: (membershipId: Id) =>
    apiClient.requestFull(path`/my-practices/${membershipId}/revoke`, { method: 'POST' }),
  setMembershipScope: (membershipId: Id, recordScope: string) =>
    apiClient.requestFull(path`/my-practices/${membershipId}/scope`, { method: 'PATCH', body: { recordScope } }),
  verifyInvite: (token: string) => apiClient.get(path`/practice-invites/${token}/verify`, undefined, { auth: false }),
  redeemInvite: (token: string, body: object) => apiClient.requestFull(redeemPath(token), { method: 'POST', body }),
  redeemInviteWithNewAccount: (token: string, body: object) =>
    apiClient.requestFull(redeemPath(token), { method: 'POST', body, auth: false }),
  book: (booking: object) => apiClient.post('/practice/book', booking),
  slots: (practiceId: Id, date: string) => apiClient.get(path`/practice/${practiceId}/slots`, { date }),
};
