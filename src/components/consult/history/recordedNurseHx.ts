import { eachMedicineOnce, isDenial, knownOf, realText, redFlagsOf } from '@/components/queue/brief/clinicalText';
import { extractBrief, type IntakeBrief } from '@/components/queue/brief/intakeBrief';
import { consultationsApi } from '@/core/api/endpoints/consultations';
import { doctorApi } from '@/core/api/endpoints/doctors';
import { hasStatus, isRefusal } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { soon } from '@/core/base/within';
import { displayTextsOf } from '@/core/rules/answers';
import { rebase } from '@/core/rules/changes';
import { commaList } from '@/core/rules/typed';
import { hasDecided } from '@/ui/sending/step';
import { keptFor } from '@/ui/sending/useKept';

import { type ConsultationRecord, readConsultation } from '../workspace/consultation';
import { EMPTY_HX, HX_DOMAINS, type HxSeverity, type NurseHxValues, storyIn } from './nurseHx';
import { ehrLists, united, withUnread } from './structuredHistory';

const SEVERITIES: readonly HxSeverity[] = ['mild', 'moderate', 'severe'];
/** As `buildNurseHx` writes it. "Duration: 2 hours, after lunch" alone is the patient's own. */
const COURSE = /(?:\bDuration: ((?:(?!\. [A-Z]).)+)\. )?\bSeverity: (mild|moderate|severe)\b/;

/** The history as it is recorded by now, in the form's own fields: what nobody touches goes out as it came. */
export function recordedNurseHx(
  { complaint = '', nurseIntakeComplete, raw }: ConsultationRecord,
  brief: IntakeBrief,
  patientSummary: unknown,
): NurseHxValues {
  const sources = [brief.raw, fieldsOf(raw.intake), raw];
  const all = (...names: string[]) =>
    sources.flatMap((source) => names.map((name) => displayTextsOf(source[name]))).find(({ length }) => length) ?? [];
  const words = (...names: string[]) => all(...names).join(', ');
  // That there is none is an answer, too, as long as nobody knows of any.
  const listed = (known: string[], ...names: string[]) => united(known, all(...names).filter(isDenial));

  const illness = brief.hpi ?? words('hpi', 'historyOfPresentIllness', 'hpiNarrative');
  // The AI's account may stand beside the nurse's.
  const [, duration, severity = ''] = COURSE.exec(`${words('historyOfPresentIllness')}\n${illness}`) ?? [];
  const told = words('severity') || severity;
  const { ehrAllergies, ehrConditions, ehrMedications } = ehrLists(patientSummary);
  const screened = all('redFlags', 'red_flags');
  const redFlags = redFlagsOf(screened);
  const closing = words('anythingElseForDoctor', 'additionalPatientNotes');
  const isNothingElse = /^nothing else/i.test(closing);
  const recorded: NurseHxValues = {
    ...EMPTY_HX,
    hxComplaint: complaint,
    hxDuration: realText(words('symptomDuration'), duration) ?? '',
    hxSeverity: SEVERITIES.find((severity) => severity === told.toLowerCase()) ?? EMPTY_HX.hxSeverity,
    hxAssociatedSymptoms: words('associatedSymptoms'),
    hxAllergies: listed([...ehrAllergies, ...brief.allergies], 'allergies').join(', '),
    hxMedications: eachMedicineOnce(
      listed([...ehrMedications, ...brief.medications], 'medications', 'currentMedications'),
    ).join(', '),
    hxPmh: listed([...ehrConditions, ...knownOf(all('pastMedicalHistory'))], 'pastMedicalHistory').join(', '),
    hxPsh: words('pastSurgicalHistory'),
    hxFamilyHistory: words('familyHistory'),
    hxSocialHistory: words('socialHistory'),
    hxRedFlags: redFlags.join(', '),
    hxAnythingElse: isNothingElse ? '' : closing,
    hxNotes: brief.nurseNotes ?? '',
    // Only a nurse has asked these: what the intake had no time for is still to be asked.
    ...(nurseIntakeComplete && {
      hxRedFlagsNegative: screened.length > 0 && !redFlags.length,
      hxNothingElseConfirmed: isNothingElse,
      hxMissingDomains: HX_DOMAINS.filter((domain) => all('missingDomains').includes(domain)),
    }),
  };
  // As it was sent: "Nil" counts for no note.
  const hxNotes = words('nurseNotes', 'nurseIntakeNotes', 'staffObservations') || recorded.hxNotes;
  return { ...recorded, hxStory: storyIn(illness, { ...recorded, hxNotes }) };
}

