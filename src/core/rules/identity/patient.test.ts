import { ageInWords, patientAge, patientGender } from './patient';

test.each([
  ['2026-03-10', '30'],
  ['2026-03-09', '29'],
  ['2026-12-31', '30'],
])('who was born on 10 March 1996 is on %s %s years old', (today, age) => {
  jest.useFakeTimers({ now: new Date(`${today}T07:00:00Z`) });
  expect(patientAge({ dateOfBirth: '1996-03-10' })).toBe(age);
  expect(patientAge({ dateOfBirth: '1996-03-10T00:00:00.000Z' })).toBe(age);
  jest.useRealTimers();
});

test("an infant's age is told in months, and any other in years", () => {
  jest.useFakeTimers({ now: new Date('2026-12-27T07:00:00Z') });
  expect(ageInWords({ age: 0, dateOfBirth: '2026-04-28' })).toBe('7 months');
  expect(ageInWords({ patient: { dateOfBirth: '2025-11-27' } })).toBe('13 months');
  expect(ageInWords({ dateOfBirth: '2024-12-27' }, ' yrs')).toBe('2 yrs');
  expect([ageInWords({ age: '8 months' }), ageInWords({ age: 34 }), ageInWords({})]).toEqual([
    ...['8 months', '34y', undefined],
  ]);
  jest.useRealTimers();
});

test('age and sex, as a record states them', () => {
  const born = (years: number) => new Date(Date.now() - (years + 0.1) * 365.25 * 86_400_000).toISOString();
  expect(patientAge({ age: 0, dateOfBirth: born(30) })).toBe('0');
  expect(patientAge({ patient: { dateOfBirth: born(30) } })).toBe('30');
  expect(patientAge({ dateOfBirth: born(0) })).toBe('0');
  expect([patientAge({ dateOfBirth: born(-1) }), patientAge({ dateOfBirth: 1990 }), patientAge(null)]).toEqual([
    ...[undefined, undefined, undefined],
  ]);
  expect([{ gender: ' f ' }, { patient: { gender: 'male' } }, { gender: 'other' }, {}].map(patientGender)).toEqual([
    ...['Female', 'Male', 'other', undefined],
  ]);
});
