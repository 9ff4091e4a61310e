/*
 * Fixes the rules of the training academy: who sees it, what an attempt's result may reveal, how
 * the exam clock counts and what a refusal carries. A second group covers lesson text, from single
 * links and inline marks to whole blocks and leftover HTML. The attempt below is the shared base,
 * which the tests spread and override instead of changing.
 */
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
import { closureStatusCopy } from './accountClosureCopy';
import { parseInline, parseLessonMarkdown, safeHttpsUrl } from './lessonText';

/**
 * A failed quiz at 50 against a pass mark of 80. Of its two questions only q1 has a result, and
 * that result holds an answer and an explanation that must not show yet.
 */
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
  // Being eligible isn't enough: the role must fit too, and a missing answer counts as no.
  expect(canSeeTraining('pharmacy_admin', { learner: { eligible: true } })).toBe(true);
  expect(canSeeTraining('nurse', { learner: { eligible: true } })).toBe(false);
  expect(canSeeTraining('pharmacy_admin', null)).toBe(false);
  // A known status has its own label, an unknown one is shown as words, and an empty one becomes a
  // dash.
  expect(['intake_checked', 'on_hold_now', ''].map(trainingStatusLabel)).toEqual([
    'Ready for review',
    'on hold now',
    '—',
  ]);
  // Each status doubles as its course id, so the resulting set names the statuses that count as
  // open.
  const statuses = ['assessed', 'certified', 'rejected', 'withdrawn', 'expired'];
  expect(coursesWithOpenApplication(statuses.map((status) => ({ status, courseId: status })))).toEqual(
    new Set(['assessed', 'certified']),
  );
  expect([closureStatusCopy('completed').label, closureStatusCopy('paused').label]).toEqual([
    ...['Account closed', 'Deletion request in progress'],
  ]);
});

test('right answers wait until the quiz is passed', () => {
  const failed = describeAttemptResult(quiz, questions);
  expect(failed).toMatchObject({ headline: 'Not passed yet', retryAt: quiz.retryAfter, correctLine: null });
  // q2 has no result of its own and is listed as wrong.
  expect(failed.items).toMatchObject([
    { number: 1, correct: true },
    { number: 2, correct: false },
  ]);
  // Searches the whole description, so an answer text or explanation in any field would fail here.
  expect(JSON.stringify(failed)).not.toMatch(/Yes|Because/);
  const passed = describeAttemptResult({ ...quiz, passed: true, score: 100 }, questions);
  expect(passed).toMatchObject({ headline: 'You passed', advice: null, retryAt: null });
  expect(passed.items[0]).toMatchObject({ rightAnswer: 'Yes', explanation: 'Because.' });
});

test('an exam tells its count, unless the time ran out', () => {
  const exam: AcademyAttempt = { ...quiz, kind: 'final_exam' };
  // The failed exam tells its count but lists no questions, and the retry time is dropped although
  // the attempt has one.
  expect(describeAttemptResult(exam, questions)).toMatchObject({
    ...{ correctLine: 'You answered 1 of 2 questions correctly.', retryAt: null, items: [] },
  });
  // An expired attempt reads as out of time even when it is marked as passed.
  expect(describeAttemptResult({ ...exam, status: 'expired', passed: true })).toMatchObject({
    ...{ headline: 'Time ran out', correctLine: null },
  });
});

test('the exam clock runs by the server', () => {
  const exam = { ...quiz, startedAt: '2026-03-01T08:00:00Z', deadlineAt: '2026-03-01T09:00:00Z' };
  const now = Date.parse('2026-03-01T08:05:00Z');
  // The device reads 08:05 when the server has just started the exam at 08:00, so it is five
  // minutes ahead.
  const offset = serverClockOffsetMs(exam, now);
  // With the offset applied, the full hour up to 09:00 is left; by the device's clock alone it
  // would be 55 minutes.
  expect(examRemainingMs(exam, now, offset)).toBe(3_600_000);
  // A resumed exam began some time ago, so its start says nothing about the difference between the
  // clocks.
  expect(serverClockOffsetMs({ ...exam, resumed: true }, now)).toBe(0);
  // Long past the deadline the time left stops at 0 and doesn't go negative; an attempt without a
  // deadline gives null.
  expect([examRemainingMs(exam, now + 9e9), examRemainingMs(quiz, now)]).toEqual([0, null]);
});

