/*
 * Feeds the word helpers mixed and often unfit input and compares whole lists of results, so a
 * result's position tells which input it belongs to.
 */
import { docId, firstStr, labelOf, titleCase, toDisplayText } from './words';

test('codes and values as words', () => {
  expect(['lab_technician', 'a_-b', 'ICU bed', "o'neil", 'adébáyọ̀', 7].map(titleCase)).toEqual([
    ...['Lab Technician', 'A B', 'ICU Bed', "O'Neil", 'Adébáyọ̀', ''],
  ]);
  expect([firstStr(' ', NaN, [' ']), firstStr('', 0), firstStr({}, ['a', '', 'b']), firstStr(' a ')]).toEqual([
    ...[undefined, '0', 'a, b', ' a '],
  ]);
  // JSON.stringify throws on an object that contains itself; the display text must then be '' and
  // no error.
  const cycle: Record<string, unknown> = {};
  cycle.self = cycle;
  expect(
    [{ name: '', label: 'L' }, {}, [null, 'a', { title: 'b' }], { x: 1 }, false, cycle].map(toDisplayText),
  ).toEqual([...['L', '', 'a, b', '{"x":1}', 'false', '']]);
  expect([labelOf({ a: 'A' }, 'a', '—'), labelOf({ a: 'A' }, 'constructor', '—')]).toEqual(['A', '—']);
  expect([docId({ id: 5, consultationId: 'c1' }), docId({ taskId: 't1' }, 'taskId'), docId(null)]).toEqual([
    'c1',
    't1',
    '',
  ]);
});
