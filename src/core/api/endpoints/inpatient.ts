import { apiClient, type Query } from '@/core/api/client';
import { heavy, helpCall } from '@/core/api/limits';
import { newIdempotencyKey } from '@/core/api/idempotency';
import { path, type Id } from '@/core/api/path';
import type { VitalsPayload } from '@/core/rules/clinical/vitalLevels';
import type { CreditTerms } from './creditTerms';

export interface NewAdmission {
  patientId: Id;
  patientName: string;
  primaryDiagnosis: string;
  admissionType: string;
  wardId?: string;
  bedId?: string;
}

/** What is left unpaid goes to the credit book when `deferBalanceToCredit` is set. */
export interface BalanceDeferral extends CreditTerms {
  deferBalanceToCredit?: true;
  settlementMethod?: string;
}

export interface DischargeBody extends BalanceDeferral {
  summary?: string;
  followUpInstructions?: string;
  dischargeDisposition: string;
  conditionAtDischarge: string;
  followUpAppointment?: { date: string; startTime: string; doctorId?: Id; specialty: string; notes: string };
  specialtyReferrals?: {
    specialty: string;
    clinicName: string;
    clinicDate: string;
    urgency: string;
    referralReason: string;
  }[];
}

export interface CreditDeferral extends CreditTerms {
  paymentMethod: string;
  method: string;
  note?: string;
  notes?: string;
}

export interface NewMedication {
  drugName: string;
  dosage: string;
  route: string;
  frequency: string;
  gtin: string;
  scheduledTimes: string[];
}

/** What the nurse saw and prepared at the bedside, to be matched with patient, order and package. */
export interface BedsideCheck {
  sessionToken: string;
  drugBarcode: string;
  nameConfirmed: boolean;
  dateOfBirthConfirmed: boolean;
  observedDose: string;
  observedRoute: string;
  scheduledFor: string;
}

export type Administration =
  | { status: 'administered'; ppidAuthorization: string; nursePin?: string }
  | { status: 'withheld'; withheldReason: string };

/** In one of its forms: `soap` and `sbar` only where that is the format. */
export interface WardRound {
  noteFormat: 'SOAP' | 'SBAR' | 'free_text';
  soap?: { subjective: string; objective: string; assessment: string; plan: string };
  sbar?: { situation: string; background: string; assessment: string; recommendation: string };
  findings: string;
  plan: string;
  ordersPlaced: string[];
  authorRole: string;
  authorName: string;
  signature: string;
}

export interface CentralAssessment {
  assessment: string;
  recommendations: string;
  ordersSuggested: string[];
  specialty: string;
  signature: string;
}

interface BedTransfer {
  newBedId: string;
  newWardId?: string;
  reason?: string;
}

const transfer = (hospitalId: Id, admissionId: Id, body: BedTransfer) =>
  apiClient.patch(path`/hospitals/${hospitalId}/admissions/${admissionId}/transfer`, body);

