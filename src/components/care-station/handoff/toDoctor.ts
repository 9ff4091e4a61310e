/** The three ways on to a doctor: the patient's own phone, this station's terminal, or the queue alone. */
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { compact } from '@/ui/useFields';

import { hasUnsentVitals, sendVitals } from '../intake/saveHistory';
import { clearStationForNextPatient } from '../station/clearStation';
import { hasStaffIdentity, intakeCalls, leavePatientAlone, requireStepIn } from '../station/identity';
import type { Station } from '../station/station';
import { NO_HANDOFF, readHandoffToken } from './phoneHandoff';

export function handleCreateHandoff(station: Station): void {
  const state = station.get();
  if (!state.session) return;
  const { sessionId } = state.session;

  const syncVitals = () =>
    sendVitals(station, sessionId).then(
      () => true,
      () => false,
    );
  const create = async () => {
    const isSynced = hasUnsentVitals(state) && hasStaffIdentity() ? await syncVitals() : true;
    return { isSynced, handoff: readHandoffToken(await intakeCalls().createHandoffToken(sessionId)) };
  };
  void station.act('handoff', create, {
    ok: ({ isSynced, handoff: { handoffCode } }) =>
      isSynced
        ? `Phone handoff code generated: ${handoffCode}`
        : {
            variant: 'error',
            message: `Phone handoff code generated (${handoffCode}), but some saved Hx/vitals could not be synced — please verify on phone or with nurse`,
          },
    fail: NO_HANDOFF,
    buzz: 'success',
    then: ({ handoff }) => station.set({ handoff }),
  });
}

const INCOMPLETE =
  'Please complete the full multi-domain AI History (Hx) intake (including any additional details for the doctor) first.';

export function handleSendToDoctor(station: Station, { toTerminal }: { toTerminal: boolean }): void {
  const { session, progress, emergencySessionId, staffObservations, hx } = station.get();
  if (!session || !requireStepIn(station, () => handleSendToDoctor(station, { toTerminal }))) return;

  const notes = compact({ staffObservations, anythingElseForDoctor: hx.hxAnythingElse });
  const send = () => {
    station.set({ isBoundForTerminal: toTerminal });
    return intakeCalls().walkInSend(session.sessionId, Object.keys(notes).length ? notes : undefined);
  };
  void station.act('send', send, {
    check: () => !progress.isCompleted && !emergencySessionId && INCOMPLETE,
    ok: toTerminal ? 'Connected to Station Consultation Terminal' : `${session.patientName} sent to doctor queue`,
    fail: 'Could not send patient to doctor queue',
    buzz: 'success',
    then: (answer) =>
      toTerminal
        ? openTerminal(station, firstStr(fieldsOf(answer).consultationId) ?? session.consultationId)
        : clearStationForNextPatient(station),
  });
}

function openTerminal(station: Station, consultationId: string): void {
  station.set(({ session, mode, stage }) => ({
    session: session && { ...session, consultationId, status: 'in_queue' },
    isTerminalOpen: true,
    stage: mode === 'kiosk' ? 'terminal' : stage,
  }));
  leavePatientAlone(station);
}
