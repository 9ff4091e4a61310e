import { extractOpaquePresentationToken, formatGovernedIdentifier } from './presentationToken';

test('a patient code in everything that a camera may read', () => {
  const token = `QNMP1.${'aB3_'.repeat(8)}.${'x-'.repeat(21)}y`;
  for (const scanned of [token, ` ]d2(91)${token}`, `]d291${token}`, `https://quenmara.example/p#a=1&token=${token}`]) {
    expect(extractOpaquePresentationToken(scanned)).toBe(token);
  }
  for (const scanned of [
    null,
    '',
    `${token}z`,
    `92${token}`,
    `https://x/?token=${token}#a`,
    `#token=%25`,
    `#${token}`,
  ]) {
    expect(extractOpaquePresentationToken(scanned)).toBeNull();
  }
});

test('a record number in parts that can be read out', () => {
  expect(['qn-12345678', 'abcdefghi-1', ' ', 12].map(formatGovernedIdentifier)).toEqual([
    ...['QN · 12345678', 'ABCD EFGH I · 1', 'Not assigned', '12'],
  ]);
});
