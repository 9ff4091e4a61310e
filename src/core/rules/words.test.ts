import { currency, naira, percent } from './money';
import { formatDoctorName, privacyName } from './names';
import { patientAge, patientGender } from './patient';
import { extractVitalScalar, formatVitalEntrySummary } from './vitals';
import { docId, firstStr, labelOf, titleCase, toDisplayText } from './words';

test('money and shares', () => {
  expect(currency(12.6)).toBe(
    (13).toLocaleString(undefined, { style: 'currency', currency: 'NGN', maximumFractionDigits: 0 }),
  );
  expect(currency('')).toContain('0');
  expect([null, undefined, 'abc', NaN].map((amount) => currency(amount))).toEqual(['—', '—', '—', '—']);
  expect(currency(1234.5, 'no code')).toBe((1234.5).toLocaleString());
  expect([0.256, 45, 1, -0.5, 'x'].map((share) => percent(share))).toEqual(['26%', '45%', '100%', '-50%', '—']);
  expect(percent('0.256', 1)).toBe('25.6%');
  expect([12500.505, '900', null].map(naira)).toEqual(['₦12,500.51', '₦900', '₦0']);
});

test('codes and values as words', () => {
  expect(['lab_technician', 'a_-b', 'ICU bed', "o'neil", 'adébáyọ̀', 7].map(titleCase)).toEqual([
    ...['Lab Technician', 'A B', 'ICU Bed', "O'Neil", 'Adébáyọ̀', ''],
  ]);
  expect([firstStr(' ', NaN, [' ']), firstStr('', 0), firstStr({}, ['a', '', 'b']), firstStr(' a ')]).toEqual([
    ...[undefined, '0', 'a, b', ' a '],
  ]);
  const cycle: Record<string, unknown> = {};
  cycle.self = cycle;
  expect(
    [{ name: '', label: 'L' }, {}, [null, 'a', { title: 'b' }], { x: 1 }, false, cycle].map(toDisplayText),
  ).toEqual([...['L', '', 'a, b', '{"x":1}', 'false', '']]);
  expect([labelOf({ a: 'A' }, 'a', '—'), labelOf({ a: 'A' }, 'constructor', '—')]).toEqual(['A', '—']);
  expect([docId({ id: 5, consultationId: 'c1' }), docId({ taskId: 't1' }, 'taskId'), docId(null)]).toEqual([
    'c1',
    't1',
    '',
  ]);
});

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

test('what a queue shows of a patient', () => {
  expect([privacyName('Ada Ngozi obi '), privacyName('Ada'), privacyName(' ')]).toEqual(['Ada O.', 'Ada', undefined]);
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

test('one vital reading', () => {
  expect([['98', '99'], [72], { value: 98.6 }, '[object Object]', null, true, ' 80 '].map(extractVitalScalar)).toEqual([
    ...['', '72', '98.6', '', '', '', '80'],
  ]);
});

test.each([
  [{ vitals: { bloodPressure: { systolic: 120, diastolic: 80 }, spo2: 97 } }, 'BP 120/80 · SpO₂ 97%'],
  [{ bp: '110/70', pulseRate: 72, weight: '60 KG', height: 170 }, 'BP 110/70 · HR 72 · Wt 60 KG · Ht 170cm'],
  [{ bloodPressureSystolic: 120 }, 'BP 120'],
  [{ diastolic: 80 }, 'Vitals recorded'],
  [null, 'Vitals recorded'],
])('the entry %j reads "%s"', (entry, line) => expect(formatVitalEntrySummary(entry)).toBe(line));
