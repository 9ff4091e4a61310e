/*
 * Serves the course outline, lessons, quizzes and final exam of an enrollment, and the course,
 * status and completion helpers that the learner routes share. An attempt is stored open by begin
 * and closed by submit, which marks it, keeps the result on it and raises the enrollment's best
 * score. Completion is worked out afresh from the lessons done and the best scores, and it decides
 * whether the final exam may start. Attempts go out through asSeen, which holds back the right
 * answers until there is a result.
 */
import { foundIn, Refusal, signedIn, type Area, type Asked } from '../../api';
import { academy, COURSES, PASS_MARK, type Attempt, type Enrollment, type Question } from '../../records/academy';
import { daysAgo, hoursAgo, minutesAgo, now } from '../../records/when';
import type { World } from '../../world';

const ENROLLMENT = '/academy/enrollments/:enrollmentId';
/**
 * Both shown in the course outline and applied by the final exam route, so the two can't drift
 * apart.
 */
const EXAM = { timeLimitMinutes: 20, passMark: PASS_MARK, attemptsPerDay: 2 };

/**
 * Takes unknown so that a raw value from a request body can be passed in unchecked.
 */
export const courseOf = (id: unknown) => foundIn(COURSES, ({ courseId }) => courseId === id, 'Course');

/**
 * A status that is not in the table counts as completed, such as "assessed", which a passed final
 * exam sets.
 */
export const statusOf = ({ application: { status } }: Enrollment) =>
  ({ enrolled: 'active', withdrawn: 'withdrawn' })[status] ?? 'completed';

export function completionOf({ application, lessonsDone, best }: Enrollment) {
  const { modules } = courseOf(application.courseId);
  const lessons = modules.flatMap((module) => module.lessons);
  // A best of null means never tried, which differs from a score of 0; neither counts as passed.
  const outcome = (of: string) => ({ best: best[of] ?? null, passed: (best[of] ?? 0) >= PASS_MARK });
  // The final exam must stay out of this list, since an empty list is what opens it. With three
  // lessons of which two are read, and two quizzes of which one is passed, it has two entries and
  // the exam stays shut.
  const missing = [
    ...lessons.filter(({ lessonId }) => !lessonsDone.includes(lessonId)).map(({ title }) => `Read "${title}"`),
    ...modules.filter(({ moduleId }) => !outcome(moduleId).passed).map(({ title }) => `Pass the quiz on "${title}"`),
  ];
  return {
    lessonsDone: lessonsDone.length,
    lessonsTotal: lessons.length,
    quizzes: modules.map(({ moduleId }) => ({ moduleId, ...outcome(moduleId) })),
    finalExam: outcome('final'),
    readyForFinalExam: !missing.length,
    missing,
  };
}

/**
 * Matches the learner as well as the id, so somebody else's enrollment is answered as not found.
 */
const enrollmentOf = (asked: Asked, world: World) =>
  foundIn(
    academy(world).enrollments,
    ({ application }) =>
      application.applicationId === asked.param('enrollmentId') &&
      application.learnerId === signedIn(asked).user.userId,
    'Enrolment',
  );

const modulesOf = ({ application }: Enrollment) => courseOf(application.courseId).modules;

/**
 * Goes through the caller's enrollment, so a module of another course is not found.
 */
const moduleOf = (asked: Asked, world: World) =>
  foundIn(modulesOf(enrollmentOf(asked, world)), ({ moduleId }) => moduleId === asked.param('moduleId'), 'Module');

/**
 * Result is spread last on purpose: once it exists, its status replaces "in_progress" and its
 * results bring the answers and explanations.
 */
const asSeen = ({ attemptId, of, questions, startedAt, deadlineAt, result }: Attempt) => ({
  attemptId,
  kind: of === 'final' ? 'final_exam' : 'module_quiz',
  status: 'in_progress',
  questions: questions.map(({ questionId, stem, options }) => ({ questionId, stem, options })),
  passMark: PASS_MARK,
  startedAt,
  deadlineAt,
  ...result,
});

/**
 * Keeps the enrollment object itself, not a copy: submit writes the best score through it, and the
 * exam route finds earlier attempts by comparing it.
 */
function begin(world: World, enrollment: Enrollment, of: string, questions: Question[], deadlineAt?: string) {
  const attempt = { attemptId: world.newId('attempt'), enrollment, of, questions, startedAt: now(), deadlineAt };
  academy(world).attempts.push(attempt);
  return asSeen(attempt);
}

/**
 * A quiz has no deadline, so the default lies an hour ahead and it can't expire. Times are
 * compared as strings.
 */
