import { calculateMedicationQuantity, sanitizeQuantityInput } from './medicationQuantity';

test.each<[Parameters<typeof calculateMedicationQuantity>, number | undefined]>([
  [['Twice daily', '7 days', '1 tablet'], 14],
  [['3 times daily', '5 days', '2 tablets'], 30],
  [['twice a day', 'five days'], 10],
  [['qds', '48 hours'], 8],
  [['five times daily', '5 days'], 25],
  [['every 5 hours', '1 day'], 5],
  [['2 hourly', '24 hrs'], 12],
  [['8hrly', '5/7'], 15],
  [['t.d.s.', '2/52'], 42],
  [['od', '1/12'], 30],
  [['b.d. after food', '10 days, review 2 weeks'], 20],
  [['tds', '7-day'], 21],
  [['once daily before meals', '30 days'], 30],
  [['morning and night', '7 days', 'two tablets'], 28],
  [['mane et nocte', 'x 5 days'], 10],
  [['daily morning with meal', '12 days'], 12],
  [['daily', '10d'], 10],
  [['daily', '1.5 weeks'], 11],
  [['daily', 'ongoing'], 30],
  [['daily', '5 days', '1/2 tab'], 3],
  [['nocte', '7', '2 x 500mg'], 14],
  [['stat', '', '300mg'], 1],
  [['', '7 days', '', 'prn'], 14],
  [['PRN every 6 hours', '5 days', '2 tablets', 'prn', 'Max 4 doses in 24 hours'], 20],
  [['every 6 hours', '5 days', '1-2 tablets', 'range'], 40],
  [['once weekly in the morning', '3 months'], 13],
  [['every Monday', '4 weeks'], 4],
  [['fortnightly', '8 weeks'], 4],
  [['every other day', '2 weeks'], 7],
  [['EOD', '2 weeks'], 7],
  [['OW', '4 weeks', '4 tablets'], 16],
  [['dly', '1/12'], 30],
  [['monthly', '12/12'], 12],
  [['3 monthly', '12/12'], 4],
  [['4-weekly', '12 weeks'], 3],
  [['bd', '3 days', '20/120mg x 4'], 24],
])('%j comes to %s', (line, units) => {
  expect(calculateMedicationQuantity(...line)).toBe(units);
});

test.each<[Parameters<typeof calculateMedicationQuantity>]>([
  [['before meals', '5 days']],
  [['after each stool', '5 days']],
  [['every 36 hours', '7 days']],
  [['Every 4-6 hours', '5 days', '1-2 tablets', 'range']],
  [['4-6 hourly', '5 days']],
  [['bd then od', '5 days']],
  [['daily, INR weekly', '5 days']],
  [['once', '5 days']],
  [['daily', '']],
  [['daily', '1/']],
  [['daily', '0.4 days']],
  [['daily', '5-7 days']],
  [['daily', '5 days then 2 weeks']],
  [['qds', '30 days', '2 puffs']],
  [['tds', '5 days', '250mg/5ml']],
  [['daily', '7 days', '300mg stat, 75mg']],
  [['daily', '12 days', 'Tapering schedule']],
  [['bd', '3 days', 'ii tabs']],
  [['bd', '3 days', '2 500mg']],
  [['bd', '3 days', '500mg tabs x 2']],
])('for %j the clinician is asked', (line) => {
  expect(calculateMedicationQuantity(...line)).toBeUndefined();
});

test.each([
  ['12a', '12'],
  ['1212', '12'],
  ['11', '11'],
  ['1000', '1000'],
  ['0012', '12'],
  ['00', '0'],
  ['1.', '1.'],
  ['7.5', '7.5'],
])('a quantity typed as %s is kept as %s', (typed, kept) => {
  expect(sanitizeQuantityInput(typed)).toBe(kept);
});
