import { act, renderHook } from '@testing-library/react-native';

import { ApiError } from '@/core/api/errors';
import { Attempt } from '@/core/api/unanswered';

import { useAmount } from './useAmount';

test('an amount that is typed while the former is on its way stays, until the balance has changed', async () => {
  let answer = () => {};
  const { result, rerender } = renderHook(({ balance }: { balance: number }) => useAmount('payout', balance), {
    initialProps: { balance: 9000 },
  });
  act(() => result.current.set('5000'));
  let sent: Promise<void> | undefined;
  act(() => void (sent = result.current.send(() => new Promise<void>((done) => (answer = done)))));
  act(() => result.current.set('200'));
  await act(async () => {
    answer();
    await sent;
  });
  expect(result.current.value).toBe('200');
  rerender({ balance: 4000 });
  expect(result.current.value).toBe('');
});

test('an amount that equals the new balance is typed anew, and nothing is sent before', async () => {
  const { result, rerender } = renderHook(({ due }: { due: number }) => useAmount('bill', due, String(due)), {
    initialProps: { due: 7500 },
  });
  const send = jest.fn(async () => {});
  act(() => result.current.set('3750'));
  rerender({ due: 3750 });
  expect(result.current.value).toBe('');
  await expect(act(() => result.current.send(send))).rejects.toThrow(/^This has changed\. If you had sent/);
  act(() => result.current.set('3750'));
  await act(() => result.current.send(send));
  expect(send).toHaveBeenCalledTimes(1);
});

test('an amount that was typed before the payments were read is gone once they show one more', async () => {
  const { result, rerender } = renderHook(({ payments }: { payments?: number[] }) => useAmount('early', payments), {
    initialProps: {},
  });
  act(() => result.current.set('5000'));
  rerender({ payments: [1] });
  expect(result.current.value).toBe('5000');
  await act(() => result.current.send(() => Promise.reject(new Error('No answer'))).catch(() => {}));
  rerender({ payments: [1, 2] });
  expect(result.current.value).toBe('');
});

test('once the balance has changed an equal amount is another one, however many were sent before', async () => {
  const { result, rerender } = renderHook(({ balance }: { balance: number }) => useAmount('instalments', balance), {
    initialProps: { balance: 9000 },
  });
  const attempt = new Attempt('write', '/payments', '', {});
  const lost = Object.assign(new ApiError(0, 'No answer came.'), { attempt });
  const outcomes = [() => Promise.resolve(), () => Promise.reject(lost)];
  for (const outcome of outcomes) {
    act(() => result.current.set('500'));
    await act(() => result.current.send(outcome).catch(() => {}));
  }
  expect(attempt.isOver()).toBe(false);
  rerender({ balance: 8000 });
  expect(attempt.isOver()).toBe(true);
});
