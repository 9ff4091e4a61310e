import { EMPTY_HX, nurseHxProblem, type NurseHxValues } from '@/components/consult/history/nurseHx';
import { loadNurseHx } from '@/components/consult/history/recordedNurseHx';

import { ALWAYS_ASKED } from '../handoff/emergency';
import { overRecord, type PatientOnTheWay, saveHistory, saveVitals, wouldLoseVitals } from '../handoff/sendPatient';
import { inOneHand, intakeCalls, isStationDevice, requireStepIn } from '../station/identity';
import type { CareStationSession } from '../station/session';
import type { Station } from '../station/station';
import type { PatientWork, StationState } from '../station/stationState';
import { COMPLETED, NO_PROGRESS } from './conversation';
import { areUnsent, hasAllRequired, unreadableVital } from './walkInVitals';

/**
 * The nurse's own history completes the intake as the AI's does. All of it is as it stood when the button was pressed: by
 * the time of an answer the station may hold the next patient.
 */
export async function handleSaveStructuredAndVitals(station: Station): Promise<void> {
  const work = station.get();
  const { session, vitals } = work;
  if (!session || !requireStepIn(station, () => handleSaveStructuredAndVitals(station))) return;

  const patient = onTheWay(station, session, work);
  const save = async () => {
    const stayInHand = inOneHand();
    if (hasAllRequired(vitals.texts)) await saveVitals(patient);
    stayInHand();
    const isPart = !patient.isEmergency && (await wouldLoseVitals(patient));
    await saveHistory(patient, await overRecord(patient), { withVitals: !isPart });
    if (!isPart) return;
    // The rapid tests went with the history.
    patient.vitals.onSaved(work.sentVitals.texts);
    throw new Error('The history is saved. To replace the recorded vitals, all five are required.');
  };
  await station.act('history', save, {
    check: () => problemOf(patient.history.values) ?? unreadableVital(vitals.texts),
    ok: 'Hx intake & bedside vitals recorded',
    fail: 'Could not save structured Hx & vitals',
    buzz: 'success',
  });
}

const problemOf = (hx: NurseHxValues) => nurseHxProblem(hx, 'Presenting complaint is required to complete Hx intake');

const VITALS = 'vitals and rapid tests';
const HISTORY = 'the typed history';
const OBSERVATIONS = 'the observations (they go with the history)';

/** What staff have typed and the server doesn't have. */
export const unsavedOf = (work: PatientWork): string[] =>
  [
    areVitalsUnsent(work) && VITALS,
    isHistoryUnsent(work) && HISTORY,
    areObservationsUnsent(work) && OBSERVATIONS,
  ].filter((name) => name !== false);

const isHistoryUnsent = ({ hx, savedHx }: PatientWork) => JSON.stringify(hx) !== JSON.stringify(savedHx);

/** They go along with the patient. Later ones wait for the history: alone they are no reason to write one. */
const areObservationsUnsent = ({ isWithDoctor, staffObservations, sentObservations }: PatientWork) =>
  isWithDoctor && !!staffObservations.trim() && staffObservations.trim() !== sentObservations.trim();

export const isEmergency = ({ emergencySessionId, served }: PatientWork): boolean =>
  emergencySessionId !== null || served.triage === 'emergency';

/** Who is served, with what the station holds of them. */
export function onTheWay(station: Station, session: CareStationSession, work: StationState): PatientOnTheWay {
  const { vitals, tests, staffObservations, sentObservations, served, transcript, hx, savedHx, recordedHx, progress } =
    work;
  const { isOpenedElsewhere } = session;
  const isTriaged = !isOpenedElsewhere || served.triage !== 'routine';
  const heard = transcript.filter(({ isTyped }) => isTyped).map(({ text }) => text.replace(/\.+$/, ''));
  // Another patient may be served by then.
  const keep = (change: (now: StationState) => Partial<StationState>) =>
    station.set((now) => (now.generation === work.generation ? change(now) : now));
  return {
    ...session,
    calls: intakeCalls,
    isEmergency: isEmergency(work),
    isWithDoctor: work.isWithDoctor,
    vitals: {
      ...vitals,
      tests,
      name: VITALS,
      isUnsaved: areVitalsUnsent(work),
      onSaved: (texts) => keep(() => ({ sentVitals: { texts, tests } })),
    },
    history: {
      name: HISTORY,
      // Later observations renew a history that staff have saved.
      isUnsaved: isHistoryUnsent(work) || (areObservationsUnsent(work) && savedHx !== EMPTY_HX),
      values: { ...hx, hxComplaint: hx.hxComplaint.trim() || served.complaint },
      // Who reads the record finds them as its note.
      saved: { ...savedHx, hxNotes: savedHx.hxNotes || sentObservations },
      recorded: recordedHx ?? undefined,
      // Of who came from elsewhere it isn't known until the interview goes on here.
      isUntaken: !progress.isCompleted && !(isOpenedElsewhere && progress === NO_PROGRESS),
      yetToAsk: progress.isCompleted ? ALWAYS_ASKED : progress.missingDomains,
      heard,
      options: {
        complaint: served.complaint || heard[0] || 'Emergency',
        noteFirst: true,
        duration: 'Not specified',
        staffObservations,
        // Where they weren't opened here nobody has chosen the "routine" that the form begins with.
        triagePriority: isTriaged ? served.triage : undefined,
      },
      problem: problemOf,
      onSaved: (told) =>
        keep((now) => ({
          progress: { ...now.progress, ...COMPLETED },
          savedHx: hx,
          recordedHx: told,
          sentObservations: staffObservations,
        })),
    },
  };
}

/** For a line that is too weak by the time that the history is sent. A station may read no record. */
export async function readRecordedHx(station: Station): Promise<void> {
  const { session, savedHx } = station.get();
  if (!session || isStationDevice()) return;
  const { recorded } = await loadNurseHx(session.consultationId);
  station.set((now) => (now.session === session && now.savedHx === savedHx ? { recordedHx: recorded } : now));
}

const areVitalsUnsent = ({ vitals: { texts }, tests, sentVitals }: PatientWork): boolean =>
  areUnsent({ texts, tests }, sentVitals);
