import { apiClient, type ApiRequestOptions } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import type { CreditTerms } from './creditTerms';
import { referralMarketplaceApi } from './referrals';

export interface SpecimenCollection {
  specimenKey: string;
  collectionType: string;
  containerSuffix: string;
  deviceId?: string;
  externalStickerCode?: string;
  tubePhotoUrl?: string;
  tubePhotoDataUrl?: string;
  statOverridePin?: string;
  statOverrideReason?: string;
  expectedVersion?: number;
}

export interface LabResultSubmission {
  tests: {
    testName: string;
    value: string;
    unit: string;
    referenceRange: string;
    /** Absent where nothing was found out: a blank is not "normal". */
    status?: string;
    notes: string;
  }[];
  status: string;
  attachedFiles?: { name: string; mimeType: string }[];
}

export interface ResultRelease {
  mode?: string;
  soloReleaseChecklistCompleted?: boolean;
  interpretation?: string;
  deltaReviewedNote?: string;
}

export interface CriticalAlert {
  labId: Id;
  patientId: Id | null;
  testName: string;
  value: string;
  unit: string;
  referenceRange: string;
  criticalDirection: string;
  notifiedDoctor: string;
  readBackNote?: string;
}

/** One tender for each entry; what is deferred to credit is an entry of its own. */
export interface FrontDeskPayment {
  entries: (Omit<CreditTerms, 'waivePayLaterFee'> & {
    tender: string;
    amountNgn: number;
    posRrn?: string;
    transferRef?: string;
    hmoPreAuthCode?: string;
    clientAccountId?: string;
  })[];
  waivePayLaterFee?: boolean;
}

export interface PrintRelease {
  letterheadMode?: string;
  reprintReason?: string;
  overridePin?: string;
  supervisorOverridePin?: string;
  overrideReason?: string;
}

export const laboratoryApi = {
  getOrders: (labId: Id) => apiClient.get(path`/laboratories/${labId}/orders`),
  getTests: (labId: Id) => apiClient.get(path`/laboratories/${labId}/tests`),
  getPanels: (labId: Id) => apiClient.get(path`/laboratories/${labId}/panels`),
  getStaff: (labId: Id) => apiClient.get(path`/laboratories/${labId}/staff`),
  seedNigeriaCatalog: (labId: Id, body: object = {}) =>
    apiClient.post(path`/laboratories/${labId}/catalog/seed-nigeria`, body),
  updateOrderStatus: (orderId: Id, status: string, extra?: object) =>
    apiClient.patch(path`/laboratories/orders/${orderId}/status`, { status, ...extra }),
  claimWalkIn: (body: { transferPin: string; orderCode?: string }) =>
    apiClient.post('/laboratories/orders/claim-walk-in', body),
  acceptReferral: referralMarketplaceApi.accept,
  declineReferral: referralMarketplaceApi.decline,

  /** Reserves tube codes for this device, so that it can label tubes while it has no connection. */
  issueOfflineLease: (labId: Id, body: { deviceId: string; patientCheckPairHint: string }) =>
    apiClient.post(path`/laboratories/${labId}/offline-leases`, body),
  lookupSpecimen: (labId: Id, code: string) => apiClient.get(path`/laboratories/${labId}/specimens/lookup`, { code }),
  collectSpecimen: (orderId: Id, specimen: SpecimenCollection) =>
    // After a lost answer the order has another version, and the tube is still the same one.
    apiClient.post(path`/laboratories/orders/${orderId}/specimens`, specimen, { own: ['expectedVersion'] }),
  rejectSample: (orderId: Id, body: { reasonCode: string; reason: string; specimenKey: string }) =>
    apiClient.post(path`/laboratories/orders/${orderId}/reject-sample`, body),

  submitResults: (orderId: Id, results: LabResultSubmission) =>
    apiClient.post(path`/laboratories/orders/${orderId}/results`, results),
  uploadAttachments: (orderId: Id, form: FormData) =>
    apiClient.request(path`/laboratories/orders/${orderId}/attachments`, { method: 'POST', form }),
  qcApprove: (orderId: Id, body: object = {}) =>
    apiClient.post(path`/laboratories/orders/${orderId}/qc-approve`, body, { isHarmless: true }),
  getValidationReadiness: (labId: Id) => apiClient.get(path`/laboratories/${labId}/validation-readiness`),
  validate: (orderId: Id, release: ResultRelease = {}) =>
    apiClient.post(path`/laboratories/orders/${orderId}/validate`, release),
  createCriticalAlert: (resultId: Id, alert: CriticalAlert) =>
    apiClient.post(path`/laboratories/results/${resultId}/critical-alert`, alert),
  getCriticalAlerts: (labId: Id) => apiClient.get(path`/laboratories/${labId}/critical-alerts`),

  getUnmatchedRuns: (labId: Id) => apiClient.get(path`/laboratories/${labId}/unmatched-runs`),
  claimUnmatchedRun: (labId: Id, runId: Id, body: { orderId: Id }) =>
    apiClient.post(path`/laboratories/${labId}/unmatched-runs/${runId}/claim`, body),
  getSyncConflicts: (labId: Id) => apiClient.get(path`/laboratories/${labId}/sync-conflicts`),
  resolveSyncConflict: (labId: Id, conflictId: Id, body: { resolutionNote?: string } = {}) =>
    apiClient.post(path`/laboratories/${labId}/sync-conflicts/${conflictId}/resolve`, body),

  getFrontDeskQueue: (labId: Id) => apiClient.get(path`/lab-front-desk/${labId}/queue`),
  recordFrontDeskPayment: (
    labId: Id,
    orderId: Id,
    payment: FrontDeskPayment,
    options?: Pick<ApiRequestOptions, 'keyInBody' | 'keyName'>,
  ) => apiClient.post(path`/lab-front-desk/${labId}/orders/${orderId}/payments`, payment, options),
  printRelease: (labId: Id, orderId: Id, release: PrintRelease = {}) =>
    apiClient.post(path`/lab-front-desk/${labId}/orders/${orderId}/print-release`, release),
  recordHandout: (
    labId: Id,
    orderId: Id,
    handout: { collectedBy?: string; representativeName?: string; idVerified?: boolean } = {},
  ) => apiClient.post(path`/lab-front-desk/${labId}/orders/${orderId}/handout`, handout),
};

/** The same orders under the names of the desk where they come in. This app calls `laboratoryApi`. */
export const labQueueApi = {
  incoming: laboratoryApi.getOrders,
  updateStatus: laboratoryApi.updateOrderStatus,
  collectSpecimen: (orderId: Id, specimen: Partial<SpecimenCollection> = {}) =>
    apiClient.post(path`/laboratories/orders/${orderId}/specimens`, specimen),
  submitResults: laboratoryApi.submitResults,
  uploadAttachments: laboratoryApi.uploadAttachments,
  // Without a release it sends no body, where the other sends an empty one.
  validate: (orderId: Id, release?: ResultRelease) =>
    apiClient.post(path`/laboratories/orders/${orderId}/validate`, release),
  qcApprove: laboratoryApi.qcApprove,
};

export const labFrontDeskApi = {
  queue: laboratoryApi.getFrontDeskQueue,
  recordPayment: laboratoryApi.recordFrontDeskPayment,
  printRelease: laboratoryApi.printRelease,
  handout: laboratoryApi.recordHandout,
};

export const labExtraApi = {
  costing: (orderId: Id, costing: object) => apiClient.post(path`/lab/orders/${orderId}/costing`, costing),
  submitResults: (orderId: Id, results: object) => apiClient.post(path`/lab/orders/${orderId}/results`, results),
};
