import { useState } from 'react';

import { academyApi } from '@/core/api/endpoints/academy';
import { getErrorCode, getErrorMessage } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';
import { type AcademyAttempt, academyRetryAt, OFFLINE_ASSESSMENT_MESSAGE } from '@/core/rules/training/academy';
import { formatDateTime } from '@/core/rules/time';
import { useAction } from '@/ui/sending/useAction';

import { readAttempt } from '../assessment/attempt';
import { startExam } from './startExam';

export type Player = ReturnType<typeof usePlayer>;

export type Step = { kind: 'lesson'; id: string } | { kind: 'quiz'; id: string; title: string } | { kind: 'final' };

export interface OpenAttempt {
  attempt: AcademyAttempt;
  title: string;
  /** How far the device's clock is ahead of the server's, in milliseconds. */
  clockOffset: number;
}

interface Failure {
  message: string;
  /** What "Retry" does again; none where only waiting helps. */
  step?: Step;
}

/** What a learner does in a course. One quiz or exam is started at a time, and the last failure stays in sight. */
export function usePlayer(enrollmentId: string, refresh: () => Promise<void>) {
  const [opened, setOpened] = useState<OpenAttempt>();
  const [failure, setFailure] = useState<Failure>();
  const marks = useAction();
  const starts = useAction({ exclusive: true });

  function take(step: Step): void {
    const wasOnline = isOnline();
    if (step.kind !== 'lesson' && !wasOnline) return setFailure({ message: OFFLINE_ASSESSMENT_MESSAGE });
    setFailure(undefined);
    const told = { word: () => null, otherwise: (thrown: unknown) => setFailure(failureOf(step, thrown, wasOnline)) };
    if (step.kind === 'lesson')
      void marks.run(step.id, () => academyApi.completeLesson(enrollmentId, step.id), { ...told, refresh });
    else void starts.run(markerOf(step), () => start(enrollmentId, step), { ...told, then: setOpened });
  }

  const retried = failure?.step;
  return {
    opened,
    leave: () => setOpened(undefined),
    problem: failure && { message: failure.message, onRetry: retried && (() => take(retried)) },
    take,
    /** How the button of a step looks. */
    stateOf: (step: Step) =>
      step.kind === 'lesson'
        ? { loading: marks.busy(step.id) }
        : { loading: starts.busy(markerOf(step)), disabled: starts.busy() },
  };
}

const isOnline = () => netStatus.getState().online;

type Assessment = Exclude<Step, { kind: 'lesson' }>;

const markerOf = (step: Assessment) => (step.kind === 'final' ? step.kind : `quiz-${step.id}`);

async function start(enrollmentId: string, step: Assessment): Promise<OpenAttempt> {
  if (step.kind === 'quiz') {
    const attempt = readAttempt(await academyApi.startQuiz(enrollmentId, step.id));
    return { attempt, title: `Quiz: ${step.title}`, clockOffset: 0 };
  }
  return { ...(await startExam(enrollmentId)), title: 'Final exam' };
}

const FALLBACKS = {
  lesson: 'We could not save your progress. Please try again.',
  quiz: 'We could not start the quiz. Please try again.',
  final: 'We could not start the final exam. Please try again.',
};

function failureOf(step: Step, thrown: unknown, wasOnline: boolean): Failure {
  const code = getErrorCode(thrown);
  const from = formatDateTime(academyRetryAt(thrown));
  // Without a network from the start, nothing can have arrived.
  if (step.kind === 'lesson' && !wasOnline && !isOnline())
    return { message: 'You are offline, so your progress was not saved. Connect, then try again.', step };
  if (step.kind === 'quiz' && code === 'ACADEMY_QUIZ_COOLDOWN' && from)
    return { message: `Read the lessons for this module again first. You can retake this quiz from ${from}.` };
  if (step.kind === 'final' && code === 'ACADEMY_ATTEMPT_LIMIT') {
    const again = from && ` You can try again from ${from}.`;
    return { message: `You have used all final exam attempts for the last 24 hours.${again}` };
  }
  return { message: getErrorMessage(thrown, FALLBACKS[step.kind]), step };
}
