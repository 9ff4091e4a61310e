/*
 * Runs the whole app against a development server and drives notifications through it, to check
 * who gets to see an alert and where a tap leads. Two tests spy on the push listeners and call the
 * registered callback themselves; the third taps through the fake device.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { useAuthStore } from '@/core/session/authStore';
import { goAway } from '@/core/session/idle';
import { lockKiosk, unlockKiosk } from '@/core/session/kioskLock';
import { devicePush } from '@/platform/push';

import { PASSWORD } from '../../../../dev/server/people';
import { address, openApp, openScreen, pass } from '../../../../dev/test/app';

test('an alert about a patient is gone with who it was for, and while a patient has the phone', async () => {
  const listen = jest.spyOn(devicePush, 'onReceived');
  await openApp('/', { as: 'nurse' });
  await screen.findAllByRole('tab');
  await waitFor(() => expect(listen).toHaveBeenCalled());
  // The callback registered last is looked up at each call: locking the kiosk unmounts the
  // listener, and unlocking registers a new one.
  const alert = () => act(() => listen.mock.lastCall?.[0]({ title: 'Kola Bamidele needs you', data: {} }));

  alert();
  expect(screen.queryByText(/Kola/)).not.toBeNull();
  act(() => lockKiosk());
  expect(screen.queryByText(/Kola/)).toBeNull();
  act(() => unlockKiosk());

  alert();
  act(() => void useAuthStore.getState().logout());
  expect(screen.queryByText(/Kola/)).toBeNull();
  await pass(60);
  await act(() => useAuthStore.getState().login('doctor@quenmara.example', PASSWORD));
  await screen.findAllByRole('tab');
  expect(screen.queryByText(/Kola/)).toBeNull();
});

// The tapped place is kept for the person who was last signed in. The doctor returns to
// conversation c9, while a nurse must land on a page of their own.
test.each([
  ['doctor', /^\/messages\/c9$/],
  ['nurse', /^\/(queue|ward)$/],
])('a tap that ended the doctor’s session leads the %s who signs in next to %s', async (next, place) => {
  const listen = jest.spyOn(devicePush, 'onTapped');
  await openApp('/', { as: 'doctor' });
  await screen.findAllByRole('tab');
  await waitFor(() => expect(listen).toHaveBeenCalled());
  // The app is away past the idle limit when the tap comes, so the session ends while the tap is
  // dealt with and the login page must follow.
  goAway();
  await pass(31 * 60);
  act(() => listen.mock.lastCall?.[0]({ data: { type: 'new_message', conversationId: 'c9' } }));
  await waitFor(() => expect(address()).toBe('/login'));

  await act(() => useAuthStore.getState().login(`${next}@quenmara.example`, PASSWORD));
  await waitFor(() => expect(address()).toMatch(place));
});

test('an alert opens over what is on show, and one about just that opens no second one', async () => {
  await openScreen('/walkin/con-9', { as: 'nurse' });
  const { push } = Reflect.get(globalThis, 'device');
  // Three taps open two screens, as the second chat-1 is already on show. Going back therefore
  // passes chat-2, chat-1 and then the walk-in underneath.
  for (const conversationId of ['chat-1', 'chat-1', 'chat-2']) {
    await act(async () => push.tap({ type: 'new_message', conversationId }));
  }
  for (const place of ['/messages/chat-2', '/messages/chat-1', '/walkin/con-9']) {
    expect(address()).toBe(place);
    await act(async () => router.back());
  }
});
