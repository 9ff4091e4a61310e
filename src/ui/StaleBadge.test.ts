import { formatUpdatedAgo } from './StaleBadge';

const MINUTE = 60_000;

test.each([
  [-MINUTE, 'Updated just now'],
  [44_499, 'Updated just now'],
  [44_500, 'Updated 1m ago'],
  [59.49 * MINUTE, 'Updated 59m ago'],
  [59.5 * MINUTE, 'Updated 1h ago'],
  [23.5 * 60 * MINUTE, 'Updated 1d ago'],
  [36 * 60 * MINUTE, 'Updated 2d ago'],
])('%d ms later data was "%s"', (elapsed, words) => {
  const then = 1_700_000_000_000;
  expect(formatUpdatedAgo(then, then + elapsed)).toBe(words);
});
