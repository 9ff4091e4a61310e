import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { syncQueue } from '@/core/api/syncQueue';
import { authStore } from '@/core/session/authStore';

import { accountNamed } from '../../../../dev/server/people';
import { address, openScreen, pass, press } from '../../../../dev/test/app';

const SWITCH = 'POST /practitioners/me/select-role';
const facility = () => authStore.getState().user?.facilityId;

const endpoint = '/hospitals/fac-1/admissions/adm-1/vitals';
const VITALS = `POST ${endpoint}`;
const record = (heartRate: number) =>
  syncQueue.enqueue({
    type: 'vitals',
    method: 'POST',
    endpoint,
    payload: { heartRate },
    prefix: 'vitals',
    label: 'Vitals',
  });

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

test('a switch without an answer keeps nobody from the next, though it was undone on another phone', async () => {
  const server = await openScreen('/(tabs)/profile', { as: 'nurse' });
  const { user } = accountNamed('nurse', server.world.accounts);
  const asNurse = { ...user };
  const mend = server.hold(SWITCH);
  await press(/^Switch to Receptionist/);
  await pass(35);
  await act(async () => mend());
  Object.assign(user, asNurse);
  await press(/^Switch to Receptionist/);
  await waitFor(() => expect(facility()).toBe('fac-2'));
  expect(user.facilityId).toBe('fac-2');
});

test('vitals that the line was too slow for wait for the return to their ward, and say so', async () => {
  const server = await openScreen('/(tabs)/profile', { as: 'nurse' });
  const letGo = server.hold(VITALS);
  await act(async () => void [90, 95].map(record));
  await press(/^Switch to Receptionist/);
  await pass(3);
  expect(facility()).toBe('fac-2');
  await act(async () => letGo());
  await screen.findByText('1 unsent · switch back to send');
  await press(/^Switch to Nurse/);
  await pass(3);
  await waitFor(() => expect(server.requests(VITALS).map(({ body }) => body.heartRate)).toEqual([90, 95]));
});

test.each([
  ['another', {}],
  ['none', { practitionerId: undefined, selectedPractitionerRoleId: undefined }],
])('what was charted in a role that its writer has lost goes out in the new one: now %s', async (_, identity) => {
  const server = await openScreen('/(tabs)/profile', { as: 'nurse' });
  const account = accountNamed('nurse', server.world.accounts);
  const mend = server.lose(VITALS);
  await act(async () => void record(90));
  await pass(1);
  mend();
  for (const hat of account.appointments) if (hat.facilityId === 'fac-1') hat.role = 'hospital_admin';
  Object.assign(account.user, { role: 'hospital_admin', ...identity });
  await act(async () => authStore.getState().setUser({ ...account.user, role: 'hospital_admin' }));
  await pass(3);
  await waitFor(() => expect(server.requests(VITALS)).toHaveLength(2));
});
