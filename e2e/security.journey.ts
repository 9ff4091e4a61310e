/*
 * Tests the security page: removing a passkey must wait for a fresh proof of identity, and a new
 * passkey must serve for the next sign-in. Scripted answers steer the first journey, while the
 * second uses a virtual authenticator of the browser. Both sign in as the nurse first and then
 * open the page by its address, and requests are counted to show what was sent and what was held
 * back.
 */
import type { Page } from '@playwright/test';

import { type Asked, Refusal, signedIn } from '../dev/server/api';
import { ONE_TIME_CODE, PASSWORD } from '../dev/server/people';
import type { World } from '../dev/server/world';
import { faultsOf } from './inspect';
import { expect, signIn, test } from './journey';

const NURSE = { email: 'nurse@quenmara.example', password: PASSWORD };

// Set before the page's scripts run, so the flag is in place from the very first start.
test.beforeEach(({ page }) => page.addInitScript(() => localStorage.setItem('quenmara.pushPrimed', '1')));

/** A phone whose owner confirms every prompt with a finger. */
async function givePasskeys(page: Page) {
  // The authenticator is reached over the DevTools protocol, which Playwright offers in Chromium
  // only. WebAuthn has to be enabled before an authenticator can be added.
  const device = await page.context().newCDPSession(page);
  await device.send('WebAuthn.enable');
  await device.send('WebAuthn.addVirtualAuthenticator', {
    options: {
      protocol: 'ctap2',
      transport: 'internal',
      hasResidentKey: true,
      hasUserVerification: true,
      isUserVerified: true,
    },
  });
}

/**
 * Waits for a tab before going on: leaving at once could cut the sign-in short before the session
 * is kept.
 */
async function startAt(page: Page, path: string) {
  await signIn(page, NURSE);
  await expect(page.getByRole('tab').first()).toBeVisible();
  await page.goto(path);
}

/**
 * Exact names matter here: 'Remove' would otherwise fit 'Remove passkey' too, and 'Sign in' would
 * fit 'Sign in again'.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a sensitive change waits for proof, then runs once', async ({ page, server }) => {
  server.answer('GET /mfa/status', { enabled: true, hasMfa: true, passkeyCount: 1 });
  // The slash in the id is deliberate: it has to be escaped in the address, as the path
  // /passkeys/pk%2F1 shows below.
  server.answer('GET /passkeys', {
    passkeys: [{ id: 'pk/1', nickname: 'Old phone', provider: 'Store', status: 'active' }],
  });
  await startAt(page, '/profile/security');
  await button(page, 'Remove').click();
  await button(page, 'Remove passkey').click();

  const code = page.getByLabel('Authenticator code');
  await expect(page.getByText("Confirm it's you", { exact: true })).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  // Five digits are refused in the form, so no request for proof goes out.
  await code.fill('12345');
  await button(page, 'Confirm').click();
  await expect(page.getByText('Enter the 6-digit code from your authenticator app')).toBeVisible();
  expect(server.requests('POST /auth/reauth')).toHaveLength(0);

  server.answer('POST /auth/reauth', new Refusal(401, 'Wrong code', 'BAD_CODE'));
  await code.fill('123456');
  await button(page, 'Confirm').click();
  await expect(page.getByText('Wrong code')).toBeVisible();
  await expect(code).toHaveValue('');
  // A 401 for a wrong code must not be taken for an expired session, so no refresh is sent. The
  // removal is still waiting too: its one request is the first, refused attempt.
  expect(server.requests('POST /auth/refresh')).toHaveLength(0);
  expect(server.requests('DELETE /passkeys/:id')).toHaveLength(1);

  let token = '';
  // A function answers at the moment of the request, so the new session opens only when the code
  // is sent. Its token is kept to compare it with the repeated removal.
  server.answer('POST /auth/reauth', (asked: Asked, world: World) => {
    const account = signedIn(asked);
    const tokens = world.openSession(account);
    token = tokens.accessToken;
    return { tokens, user: account.user };
  });
  server.answer('DELETE /passkeys/:id', {});
  // Counted before the code is confirmed, so that a higher number afterwards proves that the list
  // was loaded again.
  const listed = server.requests('GET /passkeys').length;
  await code.fill('654321');
  await button(page, 'Confirm').click();
  await expect(page.getByText('Passkey removed')).toBeVisible();
  // Takes the attempts apart in order: the first was refused, the second must carry the new token,
  // and an empty rest shows that the removal was not repeated again.
  const [refused, done, ...more] = server.requests('DELETE /passkeys/:id');
  expect(refused?.path).toBe('/passkeys/pk%2F1');
  expect(done?.headers.authorization).toBe(`Bearer ${token}`);
  expect(more).toEqual([]);
  expect(server.requests('GET /passkeys').length).toBeGreaterThan(listed);
});

test('a nurse sets up a passkey, then an app, and signs in with the passkey', async ({ page, server }) => {
  await givePasskeys(page);
  await startAt(page, '/profile/security');
  await button(page, 'Set up two-factor').click();
  await button(page, 'Set up a passkey (recommended)').click();
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await page.getByLabel('Password', { exact: true }).press('Enter');

  await expect(page.getByText('These codes are shown once and cannot be shown again.')).toBeVisible();
  // Going back must not lose the codes, since they cannot be shown a second time.
  await page.goBack();
  await expect(page.getByText('AB12-CD34')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  // The way on stays closed until the box is ticked.
  await expect(button(page, 'Continue')).toBeDisabled();
  await page.getByRole('checkbox').click();
  await button(page, 'Continue').click();
  await expect(page.getByRole('tab').first()).toBeVisible();
  expect(server.requests('POST /passkeys/registration/verify')).toHaveLength(1);

  await page.goto('/profile/security');
  await expect(page.getByText('Passkeys: 1')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  await button(page, 'Add an authenticator app').click();
  await expect(page.getByRole('img', { name: 'QR code for your authenticator app' })).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  await page.getByLabel('Authenticator code').fill(ONE_TIME_CODE);
  await button(page, 'Verify and enable').click();
  await page.getByRole('checkbox').click();
  await button(page, 'Sign in again').click();
  await page.getByLabel('Work email').fill(NURSE.email);
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await button(page, 'Sign in').click();
  // The authenticator belongs to this page's session and still holds the passkey made above, so it
  // can answer now.
  await button(page, 'Use your passkey').click();
  await expect(page.getByRole('tab').first()).toBeVisible();
});
