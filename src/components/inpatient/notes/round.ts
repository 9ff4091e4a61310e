/** The forms that a doctor's round can take. They share their texts, so that changing the form loses none. */
import type { CentralAssessment, WardRound } from '@/core/api/endpoints/inpatient';
import { formatDoctorName } from '@/core/rules/names';
import { commaList } from '@/core/rules/typed';
import { formatDateTime } from '@/core/rules/time';
import { titleCase } from '@/core/rules/words';

export const BLANK_TEXTS = {
  note: '',
  subjective: '',
  objective: '',
  assessment: '',
  plan: '',
  situation: '',
  background: '',
  sbarAssessment: '',
  recommendation: '',
  ordersPlaced: '',
  signature: '',
};

export type RoundTexts = typeof BLANK_TEXTS;
export type RoundFormat = 'SOAP' | 'SBAR' | 'free_text' | 'central_review';

interface Form {
  inputs: [name: keyof RoundTexts, label: string, placeholder: string, helperText?: string][];
  required: (keyof RoundTexts)[];
  missing: string;
  /** Where the latest vitals are written. */
  vitalsGoTo: keyof RoundTexts;
}

/** What a free text without a plan says. Its doctor reads it before signing. */
const SAME_PLAN = 'Continue current inpatient plan';

export const ROUND_FORMS: Record<RoundFormat, Form> = {
  SOAP: {
    inputs: [
      ['subjective', 'Subjective (S)', 'Patient narrative, symptoms, sleep, pain...'],
      ['objective', 'Objective (O)', 'Vitals, examination findings, labs...'],
      ['assessment', 'Assessment (A) *', 'Clinical impression, trajectory, stability...'],
      ['plan', 'Plan (P) *', 'Next steps, medication changes, consults...'],
    ],
    required: ['assessment', 'plan'],
    missing: 'Assessment and Plan are required for SOAP rounding notes',
    vitalsGoTo: 'objective',
  },
  SBAR: {
    inputs: [
      ['situation', 'Situation (S) *', 'Immediate clinical status and primary complaint...'],
      ['background', 'Background (B)', 'Admission context, underlying diagnoses...'],
      ['sbarAssessment', 'Assessment (A)', 'Clinical appraisal and severity...'],
      ['recommendation', 'Recommendation (R) *', 'Specific action requested or planned...'],
    ],
    required: ['situation', 'recommendation'],
    missing: 'Situation and Recommendation are required for SBAR rounding notes',
    vitalsGoTo: 'situation',
  },
  free_text: {
    inputs: [
      ['note', 'Clinical Findings *', 'Observations, examination, bedside appraisal...'],
      [
        'plan',
        'Management Plan *',
        'Next interventions and medication orders...',
        `Left blank, it is recorded as “${SAME_PLAN}”.`,
      ],
    ],
    required: ['note'],
    missing: 'Please enter rounding findings and plan',
    vitalsGoTo: 'note',
  },
  central_review: {
    inputs: [
      ['assessment', 'Specialist Assessment (Findings) *', 'Clinical assessment, diagnosis, disease trajectory...'],
      ['plan', 'Recommendations for Attending Team *', 'Recommended interventions, adjustments, monitoring...'],
    ],
    required: ['assessment', 'plan'],
    missing: 'Assessment and Recommendations are required for Central Specialist Review',
    vitalsGoTo: 'assessment',
  },
};

export interface Author {
  name: string;
  role?: string;
}

export const faultOfRound = (format: RoundFormat, texts: RoundTexts): string | false =>
  ROUND_FORMS[format].required.some((name) => !texts[name].trim()) && ROUND_FORMS[format].missing;

/** A nurse who writes a round down is no doctor for it. */
export const defaultSignature = ({ name, role = 'doctor' }: Author): string =>
  role === 'doctor' ? formatDoctorName(name, 'Dr. Physician') : name || titleCase(role);

export const wardRoundRequest = (format: WardRound['noteFormat'], texts: RoundTexts, author: Author): WardRound => ({
  noteFormat: format,
  ordersPlaced: ordersOf(texts),
  authorRole: author.role || 'doctor',
  authorName: author.name || 'Attending Physician',
  signature: signatureOf(texts, author),
  ...contentOf(format, texts),
});

export const centralAssessmentRequest = (texts: RoundTexts, author: Author): CentralAssessment => ({
  assessment: texts.assessment.trim(),
  recommendations: texts.plan.trim(),
  ordersSuggested: ordersOf(texts),
  specialty: 'Internal Medicine',
  signature: signatureOf(texts, author),
});

function contentOf(format: WardRound['noteFormat'], texts: RoundTexts) {
  const { subjective, objective, assessment, plan, situation, background, sbarAssessment, recommendation } = texts;
  if (format === 'SOAP') {
    const soap = trimmed({ subjective, objective, assessment, plan });
    return { soap, findings: paragraphs(subjective, objective, assessment), plan: soap.plan };
  }
  if (format === 'SBAR') {
    const sbar = trimmed({ situation, background, assessment: sbarAssessment, recommendation });
    return { sbar, findings: paragraphs(situation, background, sbarAssessment), plan: sbar.recommendation };
  }
  return { findings: texts.note.trim(), plan: plan.trim() || SAME_PLAN };
}

export const paragraphs = (...texts: string[]): string => texts.filter(Boolean).join('\n\n');

const FRESH_MS = 3_600_000;

/** Signs in a round are taken for those of the round itself: older ones say their time. */
export const asOf = (signs: string, at = Date.now()): string =>
  signs && Date.now() - at > FRESH_MS ? `${signs} (as of ${formatDateTime(at)})` : signs;

const trimmed = <Name extends string>(texts: Record<Name, string>) =>
  // The same names.
  Object.fromEntries(Object.entries<string>(texts).map(([name, typed]) => [name, typed.trim()])) as typeof texts;

const ordersOf = ({ ordersPlaced }: RoundTexts) => commaList(ordersPlaced);

const signatureOf = ({ signature }: RoundTexts, author: Author) => signature.trim() || defaultSignature(author);
