import { patientAge, patientGender } from './patient';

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
