import { patientAge, patientGender } from './patient';

test('age and sex, as a record states them', () => {
  const born = (years: number) => new Date(Date.now() - (years + 0.1) * 365.25 * 86_400_000).toISOString();
  expect(patientAge({ age: 0, dateOfBirth: born(30) })).toBe('0');
  expect(patientAge({ patient: { dateOfBirth: born(30) } })).toBe('30');
  expect([patientAge({ dateOfBirth: born(0) }), patientAge({ dateOfBirth: 1990 }), patientAge(null)]).toEqual([
    ...[undefined, undefined, undefined],
  ]);
  expect([{ gender: ' f ' }, { patient: { gender: 'male' } }, { gender: 'other' }, {}].map(patientGender)).toEqual([
    ...['Female', 'Male', 'other', undefined],
  ]);
});
