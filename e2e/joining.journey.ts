/*
 * Two tests for people who have no session yet: one joins by invitation, the other appeals against
 * a suspension. Both start from an address that carries what the form is filled with, and run
 * faultsOf on the screens along the way. The first also takes the server away in the middle, to
 * see that the form survives a failed attempt.
 */
import { faultsOf } from './inspect';
import { expect, test } from './journey';

test('an invited colleague joins, though the network fails on the way', async ({ page, server }) => {
  await page.goto('/join?invite=invite-pharmacist');
  await expect(page.getByText('Note from Uche Okafor:')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  await page.getByRole('button', { name: 'Continue registration in Quenmara Pro' }).click();

  await expect(page.getByLabel('Email')).toHaveValue('tolu.martins@quenmara.example');
  await page.getByLabel('Phone number').fill('0803 123 4567');
  const password = page.getByLabel('Create password');
  await password.fill('Longer-Pass1');
  await page.getByRole('button', { name: 'Show' }).click();
  // Once shown, the password has to stay a field that can be read back, since its value is
  // compared after the failed attempt.
  await expect(password).not.toHaveAttribute('type', 'password');
  expect(await faultsOf(page)).toEqual([]);

  server.isAway = true;
  const join = page.getByRole('button', { name: 'Accept invitation & create account' });
  await join.click();
  await expect(page.getByText(/^No answer came/)).toBeVisible();
  await expect(password).toHaveValue('Longer-Pass1');

  server.isAway = false;
  // By now the button has been clicked three times, once without a server and twice here. One
  // recorded request means that the double click didn't register the colleague twice.
  await join.dblclick();
  await expect(page.getByText('Invitation accepted! Welcome to Quenmara Pro.')).toBeVisible();
  await expect(page).not.toHaveURL(/register/);
  expect(server.requests('POST /test-invitations/register')).toHaveLength(1);
});

test('a suspended colleague asks for a review', async ({ page }) => {
  // The address is to be decoded exactly once: `%40` becomes `@` and `%2525` becomes `%25`. A
  // second decoding would leave a bare `%` at the end, and the field would differ.
  await page.goto('/suspension-appeal?identifier=someone%40clinic.ng%2525');
  await expect(page.getByLabel('Work email or phone')).toHaveValue('someone@clinic.ng%25');
  expect(await faultsOf(page)).toEqual([]);
  await page.getByLabel('Work email or phone').fill('someone@clinic.ng');
  await page.getByLabel('Reason for appeal').fill('A mix-up of names');
  await page.getByRole('button', { name: 'Submit Suspension Appeal' }).click();
  await expect(page.getByText('Reference APL-1001')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  await page.getByRole('button', { name: 'Back to sign in' }).click();
  await expect(page.getByLabel('Work email')).toBeVisible();
});
