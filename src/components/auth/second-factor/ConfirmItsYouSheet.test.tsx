import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { ApiError } from '@/core/api/errors';
import { dismissToast, getToastModalHostState } from '@/ui/toast';

import { pass, press, type, valueOf } from '../../../../dev/test/app';
import { ConfirmItsYouSheet } from './ConfirmItsYouSheet';

const onSecret = jest.fn();
const onPasskey = jest.fn();
const onSignOut = jest.fn(async () => {});
const account = { hasTotp: false, canUsePasskey: false, onSecret, onPasskey, onSignOut, onCancel: jest.fn() };
const metrics = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, left: 0, right: 0, bottom: 0 } };
const sheet = (props: object) => (
  <SafeAreaProvider initialMetrics={metrics}>
    <ConfirmItsYouSheet visible {...account} {...props} />
  </SafeAreaProvider>
);

const said = () => getToastModalHostState().activeToast?.message;
const asked = () => ['Password', 'Authenticator code'].filter((label) => screen.queryByLabelText(label));

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  dismissToast();
});

it.each([
  [{ hasTotp: true, passkeyOnly: true }, ['Authenticator code']],
  [{}, ['Password']],
  [{ mfaRequired: true }, []],
  [{ passkeyOnly: true, canUsePasskey: true }, []],
])('asks for what the account has (%j)', (props, fields) => {
  render(sheet(props));
  expect(asked()).toEqual(fields);
  const isStuck = !fields.length && !('canUsePasskey' in props);
  expect(screen.queryAllByText('Sign out and sign in again')).toHaveLength(isStuck ? 1 : 0);
});

it('widens and narrows what it asks for with the refusals', async () => {
  const { rerender } = render(sheet({}));
  const refuse = async (code: string) => {
    // By then the last refusal has been read.
    await pass(3);
    onSecret.mockRejectedValueOnce(new ApiError(401, `Refused: ${code}`, code));
    await press('Confirm');
  };

  await press('Confirm');
  expect(said()).toBe('Enter your password');
  type('Password', 'wrong');
  await refuse('BAD_PASSWORD');
  expect(said()).toBe('Refused: BAD_PASSWORD');
  expect(valueOf('Password')).toBe('');

  type('Password', 'right');
  await refuse('PASSWORD_AND_CODE_REQUIRED');
  expect(asked()).toEqual(['Password', 'Authenticator code']);
  type('Authenticator code', '12 34 5x');
  await press('Confirm');
  expect(said()).toBe('Enter the 6-digit code from your authenticator app');
  type('Authenticator code', '123 456');
  await refuse('TOTP_REQUIRED');
  expect([asked().length, valueOf('Password'), valueOf('Authenticator code')]).toEqual([2, 'right', '']);
  expect(onSecret.mock.calls).toEqual([
    [{ password: 'wrong' }],
    [{ password: 'right' }],
    [{ password: 'right', totpCode: '123456' }],
  ]);

  type('Authenticator code', '123456');
  await refuse('REAUTH_SIGN_IN_AGAIN');
  expect(asked()).toEqual([]);
  expect(screen.getByText('To confirm it’s you, sign out and sign in again.')).toBeOnTheScreen();
  await press('Sign out and sign in again');
  expect(onSignOut).toHaveBeenCalled();

  rerender(sheet({ visible: false }));
  rerender(sheet({}));
  expect([asked(), valueOf('Password')]).toEqual([['Password'], '']);
});

it('sends one proof at a time, and says nothing of a closed prompt', async () => {
  let close = (_: boolean) => {};
  onPasskey.mockReturnValue(new Promise((done) => (close = done)));
  render(sheet({ canUsePasskey: true }));
  type('Password', 'right');
  await press('Use your passkey');
  fireEvent(screen.getByLabelText('Password'), 'submitEditing');
  await act(async () => close(false));
  expect([onPasskey.mock.calls.length, onSecret.mock.calls.length, said()]).toEqual([1, 0, undefined]);
});
