import { fieldsOf, text, type Loose } from '@/core/base/readers';
import { timeOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

export type CentralInpatientReviewRequest = ReturnType<typeof readReviewRequest>;

const ENDED = ['declined', 'rejected', 'cancelled', 'expired'];

/** A hospital's request for a central doctor's look at an admission, as the chart and the central queue list it. */
export const readReviewRequest = (request: Loose, place: number) => ({
  id: firstStr(request.requestId, request.admissionId) ?? `request-${place}`,
  requestId: text(request.requestId),
  admissionId: text(request.admissionId),
  patientName: firstStr(request.patientName) ?? 'Patient',
  facilityId: text(request.facilityId),
  facilityName: text(request.facilityName, request.facilityId),
  wardName: text(request.wardName) ?? 'Ward',
  bedNumber: firstStr(request.bedNumber),
  urgency: text(request.urgency) ?? 'routine',
  reason: text(request.reason) ?? '—',
  clinicalSummary: text(request.clinicalSummary),
  at: timeOf(request.createdAt, request.requestedAt),
  requestedBy: text(fieldsOf(request.requestedBy).name) ?? 'Attending Physician',
  isCompleted: request.status === 'completed',
  /** What ended it without an answer. */
  endedAs: ENDED.find((word) => word === request.status),
  claimedBy: text(fieldsOf(request.claimedBy).name) ?? 'Central Specialist',
  findings: text(request.findings),
  recommendations: text(request.recommendations),
});
