import { apiClient, type Query } from '@/core/api/client';
import { forHelp, heavy } from '@/core/api/limits';
import { path, type Id } from '@/core/api/path';
import type { CreditTerms } from './creditTerms';

export interface RadiologyStudyBody {
  name: string;
  modality: string;
  bodyPart?: string;
  price?: number;
  /** In minutes. */
  duration?: number;
  prepInstructions?: string;
  contrastCapable?: boolean;
}

export interface RadiologyStudyLine {
  studyId?: string;
  name: string;
  studyName?: string;
  modality?: string;
  bodyPart?: string;
  price?: number;
}

export interface RadiologyClinicalSafety {
  pregnancyChecked: boolean;
  lmpDate?: string;
  contrastAllergyChecked: boolean;
  contrastAllergyDetails?: string;
  egfr?: number;
  serumCreatinineMgDl?: number;
  consentObtained: boolean;
  pregnancyPossible?: boolean;
  renalImpairment?: boolean;
  contrastAllergy?: boolean;
  metallicImplants?: boolean;
}

export interface RadiologyOrderRequest {
  patientId?: string;
  patientName?: string;
  patientPhone?: string;
  consultationId?: string;
  studies: RadiologyStudyLine[];
  priority: string;
  clinicalIndication?: string;
  contrastRequired: boolean;
  clinicalSafety: RadiologyClinicalSafety;
  referringDoctor?: { doctorId?: string; name?: string; clinic?: string; phone?: string; commissionRatePct?: number };
}

export interface RadiologyPayment extends CreditTerms {
  amountPaid: number;
  paymentMethod: string;
}

interface ReportTexts {
  technique?: string;
  findings?: string;
  impression?: string;
  recommendation?: string;
  criticality?: string;
}

export interface RadiologyReport extends ReportTexts {
  reportStatus: 'preliminary';
  radiationDose?: number;
  radiationDoseUnit?: string;
}

/** Staff's work at a radiology centre: an order from its creation to the signed report, and the centre's catalogue. */
export const radiologyStaffApi = {
  centers: () => apiClient.get('/radiology'),
  center: (centerId: Id) => apiClient.get(path`/radiology/${centerId}`),
  getStudies: (centerId: Id) => apiClient.get(path`/radiology/${centerId}/studies`),
  addStudy: (centerId: Id, study: RadiologyStudyBody) => apiClient.post(path`/radiology/${centerId}/studies`, study),
  updateStudy: (centerId: Id, studyId: Id, study: RadiologyStudyBody) =>
    apiClient.put(path`/radiology/${centerId}/studies/${studyId}`, study),
  deleteStudy: (centerId: Id, studyId: Id) => apiClient.del(path`/radiology/${centerId}/studies/${studyId}`),

  createOrder: (centerId: Id, order: RadiologyOrderRequest) =>
    apiClient.post(path`/radiology/${centerId}/orders`, order),
  claimWalkIn: (claim: { transferPin: string; orderCode?: string }) =>
    apiClient.post('/radiology/orders/claim-walk-in', claim),
  orders: (centerId: Id) => apiClient.get(path`/radiology/${centerId}/orders`),
  order: (orderId: Id) => apiClient.get(path`/radiology/orders/${orderId}`),
  updateStatus: (orderId: Id, status: string) => apiClient.patch(path`/radiology/orders/${orderId}/status`, { status }),
  schedule: (orderId: Id, scheduledAt: string, notes?: string) =>
    apiClient.patch(path`/radiology/orders/${orderId}/schedule`, { scheduledAt, notes }),
  updatePrepChecklist: (orderId: Id, prepChecklist: unknown) =>
    apiClient.patch(path`/radiology/orders/${orderId}/prep-checklist`, { prepChecklist }),
  /** Puts the order on the worklist of the imaging machine. */
  mwlPush: (orderId: Id, body: { modality?: string; scheduledStation?: string } = {}) =>
    apiClient.post(path`/radiology/orders/${orderId}/mwl-push`, body),
  checkIn: (orderId: Id, body: object = {}) => apiClient.post(path`/radiology/orders/${orderId}/check-in`, body),
  procedureComplete: (orderId: Id, body: { imageCount?: number } = {}) =>
    apiClient.post(path`/radiology/orders/${orderId}/procedure-complete`, body),
  reportComplete: (orderId: Id, body: { reportFindings?: string; impression?: string } = {}) =>
    apiClient.post(path`/radiology/orders/${orderId}/report-complete`, body),
  forwardResults: (orderId: Id, body: object = {}) =>
    apiClient.post(path`/radiology/orders/${orderId}/forward-results`, body),
  recordPayment: (orderId: Id, payment: RadiologyPayment) =>
    apiClient.patch(path`/radiology/orders/${orderId}/pay`, payment, { isHarmless: false }),

  submitResults: (orderId: Id, report: RadiologyReport) =>
    apiClient.post(path`/radiology/orders/${orderId}/results`, report),
  result: (resultId: Id) => apiClient.get(path`/radiology/results/${resultId}`),
  pendingSignoff: () => apiClient.get('/radiology/reporting/pending-signoff'),
  /** The same list with what the server says beside it, such as whether this doctor may release reports. */
  pendingSignoffEnvelope: () => apiClient.requestFull('/radiology/reporting/pending-signoff'),
  finalize: (resultId: Id, report: ReportTexts & { signoffNote?: string } = {}) =>
    apiClient.post(path`/radiology/results/${resultId}/finalize`, report),
  criticalNotify: (resultId: Id, body: { recipientUserId: string; communicationMethod: string }) =>
    apiClient.post(path`/radiology/results/${resultId}/critical-notify`, body, forHelp),
  scoreResult: (resultId: Id, body: { scoreSystem: string; score: string }) =>
    apiClient.patch(path`/radiology/results/${resultId}/score`, body),
  amendResult: (
    resultId: Id,
    body: { addendumNote?: string; findings?: string; impression?: string; recommendation?: string },
  ) => apiClient.post(path`/radiology/results/${resultId}/amend`, body),
  getResultPdf: (resultId: Id, query?: Query) =>
    apiClient.get(path`/radiology/results/${resultId}/pdf`, { format: 'json', ...query }, heavy),
  verifyQr: (qrToken: string) => apiClient.get(path`/radiology/verify/${qrToken}`, undefined, { auth: false }),

  /** The server takes the facility from the session. */
  getReferralCommissions: (_facilityId?: Id) => apiClient.get('/radiology/referrals/commissions'),
  doseHistory: (patientId: Id) => apiClient.get(path`/radiology/patients/${patientId}/dose-history`),
  signoffReadiness: (centerId: Id) => apiClient.get(path`/radiology/${centerId}/signoff-readiness`),
  teleradiologyCandidates: (centerId: Id) => apiClient.get(path`/radiology/${centerId}/teleradiology/radiologists`),
  assignTeleradiology: (centerId: Id, body: { orderId: string; assignedTo: string; urgency: string; notes?: string }) =>
    apiClient.post(path`/radiology/${centerId}/teleradiology/assign`, body, { isHarmless: true }),
  teleradiologyQueue: (centerId: Id) => apiClient.get(path`/radiology/${centerId}/teleradiology/queue`),
  updateStaffRadiologyPermissions: (facilityId: Id, userId: Id, change: { grant?: string[]; revoke?: string[] }) =>
    apiClient.put(path`/radiology/${facilityId}/staff/${userId}/permissions`, change),
};
