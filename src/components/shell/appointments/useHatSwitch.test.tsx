import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { authStore } from '@/core/session/authStore';

import { address, openScreen, pass, press } from '../../../../dev/test/app';

const SWITCH = 'POST /practitioners/me/select-role';
const facility = () => authStore.getState().user?.facilityId;

test('a switch leads on who waits for it, and nobody else', async () => {
  const server = await openScreen('/(tabs)/profile', { as: 'nurse' });
  await press(/^Switch to Receptionist/);
  await waitFor(() => expect(facility()).toBe('fac-2'));
  await waitFor(() => expect(address()).toBe('/profile'));

  const letGo = server.hold(SWITCH);
  await press(/^Switch to Nurse/);
  await act(async () => router.push('/notifications'));
  await pass(5);
  await act(async () => letGo());
  await pass(1);
  await screen.findByText(/^Switched active hat to nurse/);
  expect([facility(), address()]).toEqual(['fac-1', '/notifications']);
});

test('a switch without an answer keeps nobody from the next', async () => {
  const server = await openScreen('/(tabs)/profile', { as: 'nurse' });
  const mend = server.hold(SWITCH);
  await press(/^Switch to Receptionist/);
  await pass(35);
  await act(async () => mend());
  await press(/^Switch to Receptionist/);
  await waitFor(() => expect(facility()).toBe('fac-2'));
});
