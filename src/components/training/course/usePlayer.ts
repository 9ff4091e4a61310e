import { useState } from 'react';

import { academyApi } from '@/core/api/endpoints/academy';
import { getErrorCode, getErrorMessage } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';
import {
  type AcademyAttempt,
  academyRetryAt,
  OFFLINE_ASSESSMENT_MESSAGE,
  serverClockOffsetMs,
} from '@/core/rules/training/academy';
import { formatDateTime } from '@/core/rules/time';
import { useAction } from '@/ui/useAction';

import { readAttempt } from '../assessment/attempt';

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

/** What a learner does in a course: one thing at a time, and the last failure stays in sight. */
export function usePlayer(enrollmentId: string, refresh: () => Promise<void>) {
  const [opened, setOpened] = useState<OpenAttempt>();
  const [failure, setFailure] = useState<Failure>();
  const { run, busy } = useAction({ exclusive: true });

  function take(step: Step): void {
    if (step.kind !== 'lesson' && !isOnline()) return setFailure({ message: OFFLINE_ASSESSMENT_MESSAGE });
    setFailure(undefined);
    const told = { word: () => null, otherwise: (thrown: unknown) => setFailure(failureOf(step, thrown)) };
    if (step.kind === 'lesson')
      void run(markerOf(step), () => academyApi.completeLesson(enrollmentId, step.id), { ...told, refresh });
    else void run(markerOf(step), () => start(enrollmentId, step), { ...told, then: setOpened });
  }

  const retried = failure?.step;
  return {
    opened,
    leave: () => setOpened(undefined),
    problem: failure && { message: failure.message, onRetry: retried && (() => take(retried)) },
    take,
    /** How the button of a step looks. */
    stateOf: (step: Step) => ({ loading: busy(markerOf(step)), disabled: busy() }),
  };
}

const isOnline = () => netStatus.getState().online;

const markerOf = (step: Step) => (step.kind === 'final' ? step.kind : `${step.kind}-${step.id}`);

async function start(enrollmentId: string, step: Exclude<Step, { kind: 'lesson' }>): Promise<OpenAttempt> {
  if (step.kind === 'quiz') {
    const attempt = readAttempt(await academyApi.startQuiz(enrollmentId, step.id));
    return { attempt, title: `Quiz: ${step.title}`, clockOffset: 0 };
  }
  const attempt = readAttempt(await academyApi.startFinalExam(enrollmentId));
  return { attempt, title: 'Final exam', clockOffset: serverClockOffsetMs(attempt, Date.now()) };
}

const FALLBACKS = {
  lesson: 'We could not save your progress. Please try again.',
  quiz: 'We could not start the quiz. Please try again.',
  final: 'We could not start the final exam. Please try again.',
};

function failureOf(step: Step, thrown: unknown): Failure {
  const code = getErrorCode(thrown);
  const from = formatDateTime(academyRetryAt(thrown));
  if (step.kind === 'lesson' && !isOnline())
    return { message: 'You are offline, so your progress was not saved. Connect, then try again.', step };
  if (step.kind === 'quiz' && code === 'ACADEMY_QUIZ_COOLDOWN' && from)
    return { message: `Read the lessons for this module again first. You can retake this quiz from ${from}.` };
  if (step.kind === 'final' && code === 'ACADEMY_ATTEMPT_LIMIT') {
    const again = from && ` You can try again from ${from}.`;
    return { message: `You have used all final exam attempts for the last 24 hours.${again}` };
  }
  return { message: getErrorMessage(thrown, FALLBACKS[step.kind]), step };
}
