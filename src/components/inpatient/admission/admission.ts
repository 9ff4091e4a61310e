/*
 * Turns the server's loosely typed answers about a stay into the shapes that the chart draws. Each
 * field passes through a reader, so components deal with absent values and not with raw ones.
 */
import { itemsOf, knownOf } from '@/components/queue/brief/clinicalText';
import { fieldsOf, isRecord, text, type Loose } from '@/core/base/readers';
import { recordsOf, timeOf } from '@/core/rules/answers';
import { formatCalendarDay } from '@/core/rules/days';
import { firstStr, titleCase, toDisplayText } from '@/core/rules/words';

/**
 * Both types follow from the readers below, so adding or renaming a field there changes them
 * everywhere.
 */
export type Admission = ReturnType<typeof readAdmission>;
export type AdmissionTimelineEntry = ReturnType<typeof readTimelineEntry>;

export function readAdmission(answer: unknown) {
  const stay = fieldsOf(answer);
  // Kept as sent for display, while the discharged check ignores case: "Discharged" and
  // "DISCHARGED" both count, and a missing status does not.
  const status = text(stay.status);
  return {
    patientId: text(stay.patientId),
    patientName: text(stay.patientName),
    status,
    isDischarged: status?.toLowerCase() === 'discharged',
    wardId: firstStr(stay.wardId),
    bedId: firstStr(stay.bedId),
    wardName: text(stay.wardName),
    bedNumber: firstStr(stay.bedNumber),
    codeStatus: titleCase(stay.codeStatus),
    // "NKDA" is no warning.
    allergies: knownOf(itemsOf(stay.allergies)).join(', '),
    primaryDiagnosis: firstStr(stay.primaryDiagnosis),
    secondaryDiagnoses: firstStr(stay.secondaryDiagnoses),
    admittedAt: timeOf(stay.admittedAt),
    expectedDischarge: stay.expectedDischargeAt ? formatCalendarDay(stay.expectedDischargeAt) : undefined,
    attendingDoctorId: text(stay.attendingDoctorId),
    addendums: recordsOf(stay.addendums),
    discharge: {
      disposition: titleCase(stay.dischargeDisposition),
      condition: titleCase(stay.conditionAtDischarge),
      at: timeOf(stay.dischargedAt),
      by: text(stay.dischargedByName, stay.dischargedBy),
      summary: text(stay.dischargeSummary),
      instructions: text(stay.followUpInstructions),
      documentNumber: firstStr(stay.documentNumber),
      documentVersion: firstStr(stay.documentVersion) ?? '1',
    },
  };
}

/**
 * Null keeps "no admission" apart from an admission whose fields are all absent, which
 * readAdmission alone would return for such an answer.
 */
export const readAdmissionOrNone = (answer: unknown) => (isRecord(answer) ? readAdmission(answer) : null);

/**
 * The time comes from sortDate and the type from timelineType; findings and plan are converted to
 * display text before they are drawn.
 */
export const readTimelineEntry = (entry: Loose) => ({
  type: text(entry.timelineType),
  authorName: text(entry.authorName),
  title: text(entry.title),
  content: text(entry.content),
  at: timeOf(entry.sortDate),
  findings: toDisplayText(entry.findings),
  plan: toDisplayText(entry.plan),
});
