import { rebase } from './changes';

test.each([
  ['a colleague’s additions stay', ['read', 'bill'], ['read'], ['read', 'bill', 'print'], ['read', 'print']],
  ['so do their removals', ['read', 'bill'], ['read', 'bill', 'print'], ['bill'], ['bill', 'print']],
  [
    'what nobody changed is the latest',
    { fee: 500, code: 'A' },
    { fee: 600, code: 'A' },
    { fee: 500, code: 'B' },
    { fee: 600, code: 'B' },
  ],
  [
    'both days change',
    { mon: ['8-12'], tue: [] },
    { mon: ['8-14'], tue: [] },
    { mon: ['8-12'], tue: ['9-10'] },
    { mon: ['8-14'], tue: ['9-10'] },
  ],
  ['a field that was emptied goes', { note: 'x', name: 'A' }, { name: 'A' }, { note: 'x', name: 'B' }, { name: 'B' }],
  ['of two changes to one value, this person’s', 1, 2, 3, 2],
])('%s', (_, shown, edited, latest, expected) => {
  expect(rebase<unknown>(shown, edited, latest)).toEqual(expected);
});
