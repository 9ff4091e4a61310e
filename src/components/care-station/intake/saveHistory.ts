import { buildNurseHx, nurseHxProblem, type NurseHxValues } from '@/components/consult/history/nurseHx';
import { filledIn, loadNurseHx, overRecorded } from '@/components/consult/history/recordedNurseHx';
import { soon } from '@/core/base/within';
import { hardwareStamp } from '@/core/rules/clinical/vitalLevels';
import { fieldsIn } from '@/core/rules/clinical/vitalSigns';

import { ALWAYS_ASKED, emergencyHx } from '../handoff/emergency';
import { inOneHand, intakeCalls, isStationDevice, requireStepIn } from '../station/identity';
import type { CareStationSession } from '../station/session';
import type { Station } from '../station/station';
import type { PatientWork, StationState } from '../station/stationState';
import { hasAllRequired, measuredVitals, unreadableVital, walkInVitalsBody } from './walkInVitals';
import { COMPLETED, NO_PROGRESS } from './conversation';

/**
 * The nurse's own history completes the intake as the AI's does. All of it is as it stood when the button was pressed: by
 * the time of an answer the station may hold the next patient.
 */
export async function handleSaveStructuredAndVitals(station: Station): Promise<void> {
  const work = station.get();
  const { session, vitals } = work;
  if (!session || !requireStepIn(station, () => handleSaveStructuredAndVitals(station))) return;

  const save = async () => {
    const stayInHand = inOneHand();
    if (hasAllRequired(vitals.texts)) await sendVitals(station, session, work);
    stayInHand();
    await sendHistory(station, session, work);
  };
  await station.act('history', save, {
    check: () => historyProblem(work) ?? unreadableVital(vitals.texts),
    ok: 'Hx intake & bedside vitals recorded',
    fail: 'Could not save structured Hx & vitals',
    buzz: 'success',
  });
}

const VITALS = 'vitals and rapid tests';
const HISTORY = 'the typed history';

/** What staff have typed and the server doesn't have. */
export const unsavedOf = (work: PatientWork): string[] => [
  ...(areVitalsUnsent(work) ? [VITALS] : []),
  ...(JSON.stringify(work.hx) !== JSON.stringify(work.savedHx) ? [HISTORY] : []),
];

export const isEmergency = ({ emergencySessionId, served }: PatientWork): boolean =>
  emergencySessionId !== null || served.triage === 'emergency';

/**
 * Before the patient leaves. Gives what is left of it, which shrinks as the answers come, and the end of the work; and what
 * gives an emergency a history where the server wants one.
 */
export function saveUnsaved(station: Station, session: CareStationSession, work: StationState) {
  const left = new Set(unsavedOf(work));
  const save = async (part: string, send: () => Promise<void>) => {
    if (!left.has(part)) return false;
    await send();
    return left.delete(part);
  };
  const giveEmergencyHx = async () => {
    // Only what somebody has typed can replace what the AI has heard: else no reading holds an emergency up.
    const hx = unsavedOf(work).includes(HISTORY) ? await overRecordedHx(station, work) : hxOf(work);
    await sendHistory(station, session, work, emergencyHxOf(work, hx));
  };
  const history = save(HISTORY, () =>
    isEmergency(work) && isUntaken(session, work) ? giveEmergencyHx() : sendHistory(station, session, work),
  );
  const end = Promise.allSettled([save(VITALS, () => sendVitals(station, session, work)), history]);
  const giveHistory = async () => {
    if (await history.catch(() => false)) return;
    await giveEmergencyHx();
    left.delete(HISTORY);
  };
  return { left, end, giveHistory };
}

/** Of who came from elsewhere it isn't known until the interview goes on here. */
const isUntaken = ({ isOpenedElsewhere }: CareStationSession, { progress }: PatientWork) =>
  !progress.isCompleted && !(isOpenedElsewhere && progress === NO_PROGRESS);

export async function sendVitals(station: Station, session: CareStationSession, work: StationState): Promise<void> {
  const { texts, bleToken } = work.vitals;
  const fault = unreadableVital(texts);
  if (fault) throw new Error(fault);
  await intakeCalls().walkInVitals(session.sessionId, walkInVitalsBody(texts, work.tests, bleToken));
  keep(station, work, () => ({ vitalsFingerprint: fingerprintOf(work) }));
}

