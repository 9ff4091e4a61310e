import { isPasswordValid, passwordChecklist } from './password';

test('what a password lacks', () => {
  const unmet = (password: string) => passwordChecklist(password).flatMap(({ key, met }) => (met ? [] : [key]));
  expect(unmet('Abcdefgh1 ')).toEqual([]);
  expect(unmet('Abcdefgh1j')).toEqual(['special']);
  expect(unmet('Ébcdefgh1j')).toEqual(['uppercase']);
  expect(unmet(`A1 ${'a'.repeat(126)}`)).toEqual(['length']);
  expect([`A1 ${'a'.repeat(125)}`, 'short', undefined].map(isPasswordValid)).toEqual([true, false, false]);
});
