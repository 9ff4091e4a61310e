import { apiClient, type Query } from '@/core/api/client';
import { heavy, helpCall } from '@/core/api/limits';
import { path, type Id } from '@/core/api/path';

/** An empty list wipes what is stored; one that is left out doesn't. */
export interface StructuredHistory {
  allergies?: string[];
  pastMedicalHistory?: string[];
  currentMedications?: string[];
  pastSurgical?: string[];
  familyHistory?: string[];
  socialHistory?: string;
  notes?: string;
}

interface Diagnosis {
  diagnosis: string;
  notes?: string;
  clinicalInference?: unknown;
  radiologyResultIds?: Id[];
}

export interface Refills {
  refillType: 'one_time' | 'fixed' | 'continuous_prn';
  refillsAllowed: number;
  refillsRemaining: number;
}

interface Price {
  unitPrice: number;
  totalPrice: number;
  currency: 'NGN';
}

/** A medicine as every prescription names it. */
export interface MedicationLine {
  name: string;
  form: string;
  medicationType: string;
  dosage?: string;
  frequency?: string;
  duration?: string;
  quantity: number;
  notes?: string;
}

export interface PrescribedMedication extends MedicationLine, Refills {
  dosingType: 'fixed' | 'variable' | 'taper' | 'prn' | 'range';
  isOtc: boolean;
  drugClass: 'otc' | 'pom';
  pricing: Price;
  variableRegimen?: { instructions?: string; maxDailyDose?: string; prnIndication?: string };
}

/** Where a prescription goes without the platform's review. */
interface StraightToPatient {
  directToPatient?: true;
  destinationHasPharmacist?: true;
}

export interface PrescriptionRequest extends Refills, StraightToPatient {
  medications: PrescribedMedication[];
  instructions?: string;
  pharmacyId?: Id;
  routingChannel: string;
  isPRN: boolean;
  continuousRefill: boolean;
  isOtc: boolean;
  pricing: Price;
  platformRevenueShare: {
    percentage: number;
    platformFeeAmount: number;
    netPharmacyAmount: number;
    feeModel: string;
    collectionMode: string;
  };
}

export interface LatePrescriptionRequest extends StraightToPatient {
  medications: MedicationLine[];
  instructions?: string;
  reason: string;
  pharmacyId?: Id;
}

export interface LabOrderRequest {
  tests: { testName: string; name: string }[];
  priority: string;
  notes?: string;
}

export interface AcceptDraftRequest {
  acceptedManagementPlan: {
    investigations?: string[];
    treatment?: string[];
    followUp?: string;
    patientEducation?: string[];
    rawPlan: string;
  };
  selectedMedications: {
    name: string;
    dosage?: string;
    frequency?: string;
    duration?: string;
    instructions?: string;
    isOtc?: boolean;
    refillType: string;
    allowedRefills: number;
  }[];
  notes: string;
}

interface ResultAcknowledgement {
  resultId: Id;
  resultType: 'radiology';
  note?: string;
  /** A prescription follows although the visit is over. */
  latePrescribe?: boolean;
}

/** The AI's differential diagnosis of a consultation, and what it rests on. */
export const ddxApi = {
  get: (consultationId: Id) => apiClient.get(path`/consultations/${consultationId}/ddx`),
  compute: (consultationId: Id, trigger?: string) =>
    apiClient.post(path`/consultations/${consultationId}/ddx/compute`, { trigger }, { ...heavy, isHarmless: true }),
  addFinding: (consultationId: Id, finding: object) =>
    apiClient.post(path`/consultations/${consultationId}/findings`, finding),
  suggestExams: (consultationId: Id) =>
    apiClient.post(path`/consultations/${consultationId}/ddx/pe-suggest`, undefined, heavy),
  getDoctorSummary: (consultationId: Id) => apiClient.get(path`/consultations/${consultationId}/doctor-summary`),
};

