import { act, screen } from '@testing-library/react-native';

import { dismissToast } from '@/ui/toast';

import { Refusal } from '../../../../dev/server/api';
import { ONE_TIME_CODE } from '../../../../dev/server/people';
import { address, openApp, press, type, valueOf } from '../../../../dev/test/app';

it.each([
  ['', 'Send reset link & code'],
  ['mode=email&phone=0803', 'Send reset link & code'],
  ['phone=0803', 'Send SMS Recovery Code'],
  ['mode=phone&source=whatsapp', 'Send WhatsApp Recovery Code'],
  ['mode=phone&source=whatsapp&channel=sms', 'Send SMS Recovery Code'],
])('a link with "%s" opens on "%s"', async (query, button) => {
  await openApp(`/(auth)/forgot-password?${query}`);
  expect(await screen.findByRole('button', { name: button })).toBeOnTheScreen();
});

it('does not tell who has an account, but who is suspended and who is offline', async () => {
  const server = await openApp('/(auth)/forgot-password');
  await screen.findByText('Reset password');
  type('Work email', ' Nobody@Clinic.ng ');
  server.isAway = true;
  await press('Send reset link & code');
  // It may have arrived all the same.
  expect(await screen.findByText('No answer came. If a code arrives, enter it here.')).toBeOnTheScreen();

  server.isAway = false;
  for (const email of ['nurse@quenmara.example', ' Nobody@Clinic.ng ']) {
    act(() => dismissToast());
    type('Work email', email);
    await press('Resend Email & Code');
    expect(
      await screen.findByText('If an account matches, a fresh reset link and 6-digit code have been sent.'),
    ).toBeOnTheScreen();
  }
  expect(screen.getByText(/^Check nobody@clinic.ng for your reset link/)).toBeOnTheScreen();

  server.answer('POST /auth/forgot-password', new Refusal(403, 'Suspended in May', 'ACCOUNT_SUSPENDED'));
  await press('Resend Email & Code');
  expect(await screen.findByText('Suspended in May')).toBeOnTheScreen();
  await press('Submit Suspension Appeal →');
  await screen.findByText('Suspension appeal');
  expect(address()).toBe('/suspension-appeal?identifier=Nobody%40Clinic.ng');
});

it('lets nobody wait for a new code who holds one, and says what a lost answer may have done', async () => {
  const server = await openApp('/(auth)/forgot-password?phone=08020000001');
  const mend = server.lose('POST /auth/forgot-password/phone-otp');
  await press('Send SMS Recovery Code');
  await screen.findByText('No answer came. If a code arrives, enter it here.');
  mend();
  server.hold('POST /auth/forgot-password/phone-otp');
  await press('Resend code');
  type('6-digit verification code', ONE_TIME_CODE);
  type('New password', 'Longer-Pass1');

  const mendReset = server.lose('POST /auth/reset-password/phone-otp');
  await press('Verify OTP & Reset Password');
  await screen.findByText(/^No answer came\. Your password may have been changed all the same/);
  mendReset();
  server.answer('POST /auth/reset-password/phone-otp', new Refusal(400, 'That code is wrong or has expired'));
  await press('Verify OTP & Reset Password');
  await screen.findByText(/^That code is wrong or has expired\. Your password may have been changed/);
});

it('sets a new password with the code from the email', async () => {
  const server = await openApp('/(auth)/forgot-password?email=nurse%40quenmara.example');
  await press('Send reset link & code');
  await screen.findByText(/^Check nurse@quenmara.example/);
  type('6-digit email recovery code', '123 456');
  type('New password', 'short');
  await press('Verify Code & Reset Password');
  expect(await screen.findByText('Choose a stronger password meeting all rules')).toBeOnTheScreen();
  type('New password', 'Longer-Pass1 ');
  // Who holds a code needs no answer to the request for another.
  server.hold('POST /auth/forgot-password');
  await press('Resend Email & Code');
  await press('Verify Code & Reset Password');
  expect(await screen.findByText('Your password has been reset. Sign in with your new password.')).toBeOnTheScreen();
  expect(server.requests('POST /auth/reset-password/email-otp').map(({ body }) => body)).toEqual([
    { email: 'nurse@quenmara.example', code: ONE_TIME_CODE, newPassword: 'Longer-Pass1 ' },
  ]);
});

it('leads back to a sign-in that, after a reset, knows neither the old password nor the advice to reset it', async () => {
  const server = await openApp('/landing');
  await press('Log in');
  await screen.findByText('Your clinical workstation');
  server.answer('POST /auth/login', new Refusal(423, 'Too many attempts. Reset your password.', 'ACCOUNT_LOCKED'));
  type('Work email', 'nurse@quenmara.example');
  type('Password', 'the old one');
  await press('Forgot password?');
  await press('Back to sign in');
  expect(valueOf('Work email')).toBe('nurse@quenmara.example');
  await press('Sign in');
  await press('Reset via Email or Phone OTP →');
  type('Work email', 'nurse@quenmara.example');
  await press('Send reset link & code');
  type('6-digit email recovery code', ONE_TIME_CODE);
  type('New password', 'Longer-Pass1');
  await press('Verify Code & Reset Password');
  await screen.findByText('Your password has been reset. Sign in with your new password.');
  await press('Back to sign in');
  await screen.findByText('Your clinical workstation');
  expect(valueOf('Password')).toBe('');
  expect(screen.queryByText(/^Too many attempts/)).toBeNull();
});
