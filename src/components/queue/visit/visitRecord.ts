import { fieldsOf, given, isRecord, listOf, present, text, type Loose } from '@/core/base/readers';
import { displayTextsOf, rowsOf } from '@/core/rules/answers';
import { diagnosisOf } from '@/core/rules/clinical/diagnosis';
import { formatDoctorName } from '@/core/rules/names';
import { formatDateTime } from '@/core/rules/time';
import { extractVitalScalar, formatVitalEntrySummary } from '@/core/rules/clinical/vitals';
import { dots, firstStr, titleCase, toDisplayText } from '@/core/rules/words';

import { redFlagsOf } from '../brief/clinicalText';
import { soapSections } from './timeline';

export type ClinicalVisitRecord = NonNullable<ReturnType<typeof readVisitRecord>>;

/** What was found, written and ordered at one past visit; nothing when the answer holds no visit. */
export function readVisitRecord(answer: unknown) {
  const { consultation: visit, vitals, prescriptions, labOrders, labResults } = fieldsOf(answer);
  if (!isRecord(visit)) return null;
  return {
    type: titleCase(visit.type) || 'Consultation',
    status: text(visit.status),
    date: formatDateTime(given(visit.completedAt, visit.scheduledAt, visit.createdAt)),
    clinician: formatDoctorName(visit.doctorName),
    facility: firstStr(visit.facilityName),
    complaint: firstStr(visit.chiefComplaint, visit.reason),
    diagnosis: diagnosisOf(toDisplayText(visit.diagnosis)),
    codes: displayTextsOf(visit.icd10Codes),
    notes: readNotes(visit),
    intake: readIntake(fieldsOf(visit.aiIntake)),
    vitals: rowsOf(vitals, readVitalsEntry),
    prescriptions: rowsOf(prescriptions, readPrescription),
    labOrders: rowsOf(labOrders, readLabOrder),
    labResults: rowsOf(labResults, readLabResult),
    timeline: {
      addendums: listOf(visit.addendums),
      consultationNotes: visit.consultationNotes,
      clinicalNotes: visit.clinicalNotes,
    },
  };
}

function readNotes(visit: Loose): [label: string, text: string][] | undefined {
  const [notes = '', summary = '', internal = ''] = [visit.notes, visit.clinicalSummary, visit.internalNotes].map(
    toDisplayText,
  );
  if (!isRecord(visit.soapNote) && !notes && !summary && !internal) return undefined;
  return [
    ...soapSections(visit.soapNote),
    ['Visit Notes', notes],
    ['Clinical Summary', summary === notes ? '' : summary],
    ['Internal Notes', internal],
  ];
}

function readIntake(intake: Loose) {
  const brief = fieldsOf(intake.physicianBrief);
  const flags = present(intake.redFlags, brief.redFlags);
  const read = {
    complaint: firstStr(
      intake.presentingComplaint,
      intake.chiefComplaint,
      brief.chiefComplaint,
      brief.presentingComplaint,
    ),
    narrative:
      firstStr(intake.historyOfPresentIllness, intake.summary, intake.hpiNarrative) ??
      firstStr(brief.summary, brief.hpiNarrative, brief.history, brief.clinicalSummary),
    redFlags: redFlagsOf(flags)
      .map((flag) => flag.trim())
      .join(', '),
  };
  return Object.values(read).some(Boolean) ? read : undefined;
}

const readVitalsEntry = (entry: Loose) => ({
  time: formatDateTime(present(entry.recordedAt, entry.date, fieldsOf(entry.vitals).recordedAt)),
  summary: formatVitalEntrySummary(entry),
});

const readPrescription = ({ medications, status, instructions }: Loose) => ({
  title: listOf(medications).map(formatMed).filter(Boolean).join('; ') || 'Prescription',
  status: text(status),
  remark: firstStr(instructions),
});

/** "Amlodipine (10 mg · once daily · 30 days)". */
export function formatMed(medication: unknown): string {
  if (!isRecord(medication)) return toDisplayText(medication);
  const name = firstStr(medication.name) ?? toDisplayText(medication);
  const regimen = dots(firstStr(medication.dosage), firstStr(medication.frequency), firstStr(medication.duration));
  return regimen ? `${name} (${regimen})` : name;
}

const readLabOrder = ({ tests, testName, status }: Loose) => ({
  title: `🧪 ${displayTextsOf(tests).join(', ') || toDisplayText(testName) || 'Lab Order'}`,
  status: text(status),
});

function readLabResult(result: Loose) {
  const value = extractVitalScalar(result.value);
  return {
    title: firstStr(result.testName, result.title) ?? 'Lab Result',
    reading: value && `Result: ${value} ${firstStr(result.unit) ?? ''}`.trim(),
    remark: firstStr(result.summary, result.interpretation, result.notes),
  };
}
