import { isOpenable } from './openable';

test.each([
  ['https://quenmara.example/x', true],
  ['tel:+2348030000000', true],
  ['mailto:help@quenmara.example', true],
  ['quenmara-counter://continue?invite=AbC', true],
  ['javascript:alert(1)', false],
  [' https://quenmara.example', false],
  ['https:evil', false],
  ['intent://scan#Intent;end', false],
  ['file:///data/secret', false],
  ['/queue', false],
])('%s may be opened outside the app: %s', (link, opens) => expect(isOpenable(link)).toBe(opens));

test('a file of this device opens only for who picked it here', () => {
  expect(isOpenable('content://media/1', { localFile: true })).toBe(true);
  expect(isOpenable('javascript:alert(1)', { localFile: true })).toBe(false);
});
