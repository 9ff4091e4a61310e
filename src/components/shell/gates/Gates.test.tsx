import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { useAuthStore } from '@/core/session/authStore';
import * as hardwareBack from '@/platform/hardwareBack';

import { StandIn } from '../../../../dev/server/standIn';
import { address, openApp, pass, press, type, valueOf } from '../../../../dev/test/app';

const owing = (...owes: string[]) => {
  const server = new StandIn();
  const nurse = server.world.accounts.find(({ user }) => user.role === 'nurse');
  Object.assign(nurse ?? {}, { owes });
  return { server, as: 'nurse' };
};

async function sign() {
  const text = await screen.findByText(/^You work within your licence/);
  // An agreement that fits on the screen is read as soon as it is seen.
  fireEvent(text, 'layout', { nativeEvent: { layout: { height: 900 } } });
  fireEvent(text, 'contentSizeChange', 400, 900);
  fireEvent.press(screen.getByRole('checkbox'));
  type('Type your full name to sign', 'Bisi Adeyemi');
  await press('Accept and continue');
}

test('a signature without an answer stays as it was typed, and the next press lets the person in', async () => {
  const { server, as } = owing('CONTRACT_REQUIRED');
  const letGo = server.hold('GET /contracts/my-agreement');
  await openApp('/queue', { server, as });
  await screen.findByText('Read and accept it to start using Quenmara Pro');
  await pass(10);
  letGo();
  await press('Try again');

  const mend = server.lose('POST /contracts/sign-user-contract');
  await sign();
  await screen.findByText(/^No answer came/);
  expect(valueOf('Type your full name to sign')).toBe('Bisi Adeyemi');
  mend();
  await press('Accept and continue');
  await screen.findByText('Agreement accepted');
  expect(screen.queryByText('Nurse agreement')).toBeNull();
});

test('the agreement comes before the second factor, whose gate is back until there is one', async () => {
  await openApp('/queue', owing('CONTRACT_REQUIRED', 'MFA_ENROLLMENT_REQUIRED'));
  await screen.findByText(/^You work within your licence/);
  expect(screen.queryByText('Two-factor is required')).toBeNull();
  await sign();

  await screen.findByText('Two-factor is required');
  await press('Set up two-factor now');
  await waitFor(() => expect(address()).toBe('/mfa-setup'));
  expect(screen.queryByText('Two-factor is required')).toBeNull();
  act(() => router.back());
  await screen.findByText('Two-factor is required');
});

test('an alert that is tapped over new recovery codes loses none: the gate leads back to them', async () => {
  const { server, as } = owing('MFA_ENROLLMENT_REQUIRED');
  server.answer('POST /mfa/setup', { secret: 'KEY-1' });
  server.answer('POST /mfa/verify', { recoveryCodes: ['AAAA'] });
  const release = jest.fn();
  jest.spyOn(hardwareBack, 'blockBack').mockReturnValue(release);
  await openApp('/queue', { server, as });
  await press('Set up two-factor now');
  await screen.findByText('KEY-1');
  type('Authenticator code', '123456');
  await press('Verify and enable');
  await screen.findByText('AAAA');

  const { push } = Reflect.get(globalThis, 'device');
  release.mockClear();
  await act(async () => push.tap({ type: 'walk_in' }));
  await waitFor(() => expect(address()).toBe('/walkins'));
  expect(release).toHaveBeenCalled();
  await press('Set up two-factor now');
  await waitFor(() => expect(address()).toBe('/mfa-setup'));
  expect(screen.getByText('AAAA')).toBeOnTheScreen();
});

test('a sign-in without its second step is repeated', async () => {
  await openApp('/queue', owing('MFA_REQUIRED'));
  await screen.findByText(/confirm with your passkey/);
  await press('Sign in again');
  await waitFor(() => expect(address()).toBe('/login'));
  expect(screen.queryByText('Verify this sign-in')).toBeNull();
});

test('a gate ends with the session, however that ends', async () => {
  await openApp('/queue', owing('CONTRACT_REQUIRED'));
  await screen.findByText('Nurse agreement');
  act(() => void useAuthStore.getState().logout());
  await screen.findByText('Your patients.');
  expect(screen.queryByText('Nurse agreement')).toBeNull();
});
