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
  const askedBefore = unanswered.get(enrollmentId) ?? [];
  unanswered.set(enrollmentId, [...askedBefore, askedAt]);
  const answer = await academyApi.startFinalExam(enrollmentId).catch((failure: unknown) => {
    if (!isAmbiguousApiFailure(failure)) unanswered.delete(enrollmentId);
    throw failure;
  });
  unanswered.delete(enrollmentId);

  const attempt = readAttempt(answer);
  const { attemptId, resumed } = attempt;
  const kept = await keptClock.get();
  if (resumed && kept?.attemptId === attemptId) return { attempt, clockOffset: kept.offset };
  // One that runs already was begun by a start that got no answer, if there was one: by the first, unless the phone's
  // clock would have to be a minute behind for that. Counted from a later one, it could run on after the deadline.
  const offsets = (resumed ? askedBefore : [askedAt]).map((begunAt) =>
    serverClockOffsetMs({ ...attempt, resumed: false }, begunAt),
  );
  const clockOffset = offsets.find((offset) => offset > -60_000) ?? offsets[0] ?? 0;
  await keptClock.set({ attemptId, offset: clockOffset });
  return { attempt, clockOffset };
}

/** When the starts that got no answer were asked for. */
const unanswered = new Map<string, number[]>();

const keptClock = storedRecord('pro.academy.exam-clock', (stored) => {
  const attemptId = text(fieldsOf(stored).attemptId);
  const offset = finiteNumber(fieldsOf(stored).offset);
  return attemptId && offset !== null ? { attemptId, offset } : undefined;
});
