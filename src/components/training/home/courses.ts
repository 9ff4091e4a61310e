import { academyApi } from '@/core/api/endpoints/academy';
import { text, type Loose } from '@/core/base/readers';
import { countOf, recordsOf, rowsOf } from '@/core/rules/answers';
import { dots } from '@/core/rules/words';

export type AcademyCourse = ReturnType<typeof readCourse>;

export const loadCourses = async (): Promise<AcademyCourse[]> =>
  rowsOf(await academyApi.courses(), readCourse).filter(({ id }) => id);

/** The staff of one's shop for whom one may apply. */
export const loadNominees = async () =>
  recordsOf(await academyApi.nominees()).flatMap(({ userId, displayName }) => {
    const value = text(userId);
    return value ? { value, label: text(displayName) ?? value } : [];
  });

const readCourse = (course: Loose) => ({
  id: text(course.courseId) ?? '',
  title: text(course.title) ?? 'Course',
  summary: text(course.summary),
  facts: dots(
    `${countOf(course.moduleCount)} modules`,
    `${countOf(course.lessonCount)} lessons`,
    `about ${Math.max(1, Math.round(countOf(course.totalMinutes) / 60))} hours`,
    `pass mark ${countOf(course.passMark)}%`,
    `certificate valid ${countOf(course.certificateValidityMonths)} months`,
  ),
});
