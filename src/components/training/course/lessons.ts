import { fieldsOf, text, type Loose } from '@/core/base/readers';
import { countOf, recordsOf, rowsOf, textsOf } from '@/core/rules/answers';
import { safeHttpsUrl } from '@/core/rules/training/lessonText';
import { dots, firstStr } from '@/core/rules/words';

export type Lesson = ReturnType<typeof readLesson>;

/** An answer without lessons is a failure: kept, it would take the place of the copy that is read offline. */
export function readLessons(answer: unknown): Lesson[] {
  const { lessons } = fieldsOf(answer);
  if (!Array.isArray(lessons)) throw new Error('We could not load this module.');
  return rowsOf(lessons, readLesson);
}

const readLesson = (lesson: Loose) => ({
  id: text(lesson.lessonId) ?? '',
  title: text(lesson.title) ?? 'Lesson',
  minutes: countOf(lesson.minutes),
  bodyMarkdown: text(lesson.bodyMarkdown) ?? '',
  keyPoints: textsOf(lesson.keyPoints),
  sources: recordsOf(lesson.sources).map(({ title, publisher, year, url }) => ({
    name: [dots(text(title), text(publisher)), firstStr(year)].filter(Boolean).join(', '),
    url: safeHttpsUrl(url),
  })),
});
