import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { useAuthStore } from '@/core/session/authStore';
import { setPostAuthRedirect } from '@/core/session/redirect';
import { secureStorage } from '@/platform/secureStorage';

import {
  address,
  openApp,
  openScreen,
  pass,
  prepareDevice,
  press,
  startPlace,
  type,
  valueOf,
} from '../../../../dev/test/app';
import { accountNamed, PASSWORD } from '../../../../dev/server/people';
import { StandIn } from '../../../../dev/server/standIn';

const session = () => useAuthStore.getState();
const signIn = (email: string) => act(() => session().login(email, PASSWORD));

test('a nurse starts at work and leaves nothing behind', async () => {
  const server = await openApp('/', { as: 'nurse' });
  await waitFor(() => expect(address()).toBe('/queue'));
  await waitFor(() => expect(server.requests('POST /presence/heartbeat')).toHaveLength(1));
  const [beat] = server.requests('POST /presence/heartbeat');
  expect(beat?.body).toEqual({ status: 'available', facilityId: 'fac-1', userName: 'Bisi Adeyemi' });

  act(() => void session().logout());
  await screen.findByText('Your patients.');
  expect(address()).toBe('/landing');
  const [notice] = server.requests('POST /presence/offline');
  expect(notice?.headers.authorization).toBe(beat?.headers.authorization);
  await pass(60);
  expect(server.requests('POST /presence/heartbeat')).toHaveLength(1);
});

test('a ward nurse who opens the app again has her ward before the server has said so', async () => {
  const device = { as: 'nurse' };
  await openApp('/', device);
  await pass(1);
  screen.unmount();

  const server = new StandIn();
  server.hold('GET /me/care-capabilities');
  await openApp('/', { ...device, server });
  await waitFor(() => expect(address()).toBe('/ward'));
});

const ICON = 'quenmara-pro:///';
const LINK = 'quenmara-pro:///continue?token=t1';

test.each([
  { path: ICON, place: '/landing' },
  { path: ICON, as: 'pharmacist', place: '/(tabs)/prescriptions' },
  { path: LINK, as: 'nurse', place: '/continue?token=t1' },
  { path: LINK, as: 'nurse', isLeftToPatients: true, place: '/care-station' },
])('the app starts where who uses it belongs, and nowhere before: $place', async (start) => {
  await prepareDevice(start);
  if (start.isLeftToPatients) await secureStorage.set('quenmara.kioskLock', '{}');
  expect(await startPlace(start.path)).toBe(start.place);
});

test('a care station starts as one, also where its last staff session has just run out', async () => {
  await prepareDevice({ as: 'nurse' });
  await secureStorage.set('quenmara.careStation.registration', '{"token":"t1","station":{"id":"s1"}}');
  localStorage.setItem('quenmara.leftAt', String(Date.now() - 31 * 60_000));
  expect(await startPlace(ICON)).toBe('/care-station');
  expect(session().status).toBe('unauthenticated');
  await secureStorage.remove('quenmara.careStation.registration');
});

test('after sign-in the place that was meant opens, once', async () => {
  await openApp('/(auth)/login');
  setPostAuthRedirect('/messages/c9');
  await signIn('doctor@quenmara.example');
  await waitFor(() => expect(address()).toBe('/messages/c9'));
  await act(() => session().refreshMe());
  await pass(1);
  expect(address()).toBe('/messages/c9');
});

test('nothing of the way in is behind the first screen of work', async () => {
  await openApp('/landing');
  await act(async () => router.push('/(auth)/login'));
  await act(async () => router.push('/(auth)/forgot-password'));
  await press('Back to sign in');
  await signIn('nurse@quenmara.example');
  await waitFor(() => expect(address()).toMatch(/^\/(queue|ward)$/));
  expect(router.canGoBack()).toBe(false);
});

test.each(['/', '/landing', '/(auth)/activate?token=t', '/continue'] as const)(
  'a link to %s, where staff have no business, leaves them at what they are doing',
  async (link) => {
    await openScreen('/walkin/con-9?name=Tobi', { as: 'nurse' });
    await screen.findByLabelText('Temperature');
    type('Temperature', '39.6');
    await act(async () => router.push(link));
    await pass(1);
    expect([address(), valueOf('Temperature')]).toEqual(['/walkin/con-9?name=Tobi', '39.6']);
  },
);

test('another person or place finds no patient of the former at the care station', async () => {
  await openScreen('/care-station?sessionId=con-9&patientName=Kola%20Bamidele', { as: 'hospital-admin' });
  await screen.findAllByText(/Kola Bamidele/);
  await act(() => session().refreshMe());
  expect(screen.getAllByText(/Kola Bamidele/)).not.toHaveLength(0);
  await act(() => session().setSandboxMode(true));
  await waitFor(() => expect(screen.queryAllByText(/Kola Bamidele/)).toHaveLength(0));
  expect(address()).toBe('/care-station');
});

test('nor does another person whose session takes the place of the first one’s', async () => {
  const server = await openScreen('/care-station?sessionId=con-9&patientName=Kola%20Bamidele', { as: 'nurse' });
  await screen.findAllByText(/Kola Bamidele/);
  const { user } = accountNamed('clinic-nurse', server.world.accounts);
  const tokens = server.world.openSession(accountNamed('clinic-nurse', server.world.accounts));
  await act(() => session().applyTokens(tokens, user));
  await waitFor(() => expect(screen.queryAllByText(/Kola Bamidele/)).toHaveLength(0));
});

test('who may not stay is taken elsewhere', async () => {
  const server = await openApp('/onboarding-info');
  const [doctor] = server.world.accounts;
  Object.assign(doctor?.user ?? {}, { selectedPractitionerRoleStatus: 'suspended' });
  await signIn('doctor@quenmara.example');
  await waitFor(() => expect(address()).toBe('/staff-identity'));

  act(() => session().setUser({ role: 'patient' }));
  await waitFor(() => expect(address()).toBe('/login'));
  expect(session().status).toBe('unauthenticated');
});
