import { ApiError } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { toDate } from '../time';
import { labelOf } from '../words';

export const TRAINING_NAME = 'Quenmara Training';
export const TRAINING_DISCLAIMER =
  'Quenmara internal training. Not a licence, and not accredited by PCN, MDCN or any council.';
export const CERTIFICATE_FALLBACK_TEXT =
  'Quenmara internal training certificate. Not a licence, and not accredited by PCN, MDCN or any council.';
export const OFFLINE_ASSESSMENT_MESSAGE = 'Quizzes and exams need an internet connection. Connect, then try again.';

export const ACADEMY_LEARNER_ROLES: readonly string[] = ['medicine_store_attendant', 'pharmacy_admin'];

export const APPLICATION_STEPS: readonly string[] = [
  'applied',
  'intake_checked',
  'approved',
  'enrolled',
  'assessed',
  'certified',
];

export const LEARNER_WITHDRAWABLE: readonly string[] = ['applied', 'intake_checked', 'approved', 'enrolled'];

/** Applications, enrolments and certificates share their words. */
const STATUS_LABELS = {
  applied: 'Applied',
  intake_checked: 'Ready for review',
  approved: 'Approved',
  enrolled: 'Enrolled',
  assessed: 'Assessed',
  certified: 'Certified',
  rejected: 'Not approved',
  withdrawn: 'Withdrawn',
  expired: 'Expired',
  revoked: 'Revoked',
  valid: 'Valid',
  void: 'Void',
  active: 'Active',
  completed: 'Completed',
};

export interface AcademyApplicationStatus {
  status?: string;
  courseId?: string;
}

export interface AcademyQuestion {
  questionId: string;
  stem: string;
  options: { id: string; text: string }[];
}

/** A quiz or exam under way, and once submitted with its result. */
export interface AcademyAttempt {
  attemptId: string;
  kind: 'module_quiz' | 'final_exam';
  /** "in_progress", "expired", or another word for a finished one. */
  status: string;
  questions?: AcademyQuestion[];
  passMark: number;
  startedAt?: string;
  deadlineAt?: string;
  /** The server handed back an attempt that was already running. */
  resumed?: boolean;
  score?: number;
  passed?: boolean;
  correct?: number;
  questionCount?: number;
  results?: { questionId: string; correct?: boolean; answerId?: string; explanation?: string }[];
  /** When a failed quiz may be taken again. */
  retryAfter?: string | null;
}

export interface QuestionReview {
  questionId: string;
  number: number;
  stem: string;
  correct: boolean;
  rightAnswer: string | null;
  explanation: string | null;
}

export interface AttemptResultView {
  headline: string;
  scoreLine: string;
  advice: string | null;
  retryAt: string | null;
  correctLine: string | null;
  items: QuestionReview[];
}

export const isAcademyLearnerRole = (role: string | null | undefined): boolean =>
  ACADEMY_LEARNER_ROLES.includes(role ?? '');

export const canSeeTraining = (
  role: string | null | undefined,
  profile: { learner?: { eligible?: boolean } | null } | null | undefined,
): boolean => isAcademyLearnerRole(role) && profile?.learner?.eligible === true;

export const trainingStatusLabel = (status: string | null | undefined): string =>
  labelOf(STATUS_LABELS, status, status?.replaceAll('_', ' ') || '—');

export const canWithdrawApplication = ({ status }: AcademyApplicationStatus): boolean =>
  LEARNER_WITHDRAWABLE.includes(status ?? '');

/** Courses that can't be applied for again: a finished application counts, a refused or withdrawn one doesn't. */
export const coursesWithOpenApplication = (applications: readonly AcademyApplicationStatus[]): Set<string> =>
  new Set(
    applications.flatMap(({ status, courseId }) =>
      courseId && APPLICATION_STEPS.includes(status ?? '') ? [courseId] : [],
    ),
  );

const refusalOf = (error: unknown) => fieldsOf(error instanceof ApiError ? error.data : undefined);

/** When a refused quiz or exam may be tried again. */
export function academyRetryAt(error: unknown): string | null {
  const { retryAt, retryAfter } = refusalOf(error);
  return text(retryAt, retryAfter) ?? null;
}

/** The finished attempt that some refusals carry. */
export function attemptFromError(error: unknown): AcademyAttempt | null {
  const refusal = refusalOf(error);
  return isAttempt(refusal) ? refusal : null;
}

const isAttempt = (value: object): value is AcademyAttempt => {
  const { attemptId, kind } = fieldsOf(value);
  return typeof attemptId === 'string' && (kind === 'module_quiz' || kind === 'final_exam');
};

/** What a learner is told of a finished attempt. Right answers and explanations wait until the quiz is passed. */
export function describeAttemptResult(
  attempt: AcademyAttempt,
  questions: readonly AcademyQuestion[] = [],
): AttemptResultView {
  const { score = 0, passMark, correct, questionCount, retryAfter = null, results = [] } = attempt;
  const isExpired = attempt.status === 'expired';
  const isPassed = attempt.passed === true && !isExpired;
  const isQuiz = attempt.kind === 'module_quiz';

  const review = ({ questionId, stem, options }: AcademyQuestion, index: number): QuestionReview => {
    const result = results.find((each) => each.questionId === questionId);
    const right = result?.answerId ? options.find(({ id }) => id === result.answerId) : undefined;
    return {
      questionId,
      number: index + 1,
      stem,
      correct: Boolean(result?.correct),
      rightAnswer: (isPassed && right?.text) || null,
      explanation: (isPassed && result?.explanation) || null,
    };
  };
  return {
    headline: isExpired ? 'Time ran out' : isPassed ? 'You passed' : 'Not passed yet',
    scoreLine: `Your score: ${score}%. Pass mark: ${passMark}%.`,
    advice: isPassed ? null : adviceAfter(isExpired, isQuiz),
    retryAt: isQuiz && !isPassed ? retryAfter : null,
    correctLine:
      isQuiz || isExpired || typeof correct !== 'number'
        ? null
        : `You answered ${correct} of ${questionCount} questions correctly.`,
    items: isQuiz ? questions.map(review) : [],
  };
}

function adviceAfter(isExpired: boolean, isQuiz: boolean): string {
  if (isExpired) return 'The time ran out before your answers were sent. It counts as one attempt.';
  return isQuiz
    ? 'The questions you got wrong are marked below. Read those lessons again, then retake the quiz.'
    : 'Review the lessons before your next attempt.';
}

/** How far the device's clock is ahead of the server's; an attempt resumed later no longer tells. */
export function serverClockOffsetMs({ resumed, startedAt }: AcademyAttempt, now: number): number {
  const started = resumed ? null : toDate(startedAt);
  return started ? now - started.getTime() : 0;
}

export function examRemainingMs({ deadlineAt }: AcademyAttempt, now: number, offset = 0): number | null {
  const deadline = toDate(deadlineAt);
  return deadline && Math.max(0, deadline.getTime() - (now - offset));
}

/** Where a module's lessons are kept, to be read without a network once opened. */
export const trainingModuleCacheKey = (enrollmentId: string, moduleId: string): string =>
  `pro.academy.module.${encodeURIComponent(enrollmentId)}.${encodeURIComponent(moduleId)}`;
