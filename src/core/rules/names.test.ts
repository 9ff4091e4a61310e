import { formatDoctorName, privacyName } from './names';

test.each([
  ['Dr. dr ada', 'Dr. ada'],
  ['DOCTOR·Ada  Obi', 'Dr. Ada Obi'],
  ['Drew Obi', 'Dr. Drew Obi'],
  ['Drágo Obi', 'Dr. Drágo Obi'],
  ['Dr. Provider', 'Provider'],
  [' Doctor ', 'Doctor'],
  ['Dr.', 'none'],
  [undefined, 'none'],
])('the doctor %s is %s', (name, shown) => expect(formatDoctorName(name, 'none')).toBe(shown));

test('a name where others can read it', () => {
  expect([privacyName('Ada Ngozi obi '), privacyName('Ada'), privacyName(' ')]).toEqual(['Ada O.', 'Ada', undefined]);
});
