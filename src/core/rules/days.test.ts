import { calendarDayOf, calendarDaysUntil, formatCalendarDay, isCalendarDayPast, toCalendarDate } from './days';

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
const now = new Date(2026, 2, 10, 9, 30).getTime();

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
