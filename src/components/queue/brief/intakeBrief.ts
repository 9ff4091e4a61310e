import { fieldsOf, present, text, type Loose } from '@/core/base/readers';
import { medicineText } from '@/core/rules/clinical/medicineText';
import { readVitals } from '@/core/rules/clinical/vitals';
import { firstStr } from '@/core/rules/words';

import {
  answersOf,
  dedupeStrings,
  eachMedicineOnce,
  entriesOf,
  isStructured,
  itemsOf,
  realText,
  redFlagsOf,
  stringifyItem,
} from './clinicalText';
import { readHistory, readHistoryGaps, type HistoryGap } from './history';

export interface BriefTriage {
  category?: string;
  esiLevel?: number | string;
  reason?: string;
}

export interface BriefDifferential {
  name: string;
  likelihood?: string;
  reasoning?: string;
}

export interface BriefVital {
  label: string;
  value: string;
  /** In epoch milliseconds, where it is known. */
  at?: number;
  /** The intake has it, measured or told: who entered it isn't known. */
  isOfIntake?: boolean;
}

export interface BriefPlan {
  investigations: string[];
  initialManagement: string[];
  safetyNetting: string[];
}

export interface BriefIntegrity {
  /** Only "passed" is good. */
  livenessFlag?: string;
  note?: string;
}

export interface BriefDemographics {
  age?: string;
  sex?: string;
  reproductiveBaseline?: string;
  visitPregnancyStatus?: string;
  visitLmp?: string;
}

export interface IntakeBrief {
  /** The intake is still running. */
  isLivePartial: boolean;
  chiefComplaint?: string;
  hpi?: string;
  pertinentPositives: string[];
  pertinentNegatives: string[];
  preTreatmentSelfMedication: string[];
  associatedSymptoms: string[];
  redFlags: string[];
  /** Each label once, what was entered at this visit first. */
  vitals: BriefVital[];
  vitalsEnteredBy?: 'care_team' | 'patient';
  triage?: BriefTriage;
  history: { label: string; value: string }[];
  medications: string[];
  medicationList: string[];
  allergies: string[];
  allergyList: string[];
  nurseNotes?: string;
  staffObservations?: string;
  additionalPatientNotes?: string;
  suggestedQuestions: string[];
  vitalSignsToCheck: string[];
  historyProvenance?: Record<string, string>;
  baselineMedicalProfile?: Loose;
  completeness?: Loose;
  historyGaps: HistoryGap[];
  missingDomains: string[];
  /** The leading one first. */
  differentials: BriefDifferential[];
  plan: BriefPlan | null;
  handoffSummarySections?: Loose;
  integrity?: BriefIntegrity;
  consented?: true;
  careSettingType?: string;
  careSettingLabel?: string;
  demographics?: BriefDemographics;
  raw: Loose;
  /** There is something clinical to read; triage, consent and the care setting alone are not. */
  hasContent: boolean;
}

