import { deviationOf, isOutsideRange, isWithinRange } from './referenceRange';

test.each([
  [5.1, '3.5 - 5.1 mmol/L', true],
  ['7.2', '3.5 - 5.1', false],
  ['6.1', '4.0–11.0 x10^9/L', true],
  [199, '<200 mg/dL', true],
  [200, '< 200', false],
  [60, '≥60 mL/min', true],
  [2, '', false],
  ['Positive', 'Negative', false],
  ['<0.01', '0 - 0.04', false],
  ['<0.01', '<0.04 ng/mL', true],
  ['>90', '≥60', true],
  ['Non reactive', 'Non-reactive', true],
  // Whose range it is, nobody knows here.
  [14, 'Hb 13-17 g/dL (M), 12-15 g/dL (F)', false],
  [14, '13-17 (M) 12-15 (F)', false],
  [14, '13-17(M),12-15(F)', false],
  [14, '13-17 male', false],
  [14, '13-17 men', false],
  // Hundreds of thousands, and no less.
  [45_000, '>150,000', false],
  [45_000, '> 150 000/uL', false],
  [160, '150-400 10^9/L', true],
])('a result of %j in the range %j: %s', (value, range, isWithin) =>
  expect(isWithinRange(value, range)).toBe(isWithin),
);

test.each([
  ['2.1', '3.5 - 5.1 mmol/L', 'low'],
  ['7.2', '3.5 - 5.1 mmol/L', 'high'],
  ['4.2', '3.5 - 5.1 mmol/L', undefined],
  ['40', '≥60', 'low'],
  ['240', '<200', 'high'],
  ['2.1', 'see chart', undefined],
  ['450', '70-110 mg/dL (fasting)', 'high'],
  ['>500', '<200 mg/dL', 'high'],
  ['<60', '≥60 mL/min', 'low'],
  ['O 1:160, H 1:40', 'Negative (TO <1:80, TH <1:160)', 'high'],
  ['1:40', '<1:80', undefined],
])('a result of %j in the range %j deviates: %s', (value, range, side) => expect(deviationOf(value, range)).toBe(side));

test.each([
  // Far too high, though 25 is less than 70.
  ['25', '70-110 mg/dL (fasting)', 'mmol/L', false],
  ['25', '70-110 mg/dL (fasting)', 'mg/dl', true],
  ['7.2', '3.5 - 5.1 mmol/L', 'mEq/L', true],
  ['7.2', '3.5 - 5.1', 'mmol/L', true],
  ['+++', 'Negative', '', true],
  ['Reactive', 'Non-reactive', '', true],
  ['Negative', 'Negative (non-pregnant)', '', false],
  ['No malaria parasites detected', 'Negative', '', false],
  ['Below detection limit', 'Not detected', '', false],
  ['No growth but AFB detected', 'Negative', '', true],
  ['Positive', '', '', false],
])('%j, where %j is usual, in %j is outside: %s', (value, range, unit, isOutside) =>
  expect(isOutsideRange(value, range, unit)).toBe(isOutside),
);
