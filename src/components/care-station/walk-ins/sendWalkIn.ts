import { buildNurseHx, type NurseHxValues } from '@/components/consult/history/nurseHx';
import { intakeApi } from '@/core/api/endpoints/intake';
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { briefly } from '@/ui/sending/briefly';
import { compact } from '@/ui/sending/useFields';

import { emergencyHx, isHistoryRefused, sendAtOnce } from '../handoff/emergency';
import { measuredVitals } from '../intake/walkInVitals';
import { inOneHand } from '../station/identity';
import type { WalkInHistory } from './useWalkInHistory';
import type { WalkInVitals } from './useWalkInVitals';

export interface SentWalkIn {
  consultationId: string;
  /** What the doctor doesn't get, in words: it stays on the screen. */
  unsaved: string[];
}

/** Vitals and history go first, so that the doctor finds them as they stand on the screen; for an emergency, beside. */
export async function sendWalkIn(
  sessionId: string,
  vitals: WalkInVitals,
  history: WalkInHistory,
  { isSent, isEmergency }: { isSent: boolean; isEmergency: boolean },
): Promise<SentWalkIn> {
  const stayInHand = inOneHand();
  const goesAlong = !isSent && history.isComplete && history.isNoteAlone;
  const isDue = history.isUnsaved && !goesAlong;
  const unsaved = new Set(isDue ? [VITALS, HISTORY] : [VITALS]);
  const saveVitals = async () => {
    await vitals.saveUnsaved({ isEmergency });
    unsaved.delete(VITALS);
  };
  // Only what somebody has typed can replace what the AI has heard: else no reading holds an emergency up.
  const overRecorded = history.isTyped ? history.overRecorded() : undefined;
  const saveHistory = async (isAllThereIs = history.isAllThereIs) => {
    const told = (await overRecorded) ?? history.values;
    await submitHistory(sessionId, told, history, vitals, { isEmergency, isAllThereIs });
    return unsaved.delete(HISTORY);
  };
  const saveTyped = () =>
    saveHistory().catch(async (failure: unknown) => {
      // The doctor of an emergency gets what there is of it, but not in the place of a history that could not be read.
      if (isEmergency && isHistoryRefused(failure) && (await overRecorded)) return saveHistory(true);
      throw failure;
    });
  const typed = isDue ? saveTyped() : Promise.resolve(false);
  const saving = Promise.all([
    saveVitals().catch(() => {}),
    // Only a history that the server finds wanting keeps the patient from the doctor.
    typed.catch((failure: unknown) => {
      if (isHistoryRefused(failure) && !isEmergency) throw failure;
    }),
  ]);
  const giveHistory = async () => (await typed.catch(() => false)) || saveHistory(true);
  if (!isEmergency) await saving;
  stayInHand();
  const { hxNotes, hxAnythingElse } = history.values;
  const notes = compact({ staffObservations: hxNotes, anythingElseForDoctor: hxAnythingElse });
  const send = () => intakeApi.walkInSend(sessionId, notes);
  const answer = isSent ? undefined : await (isEmergency ? sendAtOnce(send, giveHistory) : send());
  await briefly(() => saving);
  return { consultationId: firstStr(fieldsOf(answer).consultationId) ?? sessionId, unsaved: [...unsaved] };
}

const VITALS = 'the latest vitals & rapid tests';
const HISTORY = 'clinical Hx notes';

async function submitHistory(
  sessionId: string,
  told: NurseHxValues,
  history: WalkInHistory,
  vitals: WalkInVitals,
  { isEmergency, isAllThereIs }: { isEmergency: boolean; isAllThereIs: boolean },
) {
  // One that was taken elsewhere is only added to: what is blank here isn't missing there.
  const alone = isEmergency && isAllThereIs ? emergencyHx(told, history.yetToAsk) : undefined;
  const values = alone ?? told;
  const missingDomains = [...new Set([...history.missingDomains, ...(alone?.hxMissingDomains ?? [])])];
  await intakeApi.nurseComplete(sessionId, {
    ...buildNurseHx(values, {
      complaint: 'Walk-in assessment',
      pointOfCareTests: vitals.tests,
      ...(isEmergency && { triagePriority: 'emergency', vitals: measuredVitals(vitals.texts) }),
    }),
    missingDomains: missingDomains.length ? missingDomains : undefined,
  });
  history.markSubmitted(values, isAllThereIs);
}