/** Any answer of the intake, and none at all, as one record. Some facts stand on the brief, some around it. */
export function extractBrief(answer?: unknown): IntakeBrief {
  const outer = fieldsOf(answer);
  const brief = unwrap(unwrap(recordOf(outer.brief, outer.livePartialBrief) ?? outer, 'data'), 'suggestion');
  const either = (name: string) => present(brief[name], outer[name]);
  const eitherRecord = (name: string) => recordOf(brief[name], outer[name]);

  const profile = eitherRecord('baselineMedicalProfile');
  const completeness = eitherRecord('completeness');
  const handoff = recordOf(brief.handoffSummarySections);
  const provenance = eitherRecord('historyProvenance');
  const integrity = recordOf(outer.integrity);
  const staffObservations = realText(brief.staffObservations, outer.staffObservations);
  const historyGaps = readHistoryGaps(
    [brief.historyGaps, outer.historyGaps, handoff?.historyGaps].find(Array.isArray) ?? [],
  );
  const medications = eachMedicineOnce(
    together(
      ...[
        either('medicationList'),
        present(brief.medications, brief.currentMedications, brief.meds),
        profile?.currentMedications,
      ].map((list) => entriesOf(list).map(medicineText)),
    ),
  );
  const allergies = together(either('allergyList'), brief.allergies, profile?.drugAllergies);
  const missing = [
    brief.missingDomains,
    outer.missingDomains,
    completeness?.missing,
    completeness?.missingRequired,
    handoff?.missingDomains,
  ];

  const read: Omit<IntakeBrief, 'hasContent'> = {
    isLivePartial: !isStructured(outer.brief) && isStructured(outer.livePartialBrief),
    chiefComplaint: firstStr(
      brief.chiefComplaint,
      brief.chief_complaint,
      brief.complaint,
      brief.presentingComplaint,
      brief.reason,
    ),
    hpi: firstStr(brief.hpi, brief.hpiNarrative, brief.historyOfPresentIllness, brief.narrative, brief.summary),
    pertinentPositives: itemsOf(present(brief.pertinentPositives, brief.pertinent_positives)),
    pertinentNegatives: itemsOf(present(brief.pertinentNegatives, brief.pertinent_negatives)),
    preTreatmentSelfMedication: itemsOf(present(brief.preTreatmentSelfMedication, brief.pre_treatment_self_medication)),
    associatedSymptoms: dedupeStrings(
      itemsOf(present(brief.associatedSymptoms, brief.associated_symptoms, outer.associatedSymptoms)),
    ),
    redFlags: redFlagsOf(present(brief.redFlags, brief.red_flags, brief.emergencyFlags)),
    ...readVisitVitals(brief, outer),
    triage: readTriage(brief),
    history: readHistory(brief, profile ?? {}),
    medications,
    medicationList: medications,
    allergies,
    allergyList: allergies,
    nurseNotes: realText(
      brief.nurseNotes,
      brief.nurseIntakeNotes,
      staffObservations,
      outer.nurseNotes,
      outer.nurseIntakeNotes,
      brief.triageSummary,
      outer.triageSummary,
    ),
    staffObservations,
    additionalPatientNotes: realText(
      brief.additionalPatientNotes,
      outer.additionalPatientNotes,
      brief.anythingElseForDoctor,
      outer.anythingElseForDoctor,
    ),
    suggestedQuestions: dedupeStrings(itemsOf(either('suggestedQuestions'))),
    vitalSignsToCheck: dedupeStrings(itemsOf(either('vitalSignsToCheck'))),
    historyProvenance: provenance && textsIn(provenance),
    baselineMedicalProfile: profile,
    completeness,
    historyGaps,
    missingDomains: dedupeStrings([...missing.flatMap(itemsOf), ...historyGaps.map(({ domain }) => domain)]),
    differentials: entriesOf(present(brief.differentialDiagnosis, brief.differentials)).flatMap(readDifferential),
    plan: readPlan(recordOf(brief.suggestedPlan)),
    handoffSummarySections: handoff,
    integrity: integrity && { livenessFlag: firstStr(integrity.livenessFlag), note: firstStr(integrity.note) },
    // A refusal is an answer too, and must not read "signed".
    consented: (outer.consentForCare ?? false) !== false || undefined,
    ...readCareSetting(brief, outer),
    demographics: readDemographics(eitherRecord('demographics') ?? {}, fieldsOf(brief.structuredHistory)),
    raw: brief,
  };
  return { ...read, hasContent: hasContent(read) };
}

function recordOf(...values: unknown[]): Loose | undefined {
  const record = values.find(isStructured);
  return record && fieldsOf(record);
}

/** A record that tells the complaint itself is the brief, whatever else it carries. */
const unwrap = (record: Loose, wrapper: string): Loose =>
  record.chiefComplaint || record.hpiNarrative ? record : (recordOf(record[wrapper]) ?? record);

const together = (...sources: unknown[]): string[] => dedupeStrings(sources.flatMap(answersOf));

const textsIn = (record: Loose): Record<string, string> =>
  Object.fromEntries(Object.entries(record).filter((entry): entry is [string, string] => !!text(entry[1])));