/** The same, as it is by now. */
export async function loadNurseHx(consultationId: string) {
  const [visit, brief, summary] = await Promise.all([
    consultationsApi.get(consultationId).catch(noneYet),
    doctorApi.brief(consultationId).catch(noneYet),
    // Closed to whoever asks, it keeps nothing back of what the patient has told.
    consultationsApi
      .patientSummary(consultationId)
      .catch((failure) => (hasStatus(failure, 403) ? undefined : noneYet(failure))),
  ]);
  const consult = readConsultation(visit);
  return { consult, recorded: recordedNurseHx(consult, extractBrief(brief), summary) };
}

/** Where it can't be read, it is as it was last `recorded`. Else staff are asked first, and `known` does at the next press. */
export async function latestOf<History>(
  consultationId: string,
  read: () => Promise<History | undefined>,
  { recorded, known }: { recorded?: History; known?: History },
): Promise<History> {
  const person = keptFor(`unreadable history ${consultationId}`, () => ({ warnedAt: -Infinity }));
  const latest = await soon(read()).catch((failure) => (hasDecided(person) || isRefusal(failure) ? known : recorded));
  if (latest) return latest;
  person.warnedAt = Date.now();
  throw known ? UNREAD : UNREPLACED;
}

export const UNREAD = new Error(
  'What is recorded of their history could not be read. The next try puts what was typed in its place.',
);
const UNREPLACED = new Error('What is recorded of their history could not be read. Tell the doctor what was typed.');

/** Who had no interview has no brief, but may have allergies on record; a walk-in may be no consultation before they are sent. */
export function noneYet(failure: unknown): void {
  if (!hasStatus(failure, 404)) throw failure;
}

/** What several people add to. All else has but one answer, and the last one stands. */
const LISTS = ['hxAssociatedSymptoms', 'hxAllergies', 'hxMedications', 'hxPmh', 'hxPsh', 'hxRedFlags'] as const;
/** Here "Not taking food" is a finding, and no denial. */
const FINDINGS: readonly string[] = ['hxAssociatedSymptoms', 'hxRedFlags'];
const STORIES = ['hxFamilyHistory', 'hxSocialHistory', 'hxAnythingElse', 'hxNotes'] as const;

/**
 * What was typed, put over the history as it is recorded by now: what a colleague has added since stays. `shown` is what
 * the form said before, or what it has saved.
 */
export function overRecorded(typed: Partial<NurseHxValues>, recorded: NurseHxValues, shown: NurseHxValues) {
  const history: NurseHxValues = { ...recorded, ...typed };
  const hasNews = (name: keyof NurseHxValues) => recorded[name] !== shown[name];
  for (const name of LISTS.filter(hasNews)) {
    const listIn = (one: NurseHxValues) => commaList(one[name]);
    const entries = rebase(listIn(shown), listIn(history), listIn(recorded));
    history[name] = (FINDINGS.includes(name) ? found(entries) : united(entries)).join(', ');
  }
  for (const name of STORIES.filter(hasNews)) {
    history[name] = withUnread(recorded[name], shown[name], history[name]) ?? recorded[name];
  }
  return history;
}

/** "None" stands only where nothing was found. */
const found = (entries: string[]) => {
  const findings = redFlagsOf(entries);
  return findings.length ? findings : entries.slice(0, 1);
};

/**
 * Of a form that begins blank: what was left as it began says nothing, and replaces nothing. What was `saved` and has been
 * taken back since does.
 */
export const filledIn = (values: NurseHxValues, saved: NurseHxValues): Partial<NurseHxValues> =>
  Object.fromEntries(
    Object.entries(values).filter(([name, value]) =>
      [EMPTY_HX, saved].some((before) => JSON.stringify(value) !== JSON.stringify(before[name as keyof NurseHxValues])),
    ),
  );
