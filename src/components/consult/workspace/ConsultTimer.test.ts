import { consultDuration } from './ConsultTimer';

test.each([
  [0, '00:00'],
  [59.9, '00:59'],
  [3599, '59:59'],
  [36_125, '10:02:05'],
  [-1, undefined],
  [NaN, undefined],
])('a consultation of %d seconds lasted %s', (seconds, duration) => {
  expect(consultDuration({ seconds: 1000 }, 1_000_000 + seconds * 1000)).toBe(duration);
});
