/*
 * Pins the readers of typed fields: a blank gives null, a readable text its value, and the rest
 * `UNREADABLE`, compared by identity as it is a symbol. The cases dwell on near misses, where a
 * lenient reader would return a plausible but different number, day or time.
 */
import { lagosDay } from './days';
import {
  type NumberRule,
  readAmount,
  readClock,
  readDateTime,
  readDay,
  readNaira,
  readNumber,
  UNREADABLE,
  writeDateTime,
} from './typed';

// "8,000" is refused even with a decimal comma, because three digits after it may as well be
// thousands. "8,00" fails as thousands since its last group has two digits.
test.each<[string, NumberRule, unknown]>([
  [' ', {}, null],
  [' 0 ', {}, 0],
  ['.5', {}, 0.5],
  ['1e3', {}, UNREADABLE],
  ['12 mg', {}, UNREADABLE],
  ['36,8', {}, UNREADABLE],
  ['36,8', { comma: 'decimal' }, 36.8],
  ['8,000', { comma: 'decimal' }, UNREADABLE],
  ['8,000', { comma: 'thousands' }, 8000],
  ['8,00', { comma: 'thousands' }, UNREADABLE],
  ['-2', {}, UNREADABLE],
  ['-2', { signed: true }, -2],
  ['2.5', { whole: true }, UNREADABLE],
  ['11', { min: 1, max: 10 }, UNREADABLE],
])('"%s" under %j', (text, rule, read) => expect(readNumber(text, rule)).toBe(read));

test('an amount has no part of a kobo', () => {
  // Zeros after the second decimal add nothing, so "10.250" is 10.25; the last 5 of "10.255" would
  // be half a kobo.
  expect(['10.25', '10.250', '10.255'].map((text) => readAmount(text))).toEqual([10.25, 10.25, UNREADABLE]);
});

test.each([
  ['20,000', 20_000],
  [' ₦1,250,000.00 ', 1_250_000],
  ...['5000.50', '5000,50', '1,5000', '20.000', '-5'].map((typed): [string, unknown] => [typed, UNREADABLE]),
  ['', null],
])('"%s" is never asked for as another amount in naira', (text, read) => expect(readNaira(text)).toBe(read));

test('a day is one that the calendar has', () => {
  // 2028 is a leap year. The 31st of February rolls over into March and no longer matches what was
  // typed; month 13 gives no date at all.
  const days = ['2028-02-29', '2026-02-31', '2026-13-01', '1/2/2026', ''];
  expect(days.map(readDay)).toEqual(['2028-02-29', UNREADABLE, UNREADABLE, UNREADABLE, null]);
});

test('a time is one that a clock shows', () => {
  expect(['8:05', '24:00', '9:60', '9'].map((text) => readClock(text))).toEqual([
    '08:05',
    UNREADABLE,
    UNREADABLE,
    UNREADABLE,
  ]);
  expect(readClock('24:00', { endOfDay: true })).toBe('24:00');
});

test('a moment goes into a field as local time, and comes back as it was', () => {
  // Month 0 is January. The date is built from local parts, so the round trip holds in whatever
  // zone the test runs.
  const moment = new Date(2026, 0, 5, 9, 5);
  expect(writeDateTime(moment)).toBe('2026-01-05T09:05');
  expect(['2026-01-05T09:05', ' 2026-01-05 09:05:00 '].map(readDateTime)).toEqual([moment, moment]);
  expect(readDateTime('2026-01-05T09:05+0100')).toEqual(new Date('2026-01-05T08:05Z'));
  const mistyped = ['2026-01-05T25:00', '2026-01-05T09:60', '2026-01-05T09:05:61', '2026-02-30T09:05', '2026-01-05'];
  expect(mistyped.map(readDateTime)).toEqual(mistyped.map(() => UNREADABLE));
});

test("Lagos's day begins an hour before Greenwich's", () => {
  // 23:30 UTC is 00:30 in Lagos, so the day, month and year have all turned.
  expect(lagosDay(0, Date.parse('2026-12-31T23:30:00Z'))).toBe('2027-01-01');
});
