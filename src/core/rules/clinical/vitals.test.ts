import { extractVitalScalar, formatVitalEntrySummary, readVitals, vitalSeries } from './vitals';

test('one vital reading', () => {
  expect([['98', '99'], [72], { value: 98.6 }, '[object Object]', null, true, ' 80 '].map(extractVitalScalar)).toEqual([
    ...['', '72', '98.6', '', '', '', '80'],
  ]);
});

test.each([
  [{ vitals: { bloodPressure: { systolic: 120, diastolic: 80 }, spo2: 97 } }, 'BP 120/80 · SpO₂ 97%'],
  [{ bp: '110/70', pulseRate: 72, weight: '60 KG', height: 170 }, 'BP 110/70 · HR 72 · Wt 60 KG · Ht 170cm'],
  [{ bloodPressureSystolic: 120 }, 'BP 120'],
  [{ bloodGlucose: 2.1, painScore: 8 }, 'Glucose 2.1'],
  [{ diastolic: 80 }, 'Vitals recorded'],
  [null, 'Vitals recorded'],
])('the entry %j reads "%s"', (entry, line) => expect(formatVitalEntrySummary(entry)).toBe(line));

it('reads each stored sign once, under whichever name it comes, and nothing of the record itself', () => {
  const stored = { temp: 37.2, temperature: 38, bp: '110/70', bloodPressure: { sys: 130, dia: [85] }, systolic: 1 };
  expect(readVitals({ glucose: 5.4 }).bloodSugar).toBe('5.4');
  const vitals = readVitals({ ...stored, bmi: { value: 24 }, enteredBy: 'nurse', hr: null });
  expect(vitals).toMatchObject({ systolic: '130', diastolic: '85', temperature: '37.2', heartRate: '' });
  expect(vitals.entries.map(({ label, value }) => `${label} ${value}`)).toEqual(['BP 130/85', 'Temp 37.2', 'bmi 24']);
});

it('draws the latest 14 of a newest-first list from the oldest on, and a list without times as it comes', () => {
  const newestFirst = Array.from({ length: 20 }, (_, ago) => ({ hr: 100 - ago, recordedAt: `2026-03-${30 - ago}` }));
  expect(vitalSeries(newestFirst.map(readVitals), 'heartRate')).toEqual(
    Array.from({ length: 14 }, (_, day) => 87 + day),
  );
  const stamps = [{ _seconds: 1_790_000_300 }, 1_790_000_200_000, '2026-09-21T13:35:00Z'];
  expect(
    vitalSeries(
      stamps.map((recordedAt, ago) => readVitals({ hr: 80 - ago, recordedAt })),
      'heartRate',
    ),
  ).toEqual([78, 79, 80]);
  expect(vitalSeries([{ bp: '140/90' }, { bp: '0' }, {}, { bp: '120/80' }].map(readVitals), 'systolic')).toEqual([
    140, 120,
  ]);
});

it('takes a reading that waited for a signal for as old as it is', () => {
  const atNoon = { temp: 37.1, recordedAt: '2026-12-26T12:00:00' };
  const late = { temp: 39.4, recordedAt: '2026-12-26T14:00:00', notes: 'Taken on 26 Dec at 08:00. Shivering' };
  expect(vitalSeries([late, atNoon].map(readVitals), 'temperature')).toEqual([39.4, 37.1]);
});
