/** The three ways on to a doctor: the patient's own phone, this station's terminal, or the queue alone. */
import { getErrorMessage } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { briefly } from '@/ui/sending/briefly';
import { compact } from '@/ui/sending/useFields';

import { hasUnsentVitals, isEmergency, saveUnsaved, sendVitals, unsavedOf } from '../intake/saveHistory';
import { clearStationForNextPatient } from '../station/clearStation';
import { hasStaffIdentity, inOneHand, intakeCalls, requireStepIn } from '../station/identity';
import type { Station } from '../station/station';
import { isHistoryRefused, sendAtOnce } from './emergency';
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
  const { session, progress, handoff, isWithDoctor, staffObservations, hx } = state;
  if (!session || !requireStepIn(station, () => handleSendToDoctor(station, { toTerminal }))) return;
  const isServed = station.stillServing();
  const isUrgent = isEmergency(state);

  const send = async () => {
    station.set({ isBoundForTerminal: toTerminal });
    const stayInHand = inOneHand();
    const saving = saveUnsaved(station, session, state);
    if (!isUrgent) await saving.end;
    stayInHand();
    const notes = compact({ staffObservations, anythingElseForDoctor: hx.hxAnythingElse });
    const sendOn = () => intakeCalls().walkInSend(session.sessionId, Object.keys(notes).length ? notes : undefined);
    // Whoever saves the rest doesn't send them a second time.
    const answer = isWithDoctor ? undefined : await (isUrgent ? sendAtOnce(sendOn, saving.giveHistory) : sendOn());
    if (isServed()) station.set({ isWithDoctor: true });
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
    // How far the interview has got elsewhere, such as on the patient's own phone, the server knows alone.
    check: () => !progress.isCompleted && !isUrgent && !session.isOpenedElsewhere && !handoff && INCOMPLETE,
    ok: ({ unsaved }) => (unsaved.length ? { variant: 'error', message: sentWithout(unsaved) } : done),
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
