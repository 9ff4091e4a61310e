import { buildNurseHx, nurseHxProblem } from '@/components/consult/history/nurseHx';
import { hardwareStamp } from '@/core/rules/clinical/vitalLevels';

import { inOneHand, intakeCalls, requireStepIn } from '../station/identity';
import type { CareStationSession } from '../station/session';
import type { Station } from '../station/station';
import type { PatientWork } from '../station/stationState';
import { hasAllFive, measuredVitals, unreadableBedsideVital, walkInVitalsBody } from './bedsideVitals';
import { COMPLETED } from './conversation';

/** The nurse's own history completes the intake as the AI's does. */
export async function handleSaveStructuredAndVitals(station: Station): Promise<void> {
  const { session, vitals } = station.get();
  if (!session || !requireStepIn(station, () => handleSaveStructuredAndVitals(station))) return;

  const save = async () => {
    const stayInHand = inOneHand();
    if (hasAllFive(vitals.texts)) await sendVitals(station, session);
    stayInHand();
    await sendHistory(station, session);
  };
  await station.act('history', save, {
    check: () => historyProblem(station.get()) ?? unreadableBedsideVital(vitals.texts),
    ok: 'Hx intake & bedside vitals recorded',
    fail: 'Could not save structured Hx & vitals',
    buzz: 'success',
  });
}

/** Before the patient leaves: what was typed since the last save is saved too. Gives what could not be. */
export async function saveUnsaved(station: Station, session: CareStationSession): Promise<string[]> {
  const before = station.get();
  await Promise.allSettled([
    areVitalsUnsent(before) && sendVitals(station, session),
    before.hx !== before.savedHx && sendHistory(station, session),
  ]);
  const now = station.get();
  return [
    ...(areVitalsUnsent(now) ? ['vitals and rapid tests'] : []),
    ...(now.hx !== now.savedHx ? ['the typed history'] : []),
  ];
}

export const notSaved = (unsaved: string[]) => `Not saved: ${unsaved.join(', ')}. It is still here: save it again.`;

export async function sendVitals(station: Station, { sessionId }: CareStationSession): Promise<void> {
  const work = station.get();
  const fault = unreadableBedsideVital(work.vitals.texts);
  if (fault) throw new Error(fault);
  const isServed = station.stillServing();
  await intakeCalls().walkInVitals(sessionId, walkInVitalsBody(work.vitals.texts, work.tests, work.vitals.bleToken));
  if (isServed()) station.set({ vitalsFingerprint: fingerprintOf(work) });
}

/** With what has been measured. Where that isn't all five, nothing else takes it to the doctor. */
async function sendHistory(station: Station, session: CareStationSession): Promise<void> {
  const work = station.get();
  const { served, vitals, tests, staffObservations } = work;
  const fault = historyProblem(work);
  if (fault) throw new Error(fault);
  const isServed = station.stillServing();
  const measured = measuredVitals(vitals.texts);
  const submission = buildNurseHx(hxOf(work), {
    noteFirst: true,
    duration: 'Not specified',
    // Where they weren't opened here nobody has chosen the "routine" that the form begins with.
    triagePriority: session.isOpenedElsewhere && served.triage === 'routine' ? undefined : served.triage,
    staffObservations,
    pointOfCareTests: tests,
    vitals: measured && { ...measured, ...hardwareStamp(vitals.bleToken) },
  });
  await intakeCalls().nurseComplete(session.consultationId, submission);
  if (!isServed()) return;
  const isAllThereIs = !hasAllFive(vitals.texts) && !unreadableBedsideVital(vitals.texts);
  station.set(({ progress }) => ({
    progress: { ...progress, ...COMPLETED },
    savedHx: work.hx,
    ...(isAllThereIs && { vitalsFingerprint: fingerprintOf(work) }),
  }));
}

const hxOf = ({ hx, served }: PatientWork) => ({ ...hx, hxComplaint: hx.hxComplaint.trim() || served.complaint });

const historyProblem = (work: PatientWork) =>
  nurseHxProblem(hxOf(work), 'Presenting complaint is required to complete Hx intake');

/** For a phone handoff, which sends all five or none. */
export const hasUnsentVitals = (work: PatientWork): boolean => hasAllFive(work.vitals.texts) && areVitalsUnsent(work);

const areVitalsUnsent = (work: PatientWork): boolean =>
  fingerprintOf(work) !== (work.vitalsFingerprint || fingerprintOf(NOTHING_MEASURED));

const NOTHING_MEASURED: Pick<PatientWork, 'vitals' | 'tests'> = { vitals: { texts: {}, sensed: [] }, tests: [] };

function fingerprintOf({ vitals: { texts }, tests }: Pick<PatientWork, 'vitals' | 'tests'>): string {
  const five = [texts.bp, texts.temp, texts.hr, texts.spo2, texts.weight].map((text) => text?.trim() ?? '');
  return JSON.stringify([...five, tests]);
}
