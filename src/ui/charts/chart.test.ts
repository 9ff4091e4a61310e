import { placesOf } from './chart';

test('a fever fills its own scale, and what hardly changes stays level', () => {
  const heights = (...values: number[]) =>
    placesOf(values, { x: 0, y: 0, width: 300, height: 80 }, 3).map(({ y }) => Math.round(y));
  expect([heights(36.8, 40), heights(36.8, 36.8), heights(36.8, 37.1)]).toEqual([
    [80, 0],
    [40, 40],
    [44, 36],
  ]);
});
