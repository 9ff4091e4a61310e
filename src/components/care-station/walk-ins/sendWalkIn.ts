import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { buildNurseHx } from '@/components/consult/history/nurseHx';
import { intakeApi } from '@/core/api/endpoints/intake';
import { getErrorCode } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { briefly } from '@/ui/briefly';
import { compact } from '@/ui/useFields';

import { inOneHand } from '../station/identity';
import type { WalkInHistory } from './useWalkInHistory';
import type { WalkInVitals } from './useWalkInVitals';

export const isHistoryRefused = (failure: unknown): boolean => getErrorCode(failure) === 'HX_INTAKE_INCOMPLETE';

export interface SentWalkIn {
  consultationId: string;
  /** What the doctor doesn't get, in words: it stays on the screen. */
  unsaved: string[];
}

/**
 * Vitals and history go first, so that the doctor finds them as they stand on the screen. An emergency goes out beside
 * them: in a dead spot the doctor would hear of it half a minute later.
 */
export async function sendWalkIn(
  sessionId: string,
  vitals: WalkInVitals,
  history: WalkInHistory,
  { isSent, isEmergency }: { isSent: boolean; isEmergency: boolean },
): Promise<SentWalkIn> {
  const stayInHand = inOneHand();
  const unsaved = new Set([VITALS, HISTORY]);
  const saveVitals = async () => {
    await vitals.saveUnsaved();
    unsaved.delete(VITALS);
  };
  const saveHistory = async () => {
    if (history.isUnsaved) await submitHistory(sessionId, history, vitals.tests);
    unsaved.delete(HISTORY);
  };
  const saving = Promise.all([
    saveVitals().catch(() => {}),
    // Only a history that the server finds wanting keeps the patient from the doctor.
    saveHistory().catch((failure: unknown) => {
      if (isHistoryRefused(failure) && !isEmergency) throw failure;
    }),
  ]);
  if (!isEmergency) await saving;
  stayInHand();
  const { hxNotes, hxAnythingElse } = history.values;
  const notes = compact({ staffObservations: hxNotes, anythingElseForDoctor: hxAnythingElse });
  const answer = isSent ? undefined : await intakeApi.walkInSend(sessionId, notes);
  await briefly(() => saving);
  return { consultationId: firstStr(fieldsOf(answer).consultationId) ?? sessionId, unsaved: [...unsaved] };
}

const VITALS = 'the latest vitals & rapid tests';
const HISTORY = 'clinical Hx notes';

async function submitHistory(sessionId: string, history: WalkInHistory, pointOfCareTests: PointOfCareTest[]) {
  const { values, missingDomains, markSubmitted } = history;
  await intakeApi.nurseComplete(sessionId, {
    ...buildNurseHx(values, { complaint: 'Walk-in assessment', pointOfCareTests }),
    missingDomains: missingDomains.length ? missingDomains : undefined,
  });
  markSubmitted();
}