export const inpatientApi = {
  myPatients: (filters?: Query) => apiClient.get('/inpatient/my-patients', { status: 'active', limit: 50, ...filters }),
  searchPatients: (hospitalId: Id, q?: string) =>
    apiClient.get(path`/hospitals/${hospitalId}/patient-search`, { q: q || undefined }),
  wards: (hospitalId: Id) => apiClient.get(path`/hospitals/${hospitalId}/wards`),
  beds: (hospitalId: Id, wardId: Id) => apiClient.get(path`/hospitals/${hospitalId}/wards/${wardId}/beds`),

  createAdmission: (hospitalId: Id, admission: NewAdmission) =>
    apiClient.post(path`/hospitals/${hospitalId}/admissions`, admission),
  admission: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}`),
  timeline: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}/timeline`),
  getVitals: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}/vitals`),
  recordVitals: (
    hospitalId: Id,
    admissionId: Id,
    vitals: VitalsPayload,
    idempotencyKey = newIdempotencyKey('vitals'),
  ) =>
    apiClient.post(
      path`/hospitals/${hospitalId}/admissions/${admissionId}/vitals`,
      { ...vitals, idempotencyKey },
      { idempotencyKey },
    ),
  notes: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}/notes`),
  addNote: (hospitalId: Id, admissionId: Id, content: string) =>
    apiClient.post(path`/hospitals/${hospitalId}/admissions/${admissionId}/notes`, { content }),
  addAddendum: (hospitalId: Id, admissionId: Id, body: { content: string; noteType: string }) =>
    apiClient.post(path`/hospitals/${hospitalId}/admissions/${admissionId}/addendum`, body),
  transferBed: transfer,
  transferPatient: transfer,

  discharge: (hospitalId: Id, admissionId: Id, body: DischargeBody) =>
    apiClient.patch(path`/hospitals/${hospitalId}/admissions/${admissionId}/discharge`, body),
  getDischargeSummary: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}/discharge-summary`),
  createDischargeSummary: (hospitalId: Id, admissionId: Id, summary: object) =>
    apiClient.post(path`/hospitals/${hospitalId}/admissions/${admissionId}/discharge-summary`, summary),

  getBill: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}/bill`),
  recordBillPayment: (
    hospitalId: Id,
    admissionId: Id,
    payment: { amount: number; method: string; reference?: string },
  ) => apiClient.post(path`/hospitals/${hospitalId}/admissions/${admissionId}/bill/payment`, payment),
  deposits: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}/deposits`),
  recordDeposit: (
    hospitalId: Id,
    admissionId: Id,
    deposit: { amountNgn: number; paymentMethod: string; reference?: string },
  ) => apiClient.post(path`/hospitals/${hospitalId}/admissions/${admissionId}/deposits`, deposit),
  deferCredit: (hospitalId: Id, admissionId: Id, body?: CreditDeferral) =>
    apiClient.post(path`/hospitals/${hospitalId}/admissions/${admissionId}/bill/defer-credit`, {
      ...body,
      ...(body?.note && { notes: body.notes || body.note }),
    }),
  getClearance: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}/clearance`),
  finalizeClearance: (hospitalId: Id, admissionId: Id, body: BalanceDeferral = {}) =>
    apiClient.post(path`/hospitals/${hospitalId}/admissions/${admissionId}/clearance/finalize`, body),

  medications: (admissionId: Id) => apiClient.get(path`/hospitals/admissions/${admissionId}/medications`),
  prescribeMed: (admissionId: Id, medication: NewMedication) =>
    apiClient.post(path`/hospitals/admissions/${admissionId}/medications`, medication),
  startPpid: (admissionId: Id, administrationId: Id, wristbandToken: string) =>
    apiClient.post(
      path`/hospitals/admissions/${admissionId}/medications/${administrationId}/ppid/start`,
      { wristbandToken },
      { asks: true },
    ),
  verifyPpid: (admissionId: Id, administrationId: Id, check: BedsideCheck) =>
    apiClient.post(path`/hospitals/admissions/${admissionId}/medications/${administrationId}/ppid/verify`, check, {
      asks: true,
    }),
  administerMed: (admissionId: Id, administrationId: Id, outcome: Administration) =>
    apiClient.patch(path`/hospitals/admissions/${admissionId}/medications/${administrationId}`, outcome),

  rounds: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}/rounding`),
  addRounding: (hospitalId: Id, admissionId: Id, round: WardRound) =>
    apiClient.post(path`/hospitals/${hospitalId}/admissions/${admissionId}/rounding`, round),
  aiRoundBrief: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}/ai-round-brief`, undefined, heavy),

  requestCentralReview: (
    hospitalId: Id,
    admissionId: Id,
    body: { reason: string; urgency: string; clinicalSummary?: string },
  ) => apiClient.post(path`/hospitals/${hospitalId}/admissions/${admissionId}/central-review-request`, body, helpCall),
  getCentralReviews: (hospitalId: Id, admissionId: Id) =>
    apiClient.get(path`/hospitals/${hospitalId}/admissions/${admissionId}/central-reviews`),
  submitCentralReview: (hospitalId: Id, admissionId: Id, assessment: CentralAssessment) =>
    apiClient.post(path`/hospitals/${hospitalId}/admissions/${admissionId}/central-review`, assessment),
  centralReviewQueue: (query?: Query) => apiClient.get('/central/inpatient-reviews', query),
  claimCentralReview: (reviewId: Id) => apiClient.post(path`/central/inpatient-reviews/${reviewId}/claim`, {}),
};
