/** The three ways on to a doctor: the patient's own phone, this station's terminal, or the queue alone. */
import { getErrorMessage } from '@/core/api/errors';
import { compact } from '@/ui/sending/useFields';

import { isEmergency, onTheWay, unsavedOf } from '../intake/stationPatient';
import { hasAllRequired } from '../intake/walkInVitals';
import { clearStationForNextPatient } from '../station/clearStation';
import { hasStaffIdentity, intakeCalls, requireStepIn } from '../station/identity';
import type { Station } from '../station/station';
import { isHistoryRefused } from './emergency';
import { NO_HANDOFF, readHandoffToken } from './phoneHandoff';
import { saveVitals, sendPatient, type SentPatient } from './sendPatient';

export function handleCreateHandoff(station: Station): void {
  const state = station.get();
  const { session } = state;
  if (!session) return;

  const patient = onTheWay(station, session, state);
  const { isUnsaved, texts } = patient.vitals;
  // All five or none.
  const areDue = isUnsaved && hasAllRequired(texts) && hasStaffIdentity(station);
  const create = async () => {
    const [{ status }] = await Promise.allSettled([areDue && saveVitals(patient)]);
    const isSynced = status === 'fulfilled';
    return { isSynced, handoff: readHandoffToken(await intakeCalls().createHandoffToken(session.sessionId)) };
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

export async function handleSendToDoctor(station: Station, { toTerminal }: { toTerminal: boolean }): Promise<void> {
  const state = station.get();
  const { session, progress, handoff, staffObservations, hx } = state;
  if (!session || !requireStepIn(station, () => handleSendToDoctor(station, { toTerminal }))) return;
  const isServed = station.stillServing();

  const send = async () => {
    station.set({ isBoundForTerminal: toTerminal });
    const notes = compact({ staffObservations, anythingElseForDoctor: hx.hxAnythingElse });
    const patient = onTheWay(station, session, state);
    const sent = await sendPatient(patient, Object.keys(notes).length ? notes : undefined);
    if (!isServed()) return sent;
    station.set({ isWithDoctor: true, ...(!patient.isWithDoctor && { sentObservations: staffObservations }) });
    // With what was typed since.
    return { ...sent, unsaved: unsavedOf(station.get()) };
  };
  const done = toTerminal
    ? 'Connected to Station Consultation Terminal'
    : `${session.patientName} sent to doctor queue`;
  const sentWithout = ({ unsaved, hindrance }: SentPatient) => {
    const told = `${done}. Not saved: ${unsaved.join(', ')}.`;
    return isServed() ? `${told} It is still here: save it again. ${hindrance}`.trim() : told;
  };
  await station.act('send', send, {
    // How far the interview has got elsewhere, such as on the patient's own phone, the server knows alone.
    check: () => !progress.isCompleted && !isEmergency(state) && !session.isOpenedElsewhere && !handoff && INCOMPLETE,
    ok: (sent) => (sent.unsaved.length ? { variant: 'error', message: sentWithout(sent) } : done),
    word: (failure) =>
      isHistoryRefused(failure) ? INCOMPLETE : getErrorMessage(failure, 'Could not send patient to doctor queue'),
    on: session.sessionId,
    buzz: 'success',
    then: ({ unsaved, consultationId }) => {
      if (!toTerminal && !unsaved.length) return clearStationForNextPatient(station);
      station.set((now) => ({
        session: now.session && { ...now.session, consultationId, status: 'in_queue' },
        ...(toTerminal && { isTerminalOpen: true, stage: now.mode === 'kiosk' ? 'terminal' : now.stage }),
      }));
    },
  });
}
