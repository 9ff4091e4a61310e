/*
 * Pins how one reading is pulled out of loosely shaped data, and how a whole entry becomes a line.
 */
import { extractVitalScalar, formatVitalEntrySummary } from './vitals';

test('one vital reading', () => {
  expect([['98', '99'], [72], { value: 98.6 }, '[object Object]', null, true, ' 80 '].map(extractVitalScalar)).toEqual([
    ...['', '72', '98.6', '', '', '', '80'],
  ]);
});

// "60 KG" keeps its own unit, while the bare 170 gains "cm". A diastolic value alone yields no
// pressure.
test.each([
  [{ vitals: { bloodPressure: { systolic: 120, diastolic: 80 }, spo2: 97 } }, 'BP 120/80 · SpO₂ 97%'],
  [{ bp: '110/70', pulseRate: 72, weight: '60 KG', height: 170 }, 'BP 110/70 · HR 72 · Wt 60 KG · Ht 170cm'],
  [{ bloodPressureSystolic: 120 }, 'BP 120'],
  [{ diastolic: 80 }, 'Vitals recorded'],
  [null, 'Vitals recorded'],
])('the entry %j reads "%s"', (entry, line) => expect(formatVitalEntrySummary(entry)).toBe(line));
