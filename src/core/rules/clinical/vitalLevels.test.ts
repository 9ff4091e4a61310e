import { buildVitalsPayload, overallLevel, vitalLevel } from './vitalLevels';

it.each<[string, Record<string, (string | number | null)[]>]>([
  ['heartRate', { normal: [50, 110, '', 'abc'], warning: [40, 49, 111, 130], danger: [39, 131] }],
  ['temperature', { normal: [35, 37.9], warning: [30, 34.9, 38, ' 39.4 C'], danger: [39.5] }],
  ['systolic', { normal: [100, 139, '120/80'], warning: [90, 99, 140, 179], danger: [89, 180] }],
  ['diastolic', { normal: [50, 89], warning: [90, 119], danger: [49, 120] }],
  ['respiratoryRate', { normal: [12, 24], warning: [8, 11, 25, 30], danger: [7, 31] }],
  ['oxygenSaturation', { normal: [92, 150, null], warning: [90, 91.9], danger: [89.9] }],
  ['bloodPressure', { normal: ['220/130'] }],
])('grades %s at its bounds', (key, levels) => {
  for (const [level, values] of Object.entries(levels)) {
    expect(values.map((value) => [value, vitalLevel(key, value)])).toEqual(values.map((value) => [value, level]));
  }
});

it('takes the worst of several', () => {
  const sets: Record<string, number>[] = [{}, { temperature: 38.2 }, { heartRate: 45, oxygenSaturation: 88 }];
  expect(sets.map(overallLevel)).toEqual(['normal', 'warning', 'danger']);
});

it('sends only what was typed', () => {
  expect(buildVitalsPayload({ diastolic: '80', heartRate: '' }, ' ')).toEqual({ bloodPressure: '/80' });
});
