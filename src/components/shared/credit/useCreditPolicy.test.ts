import { creditMethodsOf, readCreditPolicy } from './useCreditPolicy';

test.each([
  [{ creditEnabled: true, payLaterAllowed: true }, ['credit', 'pay_later']],
  [{ creditEnabled: true, payLaterAllowed: 1 }, ['credit']],
  [{ creditEnabled: 'true', payLaterAllowed: true }, []],
  [null, []],
])('%j offers %j', (profile, methods) =>
  expect(creditMethodsOf(readCreditPolicy(profile)).map(({ value }) => value)).toEqual(methods),
);
