import { buildNurseHx, EMPTY_HX, type NurseHxOptions, type NurseHxValues } from '@/components/consult/history/nurseHx';
import {
  filledIn,
  latestOf,
  loadNurseHx,
  noneYet,
  overRecorded,
  UNREAD,
} from '@/components/consult/history/recordedNurseHx';
import { readConsultation } from '@/components/consult/workspace/consultation';
import type { TypedVitals } from '@/components/patient-identity/vitals/typedVitals';
import { consultationsApi } from '@/core/api/endpoints/consultations';
import { intakeApi } from '@/core/api/endpoints/intake';
import { getErrorMessage, leavesOpen } from '@/core/api/errors';
import { fieldsOf, present } from '@/core/base/readers';
import { soon } from '@/core/base/within';
import { hardwareStamp } from '@/core/rules/clinical/vitalLevels';
import { fieldsIn } from '@/core/rules/clinical/vitalSigns';
import { firstStr } from '@/core/rules/words';
import { briefly } from '@/ui/sending/briefly';

import { hasAllRequired, type Measurements, measuredVitals, unreadableVital, vitalsBody } from '../intake/walkInVitals';
import { inOneHand, type intakeCalls } from '../station/identity';
import { emergencyHx, isAnswered, isHistoryRefused, toldOnce } from './emergency';

interface Typed {
  /** As staff call it. */
  name: string;
  /** The server doesn't have it. */
  isUnsaved: boolean;
}

/** A patient on the way to the doctor, with what staff have typed of them on this screen. */
export interface PatientOnTheWay {
  /** As whom they are sent: a station's tablet also has the screens of whoever has signed in on it. */
  calls: typeof intakeCalls;
  sessionId: string;
  consultationId: string;
  isEmergency: boolean;
  /** They were sent before: what was typed since is saved, and nobody sends them a second time. */
  isWithDoctor: boolean;
  /** As the board has it: before they are sent there may be no consultation that shows what a colleague has taken. */
  areMeasured?: boolean;
  vitals: Typed & Measurements & { bleToken?: string; onSaved: (texts: TypedVitals) => void };
  history: Typed & {
    values: NurseHxValues;
    /** What the server has had of these, or what the form began with. */
    saved: NurseHxValues;
    /** The record as it was last read, for a line that is too weak by now. */
    recorded?: NurseHxValues;
    /** Nobody has finished the interview, here or elsewhere. */
    isUntaken: boolean;
    /** What the interview hasn't got to, and what the patient has answered here. */
    yetToAsk: readonly string[];
    heard?: string[];
    /** Missing, too, but the form has no chip for them. */
    otherDomains?: string[];
    options: NurseHxOptions;
    /** What keeps it from being sent, where that isn't left to the server. */
    problem?: (told: NurseHxValues) => string | undefined;
    onSaved: (sent: NurseHxValues) => void;
  };
}

export type SentPatient = Awaited<ReturnType<typeof sendPatient>>;

/**
 * How a patient gets to the doctor, from their own page as from the care station:
 *
 * 1. Vitals and history go first, so that the doctor finds them as they stand on the screen.
 * 2. An emergency goes at once, with both beside it, and gets a history of its own only if the server wants one.
 * 3. What was typed goes over the record as it is by then; where nobody can read that, staff are asked first.
 * 4. Who has finished the interview on their own phone is sent on: whether a history is missing, the server knows alone.
 * 5. What didn't arrive is named, and stays where it was typed.
 */
export async function sendPatient(patient: PatientOnTheWay, notes?: object) {
  const { calls, sessionId, isEmergency, isWithDoctor, vitals, history } = patient;
  const stayInHand = inOneHand();
  /** With the reason, where it stays unsaved however often it is sent. */
  const unsaved = new Map([vitals, history].filter(({ isUnsaved }) => isUnsaved).map(({ name }) => [name, '']));
  const explain = ({ name }: Typed, failure: unknown) => {
    if (!leavesOpen(failure)) unsaved.set(name, getErrorMessage(failure).replace(/\.?$/, '.'));
  };

  const giveVitals = async () => {
    if (!isEmergency && (await wouldLoseVitals(patient))) {
      // Rapid tests replace no measurement.
      if (vitals.tests.length) await saveVitals({ ...patient, vitals: { ...vitals, texts: {} } });
      throw new Error('All five vitals are required');
    }
    await saveVitals(patient);
    unsaved.delete(vitals.name);
  };
  const typed = history.isUnsaved ? overRecord(patient) : Promise.resolve(undefined);
  const giveHistory = async () => {
    const told = await typed;
    if (!told) return false;
    const give = () => saveHistory(patient, told);
    const giveAllThereIs = () => saveAllThereIs(patient, told);
    await (!isEmergency ? give() : history.isUntaken ? giveAllThereIs() : unlessWanting(give, giveAllThereIs));
    return unsaved.delete(history.name);
  };
  let fault: unknown;
  const givingHistory = giveHistory().catch((failure) => {
    fault = failure;
    explain(history, failure);
    return false;
  });
  const givingVitals = vitals.isUnsaved && giveVitals().catch((failure) => explain(vitals, failure));
  const giving = Promise.all([givingHistory, givingVitals]);
  const send = async () => (isWithDoctor ? undefined : calls().walkInSend(sessionId, notes));

  const sendAtOnce = () =>
    unlessWanting(send, async () => {
      if (!(await givingHistory)) {
        const told = await typed.catch(() => undefined);
        await saveAllThereIs(patient, told);
        if (told) unsaved.delete(history.name);
      }
      return send();
    });
  const sendBehind = async () => {
    await giving;
    // Without a history the server takes nobody. All else keeps nobody from the doctor.
    if (isHistoryRefused(fault)) throw fault;
    stayInHand();
    return unlessWanting(send, (refusal) => Promise.reject(fault === UNREAD ? fault : refusal));
  };
  const { consultationId } = fieldsOf(await (isEmergency ? sendAtOnce() : sendBehind()));
  await briefly(() => giving);
  return {
    consultationId: firstStr(consultationId) ?? patient.consultationId,
    unsaved: [...unsaved.keys()],
    hindrance: [...new Set(unsaved.values())].filter(Boolean).join(' '),
  };
}

