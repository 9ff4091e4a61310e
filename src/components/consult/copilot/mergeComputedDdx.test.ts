import { mergeComputedDdx } from './mergeComputedDdx';

test('a computed differential replaces what it speaks of, an empty list and a "no" included', () => {
  const held = { differentials: [{}], alerts: ['Sepsis'], overallAssessment: 'Unwell', insufficientHistory: true };
  const computed = { differentials: [], overallAssessment: '', insufficientHistory: false, generatedAt: 'now' };
  expect(mergeComputedDdx(held, computed)).toEqual({
    ...held,
    differentials: [],
    managementPlans: [],
    insufficientHistory: false,
  });
});
