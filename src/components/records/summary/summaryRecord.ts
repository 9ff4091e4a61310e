import { pocText, readPointOfCareTest } from '@/components/consult/bedside/pointOfCare';
import { readSynthesis } from '@/components/consult/brief/synthesis';
import { readRadiologyResult } from '@/components/consult/imaging/radiologyResult';
import { knownOf } from '@/components/queue/brief/clinicalText';
import { fieldsOf, isRecord, listOf, text, type Loose } from '@/core/base/readers';
import { countOf, displayTextsOf, recordsOf, rowsOf } from '@/core/rules/answers';
import { diagnosisOf } from '@/core/rules/clinical/diagnosis';
import { listedStatus } from '@/core/rules/clinical/prescription';
import { ageInWords } from '@/core/rules/identity/patient';
import { formatDoctorName } from '@/core/rules/names';
import { formatDate } from '@/core/rules/time';
import { readVitals } from '@/core/rules/clinical/vitals';
import { dots, firstStr, plural, titleCase } from '@/core/rules/words';

import type { RecordLine } from '../cards/RecordLines';
import { notedOf, studiesOf, textOf } from '../recordTexts';

export type SummaryRecord = NonNullable<ReturnType<typeof readSummaryRecord>>;

/** All that a consultation entitles its clinician to know of the patient, in the words in which it is shown. */
export function readSummaryRecord(summary: unknown) {
  if (!isRecord(summary)) return null;
  const lists = {
    allergies: knownOf(notedOf(summary.allergies)),
    conditions: notedOf(summary.chronicConditions),
    medications: listOf(summary.currentMedications).map(readMedication),
    vitals: rowsOf(summary.recentVitals, readVitals),
    visits: rowsOf(summary.priorConsultations, readVisit),
    prescriptions: rowsOf(summary.activePrescriptions, readPrescription),
    labResults: rowsOf(summary.recentLabResults, readLabResult),
    reports: rowsOf(summary.radiologyResults, readRadiologyResult),
    imagingOrders: rowsOf(summary.radiologyOrders, readImagingOrder),
    discharges: rowsOf(summary.inpatientDischargeSummaries, readDischarge),
    clinicNotes: rowsOf(summary.specialtyClinicNotes, readClinicNote),
  };
  const baseline = readBaseline(summary);
  const gaps = recordsOf(summary.intakeHistoryGaps).map(gapText).filter(Boolean).join(', ');
  return {
    patient: readPatient(fieldsOf(summary.patient)),
    synthesis: readSynthesis(summary.longitudinalSynthesis),
    ...lists,
    context: Object.entries({ ...baseline, 'History gaps': gaps }).filter(([, value]) => value),
    isBlank: [...Object.values(lists), ...Object.values(baseline)].every(({ length }) => !length),
  };
}

const readPatient = ({ patientId, name, age, gender, bloodType, dateOfBirth, phone, registered }: Loose) => ({
  patientId: firstStr(patientId) ?? '',
  name: firstStr(name) ?? 'Patient',
  caption: dots(ageInWords({ age, dateOfBirth }, ' yrs'), titleCase(gender)),
  bloodType: firstStr(bloodType),
  dateOfBirth: formatDate(dateOfBirth),
  phone: firstStr(phone),
  isRegistered: Boolean(registered),
});

const readBaseline = (summary: Loose) => ({
  'Past surgical': displayTextsOf(summary.pastSurgical).join(', '),
  'Family history': displayTextsOf(summary.familyHistory).join(', '),
  'Social history': text(summary.socialHistory)?.trim() ?? displayTextsOf(summary.socialHistory).join(', '),
  'Triage summary': textOf(summary.triageSummary),
  'Nurse intake notes': textOf(summary.nurseIntakeNotes),
  'Point-of-care tests': listOf(summary.pointOfCareTests)
    .map((test) => text(test) ?? pocText(readPointOfCareTest(test)))
    .join(', '),
});

function gapText(gap: Loose): string {
  const name = (firstStr(gap.label, gap.domain) ?? (textOf(gap.label) || textOf(gap.domain))).trim();
  const status = textOf(gap.status).trim();
  return name && status ? `${name} (${status})` : name || status;
}

function readMedication(entry: unknown): RecordLine {
  const { name, dosage, frequency, duration } = fieldsOf(entry);
  return {
    title: text(entry) ?? (textOf(name) || 'Unknown'),
    subtitle: dots(firstStr(dosage), firstStr(frequency), firstStr(duration)),
  };
}

function readVisit(visit: Loose) {
  const diagnosis = diagnosisOf(textOf(visit.diagnosis));
  const addenda = countOf(visit.addendumCount);
  return {
    id: firstStr(visit.consultationId),
    title: textOf(visit.chiefComplaint) || titleCase(visit.type) || 'Consultation',
    subtitle: dots(diagnosis && `Dx: ${diagnosis}`, formatDoctorName(visit.doctorName), textOf(visit.notePreview)),
    date: formatDate(visit.date),
    mark: addenda > 0 ? `+${plural(addenda, 'note')}` : undefined,
  };
}

const readPrescription = ({ prescriptionId, id, consultationId, medications, date, ...standing }: Loose) => ({
  id: firstStr(prescriptionId, id),
  consultationId: text(consultationId),
  title: firstStr(listOf(medications).map((one) => readMedication(one).title)) ?? '—',
  date: formatDate(date),
  status: listedStatus(standing),
});

const readLabResult = ({ testName, summary, date, status }: Loose): RecordLine => ({
  title: textOf(testName) || 'Lab Test',
  subtitle: textOf(summary),
  date: formatDate(date),
  status: text(status),
});

const readImagingOrder = (order: Loose) => ({
  title: `🩻 Order: ${studiesOf(order) ?? 'Imaging'}`,
  subtitle: firstStr(order.clinicalIndication, order.centerName),
  resultId: text(order.resultId),
  date: formatDate(order.createdAt),
  status: text(order.status),
});

function readDischarge(stay: Loose): RecordLine {
  const [course, condition] = [textOf(stay.clinicalCourse), textOf(stay.conditionAtDischarge)];
  return {
    title: `🏥 ${textOf(stay.facilityName) || 'Hospital'} · ${textOf(stay.primaryDiagnosis) || 'Inpatient Stay'}`,
    subtitle: dots(
      `Discharged ${formatDate(stay.dischargedAt)}`.trim(),
      condition && `Condition: ${condition}`,
      course && `Course: ${course}`,
    ),
  };
}

const readClinicNote = ({ specialtyName, date, clinicalSummary, diagnosis }: Loose): RecordLine => ({
  title: dots(`🩺 ${textOf(specialtyName) || 'Specialty'}`, formatDate(date)),
  subtitle: textOf(clinicalSummary).trim() || textOf(diagnosis).trim() || 'Clinical note documented',
});