export async function saveVitals({ calls, sessionId, vitals }: PatientOnTheWay): Promise<void> {
  const fault = unreadableVital(vitals.texts);
  if (fault) throw new Error(fault);
  await calls().walkInVitals(sessionId, vitalsBody(vitals));
  vitals.onSaved(vitals.texts);
}

/** Whether the record has one that isn't typed here. A few that were taken anew would stand in the place of all. */
export async function wouldLoseVitals({ calls, consultationId, areMeasured, vitals: { texts } }: PatientOnTheWay) {
  if (!measuredVitals(texts) || hasAllRequired(texts)) return false;
  if (areMeasured) return true;
  // A station may read no record.
  if (calls() !== intakeApi) return false;
  const visit = await soon(consultationsApi.get(consultationId).catch(noneYet)).then(readConsultation, () => undefined);
  const recorded = fieldsOf(visit?.vitals);
  // What can't be read may hold some.
  return !visit || fieldsIn('walkIn').some((name) => present(recorded[name]) !== undefined && !texts[name]?.trim());
}

/** As it is by now: the patient may have gone on with the AI. A station may read none, and has only what it saved. */
const readRecord = async ({ calls, consultationId, history }: PatientOnTheWay) =>
  calls() === intakeApi ? (await loadNurseHx(consultationId)).recorded : history.recorded;

/** What was typed, over the record: a list that is sent replaces theirs. */
export async function overRecord(patient: PatientOnTheWay) {
  const { consultationId, isEmergency, history } = patient;
  const { values, saved, recorded, isUntaken, heard = [], problem } = history;
  // A record that is closed to whoever asks, as at a station, holds up no work. But a part replaces no history of an emergency.
  const isPart = !problem || !!problem(values);
  const known = recorded ?? (isEmergency && !isUntaken && isPart ? undefined : saved);
  const latest = await latestOf(consultationId, async () => (await readRecord(patient)) ?? known, { recorded, known });
  const typed = filledIn(values, saved);
  // Whoever marks one beside an answer means it.
  const hxMissingDomains = latest.hxMissingDomains.filter(
    (domain) => isAnswered(domain, latest) || !isAnswered(domain, typed),
  );
  // What was read before, or saved here, lacks what the patient has said since.
  const hxStory = (latest !== recorded && latest.hxStory) || toldOnce(latest.hxStory, ...heard);
  return overRecorded({ hxMissingDomains, hxStory, ...typed }, latest, saved);
}

/**
 * The doctor of an emergency gets what there is: what nobody has asked is named as missing. Where nothing was typed, or that
 * can't be put over the record, it is a blank one but for the patient's own story, so that what was told elsewhere stays.
 */
async function saveAllThereIs(patient: PatientOnTheWay, told?: NurseHxValues) {
  const { history } = patient;
  // Where something was typed, the record couldn't be read just now.
  const read = history.isUnsaved ? undefined : await soon(readRecord(patient), 3_000).catch(() => undefined);
  const { hxStory } = read ?? history.recorded ?? EMPTY_HX;
  await saveHistory(patient, emergencyHx(told ?? { ...EMPTY_HX, hxStory }, history), { isBlank: !told });
}

/** With vitals that the server doesn't have: of those that it has, a colleague may have measured newer ones. */
export async function saveHistory(
  patient: PatientOnTheWay,
  told: NurseHxValues,
  { isBlank = false, withVitals = false } = {},
) {
  const { calls, consultationId, isEmergency, vitals, history } = patient;
  const { texts, tests, bleToken } = vitals;
  const problem = !isEmergency && history.problem?.(told);
  if (problem) throw new Error(problem);
  const areVitalsDue = withVitals || (isEmergency && vitals.isUnsaved);
  const measured = areVitalsDue ? measuredVitals(texts) : undefined;
  const missingDomains = [...(history.otherDomains ?? []), ...told.hxMissingDomains];
  await calls().nurseComplete(consultationId, {
    ...buildNurseHx(told, {
      ...history.options,
      ...(isEmergency && { triagePriority: 'emergency' }),
      pointOfCareTests: tests,
      vitals: measured && { ...measured, ...hardwareStamp(bleToken) },
    }),
    missingDomains: missingDomains.length ? missingDomains : undefined,
  });
  // Where it isn't all five, nothing else takes them to the doctor.
  if (areVitalsDue && !hasAllRequired(texts) && !unreadableVital(texts)) vitals.onSaved(texts);
  if (!isBlank) history.onSaved(told);
}

/** `otherwise` where the server finds a history wanting. */
const unlessWanting = <Answer>(write: () => Promise<Answer>, otherwise: (refusal: unknown) => Promise<Answer>) =>
  write().catch((failure: unknown) => (isHistoryRefused(failure) ? otherwise(failure) : Promise.reject(failure)));
