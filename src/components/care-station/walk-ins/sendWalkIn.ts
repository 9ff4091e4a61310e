import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { buildNurseHx } from '@/components/consult/history/nurseHx';
import { intakeApi } from '@/core/api/endpoints/intake';
import { getErrorCode } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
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

/** Vitals and history go first, so that the doctor finds them as they stand on the screen. */
export async function sendWalkIn(
  sessionId: string,
  vitals: WalkInVitals,
  history: WalkInHistory,
  { isSent }: { isSent: boolean },
): Promise<SentWalkIn> {
  const stayInHand = inOneHand();
  const [areVitalsSaved, isHistorySaved] = await Promise.all([
    vitals.saveUnsaved().then(
      () => true,
      () => false,
    ),
    !history.isUnsaved || submitHistory(sessionId, history, vitals.tests),
  ]);
  stayInHand();
  const { hxNotes, hxAnythingElse } = history.values;
  const notes = compact({ staffObservations: hxNotes, anythingElseForDoctor: hxAnythingElse });
  const answer = isSent ? undefined : await intakeApi.walkInSend(sessionId, notes);
  return {
    consultationId: firstStr(fieldsOf(answer).consultationId) ?? sessionId,
    unsaved: [
      ...(areVitalsSaved ? [] : ['the latest vitals & rapid tests']),
      ...(isHistorySaved ? [] : ['clinical Hx notes']),
    ],
  };
}

/** Only a history that the server finds wanting keeps the patient from the doctor. */
async function submitHistory(sessionId: string, history: WalkInHistory, pointOfCareTests: PointOfCareTest[]) {
  const { values, missingDomains, markSubmitted } = history;
  try {
    await intakeApi.nurseComplete(sessionId, {
      ...buildNurseHx(values, { complaint: 'Walk-in assessment', pointOfCareTests }),
      missingDomains: missingDomains.length ? missingDomains : undefined,
    });
    markSubmitted();
    return true;
  } catch (failure) {
    if (isHistoryRefused(failure)) throw failure;
    return false;
  }
}
