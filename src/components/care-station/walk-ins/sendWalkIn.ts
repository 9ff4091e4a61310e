import type { PointOfCareTest } from '@/components/consult/bedside/pointOfCare';
import { buildNurseHx } from '@/components/consult/history/nurseHx';
import { intakeApi } from '@/core/api/endpoints/intake';
import { getErrorCode } from '@/core/api/errors';
import { compact } from '@/ui/useFields';

import type { WalkInHistory } from './useWalkInHistory';

export const isHistoryRefused = (failure: unknown): boolean => getErrorCode(failure) === 'HX_INTAKE_INCOMPLETE';

/** The history goes first, so that the doctor finds it. Gives whether it arrived. */
export async function sendWalkIn(sessionId: string, history: WalkInHistory, tests: PointOfCareTest[]) {
  const isSynced = !history.isTyped || (await submitHistory(sessionId, history, tests));
  const { hxNotes, hxAnythingElse } = history.values;
  await intakeApi.walkInSend(sessionId, compact({ staffObservations: hxNotes, anythingElseForDoctor: hxAnythingElse }));
  return isSynced;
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
