import { pocTone } from './pointOfCare';

test.each([
  ['Positive', 'danger'],
  ['HIV: Pos', 'danger'],
  ['Non-reactive', 'success'],
  ['Reactive', 'danger'],
  ['HIV negative, syphilis reactive', 'danger'],
  ['Faint line', 'info'],
  ['Nitrite negative, protein +++', 'danger'],
  ['Above normal', 'danger'],
  ['Yellow, clear, normal', 'info'],
])('a rapid test that says "%s" is marked %s', (result, tone) => expect(pocTone({ type: 'hiv', result })).toBe(tone));
