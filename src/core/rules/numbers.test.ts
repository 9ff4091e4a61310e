import { finiteNumber, lenientNumber, round2 } from './numbers';

test('reading numbers and rounding money', () => {
  expect([1.005, -1.005, 2.675, -0.004, '12.345', null, undefined, 'x', Infinity].map(round2)).toEqual([
    ...[1.01, -1.01, 2.68, 0, 12.35, 0, 0, 0, 0],
  ]);
  expect(['', ' 1e3 ', '0x10', true, null, {}].map(lenientNumber)).toEqual([0, 1000, NaN, 1, 0, NaN]);
  expect([' ', '-1.5', '12 kg', true, null, NaN].map(finiteNumber)).toEqual([null, -1.5, null, null, null, null]);
});
