import { act, screen, waitFor } from '@testing-library/react-native';

import { netStatus } from '@/core/api/netStatus';
import { useAuthStore } from '@/core/session/authStore';
import { resetPasskeyStatusCache } from '@/core/session/usePasskey';
import { passkeyAuthenticator } from '@/platform/passkeys';

import { Refusal } from '../../../../dev/server/api';
import { PASSWORD } from '../../../../dev/server/people';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openApp, pass, press, type } from '../../../../dev/test/app';

async function openSignIn() {
  const server = await openApp('/');
  await press('Log in');
  await screen.findByText('Your clinical workstation');
  return server;
}

async function signIn(email: string, password = PASSWORD) {
  type('Work email', email);
  type('Password', password);
  await press('Sign in');
}

it.each([
  [403, 'ACCOUNT_SUSPENDED', 'Account suspended', 'Submit an appeal', '/suspension-appeal?identifier=a%40b.ng'],
  [
    409,
    'ACCOUNT_BANNED',
    'Account permanently suspended',
    'Submit an appeal',
    '/suspension-appeal?identifier=a%40b.ng',
  ],
  [423, 'ACCOUNT_LOCKED', 'Told by the server', 'Reset via Email or Phone OTP →', '/forgot-password'],
])('%i %s gets its way on', async (status, code, title, button, destination) => {
  const server = await openSignIn();
  server.answer('POST /auth/login', new Refusal(status, 'Told by the server', code));
  await signIn(' a@b.ng ');
  expect(await screen.findByText(title)).toBeOnTheScreen();
  expect(screen.getByText('Told by the server')).toBeOnTheScreen();
  await press(button);
  await waitFor(() => expect(address()).toBe(destination));
});

it('keeps what was typed after a failure and sends it as typed', async () => {
  const server = await openSignIn();
  await press('Sign in');
  expect(await screen.findByText('Enter your email and password')).toBeOnTheScreen();
  await signIn(' Nurse@quenmara.example ', `${PASSWORD} `);
  expect(await screen.findAllByText('Wrong email or password')).toHaveLength(2);
  expect(server.requests('POST /auth/login').map(({ body }) => body)).toEqual([
    { email: 'Nurse@quenmara.example', password: `${PASSWORD} ` },
  ]);
  type('Password', PASSWORD);
  await press('Sign in');
  await waitFor(() => expect(useAuthStore.getState().status).toBe('authenticated'));
});

it('signs a patient out again and says why', async () => {
  const server = await openSignIn();
  const [patient] = server.world.accounts;
  Object.assign(patient?.user ?? {}, { role: 'patient' });
  await signIn(patient?.user.email ?? '');
  expect(await screen.findByText(/Please download the Quenmara patient app/)).toBeOnTheScreen();
  expect(address()).toBe('/login');
  expect(useAuthStore.getState().status).toBe('unauthenticated');
});

it('offers the ways of the challenge that this device has', async () => {
  const server = await openSignIn();
  const challenge = { mfaRequired: true, mfaToken: 'm1', user: { role: 'nurse' } };
  server.answer('POST /auth/login', { ...challenge, mfaMethods: ['passkey'] });
  await signIn('a@b.ng');
  expect(await screen.findByText(/^Passkeys aren't available on this device\. Enter one/)).toBeOnTheScreen();
  expect(screen.getByLabelText('Recovery code')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /instead$/ })).toBeNull();

  await press('Sign in with a different account');
  expect(await screen.findByDisplayValue('a@b.ng')).toBeOnTheScreen();
  server.answer('POST /auth/login', challenge);
  await press('Sign in');
  expect(await screen.findByText('Enter the 6-digit code from your authenticator app for a@b.ng.')).toBeOnTheScreen();
});

it('is in by the same code, pressed again after its answer was lost', async () => {
  const server = await openSignIn();
  server.answer('POST /auth/login', { mfaRequired: true, mfaToken: 'm1' });
  await signIn('a@b.ng');
  server.lose('POST /mfa/validate');
  type('Code, 6 digits', '111111');
  await screen.findByText('No answer came. Press again with the same code.');
  await pass(150);
  await press('Verify');
  const keys = server.requests('POST /mfa/validate').map(({ headers }) => headers['idempotency-key']);
  expect([keys.length, new Set(keys).size]).toEqual([2, 1]);
});

it('sends a corrected code without waiting for the answer to the wrong one', async () => {
  const server = await openSignIn();
  server.answer('POST /auth/login', { mfaRequired: true, mfaToken: 'm1' });
  const refuse: ((refusal: Refusal) => void)[] = [];
  server.answer('POST /mfa/validate', () => new Promise((answer) => refuse.push(answer)));
  await signIn('a@b.ng');
  type('Code, 6 digits', '111111');
  type('Code, 6 digits', '11111');
  type('Code, 6 digits', '111112');
  await waitFor(() => expect(refuse).toHaveLength(2));
  // The late refusal of the first leaves the second alone.
  await act(async () => refuse[0]?.(new Refusal(401, 'Wrong code')));
  expect(await screen.findByText('Wrong code')).toBeOnTheScreen();
  expect(screen.getByLabelText('Code, 6 digits')).toHaveDisplayValue('111112');
});

it('offers the passkey also where the line was dead at first', async () => {
  resetPasskeyStatusCache();
  jest.spyOn(passkeyAuthenticator, 'isSupported').mockReturnValue(true);
  const server = new StandIn();
  server.isAway = true;
  await openApp('/', { server });
  await press('Log in');
  await pass(5);
  expect(screen.queryByText('Sign in with a passkey')).toBeNull();
  server.isAway = false;
  await act(() => netStatus.set(true));
  await screen.findByText('Sign in with a passkey');
});
