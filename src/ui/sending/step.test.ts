import { act, renderHook } from '@testing-library/react-native';

import { ApiError } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';

import { dismissToast, getToastModalHostState } from '../toast';
import { stepOn, takenFrom } from './step';
import { useAction } from './useAction';

interface Order {
  status: 'ready' | 'released' | 'dispensed';
  left: number;
}

const DISPENSE = takenFrom<Order>(['ready'], ({ left }) => left, 'dispensed');
const ready: Order = { status: 'ready', left: 30 };
const lost = new ApiError(0, 'No answer came.');
const told = () => getToastModalHostState().activeToast?.message;

function desk() {
  dismissToast();
  const { result } = renderHook(() => useAction());
  const send = jest.fn(async () => {});
  const press = (row: Order, read?: () => Promise<Order>) => {
    dismissToast();
    return act(() => result.current.run('dispense', send, { step: stepOn(row, DISPENSE, read) }));
  };
  return { send, press };
}

test.each<[string, Order, (() => Promise<Order>) | undefined, RegExp | undefined]>([
  ['as on show', ready, async () => ready, undefined],
  ['in another state on show', { ...ready, status: 'released' }, undefined, /“released” by now/],
  ['in another state by now', ready, async () => ({ ...ready, status: 'released' }), /“released” by now/],
  ['with fewer tablets left', ready, async () => ({ ...ready, left: 20 }), /^This has changed meanwhile/],
  ['gone', ready, () => Promise.reject(new ApiError(404, 'No such order')), /^No such order/],
])('a step on a record that is %s', async (_, row, read, hindrance) => {
  const { send, press } = desk();
  expect(await press(row, read)).toBe(!hindrance);
  expect(send).toHaveBeenCalledTimes(hindrance ? 0 : 1);
  if (hindrance) expect(told()).toMatch(hindrance);
});

test('where the record can’t be read, the person decides, and waits for no other try', async () => {
  const { send, press } = desk();
  const read = jest.fn(() => Promise.reject(lost));
  await press(ready, read);
  expect(told()).toMatch(/could not be checked/);
  // By now a colleague has had time again.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 300_000);
  await press(ready, read);
  expect(told()).toMatch(/could not be checked/);
  expect(send).not.toHaveBeenCalled();
  await press(ready, read);
  expect(send).toHaveBeenCalledTimes(1);
  expect(read).toHaveBeenCalledTimes(2);
});

test('without a network nobody is asked', async () => {
  const { send, press } = desk();
  netStatus.set(false);
  await press(ready, () => Promise.reject(lost));
  netStatus.set(true);
  expect(send).toHaveBeenCalledTimes(1);
});

test('after a lost answer, a changed record is looked at before the step is taken anew', async () => {
  const { send, press } = desk();
  send.mockRejectedValueOnce(lost);
  await press(ready);
  await press({ ...ready, left: 20 });
  expect(send).toHaveBeenCalledTimes(1);
  expect(told()).toMatch(/since your first try/);
  send.mockRejectedValueOnce(lost);
  await press({ ...ready, left: 20 });
  expect(send).toHaveBeenCalledTimes(2);
  await press({ ...ready, status: 'released' });
  expect(told()).toMatch(/“released” by now.*Your first try may have arrived/);
  send.mockRejectedValueOnce(lost);
  await press(ready);
  await press({ ...ready, status: 'dispensed' });
  expect(told()).toMatch(/^This has been done by now.*Your first try may have arrived/);
});
