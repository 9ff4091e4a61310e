import { academyApi } from '@/core/api/endpoints/academy';
import { isAmbiguousApiFailure } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { storedRecord } from '@/core/base/stored';
import { finiteNumber } from '@/core/rules/numbers';
import { serverClockOffsetMs } from '@/core/rules/training/academy';

import { readAttempt } from '../assessment/attempt';

/**
 * Starts the exam, or goes on with the one that runs. Only a fresh start tells how far the phone's clock is ahead of the
 * server's, so that is kept for the attempt, also when the app is closed meanwhile. Time counts from when the start was
 * asked for: counted from a late answer, it would run on after the server's deadline.
 */
export async function startExam(enrollmentId: string) {
  const askedAt = Date.now();
  const firstAskedAt = unanswered.get(enrollmentId);
  unanswered.set(enrollmentId, firstAskedAt ?? askedAt);
  const answer = await academyApi.startFinalExam(enrollmentId).catch((failure: unknown) => {
    if (!isAmbiguousApiFailure(failure)) unanswered.delete(enrollmentId);
    throw failure;
  });
  unanswered.delete(enrollmentId);

  const attempt = readAttempt(answer);
  const { attemptId, resumed } = attempt;
  const kept = await keptClock.get();
  if (resumed && kept?.attemptId === attemptId) return { attempt, clockOffset: kept.offset };
  // One that runs already was begun by the start that got no answer, if there was one.
  const begunAt = resumed ? firstAskedAt : askedAt;
  const clockOffset = begunAt === undefined ? 0 : serverClockOffsetMs({ ...attempt, resumed: false }, begunAt);
  await keptClock.set({ attemptId, offset: clockOffset });
  return { attempt, clockOffset };
}

/** When the starts that got no answer were first asked for. */
const unanswered = new Map<string, number>();

const keptClock = storedRecord('pro.academy.exam-clock', (stored) => {
  const attemptId = text(fieldsOf(stored).attemptId);
  const offset = finiteNumber(fieldsOf(stored).offset);
  return attemptId && offset !== null ? { attemptId, offset } : undefined;
});
