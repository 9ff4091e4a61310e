/** What a consultation, its patient summary and its intake brief say together. The first two come as the server sent them. */
import { entriesOf, knownOf } from '@/components/queue/brief/clinicalText';
import { normalizeDomainCmpKey } from '@/components/queue/brief/domains';
import type { IntakeBrief } from '@/components/queue/brief/intakeBrief';
import { fieldsOf, isRecord, listOf, type Loose, present } from '@/core/base/readers';
import { displayTextsOf } from '@/core/rules/answers';
import { formatCareSettingLabel } from '@/core/rules/clinical/careSetting';
import { clampPercent, finiteNumber } from '@/core/rules/numbers';
import { firstStr, toDisplayText } from '@/core/rules/words';

import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { distinctTextsOf } from '../distinctTextsOf';
import { ehrLists } from '../history/structuredHistory';
import type { Sign } from './signs';

/** What an intake writes where it has nothing to say. */
const NON_CLINICAL_PLACEHOLDER_RE =
  /^(none( reported| known| recorded)?|nothing( else)?( reported)?|n\/?a|unknown|not (specified|yet captured|assessed( during intake)?)|nil|-|—)$/i;

const saysSomething = (answer: string) => answer !== '' && !NON_CLINICAL_PLACEHOLDER_RE.test(answer);

const pickCleanClinicalText = (...candidates: unknown[]): string | undefined =>
  candidates.map((candidate) => (typeof candidate === 'string' ? candidate.trim() : '')).find(saysSomething);

export const consultationType = (consult: unknown): 'inpatient' | 'outpatient' =>
  toDisplayText(fieldsOf(consult).consultationType).toLowerCase() === 'inpatient' ? 'inpatient' : 'outpatient';

export interface ConsultContextMeta {
  consultIntake?: Loose;
  nurseIntakeNotesText?: string;
  consultHistoryGaps: { label?: string; domain?: string }[];
  mergedMissingDomains: string[];
  /** Those of them that the brief doesn't name itself. */
  extraConsultMissingDomains: string[];
  ehrAllergies: string[];
  ehrConditions: string[];
  ehrMedications: string[];
  callDurationSeconds: number;
  callDurationMinutes: number;
  callMode: string;
  callEndedAt?: string;
  hasCallRecord: boolean;
  careSettingDisplay?: string;
}

export function deriveConsultContextMeta(
  answer: unknown,
  patientSummary: unknown,
  brief: IntakeBrief,
): ConsultContextMeta {
  const consult = fieldsOf(answer);
  const summary = fieldsOf(patientSummary);
  const consultHistoryGaps = listOf(consult.intakeHistoryGaps)
    .map(fieldsOf)
    .map(({ label, domain }) => ({ label: firstStr(label), domain: firstStr(domain) }));
  // A gap comes under its label and again under its domain's code, and is still one gap.
  const gaps = [...brief.historyGaps, ...consultHistoryGaps];
  const labelled = (domain: string) => gaps.find((gap) => gap.domain === domain)?.label || domain;
  const mergedMissingDomains = distinctTextsOf([
    ...brief.missingDomains.map(labelled),
    ...displayTextsOf(consult.liveIntakeMissingDomains).map(labelled),
    ...consultHistoryGaps.map(nameOfGap),
  ]);
  const inBrief = brief.missingDomains.flatMap((domain) => [domain, labelled(domain)]).map(normalizeDomainCmpKey);
  const careSetting = firstStr(brief.careSettingType, consult.careSettingType);
  return {
    consultIntake: isRecord(consult.intake) ? consult.intake : undefined,
    nurseIntakeNotesText: firstStr(consult.nurseIntakeNotes, consult.triageSummary),
    consultHistoryGaps,
    mergedMissingDomains,
    extraConsultMissingDomains: mergedMissingDomains.filter(
      (domain) => !inBrief.includes(normalizeDomainCmpKey(domain)),
    ),
    ...ehrLists(summary),
    ...lastCall(consult),
    careSettingDisplay: brief.careSettingLabel || (careSetting && formatCareSettingLabel(careSetting)),
  };
}

function lastCall(consult: Loose) {
  const details = fieldsOf(consult.lastCallDetails);
  const callDurationSeconds = finiteNumber(present(details.durationSeconds, consult.lastCallDurationSeconds)) ?? 0;
  const callDurationMinutes = finiteNumber(present(details.durationMinutes, consult.videoDuration)) ?? 0;
  const callEndedAt = firstStr(details.endedAt, consult.lastCallEndedAt);
  return {
    callDurationSeconds,
    callDurationMinutes,
    callMode: firstStr(details.mode, consult.lastCallMode) ?? 'video',
    callEndedAt,
    hasCallRecord:
      isRecord(consult.lastCallDetails) || callDurationSeconds > 0 || callDurationMinutes > 0 || !!callEndedAt,
  };
}

/** What stays in the doctor's sight through the whole consultation. */
export interface ConsultClinicalContext {
  staffObservations?: string;
  anythingElseForDoctor?: string;
  allergies: string[];
  vitals: Sign[];
  pocTests: PointOfCareTest[];
  historyGaps: string[];
  completenessPercent?: number;
  intakeComplete: boolean;
}

interface ContextSources {
  consult: unknown;
  brief: IntakeBrief;
  vitalEntries: Sign[];
  pocTests: PointOfCareTest[];
  ehrAllergies: string[];
  mergedMissingDomains: string[];
}

/** What the health record, the intake's brief and the visit know together. */
export function allergiesOf(visit: unknown, brief: IntakeBrief, ehrAllergies: string[]): string[] {
  const { allergies, intake } = fieldsOf(visit);
  const told = [ehrAllergies, brief.allergies, brief.allergyList, allergies, fieldsOf(intake).allergies];
  return knownOf(displayTextsOf(told.flatMap(entriesOf))).filter(saysSomething);
}

export function resolveConsultClinicalContext(sources: ContextSources): ConsultClinicalContext {
  const { brief, vitalEntries, pocTests, ehrAllergies, mergedMissingDomains } = sources;
  const consult = fieldsOf(sources.consult);
  const intake = fieldsOf(consult.intake);
  const { percent, complete } = fieldsOf(brief.completeness);
  return {
    staffObservations: pickCleanClinicalText(
      consult.staffObservations,
      brief.staffObservations,
      consult.nurseIntakeNotes,
      brief.nurseNotes,
      consult.triageSummary,
    ),
    anythingElseForDoctor: pickCleanClinicalText(
      consult.anythingElseForDoctor,
      brief.additionalPatientNotes,
      intake.anythingElseForDoctor,
      fieldsOf(intake.historyState).anythingElseForDoctor,
      fieldsOf(consult.historyState).anythingElseForDoctor,
      brief.handoffSummarySections?.anythingElseForDoctor,
    ),
    allergies: allergiesOf(consult, brief, ehrAllergies),
    vitals: vitalEntries,
    pocTests,
    historyGaps: distinctTextsOf([...brief.historyGaps.map(nameOfGap), ...mergedMissingDomains]),
    completenessPercent: typeof percent === 'number' ? clampPercent(Math.round(percent)) : undefined,
    intakeComplete:
      [consult.intakeCompleted, consult.hxIntakeComplete, consult.nurseIntakeComplete, complete].some(Boolean) ||
      ['intake_complete', 'awaiting_doctor'].includes(firstStr(consult.status)?.toLowerCase() ?? ''),
  };
}

const nameOfGap = ({ label, domain }: { label?: string; domain?: string }) => label || domain || '';