/** A colleague or the AI may have taken a history already. A kiosk may read no record, and sends what was typed. */
export async function readRecordedHx(station: Station, work = station.get()): Promise<NurseHxValues | null> {
  if (!work.session || isStationDevice()) return work.recordedHx;
  const { recorded } = await loadNurseHx(work.session.consultationId);
  keep(station, work, ({ savedHx }) => (savedHx === work.savedHx ? { recordedHx: recorded } : {}));
  return recorded;
}

/** Over what is recorded by now: the patient may have gone on with the AI on their own phone, and a list replaces theirs. */
async function overRecordedHx(station: Station, work: StationState): Promise<NurseHxValues> {
  const { savedHx } = work;
  // On a weak line, what was read as the form was opened has to do.
  const latest = await soon(readRecordedHx(station, work)).catch(() => work.recordedHx);
  return latest ? overRecorded(filledIn(hxOf(work), savedHx), latest, savedHx) : hxOf(work);
}

/** With what has been measured. Where that isn't all five, nothing else takes it to the doctor. */
async function sendHistory(
  station: Station,
  session: CareStationSession,
  work: StationState,
  ofEmergency?: NurseHxValues,
): Promise<void> {
  const { vitals, tests, staffObservations } = work;
  const told = ofEmergency ?? (await overRecordedHx(station, work));
  const fault = nurseHxProblem(told, NO_COMPLAINT);
  // The doctor of an emergency gets what there is of it, but not in the place of a history that could not be read.
  const isEnough = isEmergency(work) && station.get().recordedHx !== null;
  if (fault && !isEnough) throw new Error(fault);
  const hx = fault ? emergencyHxOf(work, told) : told;
  const measured = measuredVitals(vitals.texts);
  const submission = buildNurseHx(hx, {
    noteFirst: true,
    duration: 'Not specified',
    triagePriority: priorityOf(session, work),
    staffObservations,
    pointOfCareTests: tests,
    vitals: measured && { ...measured, ...hardwareStamp(vitals.bleToken) },
  });
  await intakeCalls().nurseComplete(session.consultationId, submission);
  const isAllThereIs = !hasAllRequired(vitals.texts) && !unreadableVital(vitals.texts);
  keep(station, work, ({ progress }) => ({
    progress: { ...progress, ...COMPLETED },
    savedHx: work.hx,
    recordedHx: hx,
    ...(isAllThereIs && { vitalsFingerprint: fingerprintOf(work) }),
  }));
}

/** Where they weren't opened here nobody has chosen the "routine" that the form begins with. */
function priorityOf({ isOpenedElsewhere }: CareStationSession, work: PatientWork) {
  if (isEmergency(work)) return 'emergency';
  const { triage } = work.served;
  return isOpenedElsewhere && triage === 'routine' ? undefined : triage;
}

/** Notes what the server has, unless another patient is served by now. */
const keep = (
  station: Station,
  { generation }: StationState,
  change: (now: StationState) => Partial<StationState>,
): void => station.set((now) => (now.generation === generation ? change(now) : now));

const hxOf = ({ hx, served }: PatientWork) => ({ ...hx, hxComplaint: hx.hxComplaint.trim() || served.complaint });

/** What the patient has told the AI stands for what nobody has typed: this history takes the place of the AI's. */
function emergencyHxOf(work: PatientWork, hx: NurseHxValues): NurseHxValues {
  const told = work.transcript.filter(({ sender }) => sender !== 'ai').map(({ text }) => text);
  const story = { hxComplaint: hx.hxComplaint || told[0] || 'Emergency', hxNotes: hx.hxNotes || told.join('. ') };
  const { isCompleted, missingDomains } = work.progress;
  return emergencyHx({ ...hx, ...story }, isCompleted ? ALWAYS_ASKED : missingDomains);
}

const NO_COMPLAINT = 'Presenting complaint is required to complete Hx intake';

const historyProblem = (work: PatientWork) => nurseHxProblem(hxOf(work), NO_COMPLAINT);

/** For a phone handoff, which sends all five or none. */
export const hasUnsentVitals = (work: PatientWork): boolean =>
  hasAllRequired(work.vitals.texts) && areVitalsUnsent(work);

export const areVitalsUnsent = (work: PatientWork): boolean =>
  fingerprintOf(work) !== (work.vitalsFingerprint || fingerprintOf(NOTHING_MEASURED));

const NOTHING_MEASURED: Pick<PatientWork, 'vitals' | 'tests'> = { vitals: { texts: {}, sensed: [] }, tests: [] };

function fingerprintOf({ vitals: { texts }, tests }: Pick<PatientWork, 'vitals' | 'tests'>): string {
  return JSON.stringify([...fieldsIn('walkIn').map((name) => texts[name]?.trim() ?? ''), tests]);
}
