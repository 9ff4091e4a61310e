import { readLabWork } from './labWork';

test.each([
  [{}, 'pending'],
  [{ value: null, unit: 'mmol/L' }, 'pending'],
  [{ value: ' ' }, 'pending'],
  [{ resultValue: 'Pending' }, 'pending'],
  [{ value: '', status: 'normal' }, 'pending'],
  [{ value: 0 }, 'not flagged'],
  [{ value: 7.2, minRange: 3.5, maxRange: 5.1 }, 'not flagged'],
  [{ value: 4.2, referenceRange: '3.5 - 5.1 mmol/L' }, 'normal'],
  [{ value: 4.2, status: 'Normal' }, 'normal'],
  [{ value: 7.2, status: 'normal', referenceRange: '3.5 - 5.1 mmol/L' }, 'outside range'],
  [{ value: 20, unit: 'mmol/L', referenceRange: '7-20 mg/dL' }, 'not flagged'],
  [{ status: 'HIGH' }, 'high'],
  [{ isCritical: true }, 'critical'],
])('only what the laboratory calls normal, or what lies in its range, is normal: %j is %s', (result, status) => {
  expect(readLabWork({ result: { results: [result] } }).findings).toMatchObject([{ status }]);
});
