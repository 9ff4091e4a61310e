/*
 * Walks two ways into an account, a recovery code for a shared phone and an activation link,
 * through their refusals before they succeed. An answer set on the server holds for the requests
 * after it, so each is set before the press that needs it. What was typed must outlive a refusal,
 * and the page is inspected for faults in several states along the way.
 */
import { Refusal } from '../dev/server/api';
import { ONE_TIME_CODE } from '../dev/server/people';
import { faultsOf } from './inspect';
import { expect, test } from './journey';

test('a password is recovered over a phone that two nurses share', async ({ page, server }) => {
  await page.goto('/forgot-password?mode=phone&source=whatsapp');
  await page.getByLabel('Phone number').fill('0803 123 4567');
  await page.getByRole('button', { name: 'Send WhatsApp Recovery Code' }).click();
  await expect(page.getByText('Shared phone disambiguation')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  // As long as the phone fits more than one account, no field for a code may appear.
  await expect(page.getByLabel('6-digit verification code')).toHaveCount(0);

  const delivery = { deliveryChannel: 'email_fallback', maskedEmail: 'n***@quenmara.example' };
  server.answer('POST /auth/forgot-password/phone-otp', delivery);
  await page.getByLabel('Work email (optional)').fill('nurse@quenmara.example');
  await page.getByRole('button', { name: 'Send WhatsApp Recovery Code' }).click();
  await expect(page.getByText('SMS unavailable — 6-digit code sent to n***@quenmara.example.').last()).toBeVisible();
  const account = { phone: '+2348031234567', email: 'nurse@quenmara.example' };
  // The number typed as 0803 123 4567 leaves as +2348031234567: the first 0 gives way to +234. The
  // email is part of the second request only, after it was filled in.
  expect(server.requests('POST /auth/forgot-password/phone-otp').map(({ body }) => body)).toEqual([
    { phone: account.phone, channel: 'whatsapp' },
    { ...account, channel: 'whatsapp' },
  ]);

  const code = page.getByLabel('6-digit verification code');
  const password = page.getByLabel('New password');
  const reset = page.getByRole('button', { name: 'Verify OTP & Reset Password' });
  // Three digits are stopped by the form, as is the short password below; neither may reach the
  // server.
  await code.fill('123');
  await reset.click();
  await expect(page.getByText('Enter the SMS OTP code')).toBeVisible();
  await code.fill(ONE_TIME_CODE);
  await password.fill('short');
  await reset.click();
  await expect(page.getByText('Choose a stronger password meeting all rules')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);

  await password.fill('Longer-Pass1');
  // A failure on the server's side, after which code and password must still be in their fields
  // for another try.
  server.answer('POST /auth/reset-password/phone-otp', new Refusal(500, 'Try later'));
  await reset.click();
  await expect(page.getByText('Try later')).toBeVisible();
  await expect(code).toHaveValue(ONE_TIME_CODE);
  await expect(password).toHaveValue('Longer-Pass1');
  server.answer('POST /auth/reset-password/phone-otp', {});
  await reset.click();
  await expect(page.getByRole('heading', { name: 'Password updated' })).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  const sent = { ...account, code: ONE_TIME_CODE, newPassword: 'Longer-Pass1' };
  // Exactly two equal requests: the one refused with 500 and the one accepted. Had the form let
  // '123' or 'short' through, there would be more.
  expect(server.requests('POST /auth/reset-password/phone-otp').map(({ body }) => body)).toEqual([sent, sent]);
  await page.getByRole('button', { name: 'Back to sign in' }).click();
  await expect(page).toHaveURL(/\/login$/);
});

test('an invited nurse whose appointment was suspended activates the account', async ({ page, server }) => {
  const nurse = server.world.accounts.find(({ user }) => user.role === 'nurse');
  // Changes the account in the server's world, before the activation that has to cope with the
  // suspended appointment.
  Object.assign(nurse?.user ?? {}, { selectedPractitionerRoleStatus: 'suspended' });
  const choose = async (password: string) => {
    await page.getByLabel('Create password').fill(password);
    await page.getByLabel('Confirm password').fill(password);
  };
  const activate = page.getByRole('button', { name: 'Activate account & continue' });

  await page.goto('/activate?token=tok-1');
  // Ten small letters are long but of one kind only, and the button stays disabled; 'Longer-Pass1'
  // mixes capitals, small letters, a sign and a digit.
  await choose('abcdefghij');
  await expect(activate).toBeDisabled();
  await choose('Longer-Pass1');
  await activate.click();
  await expect(page.getByText('This activation link has expired or was used already.')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  await expect(page.getByRole('button', { name: 'Use Phone or Email OTP instead' })).toBeVisible();
  // The refused link must not cost the nurse the password already typed.
  await expect(page.getByLabel('Create password')).toHaveValue('Longer-Pass1');

  await page.goto('/activate?token=activate-nurse');
  // Opening the second link loaded the page afresh, so both fields are filled again.
  await choose('Longer-Pass1');
  await activate.click();
  await expect(page.getByText('Account activated!')).toBeVisible();
  await expect(page).toHaveURL(/\/staff-identity$/);
});
