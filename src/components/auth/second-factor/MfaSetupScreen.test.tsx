import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { path } from '@/core/api/path';
import { syncQueue } from '@/core/api/syncQueue';
import { authStore } from '@/core/session/authStore';
import { passkeyAuthenticator } from '@/platform/passkeys';

import { accountNamed, PASSWORD } from '../../../../dev/server/people';
import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';

const supportPasskeys = () => jest.spyOn(passkeyAuthenticator, 'isSupported').mockReturnValue(true);
afterEach(() => jest.restoreAllMocks());

const key = { secret: 'KEY-1', qrUri: 'otpauth://totp/x?secret=KEY1' };

/** A server whose sessions are fresh enough for everything. */
function trusting(answers: Record<string, unknown>): StandIn {
  const server = new StandIn();
  for (const [where, answer] of Object.entries({ 'POST /mfa/setup': key, ...answers })) server.answer(where, answer);
  return server;
}

describe('where it starts', () => {
  const NOTHING = { enabled: false, hasMfa: false, passkeyCount: 0 };
  const PASSKEY = { enabled: false, hasMfa: true, passkeyCount: 1 };
  const ADMIN = { enabled: false, hasMfa: false, passkeyCount: 1 };
  const APP = { enabled: true, hasMfa: true, passkeyCount: 0 };
  const OLD_SERVER = { enabled: true };
  it.each([
    ['nothing yet', NOTHING, '', true, 'Choose your second step'],
    ['nothing yet, on a device without passkeys', NOTHING, '', false, '2. Scan this code'],
    ['a passkey', PASSKEY, '', true, 'Two-factor authentication is already on for this account.'],
    ['a passkey, and an app wanted', PASSKEY, '?method=totp', true, '2. Scan this code'],
    ['an app', APP, '?method=totp', true, 'Two-factor authentication is already on for this account.'],
    ['an app, from a server that says no more', OLD_SERVER, '', true, 'Two-factor authentication is already on for'],
    [
      'one passkey of an administrator',
      ADMIN,
      '',
      true,
      'Your passkey is saved. Administrator accounts need one more.',
    ],
    ['a status that fails', new Refusal(500, 'Down'), '', true, 'Choose your second step'],
  ])('%s', async (_, status, query, hasPasskeys, shown) => {
    if (hasPasskeys) supportPasskeys();
    const server = trusting({ 'GET /mfa/status': status });
    await openScreen(`/mfa-setup${query}` as '/mfa-setup', { as: 'nurse', server });
    expect(await screen.findByText(shown, { exact: false })).toBeOnTheScreen();
  });
});

it('sets up an app, and shows the codes until they are saved', async () => {
  const server = trusting({
    'POST /mfa/verify': ({ body }: { body: { token: string } }) =>
      body.token === '123456' ? { recoveryCodes: ['AAAA', 'BBBB'] } : new Refusal(400, ''),
  });
  await openScreen('/mfa-setup?method=totp', { as: 'nurse', server });
  await screen.findByText('KEY-1');
  server.answer('POST /mfa/setup', { secret: 'KEY-2', resumed: false });
  await press('Start over with a new key');
  await screen.findByText('KEY-2');
  expect(server.requests('POST /mfa/setup').map(({ body }) => body)).toEqual([{}, { regenerate: true }]);

  type('Authenticator code', 'a12 345');
  await press('Verify and enable');
  expect(server.requests('POST /mfa/verify')).toHaveLength(0);
  type('Authenticator code', '111 111');
  await press('Verify and enable');
  await waitFor(() => expect(valueOf('Authenticator code')).toBe(''));
  type('Authenticator code', '123456');
  await press('Verify and enable');

  await screen.findByText('BBBB');
  expect(screen.getByText(/this session still needs to be verified/)).toBeOnTheScreen();
  await press('Sign in again');
  expect(address()).toBe('/mfa-setup?method=totp');
  fireEvent.press(screen.getByRole('checkbox'));
  await press('Sign in again');
  await waitFor(() => expect(address()).toBe('/login'));
});

