import { buildNurseHx, nurseHxProblem } from '@/components/consult/history/nurseHx';
import { hardwareStamp } from '@/core/rules/clinical/vitalLevels';

import { intakeCalls, requireStepIn } from '../station/identity';
import type { Station } from '../station/station';
import type { PatientWork } from '../station/stationState';
import { hasAllFive, measuredVitals, unreadableBedsideVital, walkInVitalsBody } from './bedsideVitals';
import { COMPLETED } from './conversation';

/** The nurse's own history completes the intake as the AI's does. */
export function handleSaveStructuredAndVitals(station: Station): void {
  const state = station.get();
  const { session, served, vitals, tests, staffObservations } = state;
  if (!session || !requireStepIn(station, () => handleSaveStructuredAndVitals(station))) return;

  const hx = { ...state.hx, hxComplaint: state.hx.hxComplaint.trim() || served.complaint };
  const measured = measuredVitals(vitals.texts);
  const submission = buildNurseHx(hx, {
    noteFirst: true,
    duration: 'Not specified',
    // Where they weren't opened here nobody has chosen the "routine" that the form begins with.
    triagePriority: session.isOpenedElsewhere && served.triage === 'routine' ? undefined : served.triage,
    staffObservations,
    pointOfCareTests: tests,
    vitals: measured && { ...measured, ...hardwareStamp(vitals.bleToken) },
  });
  const save = async () => {
    if (hasAllFive(vitals.texts)) await sendVitals(station, session.sessionId);
    await intakeCalls().nurseComplete(session.consultationId, submission);
  };
  void station.act('history', save, {
    check: () =>
      nurseHxProblem(hx, 'Presenting complaint is required to complete Hx intake') ??
      unreadableBedsideVital(vitals.texts),
    ok: 'Hx intake & bedside vitals recorded',
    fail: 'Could not save structured Hx & vitals',
    buzz: 'success',
    then: () => station.set(({ progress }) => ({ progress: { ...progress, ...COMPLETED } })),
  });
}

export async function sendVitals(station: Station, sessionId: string): Promise<void> {
  const work = station.get();
  const isServed = station.stillServing();
  await intakeCalls().walkInVitals(sessionId, walkInVitalsBody(work.vitals.texts, work.tests, work.vitals.bleToken));
  if (isServed()) station.set({ vitalsFingerprint: fingerprintOf(work) });
}

export const hasUnsentVitals = (work: PatientWork): boolean =>
  hasAllFive(work.vitals.texts) && fingerprintOf(work) !== work.vitalsFingerprint;

function fingerprintOf({ vitals: { texts }, tests }: PatientWork): string {
  const five = [texts.bp, texts.temp, texts.hr, texts.spo2, texts.weight].map((text) => text?.trim());
  return [...five, tests.length].join('|');
}
