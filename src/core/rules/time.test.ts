import { formatCountdown, formatExpiryCountdown, secondsUntilExpiry } from './countdown';
import { calendarDayOf, calendarDaysUntil, formatCalendarDay, isCalendarDayPast, toCalendarDate } from './days';
import { formatDate, formatDateTime, formatMinutes, readMoment, timeAgo, toDate, waitedSince } from './time';

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
const now = new Date(2026, 2, 10, 9, 30).getTime();

test('a time in every form that the server writes one in', () => {
  const moment = new Date('2026-03-01T08:00:00Z');
  const seconds = moment.getTime() / 1000;
  for (const form of [moment, moment.toISOString(), moment.getTime(), { seconds }, { _seconds: seconds, seconds: 0 }]) {
    expect(toDate(form)).toEqual(moment);
  }
  expect(toDate({ toDate: () => moment })).toEqual(moment);
  expect(toDate(' 2026-03-01 ')).toEqual(new Date(2026, 2, 1, 12));
  expect(toDate('0001-01-01')?.getFullYear()).toBe(1);
  expect(toDate({ seconds: 0 })).toEqual(new Date(0));
  const failing = () => {
    throw new Error('no');
  };
  const none = [
    0,
    '',
    null,
    true,
    NaN,
    'soon',
    [],
    {},
    { _seconds: '5', seconds: 5 },
    { toDate: failing },
    { seconds: NaN },
  ];
  expect(none.map(toDate).filter(Boolean)).toEqual([]);
  expect(readMoment(0)).toEqual(new Date(0));
});

test.each([
  [59_000, 'just now', 'now'],
  [-5 * MINUTE, 'just now', 'now'],
  [7 * MINUTE, '7m', '7m ago'],
  [61 * MINUTE, '1h 01m', '1h ago'],
  [120 * MINUTE, '2h', '2h ago'],
  [25 * 60 * MINUTE, '1d', '1d ago'],
  [7 * DAY - MINUTE, '6d', '6d ago'],
  [7 * DAY, '7d', formatDate(now - 7 * DAY)],
])('%i ms ago is "%s" of waiting and "%s"', (ms, waited, ago) => {
  expect([waitedSince(now - ms, now), timeAgo(now - ms, now)]).toEqual([waited, ago]);
  expect(formatMinutes(ms / MINUTE)).toBe(waited);
});

test('a time that cannot be read', () => {
  expect([waitedSince('soon'), timeAgo(null), formatDateTime(undefined)]).toEqual(['—', '', '']);
});

test('what is left of an exam and of a code', () => {
  expect([3_725_000, 3_600_000, 65_000, 59_999, -1].map(formatCountdown)).toEqual([
    ...['1:02:05', '1:00:00', '1:05', '0:59', '0:00'],
  ]);
  expect([125, 60, 59.9, 0, -3].map(formatExpiryCountdown)).toEqual(['2:05', '1:00', '59s', '0s', '0s']);
  const ends = (ms: number) => secondsUntilExpiry(new Date(now + ms).toISOString(), now);
  expect([ends(200), ends(-5000), secondsUntilExpiry('soon')]).toEqual([1, 0, 0]);
});

test('a calendar day is the same day everywhere, a moment stays a moment', () => {
  const day = new Date(2026, 2, 1, 12);
  for (const form of [
    ' 2026-03-01 ',
    '2026-03-01T00:00:00Z',
    { _seconds: Date.UTC(2026, 2, 1) / 1000 },
    '2026-02-29',
  ]) {
    expect(calendarDayOf(form)).toEqual(day);
  }
  expect(calendarDayOf('2026-03-01T00:00:00.001Z')).toBeNull();
  expect(toCalendarDate('2026-03-01T00:00:00.001Z')).toEqual(new Date(Date.UTC(2026, 2, 1) + 1));
  expect(calendarDayOf(0)).toEqual(new Date(1970, 0, 1, 12));
  expect(formatCalendarDay('2026-03-01', 'en-GB')).toBe('1 Mar 2026');
  expect([null, '', 'soon', true].map((value) => formatCalendarDay(value))).toEqual(['—', '—', '—', '—']);
});

test('days are counted from today, whatever the hour', () => {
  for (const hour of [0, 12, 23]) {
    const at = new Date(2026, 2, 10, hour, 59);
    const days = ['2026-03-09', '2026-03-10', '2026-03-11', '2026-12-10'];
    expect(days.map((day) => calendarDaysUntil(day, at))).toEqual([-1, 0, 1, 275]);
    expect(days.map((day) => isCalendarDayPast(day, at))).toEqual([true, false, false, false]);
  }
  const at = new Date(now);
  expect([1, -DAY / 2, -1.5 * DAY].map((ms) => calendarDaysUntil(new Date(now + ms), at))).toEqual([1, 0, -1]);
  expect([1, -1].map((ms) => isCalendarDayPast(new Date(now + ms), at))).toEqual([false, true]);
  expect([calendarDaysUntil('soon'), isCalendarDayPast('soon')]).toEqual([null, false]);
});
