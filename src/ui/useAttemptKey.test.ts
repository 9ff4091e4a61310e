import { renderHook } from '@testing-library/react-native';

import { ApiError } from '@/core/api/errors';

import { useAttemptKey } from './useAttemptKey';

const noAnswer = new ApiError(0, 'No signal');
const refusal = new ApiError(409, 'Out of stock');
const gateway = new ApiError(504, 'Gateway timeout');

test.each([
  ['no-refusal', noAnswer, true],
  ['no-refusal', refusal, false],
  ['no-refusal', gateway, true],
  ['any-failure', refusal, true],
] as const)('keep %s: after "%s" the same is sent under its former key: %s', async (keep, failure, isKept) => {
  const { result } = renderHook(() => useAttemptKey('dispense', keep));
  const keys: string[] = [];
  const dispense = (tablets: number, outcome?: Error) =>
    result
      .current({ tablets }, async (key) => {
        keys.push(key);
        if (outcome) throw outcome;
      })
      .catch(() => {});

  await dispense(10, failure);
  await dispense(10);
  expect(keys[1] === keys[0]).toBe(isKept);

  // A second, equal dose is a new one, and so is one after another amount.
  await dispense(10, failure);
  await dispense(20);
  await dispense(10);
  expect(new Set(keys.slice(1)).size).toBe(4);
});