export const vitalsPairs = (vitals: unknown) => readVitals(vitals).entries;

/** What was entered at this visit goes before what the intake has. */
function readVisitVitals(brief: Loose, outer: Loose): Pick<IntakeBrief, 'vitals' | 'vitalsEnteredBy'> {
  const { entries, recordedAt: at } = readVitals(outer.visitVitals);
  const entered = entries.map((entry) => ({ ...entry, at }));
  const others = vitalsPairs(present(brief.vitals, brief.latestVitals)).map((entry) => ({
    ...entry,
    isOfIntake: true,
  }));
  const { enteredBy } = fieldsOf(outer.visitVitals);
  return {
    vitals: [...entered, ...others.filter(({ label }) => !entered.some((one) => one.label === label))],
    vitalsEnteredBy: enteredBy === 'care_team' || enteredBy === 'patient' ? enteredBy : undefined,
  };
}

function readTriage({ triage, triageCategory, esiLevel, triageReason }: Loose): BriefTriage | undefined {
  if (isStructured(triage)) {
    const { category, esiLevel: level, reason } = fieldsOf(triage);
    return {
      category: firstStr(category),
      esiLevel: typeof level === 'number' ? level : undefined,
      reason: firstStr(reason),
    };
  }
  if (!triageCategory && !esiLevel) return undefined;
  return {
    category: text(triageCategory),
    esiLevel: typeof esiLevel === 'number' ? esiLevel : text(esiLevel),
    reason: firstStr(triageReason),
  };
}

function readDifferential(entry: unknown): BriefDifferential | [] {
  const fields = fieldsOf(entry);
  const name = firstStr(fields.name, fields.condition, fields.diagnosis) ?? stringifyItem(entry);
  if (!name) return [];
  return {
    name,
    likelihood: firstStr(fields.likelihood, fields.probability),
    reasoning: firstStr(fields.reasoning, fields.rationale),
  };
}

const readPlan = (plan?: Loose): BriefPlan | null =>
  plan
    ? {
        investigations: itemsOf(plan.investigations),
        initialManagement: itemsOf(plan.initialManagement),
        safetyNetting: itemsOf(plan.safetyNetting),
      }
    : null;

function readCareSetting(brief: Loose, outer: Loose) {
  const place =
    recordOf(brief.careSettingContext, outer.careSettingContext, outer.locationContext, brief.locationContext) ?? {};
  return {
    careSettingType: firstStr(
      place.careSettingType,
      place.settingType,
      outer.careSettingType,
      brief.careSettingType,
      brief.care_setting_type,
    ),
    careSettingLabel: firstStr(place.label, place.facilityName, outer.careSettingLabel, brief.careSettingLabel),
  };
}

function readDemographics(stated: Loose, history: Loose): BriefDemographics | undefined {
  const taken = fieldsOf(history.demographics);
  const visit = fieldsOf(history.visitReproductive);
  const demographics = {
    age: firstStr(stated.age, taken.age),
    sex: firstStr(stated.sex, taken.sex),
    reproductiveBaseline: firstStr(stated.reproductiveBaseline, taken.reproductiveBaseline),
    visitPregnancyStatus: firstStr(stated.visitPregnancyStatus, visit.currentPregnancyStatus),
    visitLmp: firstStr(stated.visitLmp, visit.lmp),
  };
  return Object.values(demographics).some(Boolean) ? demographics : undefined;
}

const CONTENT = [
  'chiefComplaint',
  'hpi',
  'nurseNotes',
  'additionalPatientNotes',
  'pertinentPositives',
  'pertinentNegatives',
  'preTreatmentSelfMedication',
  'associatedSymptoms',
  'redFlags',
  'vitals',
  'medications',
  'allergies',
  'history',
  'differentials',
  'missingDomains',
  'historyGaps',
  'plan',
  'baselineMedicalProfile',
  'demographics',
] as const;

const hasContent = (brief: Omit<IntakeBrief, 'hasContent'>): boolean =>
  CONTENT.some((name) => Object.keys(brief[name] ?? {}).length > 0);
