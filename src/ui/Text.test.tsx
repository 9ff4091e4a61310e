import { render, screen } from '@testing-library/react-native';

import { CenteredState } from './CenteredState';
import { keepTogether, resolveAutoLineHeight, sanitizeTextChildren, Text } from './Text';

const endless: Record<string, unknown> = {};
endless.self = endless;

test.each<[string, unknown, unknown]>([
  ['a date', new Date(0), '1970-01-01T00:00:00.000Z'],
  ['an invalid date', new Date('no'), ''],
  ['an address', { street: '4 Marina Rd', city: ' ', state: 'Lagos', name: 'Home' }, '4 Marina Rd, Lagos'],
  ['a blank address', { street: ' ', name: 'Ada' }, 'Ada'],
  ['a blank label', { label: ' ', value: 12 }, '12'],
  ['an unknown record', { dose: 5 }, '{"dose":5}'],
  ['a record without end', endless, ''],
  ['a mixed list', [1, new Set([{ name: 'Ada' }]), null], [1, ['Ada'], null]],
])('%s can stand in a text', (_, value, shown) => expect(sanitizeTextChildren(value)).toEqual(shown));

test('a dose stays with its unit, and a dot with what it follows', () =>
  expect(keepTogether(['Metformin 500 mg · 2 items, ', ['5 gloves'], 3])).toEqual([
    'Metformin 500\u00a0mg\u00a0· 2 items, ',
    ['5 gloves'],
    3,
  ]));

test.each([
  ['fits the line', { fontSize: 24 }, undefined],
  ['outgrows the line', { fontSize: 28 }, { lineHeight: 35 }],
  ['has its own line', [{ fontSize: 28 }, [null, { lineHeight: 30 }]], undefined],
  ['was larger in an earlier style', [{ fontSize: 40 }, { fontSize: 12 }], { lineHeight: 50 }],
])('a text that %s', (_, style, expected) => expect(resolveAutoLineHeight(style, 24)).toEqual(expected));

test('a variant that only another app knows hides no words', () => {
  render(<Text variant={'lead' as never}>Next patient</Text>);
  screen.getByText('Next patient');
  render(<CenteredState variant={'info' as never} title="No patients" />);
  screen.getByText('No patients');
});
