/*
 * Pins how lesson Markdown is read at three depths: the address a link may carry, the spans within
 * a line, and the blocks of a whole lesson. Results are compared in full, so a moved span boundary
 * fails a test just as a changed word does.
 */
import { parseInline, parseLessonMarkdown, safeHttpsUrl } from './lessonText';

test('addresses that a lesson may link to', () => {
  expect(safeHttpsUrl(' HTTPS://a-b.test:8443/x?y=(1)#z ')).toBe('HTTPS://a-b.test:8443/x?y=(1)#z');
  const refused = [
    'http://a.test',
    'https://me@a.test',
    'https://a_b.test',
    'https://a.test/"x',
    'https://a.test/x y',
    7,
  ];
  // `filter` keeps what gives a truthy result, so an empty list means that `safeHttpsUrl` returned
  // null for each entry, the number 7 included.
  expect(refused.filter(safeHttpsUrl)).toEqual([]);
});

const plain = (text: string) => [{ text }];

test('inline forms', () => {
  expect(parseInline('See **the [plan](x)** or [__this__](https://a.test "Title"), `now`.')).toEqual([
    { text: 'See ' },
    { text: 'the [plan](x)', bold: true },
    { text: ' or ' },
    { text: 'this', href: 'https://a.test' },
    { text: ', now.' },
  ]);
  // Neighbouring plain pieces merge into one span, the words of the refused http link too. In "2 *
  // 3 * 4" the asterisks pass for emphasis and are dropped, which leaves the double blanks.
  expect(parseInline('a [b](http://c.test) *d* snake_case_name 2 * 3 * 4')).toEqual(
    plain('a b d snake_case_name 2  3  4'),
  );
});

test('a lesson in blocks', () => {
  // Four marks are capped at heading level 3, while seven are too many and stay a paragraph. Bold
  // may run over a line break because a paragraph's lines are joined before its marks are read.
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
  // Entities are decoded in a single pass: `&amp;lt;` becomes the text `&lt;` and is not decoded
  // again to `<`.
  const [block] = parseLessonMarkdown('a<!-- x\ny --><script>bad()</script> <https://a.test> &amp;lt; &lt;i&gt;');
  expect(block).toEqual({
    kind: 'paragraph',
    spans: [{ text: 'a ' }, { text: 'https://a.test', href: 'https://a.test' }, { text: ' &lt; <i>' }],
  });
  expect([undefined, ' \n---\n# \n', '|---|'].map(parseLessonMarkdown)).toEqual([[], [], []]);
  // An empty list item is kept, since only blocks that have `spans` of their own are dropped for
  // being blank.
  expect(parseLessonMarkdown('- ')).toEqual([{ kind: 'list', ordered: false, items: [[]] }]);
});
