/** The three ways on to a doctor: the patient's own phone, this station's terminal, or the queue alone. */
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { briefly } from '@/ui/briefly';
import { compact } from '@/ui/useFields';

import { hasUnsentVitals, saveUnsaved, sendVitals, unsavedOf } from '../intake/saveHistory';
import { clearStationForNextPatient } from '../station/clearStation';
import { hasStaffIdentity, inOneHand, intakeCalls, requireStepIn } from '../station/identity';
import type { Station } from '../station/station';
import { NO_HANDOFF, readHandoffToken } from './phoneHandoff';

export function handleCreateHandoff(station: Station): void {
  const state = station.get();
  const { session } = state;
  if (!session) return;

  const syncVitals = () =>
    sendVitals(station, session, state).then(
      () => true,
      () => false,
    );
  const create = async () => {
    const isSynced = hasUnsentVitals(state) && hasStaffIdentity(station) ? await syncVitals() : true;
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
  const { session, progress, emergencySessionId, served, staffObservations, hx } = state;
  if (!session || !requireStepIn(station, () => handleSendToDoctor(station, { toTerminal }))) return;
  const isServed = station.stillServing();
  const isEmergency = emergencySessionId !== null || served.triage === 'emergency';

  const send = async () => {
    station.set({ isBoundForTerminal: toTerminal });
    const stayInHand = inOneHand();
    const saving = saveUnsaved(station, session, state);
    // An emergency goes out beside it: in a dead spot the doctor would hear of it half a minute later.
    if (!isEmergency) await saving.end;
    stayInHand();
    const notes = compact({ staffObservations, anythingElseForDoctor: hx.hxAnythingElse });
    const answer = await intakeCalls().walkInSend(session.sessionId, Object.keys(notes).length ? notes : undefined);
    await briefly(() => saving.end);
    return {
      unsaved: isServed() ? unsavedOf(station.get()) : [...saving.left],
      consultationId: firstStr(fieldsOf(answer).consultationId) ?? session.consultationId,
    };
  };
  const done = toTerminal
    ? 'Connected to Station Consultation Terminal'
    : `${session.patientName} sent to doctor queue`;
  const sentWithout = (unsaved: string[]) =>
    `${done}. Not saved: ${unsaved.join(', ')}.${isServed() ? ' It is still here: save it again.' : ''}`;
  await station.act('send', send, {
    check: () => !progress.isCompleted && !emergencySessionId && INCOMPLETE,
    ok: ({ unsaved }) => (unsaved.length ? { variant: 'error', message: sentWithout(unsaved) } : done),
    fail: 'Could not send patient to doctor queue',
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
