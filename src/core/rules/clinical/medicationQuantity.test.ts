import { calculateMedicationQuantity, sanitizeQuantityInput } from './medicationQuantity';

test.each<[Parameters<typeof calculateMedicationQuantity>, number | undefined]>([
  [['Twice daily', '7 days', '1 tablet'], 14],
  [['3 times daily', '5 days', '2 tablets'], 30],
  [['twice a day', '5 days'], 10],
  [['qds', '5 days'], 20],
  [['five times daily', '5 days'], 25],
  [['every 5 hours', '1 day'], 5],
  [['every 36 hours', '7 days'], 1],
  [['q4h', '2 days', '2 puffs'], 24],
  [['bd', '2 mo'], 120],
  [['daily', '1.5 weeks'], 11],
  [['daily', 'ongoing'], 30],
  [['daily', '7', '20 drops'], 7],
  [['daily', '5 days', '0.5 tablet'], 3],
  [['', '7 days', '', 'prn'], 14],
  [['PRN every 6 hours', '5 days', '2 tablets', 'prn', 'Max 4 doses in 24 hours'], 20],
  [['Every 4-6 hours', '5 days', '1-2 tablets', 'range', 'Max 8 tablets in 24 hours'], 10],
  [['daily', ''], undefined],
  [['daily', '10d'], undefined],
  [['daily', '0.4 days'], undefined],
  [['once weekly', '4 weeks'], undefined],
  [['every other day', '2 weeks'], undefined],
])('%j comes to %s', (line, units) => {
  expect(calculateMedicationQuantity(...line)).toBe(units);
});

test.each([
  ['12a', '12'],
  ['1212', '12'],
  ['11', '11'],
  ['1000', '1000'],
  ['0012', '12'],
  ['00', '0'],
])('a quantity typed as %s is kept as %s', (typed, kept) => {
  expect(sanitizeQuantityInput(typed)).toBe(kept);
});
