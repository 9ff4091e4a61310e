import { formatCountdown, formatExpiryCountdown, secondsUntilExpiry } from './countdown';

const now = new Date(2026, 2, 10, 9, 30).getTime();

test('what is left of an exam and of a code', () => {
  expect([3_725_000, 3_600_000, 65_000, 59_999, -1].map(formatCountdown)).toEqual([
    ...['1:02:05', '1:00:00', '1:05', '0:59', '0:00'],
  ]);
  expect([125, 60, 59.9, 0, -3].map(formatExpiryCountdown)).toEqual(['2:05', '1:00', '59s', '0s', '0s']);
  const ends = (ms: number) => secondsUntilExpiry(new Date(now + ms).toISOString(), now);
  expect([ends(200), ends(-5000), secondsUntilExpiry('soon')]).toEqual([1, 0, 0]);
});