test('what a refusal carries', () => {
  const refusal = (data: unknown) => new ApiError(409, 'No', 'X', data);
  // The number under retryAt is passed over in favour of the text under retryAfter.
  expect(academyRetryAt(refusal({ retryAt: 5, retryAfter: 'later' }))).toBe('later');
  // The same data on a plain object is ignored, since it is no ApiError.
  expect(academyRetryAt({ data: { retryAt: 'later' } })).toBeNull();
  expect(attemptFromError(refusal(quiz))).toEqual(quiz);
  expect(attemptFromError(refusal({ attemptId: 'a1', kind: 'poll' }))).toBeNull();
});

test('addresses that a lesson may link to', () => {
  // Outer spaces are trimmed, while the case, port, query and fragment stay as written.
  expect(safeHttpsUrl(' HTTPS://a-b.test:8443/x?y=(1)#z ')).toBe('HTTPS://a-b.test:8443/x?y=(1)#z');
  // Refused in turn: plain http, a user name, an underscore in the host, a quote, an inner space
  // and a value that is no text.
  const refused = [
    'http://a.test',
    'https://me@a.test',
    'https://a_b.test',
    'https://a.test/"x',
    'https://a.test/x y',
    7,
  ];
  expect(refused.filter(safeHttpsUrl)).toEqual([]);
});

const plain = (text: string) => [{ text }];

test('inline forms', () => {
  // A link inside bold stays as raw text. Bold marks inside a link's text and the link's title are
  // dropped, and text after code marks joins its neighbours in one span.
  expect(parseInline('See **the [plan](x)** or [__this__](https://a.test "Title"), `now`.')).toEqual([
    { text: 'See ' },
    { text: 'the [plan](x)', bold: true },
    { text: ' or ' },
    { text: 'this', href: 'https://a.test' },
    { text: ', now.' },
  ]);
  // A link that isn't https keeps its words and loses its address. Lone asterisks go, leaving both
  // spaces around them, but underscores within a word stay.
  expect(parseInline('a [b](http://c.test) *d* snake_case_name 2 * 3 * 4')).toEqual(
    plain('a b d snake_case_name 2  3  4'),
  );
});

test('a lesson in blocks', () => {
  // Joined with CRLF below, so Windows line endings are covered as well.
  const lesson = [
    '#### Storage ##',
    'Keep **cold',
    'and dry**. <b>Always</b> &lt;8 °C',
    '- one',
    '  more',
    '* two',
    '1) three',
    '---',
    '> first',
    '>second',
    '| Drug | **Dose** |',
    '|:---|---|',
    '| A | 5 |',
    'after',
    '```js',
    '  - **code**',
    '',
    '```',
    '![alt](https://a.test/x.png)',
    '#',
    '####### seven',
  ].join('\r\n');
  // Four hashes are capped at level 3, and seven are no heading at all. Bold runs on across a line
  // break, a numbered item opens a new list, and each quote line is its own block. The rule, the
  // image and the bare hash leave nothing, while fenced text keeps its marks.
  expect(parseLessonMarkdown(lesson)).toEqual([
    { kind: 'heading', level: 3, spans: plain('Storage') },
    { kind: 'paragraph', spans: [{ text: 'Keep ' }, { text: 'cold and dry', bold: true }, { text: '. Always <8 °C' }] },
    { kind: 'list', ordered: false, items: [[{ text: 'one' }, { text: ' more' }], plain('two')] },
    { kind: 'list', ordered: true, items: [plain('three')] },
    { kind: 'quote', spans: plain('first') },
    { kind: 'quote', spans: plain('second') },
    { kind: 'table', header: ['Drug', 'Dose'], rows: [['A', '5']] },
    { kind: 'paragraph', spans: plain('after') },
    { kind: 'paragraph', spans: plain('- **code**') },
    { kind: 'paragraph', spans: plain('####### seven') },
  ]);
});

test('leftovers of HTML', () => {
  // The comment and the script go with their contents. Entities are decoded once, so the doubly
  // escaped one still reads as an entity, and the escaped tag appears as text instead of being
  // stripped.
  const [block] = parseLessonMarkdown('a<!-- x\ny --><script>bad()</script> <https://a.test> &amp;lt; &lt;i&gt;');
  expect(block).toEqual({
    kind: 'paragraph',
    spans: [{ text: 'a ' }, { text: 'https://a.test', href: 'https://a.test' }, { text: ' &lt; <i>' }],
  });
  // Nothing, bare marks and a table's divider without a header give no blocks, whereas an empty
  // bullet below still gives a list with one empty item.
  expect([undefined, ' \n---\n# \n', '|---|'].map(parseLessonMarkdown)).toEqual([[], [], []]);
  expect(parseLessonMarkdown('- ')).toEqual([{ kind: 'list', ordered: false, items: [[]] }]);
});
