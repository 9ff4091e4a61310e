import { fieldsOf, isRecord, text, type Loose } from '@/core/base/readers';
import { countOf, recordsOf, textsOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { formatDate } from '@/core/rules/time';
import { firstStr } from '@/core/rules/words';

export type AcademyEnrollmentDetail = ReturnType<typeof readEnrollmentDetail>;
export type CourseModule = ReturnType<typeof readModule>;

/** A course as one learner stands in it. */
export function readEnrollmentDetail(answer: unknown) {
  const detail = fieldsOf(answer);
  if (!isRecord(detail.course)) throw new Error('We could not load this course.');
  const { course } = detail;
  const enrollment = fieldsOf(detail.enrollment);
  const completion = fieldsOf(detail.completion);
  const rules = fieldsOf(course.finalExam);
  const outcome = fieldsOf(completion.finalExam);
  const quizzes = recordsOf(completion.quizzes);
  const lessonsDone = textsOf(enrollment.lessonsDone);
  const progress = { lessonsDone, quizzes, signoffs: fieldsOf(enrollment.practicalSignoffs) };
  return {
    title: text(course.title),
    disclaimer: text(course.disclaimer),
    /** Progress is saved only then. */
    isActive: enrollment.applicationStatus === 'enrolled' && enrollment.status === 'active',
    applicationStatus: text(enrollment.applicationStatus),
    certificateId: text(enrollment.certificateId),
    lessonsDone,
    tally: `${countOf(completion.lessonsDone)} of ${countOf(completion.lessonsTotal)} lessons · ${quizzes.filter(({ passed }) => passed === true).length} of ${quizzes.length} quizzes passed`,
    modules: recordsOf(course.modules)
      .map((module) => readModule(module, progress))
      .filter(({ id }) => id),
    finalExam: {
      questionCount: countOf(rules.questionCount),
      timeLimitMinutes: countOf(rules.timeLimitMinutes),
      passMark: countOf(rules.passMark),
      attemptsPerDay: countOf(rules.attemptsPerDay),
      best: finiteNumber(outcome.best),
      passed: outcome.passed === true,
      isReady: completion.readyForFinalExam === true,
    },
    missing: textsOf(completion.missing),
  };
}

function readModule(module: Loose, progress: { lessonsDone: string[]; quizzes: Loose[]; signoffs: Loose }) {
  const id = text(module.moduleId) ?? '';
  const title = text(module.title) ?? 'Module';
  const lessons = recordsOf(module.lessons);
  const lessonsDone = lessons.filter(({ lessonId }) => progress.lessonsDone.some((done) => done === lessonId)).length;
  const quiz = fieldsOf(module.quiz);
  const outcome = fieldsOf(progress.quizzes.find(({ moduleId }) => moduleId === id));
  const practical = fieldsOf(module.practical);
  return {
    id,
    title,
    heading: [firstStr(module.order), title].filter(Boolean).join('. '),
    outcomes: textsOf(module.outcomes),
    lessonCount: lessons.length,
    lessonsDone,
    isDone: outcome.passed === true && lessonsDone === lessons.length,
    quiz: {
      questionCount: countOf(quiz.questionCount),
      passMark: countOf(quiz.passMark),
      best: finiteNumber(outcome.best),
      passed: outcome.passed === true,
    },
    practical: {
      required: practical.required === true,
      checklist: textsOf(practical.checklist),
      signoff: describeSignoff(progress.signoffs[id]),
    },
  };
}

function describeSignoff(signoff: unknown): string | undefined {
  if (!isRecord(signoff)) return undefined;
  const by = text(signoff.byName);
  return `${['Signed off', formatDate(signoff.at), by && `by ${by}`].filter(Boolean).join(' ')}.`;
}
