import { isRecord, present, text } from '@/core/base/readers';

/** One radiology result as the patient sees it in a list. */
export interface PatientRadiologySummary {
  resultId: string;
  orderId?: string;
  modality: string;
  bodyPart?: string;
  reportStatus: string;
  criticality?: string;
  facilityName?: string;
  findings?: string;
  createdAt?: unknown;
  updatedAt?: unknown;
  patientViewedAt?: unknown;
}

/** Nothing when the result can't be told from others. */
export function normalizePatientRadiologySummary(result: unknown): PatientRadiologySummary | null {
  if (!isRecord(result)) return null;
  const resultId = text(result.resultId, result.id, result.orderId);
  if (!resultId) return null;
  return {
    resultId,
    orderId: text(result.orderId),
    modality: text(result.modality, result.studyType, result.type) ?? 'unknown',
    bodyPart: text(result.bodyPart, result.region),
    reportStatus: text(result.reportStatus, result.status) ?? 'pending',
    criticality: text(result.criticality),
    facilityName: text(result.facilityName, result.radiologyCenterName, result.laboratoryName),
    findings: text(result.findings, result.reportSummary, result.summary),
    createdAt: present(result.createdAt, result.date),
    updatedAt: result.updatedAt,
    patientViewedAt: result.patientViewedAt,
  };
}

/** A preliminary report is still the clinicians' business. */
export const isReleased = ({ reportStatus }: PatientRadiologySummary): boolean =>
  ['final', 'amended'].includes(reportStatus.trim().toLowerCase());
