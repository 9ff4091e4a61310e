import { fieldsOf, isRecord, listOf, type Loose } from '@/core/base/readers';
import { countOf, recordsOf } from '@/core/rules/answers';
import { firstStr, toDisplayText } from '@/core/rules/words';

import { distinctTextsOf } from '../distinctTextsOf';

/** What the AI makes of a patient's earlier visits. */
export interface LongitudinalSynthesis {
  isReturningPatient: boolean;
  visitCount: number;
  clinicalNarrative: string;
  lastVisitSummary: string;
  activeFlags: string[];
}

/** A patient's health record as seen from one consultation. */
export interface PatientSummary {
  patient: { name?: string; age?: string; gender?: string };
  allergies: string[];
  /** The last of the recent readings, which come oldest first. */
  latestVitals?: Loose;
  /** Of the last earlier visit. */
  priorComplaint: string;
  longitudinalSynthesis?: LongitudinalSynthesis;
  /** The whole answer, for what has a reader of its own: orders, reports, the structured history, the chart. */
  raw: Loose;
}

export function readPatientSummary(answer: unknown): PatientSummary {
  const raw = fieldsOf(answer);
  const patient = fieldsOf(raw.patient);
  return {
    patient: { name: firstStr(patient.name), age: firstStr(patient.age), gender: firstStr(patient.gender) },
    allergies: distinctTextsOf(raw.allergies),
    latestVitals: recordsOf(raw.recentVitals).at(-1),
    priorComplaint: toDisplayText(fieldsOf(listOf(raw.priorConsultations)[0]).chiefComplaint),
    longitudinalSynthesis: isRecord(raw.longitudinalSynthesis) ? readSynthesis(raw.longitudinalSynthesis) : undefined,
    raw,
  };
}

const readSynthesis = (synthesis: Loose): LongitudinalSynthesis => ({
  isReturningPatient: synthesis.isReturningPatient === true,
  visitCount: countOf(synthesis.visitCount),
  clinicalNarrative: toDisplayText(synthesis.clinicalNarrative),
  lastVisitSummary: toDisplayText(synthesis.lastVisitSummary),
  activeFlags: distinctTextsOf(synthesis.activeFlags),
});
