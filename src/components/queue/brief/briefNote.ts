/** The brief in the words that go into a clinical note. */
import { openHistoryOf } from './domains';
import type { BriefDifferential, BriefPlan, IntakeBrief } from './intakeBrief';

export type AppendToNote = (section: string, text: string) => void;

export const vitalsText = ({ vitals }: IntakeBrief): string =>
  vitals.map(({ label, value }) => `${label}: ${value}`).join(', ');

export const differentialText = ({ name, likelihood, reasoning }: BriefDifferential): string =>
  name + (likelihood ? ` (${likelihood})` : '') + (reasoning ? ` — ${reasoning}` : '');

export const differentialLines = (differentials: BriefDifferential[]): string[] =>
  differentials.map((differential, place) => `${place + 1}. ${differentialText(differential)}`);

export const planLines = (plan: BriefPlan | null): string[] =>
  linesOf([
    ['Investigations', plan?.investigations.join('; ')],
    ['Initial Management', plan?.initialManagement.join('; ')],
    ['Safety-Netting', plan?.safetyNetting.join('; ')],
  ]);

/** The whole brief as a SOAP note. */
export function adoptAllText(brief: IntakeBrief): string {
  const sections = {
    SUBJECTIVE: subjectiveLines(brief),
    OBJECTIVE: linesOf([
      ['Vitals', vitalsText(brief)],
      ['Red Flags Screened', brief.redFlags.join(', ')],
    ]),
    ASSESSMENT: differentialLines(brief.differentials),
    PLAN: planLines(brief.plan),
  };
  return Object.entries(sections)
    .filter(([, lines]) => lines.length)
    .map(([heading, lines]) => [heading, ...lines].join('\n'))
    .join('\n\n');
}

function subjectiveLines(brief: IntakeBrief): string[] {
  const { age, sex, visitPregnancyStatus, visitLmp, reproductiveBaseline } = brief.demographics ?? {};
  const context = linesOf([
    ['Age', age],
    ['Sex', sex],
    ['Pregnancy Check', visitPregnancyStatus],
    ['LMP', visitLmp],
    ['Reproductive Baseline', reproductiveBaseline],
  ]);
  const { gaps, missing } = openHistoryOf(brief);
  const open = [...gaps.map(({ label, status }) => `${label} (${status})`), ...missing];
  return linesOf([
    ['Patient Context', context.join(' · ')],
    ['Chief Complaint', brief.chiefComplaint],
    ['HPI', brief.hpi],
    ['Associated Symptoms', brief.associatedSymptoms.join(', ')],
    ['Nurse / Triage Notes', brief.nurseNotes],
    ['Pertinent Positives', brief.pertinentPositives.join(', ')],
    ['Pertinent Negatives', brief.pertinentNegatives.join(', ')],
    ['Pre-Treatment / Self-Medication', brief.preTreatmentSelfMedication.join(', ')],
    ['Medications', brief.medications.join(', ')],
    ['Allergies', brief.allergies.join(', ')],
    ...brief.history.map(({ label, value }): Line => [label, value]),
    ['Unassessed / Missing History Domains', open.join(', ')],
  ]);
}

type Line = [label: string, text: string | undefined];

const linesOf = (lines: Line[]): string[] => lines.filter(([, text]) => text).map((line) => line.join(': '));
