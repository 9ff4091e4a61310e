/** The history that a nurse takes before a walk-in may see the doctor: one model and one body for all who take it. */
import type { NurseHistory } from '@/core/api/endpoints/intakeRoutes';
import { commaList } from '@/core/rules/typed';

export const HX_DOMAINS = [
  'allergies',
  'medications',
  'pastMedical',
  'pastSurgical',
  'familyHistory',
  'socialHistory',
  'reviewOfSystems',
  'redFlagsScreened',
  'anythingElseForDoctor',
] as const;

export type HxDomain = (typeof HX_DOMAINS)[number];
export type HxSeverity = 'mild' | 'moderate' | 'severe';
export type TriagePriority = 'routine' | 'urgent' | 'emergency';

export interface NurseHxValues {
  hxComplaint: string;
  hxDuration: string;
  hxSeverity: HxSeverity;
  hxAssociatedSymptoms: string;
  hxAllergies: string;
  hxMedications: string;
  hxPmh: string;
  hxPsh: string;
  hxFamilyHistory: string;
  hxSocialHistory: string;
  hxRedFlags: string;
  hxRedFlagsNegative: boolean;
  hxAnythingElse: string;
  hxNothingElseConfirmed: boolean;
  /** What could not be found out, in the order in which it was marked. */
  hxMissingDomains: HxDomain[];
  hxNotes: string;
  /** What the patient has told of the illness, in their own words. No form has it: it goes along as it is recorded. */
  hxStory: string;
}

export const EMPTY_HX: NurseHxValues = {
  hxComplaint: '',
  hxDuration: '',
  hxSeverity: 'moderate',
  hxAssociatedSymptoms: '',
  hxAllergies: '',
  hxMedications: '',
  hxPmh: '',
  hxPsh: '',
  hxFamilyHistory: '',
  hxSocialHistory: '',
  hxRedFlags: '',
  hxRedFlagsNegative: false,
  hxAnythingElse: '',
  hxNothingElseConfirmed: false,
  hxMissingDomains: [],
  hxNotes: '',
  hxStory: '',
};

export interface NurseHxSubmission extends NurseHistory {
  severity: HxSeverity;
  triagePriority?: TriagePriority;
  missingDomains?: HxDomain[];
}

/** Where the screens that take a history differ. */
export interface NurseHxOptions extends Pick<NurseHxSubmission, 'triagePriority' | 'pointOfCareTests' | 'vitals'> {
  /** In place of a complaint that wasn't typed. */
  complaint?: string;
  /** In place of a duration that wasn't typed. */
  duration?: string;
  /** The note stands before duration and severity, not after them. */
  noteFirst?: boolean;
  /** Where they have a field of their own; else they are the note. */
  staffObservations?: string;
}

export function buildNurseHx(values: NurseHxValues, options: NurseHxOptions = {}): NurseHxSubmission {
  const complaint = typed(values.hxComplaint) ?? options.complaint?.trim() ?? '';
  const duration = typed(values.hxDuration);
  const note = typed(values.hxNotes);
  const course = courseOf(values);
  const symptoms = listed(values.hxAssociatedSymptoms);
  return {
    chiefComplaint: complaint,
    presentingComplaint: complaint,
    historyOfPresentIllness: [values.hxStory, ...(options.noteFirst ? [note, ...course] : [...course, note])]
      .filter(Boolean)
      .join('. '),
    symptomDuration: duration ?? options.duration,
    severity: values.hxSeverity,
    triagePriority: options.triagePriority,
    notes: note,
    staffObservations: typed(options.staffObservations ?? values.hxNotes),
    allergies: listed(values.hxAllergies),
    medications: listed(values.hxMedications),
    pastMedicalHistory: listed(values.hxPmh),
    pastSurgicalHistory: listed(values.hxPsh),
    familyHistory: typed(values.hxFamilyHistory),
    socialHistory: typed(values.hxSocialHistory),
    associatedSymptoms: symptoms,
    reviewOfSystems: symptoms,
    redFlags: listed(values.hxRedFlags) ?? (values.hxRedFlagsNegative ? ['No red flags reported'] : undefined),
    anythingElseForDoctor:
      typed(values.hxAnythingElse) ?? (values.hxNothingElseConfirmed ? 'Nothing else reported' : undefined),
    missingDomains: values.hxMissingDomains.length ? values.hxMissingDomains : undefined,
    pointOfCareTests: options.pointOfCareTests?.length ? options.pointOfCareTests : undefined,
    vitals: options.vitals,
  };
}

const courseOf = ({ hxDuration, hxSeverity }: NurseHxValues) => [
  typed(hxDuration) && `Duration: ${typed(hxDuration)}`,
  `Severity: ${hxSeverity}`,
];

/** The patient's own words in a recorded history of the illness: without what a nurse has put beside them. */
export const storyIn = (illness: string, recorded: NurseHxValues): string =>
  [...courseOf(recorded), typed(recorded.hxNotes)]
    .filter((part) => part !== undefined)
    .reduce(withoutLast, `. ${illness.trim()}. `)
    .replace(/^\. |\.*\s*$/g, '');

/** The patient may have said the same: what was put beside their words stands behind them. */
function withoutLast(told: string, part: string): string {
  const place = told.lastIndexOf(`. ${part}. `);
  return place < 0 ? told : told.slice(0, place) + told.slice(place + `. ${part}`.length);
}

/** What keeps a history from being sent, if anything does. */
export function nurseHxProblem(values: NurseHxValues, noComplaint = 'Enter the presenting complaint') {
  const isMarked = (domain: HxDomain) => values.hxMissingDomains.includes(domain);
  if (!typed(values.hxComplaint)) return noComplaint;
  if (!typed(values.hxRedFlags) && !values.hxRedFlagsNegative && !isMarked('redFlagsScreened')) {
    return "Enter red flags screened, confirm 'No red flags reported', or mark 'redFlagsScreened' missing.";
  }
  if (!typed(values.hxAnythingElse) && !values.hxNothingElseConfirmed && !isMarked('anythingElseForDoctor')) {
    return "Enter 'Anything else for doctor', confirm 'Nothing else reported', or mark 'anythingElseForDoctor' missing.";
  }
  return undefined;
}

const typed = (text: string): string | undefined => text.trim() || undefined;

const listed = (text: string): string[] | undefined => (text.trim() ? commaList(text) : undefined);
