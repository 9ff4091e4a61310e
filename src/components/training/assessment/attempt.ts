import { academyApi } from '@/core/api/endpoints/academy';
import { fieldsOf, text } from '@/core/base/readers';
import { type AcademyAttempt, attemptFromError } from '@/core/rules/training/academy';
import { countOf, recordsOf, wordOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

export function readAttempt(answer: unknown): AcademyAttempt {
  const attempt = fieldsOf(answer);
  const attemptId = text(attempt.attemptId);
  // Without words of its own, so that each caller says what it was trying to do.
  if (!attemptId) throw new Error();
  return {
    attemptId,
    kind: attempt.kind === 'final_exam' ? 'final_exam' : 'module_quiz',
    status: text(attempt.status) ?? '',
    questions: recordsOf(attempt.questions).map(({ questionId, stem, options }) => ({
      questionId: wordOf(questionId),
      stem: wordOf(stem),
      options: recordsOf(options).map((option) => ({
        id: wordOf(option.id),
        text: wordOf(option.text),
      })),
    })),
    passMark: countOf(attempt.passMark),
    startedAt: text(attempt.startedAt),
    deadlineAt: text(attempt.deadlineAt),
    resumed: attempt.resumed === true,
    score: countOf(attempt.score),
    passed: attempt.passed === true,
    correct: finiteNumber(attempt.correct) ?? undefined,
    questionCount: countOf(attempt.questionCount),
    results: recordsOf(attempt.results).map(({ questionId, correct, answerId, explanation }) => ({
      questionId: wordOf(questionId),
      correct: correct === true,
      answerId: firstStr(answerId),
      explanation: text(explanation),
    })),
    retryAfter: text(attempt.retryAfter),
  };
}

/** An attempt that the server has closed already comes back with the refusal: that is its result. */
export async function submitAttempt(attemptId: string, answers: Record<string, string>): Promise<AcademyAttempt> {
  try {
    return readAttempt(await academyApi.submitAttempt(attemptId, answers));
  } catch (failure) {
    const finished = attemptFromError(failure);
    if (!finished) throw failure;
    return readAttempt(finished);
  }
}
