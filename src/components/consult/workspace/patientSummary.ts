import { fieldsOf, listOf, type Loose } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { readVitals } from '@/core/rules/clinical/vitals';
import { ageInWords } from '@/core/rules/identity/patient';
import { firstStr, toDisplayText } from '@/core/rules/words';

import { type LongitudinalSynthesis, readSynthesis } from '../brief/synthesis';
import { distinctTextsOf } from '../distinctTextsOf';

/** A patient's health record as seen from one consultation. */
export interface PatientSummary {
  patient: { name?: string; age?: string; gender?: string };
  allergies: string[];
  /** Of the recent readings, in whichever order they come. */
  latestVitals?: Loose;
  /** Of the last earlier visit. */
  priorComplaint: string;
  longitudinalSynthesis?: LongitudinalSynthesis;
  /** In epoch milliseconds. */
  readAt?: number;
  /** The whole answer, for what has a reader of its own: orders, reports, the structured history, the chart. */
  raw: Loose;
}

export function readPatientSummary(answer: unknown, readAt?: number): PatientSummary {
  const raw = fieldsOf(answer);
  const patient = fieldsOf(raw.patient);
  return {
    patient: { name: firstStr(patient.name), age: ageInWords(patient, ' yrs'), gender: firstStr(patient.gender) },
    allergies: distinctTextsOf(raw.allergies),
    latestVitals: inOrder(recordsOf(raw.recentVitals)).at(-1),
    priorComplaint: toDisplayText(fieldsOf(listOf(raw.priorConsultations)[0]).chiefComplaint),
    longitudinalSynthesis: readSynthesis(raw.longitudinalSynthesis),
    readAt,
    raw,
  };
}

/** The latest last. */
const inOrder = (readings: Loose[]): Loose[] => {
  const at = (reading: Loose) => readVitals(reading).recordedAt ?? 0;
  return readings.sort((one, other) => at(one) - at(other));
};