export const consultationsApi = {
  create: (consultation: object) => apiClient.post('/consultations', consultation),
  get: (id: Id) => apiClient.get(path`/consultations/${id}`),
  myList: (dependentId?: Id) => apiClient.get('/patients/consultations', { dependentId }),
  doctorQueue: (query?: Query) => apiClient.get('/doctors/me/consultations', query),
  claim: (id: Id) => apiClient.post(path`/consultations/${id}/claim`),
  setStatus: (id: Id, status: string) => apiClient.patch(path`/consultations/${id}/status`, { status }),
  setConsultationType: (id: Id, consultationType: string) =>
    apiClient.patch(path`/consultations/${id}/type`, { consultationType }),
  escalate: (id: Id, reason?: string) => apiClient.post(path`/consultations/${id}/escalate`, { reason }, helpCall),
  rate: (id: Id, rating: object) => apiClient.post(path`/consultations/${id}/rating`, rating),

  patientSummary: (id: Id, query?: Query) => apiClient.get(path`/consultations/${id}/patient-summary`, query),
  getClinicalRecord: (id: Id) => apiClient.get(path`/consultations/${id}/clinical-record`),
  /** Says how the record is to read, whatever a colleague has written since the last try. */
  recordHistory: (id: Id, history: StructuredHistory) =>
    apiClient.post(path`/consultations/${id}/history`, history, { isHarmless: true }),
  setDiagnosis: (id: Id, diagnosis: Diagnosis) => apiClient.patch(path`/consultations/${id}/diagnosis`, diagnosis),
  addNote: (id: Id, note: { content: string; type: string }) => apiClient.post(path`/consultations/${id}/notes`, note),
  addAddendum: (id: Id, addendum: { content: string }) => apiClient.post(path`/consultations/${id}/addendum`, addendum),
  transcribe: (id: Id, audio: object) => apiClient.post(path`/consultations/${id}/transcribe`, audio, heavy),
  extractEntities: (id: Id) =>
    apiClient.post(path`/consultations/${id}/extract-entities`, undefined, { ...heavy, asks: true }),

  prescribe: (id: Id, prescription: PrescriptionRequest) =>
    apiClient.post(path`/consultations/${id}/prescription`, prescription),
  latePrescribe: (id: Id, prescription: LatePrescriptionRequest) =>
    apiClient.post(path`/consultations/${id}/late-prescription`, prescription),
  markPrescriptionFulfilled: (id: Id, prescriptionId: Id, note?: string) =>
    apiClient.post(path`/doctors/consultations/${id}/prescriptions/${prescriptionId}/mark-fulfilled`, { note }),
  labOrder: (id: Id, order: LabOrderRequest) => apiClient.post(path`/consultations/${id}/lab-order`, order),
  labReviewComplete: (id: Id, review: { action: string; clinicalNotes?: string; roomId?: Id }) =>
    apiClient.post(path`/consultations/${id}/lab-review-complete`, review),
  acknowledgeResult: (id: Id, acknowledgement: ResultAcknowledgement) =>
    apiClient.post(path`/consultations/${id}/acknowledge-result`, acknowledgement),

  messages: (id: Id) => apiClient.get(path`/consultations/${id}/messages`),
  sendMessage: (id: Id, message: { message: string }) => apiClient.post(path`/consultations/${id}/messages`, message),
  markRead: (id: Id) => apiClient.patch(path`/consultations/${id}/messages/read`),

  getPacket: (id: Id) => apiClient.get(path`/consultations/${id}/packet`),
  recomputePacket: (id: Id) =>
    apiClient.post(path`/consultations/${id}/packet/recompute`, undefined, { isHarmless: true }),
  getPacketStale: (id: Id) => apiClient.get(path`/consultations/${id}/packet/stale`),
  acceptDraft: (id: Id, draft: AcceptDraftRequest) => apiClient.post(path`/consultations/${id}/accept-draft`, draft),
  getDdx: ddxApi.get,
  computeDdx: ddxApi.compute,
};

/** Files sent in a consultation's chat. */
export const chatUploadApi = {
  uploadToConsultation: (consultationId: Id, form: FormData) =>
    apiClient.request(path`/chat-upload/consultation/${consultationId}/upload`, { method: 'POST', form }),
  attachmentUrl: (consultationId: Id, attachmentId: Id) =>
    apiClient.get(path`/chat-upload/consultation-attachment/${consultationId}/${attachmentId}`),
};

/** The patient's consent to a consultation being written down as it is spoken. */
export const liveScribeApi = {
  status: (consultationId: Id) => apiClient.get(path`/live-scribe/consultations/${consultationId}/status`),
  recordConsent: (consultationId: Id, consentGiven: boolean) =>
    apiClient.post(path`/live-scribe/consultations/${consultationId}/consent`, { consentGiven }),
  optOut: (consultationId: Id) => apiClient.post(path`/live-scribe/consultations/${consultationId}/opt-out`),
};

export const consultationMoneyApi = {
  pay: (consultationId: Id) => apiClient.post(path`/consultations/${consultationId}/pay`),
  waive: (consultationId: Id, reason: string) =>
    apiClient.post(path`/consultations/${consultationId}/waive`, { reason }),
};