describe('recovery codes, which come once', () => {
  const enable = async (server: StandIn) => {
    await openScreen('/mfa-setup?method=totp', { as: 'nurse', server });
    await screen.findByText('KEY-1');
    type('Authenticator code', '123456');
    await press('Verify and enable');
  };

  it('come with the second press of a code whose answer was lost', async () => {
    const server = trusting({ 'POST /mfa/verify': { recoveryCodes: ['AAAA'] } });
    const mend = server.lose('POST /mfa/verify');
    await enable(server);
    await screen.findByText(/^No answer came/);
    expect(valueOf('Authenticator code')).toBe('123456');
    mend();
    await press('Verify and enable');
    await screen.findByText('AAAA');
    const [first, second] = server.requests('POST /mfa/verify').map(({ headers }) => headers['idempotency-key']);
    expect(second).toBe(first);
  });

  it('are said to be missing where the server only knows that it is done, and others are offered', async () => {
    supportPasskeys();
    const server = trusting({ 'POST /mfa/verify': new Refusal(400, 'MFA is already enabled') });
    await enable(server);
    expect(await screen.findByText(/Two-factor IS enabled, but you have no backup access/)).toBeOnTheScreen();
    expect(screen.getByRole('button', { name: 'Set up another second step' })).toBeOnTheScreen();
  });

  it('stay on show though their answer brings another facility', async () => {
    const server = trusting({});
    const account = accountNamed('nurse', server.world.accounts);
    const user = { ...account.user, facilityId: 'fac-2' };
    server.answer('POST /mfa/verify', () => ({
      ...{ tokens: server.world.openSession(account), user },
      recoveryCodes: ['AAAA'],
    }));
    await enable(server);
    await screen.findByText('AAAA');
    server.answer('GET /auth/me', user);
    fireEvent.press(screen.getByRole('checkbox'));
    await press('Continue');
    await waitFor(() => expect(authStore.getState().user?.facilityId).toBe('fac-2'));
  });
});

it('gives the key to who comes back while it is still on its way', async () => {
  const server = trusting({});
  const letGo = server.hold('POST /mfa/setup');
  await openScreen('/mfa-setup?method=totp', { as: 'nurse', server });
  await waitFor(() => expect(server.requests('POST /mfa/setup')).toHaveLength(1));
  await press('Go back');
  await act(async () => router.push('/mfa-setup?method=totp'));
  await pass(1);
  await act(async () => letGo());
  expect(await screen.findByText('KEY-1')).toBeOnTheScreen();
});

it('says why it can not start, and tries again', async () => {
  const server = trusting({ 'POST /mfa/setup': new Refusal(503, 'Try later') });
  await openScreen('/mfa-setup', { as: 'nurse', server });
  await screen.findByText('Try later');
  server.answer('POST /mfa/setup', new Refusal(400, 'MFA is already enabled'));
  await press('Try again');
  expect(await screen.findByText('Two-factor authentication is already on for this account.')).toBeOnTheScreen();
  await press('Back to work');
  await waitFor(() => expect(address()).toBe('/queue'));
});

it('keeps readings that the server has refused for who only signs in again', async () => {
  const endpoint = path`/hospitals/fac-1/admissions/adm-1/vitals`;
  const server = trusting({
    'GET /mfa/status': { enabled: true },
    [`POST ${endpoint}`]: new Refusal(422, 'The stay has ended'),
  });
  await openScreen('/mfa-setup', { as: 'nurse', server });
  const vitals = { type: 'admission_vitals', method: 'POST', endpoint, payload: { heartRate: 128 } } as const;
  await act(async () => void syncQueue.enqueue({ ...vitals, prefix: 'vitals', label: 'Vitals' }));
  await waitFor(() => expect(syncQueue.getState().actions).toMatchObject([{ permanent: true }]));
  await press('Sign in again to verify this device');
  await screen.findByLabelText('Work email');
  type('Work email', 'nurse@quenmara.example');
  type('Password', PASSWORD);
  await press('Sign in');
  await waitFor(() => expect(syncQueue.getState().actions).toHaveLength(1));
});

it("shows a passkey's recovery codes though nothing else answers, and asks an administrator for more", async () => {
  supportPasskeys();
  jest.spyOn(passkeyAuthenticator, 'create').mockResolvedValue({
    id: 'key-1',
    rawId: 'key-1',
    type: 'public-key',
    clientExtensionResults: {},
    response: { clientDataJSON: 'a', attestationObject: 'b' },
  } as unknown as RegistrationResponseJSON);
  const server = trusting({
    'POST /passkeys/registration/options': {
      challengeId: 'c',
      options: { challenge: 'a', rp: { name: 'Q' }, user: { id: 'u', name: 'n' }, pubKeyCredParams: [] },
    },
    'POST /passkeys/registration/verify': { recoveryCodes: ['AAAA'] },
  });
  await openScreen('/mfa-setup', { as: 'hospital_admin', server });
  await screen.findByText('Recommended');
  const silence = () => new Promise(() => {});
  server.answer('GET /passkeys', silence);
  let tellStatus = (_status: object) => {};
  server.answer('GET /mfa/status', () => new Promise((done) => (tellStatus = done)));
  await press('Set up a passkey (recommended)');
  await screen.findByText('AAAA');
  fireEvent.press(screen.getByRole('checkbox'));
  await press('Next');
  expect(await screen.findByText('Add another passkey')).toBeOnTheScreen();

  tellStatus({ hasMfa: true });
  expect(await screen.findByText('Two-factor authentication is already on for this account.')).toBeOnTheScreen();
});
