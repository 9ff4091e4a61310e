import { typedVitalLevel } from './typedVitals';
import { unreadableIn, vitalsIn } from './vitalsForms';

it.each([
  ['120/80', true],
  [' 150 / 95 ', true],
  ['90/', true],
  ['12o/80', false],
  ['120/80/60', false],
  ['12080', false],
  ['high', false],
])('takes %j for a blood pressure: %s', (bloodPressure, isOne) => {
  expect(unreadableIn('walkIn', { bloodPressure }) === undefined).toBe(isOne);
});

it('charts no pressure of which only the slash is left', () => {
  expect(vitalsIn('carehome', { bloodPressure: '/', heartRate: '72' })).toEqual({ heartRate: 72 });
});

it('marks a pressure by its worse side', () => {
  expect(['120/80', '138/125', '210/90', '85'].map((bp) => typedVitalLevel('bloodPressure', bp))).toEqual([
    'normal',
    ...['danger', 'danger', 'danger'],
  ]);
});

it('refuses a letter in either side of a blood pressure that has two fields', () => {
  expect(unreadableIn('hospital', { systolic: '12o', diastolic: '120/80' })).toBe('BP systolic must be a number');
  expect(unreadableIn('hospital', { systolic: '120', diastolic: '120/80' })).toBe('BP diastolic must be a number');
});

it.each([
  ['temperature', '98.6', 'Temperature must be in °C, such as 36.8'],
  ['temperature', '41,2', undefined],
  ['bloodSugar', '110', 'Blood sugar must be in mmol/L, such as 5.5'],
  ['bloodSugar', '28.4', undefined],
  ['oxygenSaturation', '100', undefined],
])('takes no value in another unit: %s %s', (name, typed, fault) => {
  expect(unreadableIn('carehome', { [name]: typed })).toBe(fault);
});
