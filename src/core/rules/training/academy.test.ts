import { ApiError } from '@/core/api/errors';
import {
  academyRetryAt,
  attemptFromError,
  canSeeTraining,
  coursesWithOpenApplication,
  describeAttemptResult,
  examRemainingMs,
  serverClockOffsetMs,
  trainingStatusLabel,
  type AcademyAttempt,
} from './academy';

const quiz: AcademyAttempt = {
  attemptId: 'a1',
  kind: 'module_quiz',
  status: 'submitted',
  passMark: 80,
  score: 50,
  passed: false,
  correct: 1,
  questionCount: 2,
  retryAfter: '2026-03-01T08:00:00Z',
  results: [{ questionId: 'q1', correct: true, answerId: 'o1', explanation: 'Because.' }],
};

const questions = ['q1', 'q2'].map((questionId) => ({ questionId, stem: '?', options: [{ id: 'o1', text: 'Yes' }] }));

test('who learns, and for what', () => {
  expect(canSeeTraining('pharmacy_admin', { learner: { eligible: true } })).toBe(true);
  expect(canSeeTraining('nurse', { learner: { eligible: true } })).toBe(false);
  expect(canSeeTraining('pharmacy_admin', null)).toBe(false);
  expect(['intake_checked', 'on_hold_now', ''].map(trainingStatusLabel)).toEqual([
    'Ready for review',
    'on hold now',
    '—',
  ]);
  const statuses = ['assessed', 'certified', 'rejected', 'withdrawn', 'expired'];
  expect(coursesWithOpenApplication(statuses.map((status) => ({ status, courseId: status })))).toEqual(
    new Set(['assessed', 'certified']),
  );
});

test('right answers wait until the quiz is passed', () => {
  const failed = describeAttemptResult(quiz, questions);
  expect(failed).toMatchObject({ headline: 'Not passed yet', retryAt: quiz.retryAfter, correctLine: null });
  expect(failed.items).toMatchObject([
    { number: 1, correct: true },
    { number: 2, correct: false },
  ]);
  expect(JSON.stringify(failed)).not.toMatch(/Yes|Because/);
  const passed = describeAttemptResult({ ...quiz, passed: true, score: 100 }, questions);
  expect(passed).toMatchObject({ headline: 'You passed', advice: null, retryAt: null });
  expect(passed.items[0]).toMatchObject({ rightAnswer: 'Yes', explanation: 'Because.' });
});

test('an exam tells its count, unless the time ran out', () => {
  const exam: AcademyAttempt = { ...quiz, kind: 'final_exam' };
  expect(describeAttemptResult(exam, questions)).toMatchObject({
    ...{ correctLine: 'You answered 1 of 2 questions correctly.', retryAt: null, items: [] },
  });
  expect(describeAttemptResult({ ...exam, status: 'expired', passed: true })).toMatchObject({
    ...{ headline: 'Time ran out', correctLine: null },
  });
});

test('the exam clock runs by the server', () => {
  const exam = { ...quiz, startedAt: '2026-03-01T08:00:00Z', deadlineAt: '2026-03-01T09:00:00Z' };
  const now = Date.parse('2026-03-01T08:05:00Z');
  const offset = serverClockOffsetMs(exam, now);
  expect(examRemainingMs(exam, now, offset)).toBe(3_600_000);
  expect(serverClockOffsetMs({ ...exam, resumed: true }, now)).toBe(0);
  expect([examRemainingMs(exam, now + 9e9), examRemainingMs(quiz, now)]).toEqual([0, null]);
});

test('what a refusal carries', () => {
  const refusal = (data: unknown) => new ApiError(409, 'No', 'X', data);
  expect(academyRetryAt(refusal({ retryAt: 5, retryAfter: 'later' }))).toBe('later');
  expect(academyRetryAt({ data: { retryAt: 'later' } })).toBeNull();
  expect(attemptFromError(refusal(quiz))).toEqual(quiz);
  expect(attemptFromError(refusal({ attemptId: 'a1', kind: 'poll' }))).toBeNull();
});
