import { fieldsOf, type Loose } from '@/core/base/readers';
import { countOf, recordsOf, rowsOf } from '@/core/rules/answers';
import { toDisplayText } from '@/core/rules/words';

import { distinctTextsOf } from '../distinctTextsOf';

export interface RankedDiagnosis {
  /** 0 when it has none. */
  rank: number;
  diagnosis: string;
  probability: string;
  icdCode: string;
  keyDistinguishers: string[];
}

export interface ManagementPlan {
  forDiagnosis: string;
  investigations: { name: string; reason: string }[];
  treatment: { intervention: string; details: string }[];
  followUp: string;
  patientEducation: string[];
}

/** The AI's differential diagnosis, and what it advises. */
export interface DdxResult {
  /** The most likely first. */
  differentials: RankedDiagnosis[];
  /** The first of the server's plans: the only one that is offered. */
  plan?: ManagementPlan;
  alerts: string[];
  exams: { examination: string; lookingFor: string }[];
  /** The server finds too little history to advise on. */
  isInsufficient: boolean;
  insufficientReason: string;
  missingInformation: string[];
  nextSteps: string[];
  /** Nothing has been worked out yet, not even that it can't be. */
  isEmpty: boolean;
  /** The whole answer, for a later one to be merged into. */
  raw: Loose;
}

export function readDdx(answer: unknown): DdxResult {
  const raw = fieldsOf(answer);
  const differentials = rowsOf(raw.differentials, readRankedDiagnosis);
  const [plan] = recordsOf(raw.managementPlans);
  return {
    differentials: differentials.filter(({ diagnosis }) => diagnosis),
    plan: plan && readPlan(plan),
    alerts: distinctTextsOf(raw.alerts),
    exams: recordsOf(raw.suggestedPhysicalExams)
      .map((exam) => ({ examination: toDisplayText(exam.examination), lookingFor: toDisplayText(exam.lookingFor) }))
      .filter(({ examination }) => examination),
    isInsufficient: raw.insufficientHistory === true || raw.contextStatus === 'insufficient',
    insufficientReason: toDisplayText(raw.insufficientHistoryReason),
    missingInformation: distinctTextsOf(raw.missingInformation),
    nextSteps: distinctTextsOf(raw.clinicianNextSteps),
    isEmpty: !raw.generatedAt && differentials.length === 0 && raw.insufficientHistory !== true,
    raw,
  };
}

const readRankedDiagnosis = (entry: Loose): RankedDiagnosis => ({
  rank: countOf(entry.rank),
  diagnosis: toDisplayText(entry.diagnosis),
  probability: toDisplayText(entry.probability).trim(),
  icdCode: toDisplayText(entry.icdCode),
  keyDistinguishers: distinctTextsOf(entry.keyDistinguishers),
});

const readPlan = (plan: Loose): ManagementPlan => ({
  forDiagnosis: toDisplayText(plan.forDiagnosis),
  investigations: recordsOf(plan.investigations)
    .map(({ name, reason }) => ({ name: toDisplayText(name), reason: toDisplayText(reason) }))
    .filter(({ name }) => name),
  treatment: recordsOf(plan.treatment)
    .map(({ intervention, details }) => ({
      intervention: toDisplayText(intervention),
      details: toDisplayText(details),
    }))
    .filter(({ intervention }) => intervention),
  followUp: toDisplayText(plan.followUp),
  patientEducation: distinctTextsOf(plan.patientEducation),
});
