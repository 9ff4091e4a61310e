import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { fieldsOf, given, listOf } from '@/core/base/readers';
import { round2, sumOf } from '@/core/rules/numbers';
import { nurseCallApi } from './nurseCalls';
import { isReleased, normalizePatientRadiologySummary } from './patientRadiology';

export interface PatientCreditBalances {
  data: unknown[];
  /** In naira. */
  totalOutstanding: number;
}

interface RefillWish {
  note?: string;
  notes?: string;
  pharmacyId?: Id;
  deliveryType?: string;
}

const getAdmissionStatus = () => apiClient.get('/patients/admission-status');

/** A patient's own records. */
export const patientsApi = {
  profile: () => apiClient.get('/patients/profile'),
  updateProfile: (profile: object) => apiClient.put('/patients/profile', profile),
  identifiers: () => apiClient.get('/patients/identifiers/me'),
  completeOnboarding: (onboarding: object) => apiClient.post('/patients/onboarding', onboarding),
  careTeam: () => apiClient.get('/patients/care-team'),

  linkedFacilities: () => apiClient.get('/patients/linked-facilities'),
  linkFacility: (link: object) => apiClient.post('/patients/linked-facilities', link),
  unlinkFacility: (facilityId: Id) => apiClient.del(path`/patients/linked-facilities/${facilityId}`),
  setFacilityAffiliation: (affiliation: object) => apiClient.put('/patients/facility-affiliations', affiliation),
  guardianInvite: (guardianEmail: string, relationship: string) =>
    apiClient.post('/patients/guardian', { guardianEmail, relationship }),
  guardianAccept: (inviteId: Id) => apiClient.post('/patients/guardian/accept', { inviteId }),

  verifyNin: (nin: string) => apiClient.post('/identity/verify-nin', { nin }),
  verifyBvn: (bvn: string) => apiClient.post('/identity/verify-bvn', { bvn }),
  verifyIdDocument: (idType: string, idNumber: string) =>
    apiClient.post('/identity/verify-id-document', { idType, idNumber }),
  identityStatus: () => apiClient.get('/identity/status'),
  verificationStatus: () => apiClient.get('/patients/verification-status'),

  medicalRecords: (dependentId?: Id) => apiClient.get('/patients/medical-records', { dependentId }),
  getFixedHistory: (patientId?: Id) => apiClient.get(path`/patients/${patientId || 'me'}/fixed-history`),
  updateFixedHistory: (patientId: Id, history: object) =>
    apiClient.patch(path`/patients/${patientId}/fixed-history`, history),
  vitals: (dependentId?: Id) => apiClient.get('/patients/vitals', { dependentId }),
  selfVitals: (vitals: object) => apiClient.post('/patients/vitals/self', vitals),
  recordVitals: (vitals: object) => apiClient.post('/patients/vitals', vitals),

  referrals: async (facilityId?: Id) =>
    listOf(await apiClient.get('/patients/referrals', { facilityId: facilityId || undefined }), 'referrals'),
  selfRefer: (referral: object) => apiClient.post('/patients/self-referrals', referral),
  consultationReceipt: (consultationId: Id) => apiClient.get(path`/patients/consultations/${consultationId}/receipt`),

  prescriptions: (dependentId?: Id) => apiClient.get('/patients/prescriptions', { dependentId }),
  prescription: (prescriptionId: Id) => apiClient.get(path`/patients/prescriptions/${prescriptionId}`),
  routePrescription: (prescriptionId: Id, pharmacyId: Id) =>
    apiClient.post(path`/patients/prescriptions/${prescriptionId}/route`, { pharmacyId }),
  verifyToken: (prescriptionId: Id) =>
    apiClient.post(path`/barcodes/prescriptions/${prescriptionId}/verification-token`),
  requestRefill(prescriptionId: Id, wish: string | RefillWish = {}) {
    const { note, notes, pharmacyId, deliveryType } = typeof wish === 'string' ? { note: wish } : wish;
    const words = given(notes, note) ?? '';
    return apiClient.post(path`/patients/prescriptions/${prescriptionId}/refill-request`, {
      note: words,
      notes: words,
      pharmacyId,
      deliveryType,
    });
  },
  refillRequests: () => apiClient.get('/patients/refill-requests'),
  /** The same list as a clinician sees it: of one patient. */
  patientRefillRequests: (patientId: Id) => apiClient.get('/patients/refill-requests', { patientId }),
  cancelRefillRequest: (requestId: Id) => apiClient.post(path`/patients/refill-requests/${requestId}/cancel`),

  labResults: (dependentId?: Id) => apiClient.get('/patients/lab-results', { dependentId }),
  labOrders: (query?: Query) => apiClient.get('/patient-lab/my-orders', query),
  /** An order that the patient didn't book is the laboratory's, and answers there. */
  requestLabCollectionSchedule: (orderId: Id, schedule: object) =>
    apiClient
      .post(path`/patient-lab/my-orders/${orderId}/collection-schedule`, schedule)
      .catch(() => apiClient.post(path`/lab/orders/${orderId}/collection-schedule`, schedule)),
  async radiologyResults(dependentId?: Id) {
    const answer = dependentId
      ? await apiClient.get('/patients/radiology-results', { dependentId })
      : await apiClient.get('/radiology/patient/my-results');
    return listOf(answer)
      .map(normalizePatientRadiologySummary)
      .filter((summary) => summary !== null)
      .filter(isReleased);
  },
  radiologyResult: (resultId: Id) => apiClient.get(path`/radiology/patient/my-results/${resultId}`),

  getAdmissionStatus,
  admissionDetails: (admissionId: Id) => apiClient.get('/patients/admission-details', { admissionId }),
  admissions: (dependentId?: Id): Promise<unknown[]> =>
    apiClient
      .get('/patients/admissions', { dependentId })
      .then((answer) => listOf(answer))
      .catch(currentAdmission)
      .catch(() => []),
  sendNurseCall: (admissionId: Id, call: object) => nurseCallApi.createPatient(admissionId, call),

  async creditBalances(includeSettled = true): Promise<PatientCreditBalances> {
    const envelope = await apiClient.requestFull('/patient/credit-balances', {
      query: includeSettled ? undefined : { includeSettled },
    });
    const data = listOf(envelope.data);
    const { totalOutstanding } = envelope;
    if (typeof totalOutstanding === 'number') return { data, totalOutstanding };
    return { data, totalOutstanding: sumOf(data.map((account) => round2(fieldsOf(account).outstandingBalance))) };
  },
};

/** Where the list of admissions can't be had, the present one still can. */
async function currentAdmission(): Promise<unknown[]> {
  const status = fieldsOf(await getAdmissionStatus());
  if (!status.admitted || !status.admissionId) return [];
  const { admissionId, facilityId, facilityName, ward, bed, admittedAt, admissionDate } = status;
  return [
    {
      admissionId,
      facilityId,
      facilityName,
      ward,
      bed,
      status: 'active',
      admissionDate: given(admittedAt, admissionDate) ?? new Date().toISOString(),
    },
  ];
}
