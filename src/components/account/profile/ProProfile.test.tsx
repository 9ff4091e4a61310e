import { act, screen } from '@testing-library/react-native';

import { authStore } from '@/core/session/authStore';

import { Refusal, type Handler } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass, press } from '../../../../dev/test/app';

const ONLINE = { availability: { isAvailable: true } };
const sent = (server: StandIn) =>
  server.requests('PUT /doctors/me/availability').map(({ body }) => body.isAcceptingConsultations);

/** A doctor's profile, with the server's answers to come. */
function openProfile(answers: Record<string, unknown>) {
  const server = new StandIn();
  for (const [route, answer] of Object.entries(answers)) server.answer(route, answer);
  return openScreen('/(tabs)/profile', { as: 'doctor', server });
}

beforeEach(() => void jest.spyOn(console, 'warn').mockReturnValue());
afterEach(() => jest.restoreAllMocks());

test('a doctor who is online stays so, until they go offline', async () => {
  const server = await openProfile({ 'GET /doctors/me/profile': ONLINE });
  await screen.findByText('Online — accepting patients');
  // The day's screen, which lies underneath, and the profile each say so on opening, and then share one timer.
  expect(sent(server)).toEqual([true, true]);
  await pass(90);
  expect(sent(server).slice(2)).toEqual([true, true]);

  // The last sign of life is lost, and would be sent again.
  server.answer('PUT /doctors/me/availability', new Refusal(503, 'Busy'));
  await pass(45);
  server.answer('PUT /doctors/me/availability', {});
  await press('Go offline');
  await screen.findByText('You are now offline');
  await pass(120);
  expect(sent(server).slice(5)).toEqual([false]);
});

test('a choice stands against the older answer of a slow server', async () => {
  let answer = (_: object) => {};
  const slow: Handler = () => new Promise<object>((done) => (answer = done));
  const server = await openProfile({ 'GET /doctors/me/profile': slow });
  await press('Go online');
  await screen.findByText('New consults are routed to you');
  await act(async () => answer({ availability: { isAcceptingConsultations: false, isAvailable: true } }));
  server.answer('GET /doctors/me/profile', ONLINE);
  await pass(46);
  expect(screen.getByText('New consults are routed to you')).toBeOnTheScreen();
  expect(sent(server)).toEqual([true, true]);

  server.answer('GET /doctors/me/profile', ONLINE);
  server.answer('PUT /doctors/me/availability', new Refusal(409, 'A consult is open'));
  await press('Go offline');
  await screen.findByText('A consult is open');
  expect(screen.getByText('New consults are routed to you')).toBeOnTheScreen();
});

describe('the server’s word and the switch', () => {
  test('after a slow sign of life, "offline" is said once more', async () => {
    const server = await openProfile({ 'GET /doctors/me/profile': ONLINE });
    await screen.findByText('New consults are routed to you');
    const before = sent(server).length;
    const letGo = server.hold('PUT /doctors/me/availability');
    await pass(45);
    await press('Go offline');
    await act(async () => letGo());
    await pass(1);
    expect(sent(server).slice(before)).toEqual([true, false, false]);
  });

  test('a refusal takes the doctor offline, with its reason; silence is told, too', async () => {
    const server = await openProfile({ 'GET /doctors/me/profile': ONLINE });
    await screen.findByText('New consults are routed to you');
    server.answer('PUT /doctors/me/availability', new Refusal(503, 'Busy'));
    await pass(45 + 70);
    await screen.findByText(/^The server can’t be reached/);
    // Taken offline for that silence alone, the doctor is back with the network.
    server.answer('GET /doctors/me/profile', { availability: { isAcceptingConsultations: false } });
    server.answer('PUT /doctors/me/availability', () => server.answer('GET /doctors/me/profile', ONLINE));
    await pass(45);
    await screen.findByText('New consults are routed to you');
    server.answer('PUT /doctors/me/availability', new Refusal(403, 'Your contract has ended.'));
    await pass(45);
    await screen.findByText('Your contract has ended.');
    expect(screen.getByText('You are offline')).toBeOnTheScreen();
  });

  test('a profile that can not be read keeps no sign of life back', async () => {
    const server = await openProfile({ 'GET /doctors/me/profile': ONLINE });
    await screen.findByText('New consults are routed to you');
    const before = sent(server).length;
    server.answer('GET /doctors/me/profile', new Refusal(500, 'Down'));
    await pass(90);
    expect(sent(server).slice(before)).toEqual([true, true]);
  });

  test('an "offline" from another device stands', async () => {
    const server = await openProfile({ 'GET /doctors/me/profile': ONLINE });
    await screen.findByText('New consults are routed to you');
    const before = sent(server).length;
    server.answer('GET /doctors/me/profile', { availability: { isAcceptingConsultations: false } });
    await pass(46);
    await screen.findByText(/^You were taken offline from another device/);
    expect(sent(server)).toHaveLength(before);
  });
});

test('the late failure of one doctor puts no other online', async () => {
  const server = await openProfile({ 'GET /doctors/me/profile': ONLINE });
  await screen.findByText('New consults are routed to you');
  const onOpening = sent(server).length;
  let fail = () => {};
  const late: Handler = () => new Promise((_, refuse) => (fail = () => refuse(new Refusal(503, 'Busy'))));
  server.answer('PUT /doctors/me/availability', late);
  await press('Go offline');

  server.answer('GET /doctors/me/profile', {});
  const { user, setUser } = authStore.getState();
  await act(async () => setUser({ ...user, userId: 'another-doctor' }));
  server.answer('PUT /doctors/me/availability', {});
  server.answer('GET /doctors/me/profile', new Refusal(503, 'Busy'));
  await act(async () => fail());
  await pass(46);
  expect(sent(server).slice(onOpening)).toEqual([false]);
});

test('without a valid licence a doctor is offline and told why', async () => {
  const verdict = { required: true, ok: false, status: 'expired', message: 'Your licence has expired.' };
  const server = await openProfile({
    'GET /users/me/credential-status': verdict,
    'GET /doctors/me/profile': ONLINE,
  });
  await screen.findByText('Your licence has expired.');
  expect(screen.getByText('Offline — credentials required')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Go online' })).toBeDisabled();
  const asserted = sent(server).length;
  await pass(100);
  expect(sent(server)).toHaveLength(asserted);

  await press('Renew your licence');
  await screen.findByText('Global provider ID');
});

test('a rider on duty never reads "offline" before anything was sent, nor after an answer was lost', async () => {
  const server = await openScreen('/(tabs)/profile', { as: 'delivery_agent' });
  await screen.findByText('Are you on duty?');
  await press('Go online');
  await screen.findByText('Dispatch can assign you deliveries');
  const mend = server.lose('PATCH /deliveries/agents/me/availability');
  await press('Go offline');
  await screen.findByText('Are you on duty?');
  mend();
  await press('Go offline');
  await screen.findByText('Go online to receive new runs');
});
