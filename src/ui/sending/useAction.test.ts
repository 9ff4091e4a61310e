import { act, renderHook } from '@testing-library/react-native';

import { apiClient } from '@/core/api/client';
import { ApiError, NO_ANSWER_MESSAGE } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';
import { useAuthStore } from '@/core/session/authStore';

import { dismissToast, getToastModalHostState } from '../toast';
import { type ActionWords, useAction } from './useAction';

const told = () => getToastModalHostState().activeToast?.message;
beforeEach(() => dismissToast());

/** A call that is answered by hand. */
function call() {
  let answer = () => {};
  let refuse = (_failure: Error) => {};
  const outcome = new Promise<void>((resolve, reject) => ([answer, refuse] = [resolve, reject]));
  return { send: jest.fn(() => outcome), answer, refuse };
}

test.each([
  ['each by itself', { exclusive: false }, 1],
  ['one at a time', { exclusive: true }, 0],
])('a second press sends nothing, and another button works %s', async (_, options, others) => {
  const { result } = renderHook(() => useAction(options));
  const [claim, other] = [call(), call()];
  await act(async () => {
    void result.current.run('ada', claim.send);
    expect(await result.current.run('ada', claim.send)).toBe(false);
    void result.current.run('musa', other.send);
  });
  expect([claim.send, other.send].map((send) => send.mock.calls.length)).toEqual([1, others]);
  expect(result.current.busy('ada')).toBe(true);

  await act(async () => claim.answer());
  expect(result.current.busy('ada')).toBe(false);
});

const taken = new ApiError(409, 'Conflict', 'TAKEN');
test.each<[string, unknown, ActionWords<unknown>, string | undefined]>([
  ['the server’s own words', taken, { fail: 'Could not claim' }, 'Conflict'],
  ['the fallback, where there are none', {}, { fail: 'Could not claim' }, 'Could not claim'],
  ['words for its code', taken, { refusals: { TAKEN: 'Somebody was quicker', 409: 'No' } }, 'Somebody was quicker'],
  ['words for its status', taken, { refusals: { 409: ({ message }) => `${message}!` } }, 'Conflict!'],
  ['nothing, where that is wanted', taken, { refusals: { TAKEN: null }, word: () => 'Never' }, undefined],
  ['words of another kind', taken, { refusals: { 404: 'Gone' }, word: () => 'Passkey refused' }, 'Passkey refused'],
])('a failure is told in %s', async (_, failure, words, expected) => {
  const { result } = renderHook(() => useAction());
  const otherwise = jest.fn();
  const worked = await act(() => result.current.run('claim', () => Promise.reject(failure), { ...words, otherwise }));
  expect([worked, told()]).toEqual([false, expected]);
  expect(otherwise).toHaveBeenCalledWith(failure);
});

test('the button stays busy until the list is fresh, and a refresh that fails is no failed write', async () => {
  const { result } = renderHook(() => useAction());
  const refresh = call();
  const claimed = { ok: (name: string) => `${name} claimed`, then: refresh.send };
  let worked;
  await act(async () => void (worked = result.current.run('claim', async () => 'Ada', claimed)));
  expect([told(), result.current.busy()]).toEqual(['Ada claimed', true]);

  await act(async () => refresh.refuse(new Error('No signal')));
  expect([await worked, told(), result.current.busy()]).toEqual([true, 'Ada claimed', false]);
});

test.each([
  ['a success', 'Claimed', undefined, 'Ada: Claimed'],
  ['a success that names her', 'Ada is claimed', undefined, 'Ada is claimed'],
  ['a failure', 'Claimed', new ApiError(0, 'No signal'), 'Ada: No signal'],
])('who has left hears of %s, and whom it was about, and nothing follows', async (_, ok, failure, words) => {
  const { result, unmount } = renderHook(() => useAction());
  const [claim, then] = [call(), jest.fn()];
  let worked;
  await act(
    async () => void (worked = result.current.run('claim', claim.send, { ok, about: 'Ada', then, open: then })),
  );
  unmount();
  if (failure) claim.refuse(failure);
  else claim.answer();
  expect([await worked, told()]).toEqual([false, words]);
  expect(then).not.toHaveBeenCalled();
});

test('whoever has signed in meanwhile hears nothing of it', async () => {
  useAuthStore.setState({ user: { id: 'nurse' } });
  const { result } = renderHook(() => useAction());
  const claim = call();
  let worked;
  await act(async () => void (worked = result.current.run('claim', claim.send, { ok: 'Ada claimed' })));
  useAuthStore.setState({ user: { id: 'next-nurse' } });
  await act(async () => claim.answer());
  await worked;
  expect(told()).toBeUndefined();
});

test('a thing that is being changed is busy wherever it is shown, and no other one is', async () => {
  const sheet = (thing: string) => renderHook(() => useAction({ thing }));
  const [first, pay] = [sheet('bill 1'), call()];
  await act(async () => void first.result.current.run('pay', pay.send));
  first.unmount();
  const [again, other] = [sheet('bill 1'), sheet('bill 2')];
  expect([again.result.current.busy(), other.result.current.busy()]).toEqual([true, false]);
  expect(await again.result.current.run('pay', pay.send)).toBe(false);
  await act(async () => pay.answer());
  expect(again.result.current.busy()).toBe(false);
});

test('a call that a closed gate holds for good frees its button once the gate is open', async () => {
  const { result } = renderHook(() => useAction());
  const held = call();
  await act(async () => void result.current.run('claim', held.send));
  await act(async () => apiClient.notifyGateCleared());
  expect(result.current.busy()).toBe(false);
  await act(async () => void result.current.run('claim', held.send));
  expect(held.send).toHaveBeenCalledTimes(2);
});

test.each([
  ['success', undefined, 1],
  ['no answer', new ApiError(0, 'No signal'), 1],
  ['a refusal that a colleague’s change explains', taken, 1],
  ['any other refusal', new ApiError(422, 'Too short'), 0],
])('after %s the list is read again as needed, though the sheet is gone', async (_, failure, times) => {
  const { result, unmount } = renderHook(() => useAction());
  const [refund, refresh] = [call(), jest.fn()];
  act(() => void result.current.run('refund', refund.send, { refresh }));
  unmount();
  await act(async () => (failure ? refund.refuse(failure) : refund.answer()));
  expect(refresh).toHaveBeenCalledTimes(times);
});
test('offline, a first press says that nothing was sent, and one after a lost answer that it may have arrived', async () => {
  const { result } = renderHook(() => useAction());
  const send = jest.fn().mockRejectedValueOnce(new ApiError(0, NO_ANSWER_MESSAGE));
  const press = () => act(() => result.current.run('pay', send, { offline: 'You are offline: nothing was sent.' }));
  act(() => netStatus.set(false));
  await press();
  expect(told()).toBe('You are offline: nothing was sent.');
  act(() => netStatus.set(true));
  await press();
  act(() => netStatus.set(false));
  dismissToast();
  await press();
  expect(told()).toBe(NO_ANSWER_MESSAGE);
  expect(send).toHaveBeenCalledTimes(1);
  act(() => netStatus.set(true));
});
