import { act, renderHook } from '@testing-library/react-native';

import { ApiError } from '@/core/api/errors';
import { Attempt } from '@/core/api/unanswered';
import { useAuthStore } from '@/core/session/authStore';

import { Hand } from './Hand';
import { useAttempt } from './useAttempt';

const lost = () =>
  Object.assign(new ApiError(0, 'No answer came.'), { attempt: new Attempt('write', '/notes', '', {}) });
const refuse = () => Promise.reject(new ApiError(422, 'Too long'));

test.each<[string, boolean, (hand: Hand) => unknown]>([
  ['nothing else has happened', true, () => {}],
  ['another text was refused', true, (hand) => hand.send(refuse, 'typed').catch(() => {})],
  ['another text was answered', false, (hand) => hand.send(async () => {}, 'typed')],
  ['its screen is gone', false, (hand) => hand.letGo()],
])('what was typed and got no answer is still in hand once %s: %s', async (_, isInHand, happens) => {
  const hand = new Hand();
  const failure = lost();
  await hand.send(() => Promise.reject(failure), 'typed').catch(() => {});
  await happens(hand);
  expect(failure.attempt.isInHand()).toBe(isInHand);
});

test('what is lost after its screen has gone is in nobody’s hand', async () => {
  const hand = new Hand();
  const failure = lost();
  failure.attempt.letGo();
  const sent = hand.send(() => Promise.reject(failure), 'typed').catch(() => {});
  hand.letGo();
  await sent;
  expect(failure.attempt.isInHand()).toBe(false);
});

test('what one form let go of is in the hand of the next that sends it', async () => {
  const failure = lost();
  for (const hand of [new Hand(), new Hand()]) {
    // As the client does with each try.
    failure.attempt.letGo();
    await hand.send(() => Promise.reject(failure), 'typed').catch(() => {});
    expect(failure.attempt.isInHand()).toBe(true);
    hand.letGo();
    expect(failure.attempt.isInHand()).toBe(false);
  }
});

test('what was typed for a step ends once its record has moved on, and not because the button is gone', async () => {
  const [button, field] = [new Hand(), new Hand()];
  const failure = lost();
  await button.send(() => field.send(() => Promise.reject(failure), 'typed'), 'version 1').catch(() => {});
  button.letGo();
  expect(failure.attempt.isInHand()).toBe(true);
  await button.send(() => field.send(() => Promise.reject(failure), 'typed'), 'version 1').catch(() => {});
  await button.send(refuse, 'version 2').catch(() => {});
  expect(failure.attempt.isOver()).toBe(true);
});

test('once its field has seen the last payment arrive, a button takes the next one for no second try', async () => {
  const [button, field] = [new Hand(), new Hand()];
  await button.send(() => field.send(() => Promise.reject(lost()), 'typed'), 'owes 900').catch(() => {});
  expect(button.hasMovedOn('owes 400')).toBe(true);
  field.empty();
  expect(button.hasMovedOn('owes 400')).toBe(false);
});

test('what was typed stays in hand while its writer is signed out, until somebody else signs in', async () => {
  const failure = lost();
  act(() => useAuthStore.setState({ user: { id: 'doctor' } }));
  const { result } = renderHook(() =>
    useAttempt<string>(
      'chat 7',
      () => 0,
      () => {},
    ),
  );
  await act(() => result.current.send('Yes', () => Promise.reject(failure)).catch(() => {}));
  for (const user of [null, { id: 'doctor' }]) {
    act(() => useAuthStore.setState({ user }));
    expect(failure.attempt.isInHand()).toBe(true);
  }
  act(() => useAuthStore.setState({ user: { id: 'next-doctor' } }));
  expect(failure.attempt.isInHand()).toBe(false);
});

test('a text that was lost is seen to arrive also after another one was refused', async () => {
  let listed = 0;
  const forget = jest.fn();
  const { result, rerender } = renderHook(() =>
    useAttempt<string>('chat 8', (text) => (text === 'Yes' ? listed : 0), forget),
  );
  await act(() => result.current.send('Yes', () => Promise.reject(lost())).catch(() => {}));
  await act(() => result.current.send('Yes, both', refuse).catch(() => {}));
  listed = 1;
  rerender({});
  expect(forget).toHaveBeenCalledWith('Yes');
});

test('a balance that had changed before a text was sent doesn’t show that it has arrived', async () => {
  const failure = lost();
  const { result } = renderHook(() => useAttempt<string>('chat 9', () => Infinity, jest.fn()));
  await act(() => result.current.send('Yes', () => Promise.reject(failure)).catch(() => {}));
  expect(failure.attempt.isInHand()).toBe(true);
});
