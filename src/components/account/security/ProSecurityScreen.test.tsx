import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { passkeyAuthenticator } from '@/platform/passkeys';

import { Refusal } from '../../../../dev/server/api';
import { PASSWORD } from '../../../../dev/server/people';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press, type } from '../../../../dev/test/app';

const open = async (answers: Record<string, unknown> = {}) => {
  const server = new StandIn();
  for (const [where, answer] of Object.entries(answers)) server.answer(where, answer);
  await openScreen('/profile/security', { as: 'nurse', server });
  await screen.findByText('Two-step sign-in');
  return server;
};
const confirm = async () => {
  type('Password', PASSWORD);
  await press('Confirm');
};

afterEach(() => jest.restoreAllMocks());

it.each([
  [{ enabled: false, hasMfa: true, passkeyCount: 1 }, 'On', 'Add an authenticator app', '/mfa-setup?method=totp'],
  [{ enabled: false, recoveryCodesRemaining: 0 }, 'Required', 'Set up two-factor', '/mfa-setup'],
])('says how the account is protected, and leads to more (%#)', async (status, badge, button, leadsTo) => {
  await open({ 'GET /mfa/status': status });
  expect(screen.getByText(badge)).toBeOnTheScreen();
  expect(screen.queryAllByText('Recovery codes left: 0')).toHaveLength('recoveryCodesRemaining' in status ? 1 : 0);
  await press(button);
  await waitFor(() => expect(address()).toBe(leadsTo));
});

it('keeps what it can show when the status fails, and has no PIN for who may hold none', async () => {
  const server = await open({
    'GET /mfa/status': new Refusal(500, 'Down'),
    'GET /care-stations/pin': new Refusal(403, 'Not for you'),
  });
  expect(screen.getByText('Down')).toBeOnTheScreen();
  await waitFor(() => expect(screen.queryByText('Care Station PIN')).toBeNull());
  server.answer('GET /mfa/status', { enabled: true });
  await press('Retry');
  await screen.findByText('Authenticator app: On');
  expect(screen.queryByText('Down')).toBeNull();
});

it('adds one passkey once it is confirmed who asks, and shows its codes until they are saved', async () => {
  jest.spyOn(passkeyAuthenticator, 'isSupported').mockReturnValue(true);
  const create = jest.spyOn(passkeyAuthenticator, 'create').mockResolvedValue({
    id: 'key-1',
    rawId: 'key-1',
    type: 'public-key',
    clientExtensionResults: {},
    response: { clientDataJSON: 'a', attestationObject: 'b' },
  } as unknown as RegistrationResponseJSON);
  const server = await open();
  const VERIFY = 'POST /passkeys/registration/verify';
  await press('Add a passkey');
  type('Passkey name', '  ');
  await press('Create passkey');
  const letGo = server.hold(VERIFY);
  await confirm();
  await waitFor(() => expect(server.requests(VERIFY)).toHaveLength(1));
  expect(screen.getByRole('button', { name: 'Add a passkey' })).toBeBusy();
  server.isAway = true;
  await act(async () => letGo());
  await screen.findByText(/^You're offline/);
  server.isAway = false;
  await pass(200);
  await press('Add a passkey');
  await press('Create passkey');

  await screen.findByText('AB12-CD34');
  expect(create).toHaveBeenCalledTimes(1);
  expect(server.requests('POST /passkeys/registration/verify')[0]?.body).toMatchObject({ nickname: 'Android phone' });
  expect(screen.queryByText('Passkey added')).toBeNull();
  await press('Close');
  await pass(1);
  await press('I have saved my codes');
  await screen.findByText('Passkey added');
  await screen.findByText('Passkeys: 1');

  await press('Rename');
  type('Passkey name', ' ');
  await press('Save');
  await screen.findByText('Enter a name for this passkey');
  expect(server.requests('PATCH /passkeys/:id')).toHaveLength(0);
});

it('saves a care-station PIN that the server takes, after a proof', async () => {
  const server = await open();
  await press('Set PIN');
  const save = async (pin: string, again = pin) => {
    type('New PIN', pin);
    type('Confirm PIN', again);
    await press('Save PIN');
  };
  await save('1234a5');
  await screen.findByText('Use 6 to 8 digits.');
  await save('482913', '482914');
  await screen.findByText('The two PINs do not match.');
  expect(server.requests('PUT /care-stations/pin')).toHaveLength(0);

  await save('482913');
  await screen.findByText("Confirm it's you");
  // The sheet in front is the second.
  screen
    .getAllByRole('button', { name: 'Cancel' })
    .slice(1)
    .forEach((cancel) => fireEvent.press(cancel));
  expect(server.requests('PUT /care-stations/pin')).toHaveLength(1);
  await press('Save PIN');
  await confirm();
  await screen.findByText('Care Station PIN saved');
  await screen.findByText('Change PIN');

  await press('Change PIN');
  await save('111111');
  await screen.findByText(/too easy to guess/);
});

it('never lets a refused station PIN pass for a saved one', async () => {
  const server = await open();
  await press('Set PIN');
  type('New PIN', '111111');
  type('Confirm PIN', '111111');
  await press('Save PIN');
  await confirm();
  await screen.findAllByText(/too easy to guess/i);
  await pass(6);
  expect(screen.getByText(/^That PIN is too easy to guess/)).toBeOnTheScreen();

  type('New PIN', '482913');
  type('Confirm PIN', '482913');
  const letGo = server.hold('PUT /care-stations/pin');
  server.answer('PUT /care-stations/pin', new Refusal(500, 'Down'));
  await press('Save PIN');
  await press('Cancel');
  await act(async () => router.back());
  await act(async () => letGo());
  await screen.findByText('Down');
});