function mark({ questions, deadlineAt = hoursAgo(-1) }: Attempt, answers: Record<string, unknown>) {
  // Answers that were sent as the time ran out are still on their way.
  if (deadlineAt < minutesAgo(1)) return { status: 'expired', score: 0, passed: false };
  // A question left out of the answers is undefined here and so counts as wrong.
  const results = questions.map(({ questionId, answerId, explanation }) => ({
    questionId,
    correct: answers[questionId] === answerId,
    answerId,
    explanation,
  }));
  const correct = results.filter((result) => result.correct).length;
  // Passing is decided on the rounded score: 2 right of 3 is 66.67, which counts as 67.
  const score = Math.round((100 * correct) / questions.length);
  return { status: 'submitted', score, passed: score >= PASS_MARK, correct, questionCount: questions.length, results };
}

export const learningArea: Area = {
  [`GET ${ENROLLMENT}`]: (asked, world) => {
    const enrollment = enrollmentOf(asked, world);
    const { application, lessonsDone, certificateId } = enrollment;
    const { title, modules } = courseOf(application.courseId);
    return {
      course: {
        title,
        finalExam: { ...EXAM, questionCount: modules.flatMap(({ questions }) => questions).length },
        modules: modules.map(({ questions, lessons, ...module }) => ({
          ...module,
          lessons: lessons.map(({ lessonId }) => ({ lessonId })),
          quiz: { questionCount: questions.length, passMark: PASS_MARK },
        })),
      },
      enrollment: {
        status: statusOf(enrollment),
        applicationStatus: application.status,
        lessonsDone,
        certificateId,
        practicalSignoffs: certificateId && { storage: { at: daysAgo(41), byName: 'Nkechi Anya' } },
      },
      completion: completionOf(enrollment),
    };
  },
  [`GET ${ENROLLMENT}/modules/:moduleId`]: (asked, world) => ({ lessons: moduleOf(asked, world).lessons }),
  [`POST ${ENROLLMENT}/lessons/:lessonId/complete`]: (asked, world) => {
    const enrollment = enrollmentOf(asked, world);
    // The set keeps a lesson that is completed twice from being counted twice.
    enrollment.lessonsDone = [...new Set([...enrollment.lessonsDone, asked.param('lessonId')])];
  },

  // The module is looked up before begin runs, so an unknown one leaves no attempt behind.
  [`POST ${ENROLLMENT}/modules/:moduleId/quiz`]: (asked, world) =>
    begin(world, enrollmentOf(asked, world), asked.param('moduleId'), moduleOf(asked, world).questions),
  [`POST ${ENROLLMENT}/final-exam`]: (asked, world) => {
    const enrollment = enrollmentOf(asked, world);
    if (!completionOf(enrollment).readyForFinalExam) throw new Refusal(409, 'Finish every module first');
    // Finished, expired and abandoned finals all count towards the limit, for this enrollment
    // only; quizzes don't.
    const today = academy(world).attempts.filter(
      (one) => one.enrollment === enrollment && one.of === 'final' && one.startedAt > daysAgo(1),
    );
    // Checked before the limit, so that a learner on the last allowed attempt can still return to
    // it after a reload.
    const running = today.find(({ result, deadlineAt = '' }) => !result && deadlineAt > now());
    if (running) return { ...asSeen(running), resumed: true };
    if (today.length >= EXAM.attemptsPerDay)
      throw new Refusal(429, 'No attempts left', 'ACADEMY_ATTEMPT_LIMIT', { retryAt: hoursAgo(-24) });
    const questions = modulesOf(enrollment).flatMap((module) => module.questions);
    // A negative number of minutes ago lies ahead: the deadline is 20 minutes from now.
    return begin(world, enrollment, 'final', questions, minutesAgo(-EXAM.timeLimitMinutes));
  },
  'POST /academy/attempts/:attemptId/submit': ({ param, body }, world) => {
    const attempt = foundIn(academy(world).attempts, ({ attemptId }) => attemptId === param('attemptId'), 'Attempt');
    // A closed attempt is never marked again; the refusal carries its result.
    if (attempt.result) throw new Refusal(409, 'This attempt is closed', 'ACADEMY_ATTEMPT_CLOSED', asSeen(attempt));
    // Object turns missing answers into an empty object, which marks every question wrong instead
    // of throwing.
    const result = mark(attempt, Object(body.answers));
    const { enrollment, of } = Object.assign(attempt, { result });
    // A worse or expired attempt can't lower an earlier best. A first attempt that scores 0 does
    // turn the best from null to 0.
    enrollment.best[of] = Math.max(enrollment.best[of] ?? 0, result.score);
    if (of === 'final' && result.passed) enrollment.application.status = 'assessed';
    return asSeen(attempt);
  },
};
