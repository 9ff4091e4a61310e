import {
  formatDate,
  formatDateTime,
  formatMinutes,
  formatTime,
  readMoment,
  timeAgo,
  toDate,
  waitedSince,
} from './time';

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
  ['2026-12-26 10:00:00+00', '2026-12-26T10:00:00Z'],
  ['2026-12-26 10:00:00.123456+0100', '2026-12-26T09:00:00.123Z'],
  ['2026-12-26 10:00:00 UTC', '2026-12-26T10:00:00Z'],
  ['2026-12-26 10:00', '2026-12-26T10:00'],
  ['Dec 26, 2026', '2026-12-26T12:00'],
  ['26 December 2026', '2026-12-26T12:00'],
])('"%s", which a phone\'s own engine can\'t read', (text, moment) =>
  expect(readMoment(text)).toEqual(new Date(moment)),
);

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

test('a plain date gets no time', () => {
  expect(formatDateTime('2026-03-01')).toBe(formatDate('2026-03-01'));
  expect(formatDateTime('2026-03-01T08:00:00Z')).toContain(' · ');
});

test('a time that cannot be read', () => {
  expect([waitedSince('soon'), timeAgo(null), formatDateTime(undefined)]).toEqual(['—', '', '']);
});

test('the language is prepared once for a list, and anew for a device that is set to another zone', () => {
  jest.useFakeTimers({ now });
  const moments = Array.from({ length: 400 }, (_, day) => new Date(2026, 0, day, day % 24, day % 60));
  const { DateTimeFormat } = Intl;
  const prepare = jest.spyOn(Intl, 'DateTimeFormat');
  expect(moments.map(formatTime)).toEqual(
    moments.map((at) => at.toLocaleTimeString(undefined, { hour: 'numeric', minute: '2-digit' })),
  );
  expect(prepare).toHaveBeenCalledTimes(1);

  // As on Android, where a date itself doesn't learn of it.
  prepare.mockImplementation((language, form) => new DateTimeFormat(language, { timeZone: 'Asia/Tokyo', ...form }));
  jest.advanceTimersByTime(1000);
  expect(formatTime('2026-03-01T08:00:00Z')).toMatch(/^(5:00 PM|17:00)$/);
});
