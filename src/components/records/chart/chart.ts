import { knownOf } from '@/components/queue/brief/clinicalText';
import { readRadiologyResult } from '@/components/consult/imaging/radiologyResult';
import { fieldsOf, given, isRecord, listOf, text, type Loose } from '@/core/base/readers';
import { rowsOf } from '@/core/rules/answers';
import { diagnosisOf } from '@/core/rules/clinical/diagnosis';
import { listedStatus } from '@/core/rules/clinical/prescription';
import { ageInWords } from '@/core/rules/identity/patient';
import { formatDoctorName, personName } from '@/core/rules/names';
import { formatDate } from '@/core/rules/time';
import { formatVitalEntrySummary } from '@/core/rules/clinical/vitals';
import { docId, dots, firstStr, titleCase } from '@/core/rules/words';

import type { RecordLine } from '../cards/RecordLines';
import { notedOf, studiesOf, textOf } from '../recordTexts';

export type Chart = ReturnType<typeof readEhrChart>;
export type ImagingOrderLine = ReturnType<typeof readImagingOrder>;

/** The patient's health record across facilities. */
export function readEhrChart(answer: unknown) {
  const record = fieldsOf(answer);
  const patient = fieldsOf(record.patient);
  const profile = fieldsOf(patient.profile);
  const consent = text(patient.consentRequestStatus);
  return {
    name: firstStr(
      patient.name,
      personName(patient.firstName, patient.lastName),
      personName(profile.firstName, profile.lastName),
    ),
    age: ageInWords(patient, ' yrs'),
    gender: text(profile.gender),
    phone: firstStr(patient.phone),
    bloodType: firstStr(patient.bloodType),
    /** What other facilities hold is withheld until the patient consents. */
    isWalled: patient.isWalled === true,
    consentStatus: consent === 'none' ? undefined : consent,
    allergies: knownOf(notedOf(patient.allergies)),
    conditions: notedOf(patient.chronicConditions),
    visits: rowsOf(record.consultations, readVisit),
    meds: rowsOf(record.prescriptions, readPrescription),
    labs: rowsOf(record.labResults, readLabResult),
    vitals: rowsOf(record.vitals, readVitalsEntry),
  };
}

export type SummaryChart = NonNullable<ReturnType<typeof readSummaryChart>>;

/** A consultation's summary in the same form. It alone knows the imaging. */
export function readSummaryChart(summary: unknown) {
  if (!isRecord(summary)) return null;
  const { name, age, gender, phone, bloodType } = fieldsOf(summary.patient);
  const { allergies, chronicConditions } = summary;
  const chart = readEhrChart({
    patient: { name, age, phone, bloodType, profile: { gender }, allergies, chronicConditions },
    consultations: rowsOf(summary.priorConsultations, (visit) => ({
      ...visit,
      id: visit.consultationId,
      createdAt: visit.date,
    })),
    prescriptions: summary.activePrescriptions,
    labResults: summary.recentLabResults,
    vitals: summary.recentVitals,
  });
  return {
    ...chart,
    reports: rowsOf(summary.radiologyResults, readRadiologyResult),
    orders: rowsOf(summary.radiologyOrders, readImagingOrder),
  };
}

/**
 * What the record has, else what the summary has; but of allergies and conditions whatever either knows, and of
 * prescriptions too while the record is walled, since it then lacks what others have prescribed.
 */
export function joinCharts(record: Chart = NO_CHART, summary: Chart = NO_CHART): Chart {
  return {
    ...record,
    name: record.name ?? summary.name,
    age: record.age ?? summary.age,
    gender: record.gender ?? summary.gender,
    phone: record.phone ?? summary.phone,
    bloodType: record.bloodType ?? summary.bloodType,
    allergies: united(record.allergies, summary.allergies, inLowerCase),
    conditions: united(record.conditions, summary.conditions, inLowerCase),
    visits: filled(record.visits, summary.visits),
    meds: record.isWalled
      ? united(record.meds, summary.meds, ({ id, prescriptionId = id }) => prescriptionId)
      : filled(record.meds, summary.meds),
    labs: filled(record.labs, summary.labs),
    vitals: filled(record.vitals, summary.vitals),
  };
}

export const filled = <Entry>(list: Entry[] = [], otherwise: Entry[] = []): Entry[] => (list.length ? list : otherwise);

/** Both lists, each entry once; one without a name stands for itself. */
function united<Entry>(list: Entry[], others: Entry[], nameOf: (entry: Entry) => string | undefined): Entry[] {
  const seen = new Set<unknown>();
  return [...list, ...others].filter((entry) => {
    const name = nameOf(entry) ?? entry;
    return !seen.has(name) && seen.add(name);
  });
}

const inLowerCase = (name: string) => name.trim().toLowerCase();

function readVisit(visit: Loose): RecordLine {
  const diagnosis = diagnosisOf(textOf(visit.diagnosis));
  const addenda = typeof visit.addendumCount === 'number' ? visit.addendumCount : listOf(visit.addendums).length;
  return {
    id: docId({ id: visit.id, consultationId: visit.consultationId }),
    title: firstStr(visit.chiefComplaint, visit.reason, titleCase(visit.type)) ?? 'Consultation',
    subtitle: dots(diagnosis && `Dx: ${diagnosis}`, formatDoctorName(visit.doctorName), titleCase(visit.status)),
    date: formatDate(given(visit.completedAt, visit.scheduledAt, visit.createdAt)),
    mark: addenda > 0 ? `+${addenda}` : undefined,
  };
}

function readPrescription({ id, prescriptionId, consultationId, medications, createdAt, date, ...standing }: Loose) {
  return {
    id: text(id, prescriptionId),
    prescriptionId: text(prescriptionId),
    consultationId: text(consultationId),
    title: firstStr(listOf(medications).map((one) => text(one, fieldsOf(one).name))) ?? 'Prescription',
    date: formatDate(given(createdAt, date)) || 'Prescribed',
    status: listedStatus(standing),
  };
}

function readLabResult({ testName, title, summary, interpretation, notes, status, ...times }: Loose): RecordLine {
  return {
    date: formatDate(given(times.date, times.validatedAt, times.resultedAt, times.createdAt)),
    title: firstStr(testName, title) ?? 'Lab Result',
    subtitle: firstStr(summary, interpretation, notes),
    status: text(status),
  };
}

function readVitalsEntry(entry: Loose): RecordLine {
  return {
    title: formatVitalEntrySummary(entry),
    date: formatDate(given(entry.recordedAt, entry.date, fieldsOf(entry.vitals).recordedAt)) || 'Recorded vitals',
  };
}

export function readImagingOrder(order: Loose) {
  return {
    title: `Order: ${studiesOf(order) ?? 'Radiology'}`,
    subtitle: firstStr(order.clinicalIndication),
    status: text(order.status) ?? 'pending',
    resultId: text(order.resultId),
    date: formatDate(given(order.completedAt, order.createdAt)),
  };
}

const NO_CHART = readEhrChart(undefined);
