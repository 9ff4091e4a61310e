/*
 * Tests the sign-in page from the password to the place that opens afterwards: with a second
 * factor, in a dead spot, with a redirect in the address, and by passkey. The tests change the
 * nurse's account or the answers in the server's world first and then act in the browser. Where
 * time matters, the page's clock is replaced before the page is opened, so that seconds can be
 * skipped.
 */
import { generateKeyPairSync, randomBytes } from 'node:crypto';

import type { Page } from '@playwright/test';

import { accountNamed, PASSWORD } from '../dev/server/people';
import { RECOVERY_CODES } from '../dev/server/areas/secondFactor';
import { faultsOf } from './inspect';
import { expect, signIn, test } from './journey';

/** Where a nurse's day begins. */
const WORK = /\/(queue|ward)$/;

/**
 * Expects the sign-in page to be open already. The exact name keeps 'Sign in' apart from 'Sign in
 * with a passkey'.
 */
async function fillIn(page: Page, email: string, password = PASSWORD) {
  await page.getByLabel('Work email').fill(email);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}

test('a second factor is passed, and the place that was meant opens', async ({ page, server }) => {
  const nurse = accountNamed('nurse', server.world.accounts);
  // The password ends in a space on purpose: it must be sent as typed, while the spaces around the
  // email are dropped.
  Object.assign(nurse, { hasSecondFactor: true, password: 'Longer-Pass1 ' });
  await page.clock.install();
  await page.goto('/login?redirect=/notification-settings');
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await expect(page.getByText('Enter your email and password')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);

  await fillIn(page, ' Nurse@quenmara.example ', 'Longer-Pass1 ');
  await expect(page.getByRole('heading', { name: "Verify it's you" })).toBeVisible();
  await expect(page.getByText('authenticator app for Nurse@quenmara.example.')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  expect(server.requests('POST /auth/login').map(({ body }) => body)).toEqual([
    { email: 'Nurse@quenmara.example', password: 'Longer-Pass1 ' },
  ]);

  const code = page.getByLabel('Code, 6 digits');
  await expect(code).toBeFocused();
  // No button is pressed: the sixth digit alone sends the code.
  await page.keyboard.type('111111');
  await expect(page.getByText('Wrong code')).toBeVisible();
  await expect(code).toHaveValue('');
  // There is no session yet, so the request carries no authorization, and a wrong code must not
  // set off a refresh.
  expect(server.requests('POST /mfa/validate')[0]?.headers.authorization).toBeUndefined();
  expect(server.requests('POST /auth/refresh')).toHaveLength(0);

  await page.getByRole('button', { name: 'Use a recovery code' }).click();
  // The spaces around the recovery code, as a paste may bring them, must not get it refused.
  await page.getByLabel('Recovery code', { exact: true }).fill(` ${RECOVERY_CODES[0]} `);
  expect(await faultsOf(page)).toEqual([]);
  await page.getByRole('button', { name: 'Verify recovery code' }).click();
  await expect(page).toHaveURL(/\/notification-settings$/);
  // Lets two seconds of page time pass, so that a late timer which leads elsewhere would be
  // noticed.
  await page.clock.fastForward(2000);
  await expect(page).toHaveURL(/\/notification-settings$/);

  // Meant for that one sign-in only.
  nurse.hasSecondFactor = false;
  await page.goto('/');
  await page.getByRole('button', { name: 'Open navigation menu' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  // With the second factor off, the password alone is enough, and the nurse must land at work and
  // not at the earlier redirect.
  await signIn(page, { email: nurse.user.email, password: nurse.password });
  await expect(page).toHaveURL(WORK);
});

test('a sign-in in a dead spot ends, and can be tried again', async ({ page, server }) => {
  const nurse = accountNamed('nurse', server.world.accounts);
  // The promise never settles, so the request hangs as it would without a connection.
  server.answer('POST /auth/login', () => new Promise(() => {}));
  await page.clock.install();
  await page.goto('/login');
  await fillIn(page, nurse.user.email);
  // The request must be on its way before the clock is moved; otherwise the 30 seconds could pass
  // before its time limit starts to run.
  await expect.poll(() => server.requests('POST /auth/login')).toHaveLength(1);
  await page.clock.fastForward(30_000);
  await expect(page.getByText('The request timed out. Please try again.').first()).toBeVisible();

  // From here on the server answers. The fields are not filled again, so the second press relies
  // on what they still hold.
  server.answer('POST /auth/login', () => ({ tokens: server.world.openSession(nurse), user: nurse.user }));
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await expect(page).toHaveURL(WORK);
});

test('only safe places open after sign-in', async ({ page, server }) => {
  const { email } = accountNamed('nurse', server.world.accounts).user;
  // Each entry is another way to write an address that must not be followed: a foreign host, with
  // a backslash too, a script, escaped dots and slashes, a climb with '..', a script inside the
  // query, and a route group in brackets.
  const unsafe = [
    '//evil.test/x',
    '/\\evil.test',
    'https://evil.test',
    'javascript:alert(1)',
    '/%2e%2e/admin/users',
    '/a%2Fb',
    '/x/../admin/users',
    '/x?u=javascript:alert(1)',
    '/(auth)/register',
  ];
  for (const redirect of unsafe) {
    // Encoded once more, so that one decoding gives back the entry as it stands: /a%2Fb travels as
    // %2Fa%252Fb.
    await page.goto(`/login?redirect=${encodeURIComponent(redirect)}`);
    await fillIn(page, email);
    // The second argument puts the address into the failure message, so that it is clear which
    // round of the loop failed.
    await expect(page, redirect).toHaveURL(WORK);
    // Drops the stored session, so that the next round finds the sign-in form again.
    await page.evaluate(() => localStorage.clear());
  }
});

test('a passkey signs in, alone or as the second factor', async ({ page, server }) => {
  const nurse = accountNamed('nurse', server.world.accounts);
  const device = await page.context().newCDPSession(page);
  await device.send('WebAuthn.enable');
  // Presence and verification are simulated, so no prompt waits for a person. The returned id is
  // needed to put a credential into this authenticator.
  const { authenticatorId } = await device.send('WebAuthn.addVirtualAuthenticator', {
    options: {
      protocol: 'ctap2',
      transport: 'internal',
      hasResidentKey: true,
      hasUserVerification: true,
      isUserVerified: true,
      automaticPresenceSimulation: true,
    },
  });
  // The passkey is made here instead of being registered through the app. The protocol wants the
  // private key as PKCS#8 in base64, and the rpId must fit the host the page is opened from.
  const { privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
  await device.send('WebAuthn.addCredential', {
    authenticatorId,
    credential: {
      credentialId: randomBytes(16).toString('base64'),
      isResidentCredential: true,
      rpId: 'localhost',
      signCount: 1,
      privateKey: privateKey.export({ type: 'pkcs8', format: 'der' }).toString('base64'),
      userHandle: Buffer.from(nurse.user.userId).toString('base64'),
    },
  });
  // The server has not been given the public key in this test, so the successful answer is set by
  // hand; the browser's part still runs in full.
  server.answer('POST /passkeys/authentication/verify', () => ({
    tokens: server.world.openSession(nurse),
    user: nurse.user,
  }));

  await page.goto('/login');
  await page.getByRole('button', { name: 'Sign in with a passkey' }).click();
  await expect(page).toHaveURL(WORK);

  // Ends the first session, so that the passkey can now be tried as the second step after a
  // password.
  await page.evaluate(() => localStorage.clear());
  server.answer('POST /auth/login', { mfaRequired: true, mfaToken: 'm1', mfaMethods: ['passkey'] });
  await signIn(page, { email: nurse.user.email, password: PASSWORD });
  await expect(page.getByText("Confirm it's you with your passkey for nurse@quenmara.example.")).toBeVisible();
  await page.getByRole('button', { name: 'Use your passkey' }).click();
  await expect(page).toHaveURL(WORK);
  // Both ways use the same address and differ in the token: none when the passkey stands alone,
  // 'm1' when it completes the password sign-in.
  expect(server.requests('POST /passkeys/authentication/verify').map(({ body }) => body.mfaToken)).toEqual([
    undefined,
    'm1',
  ]);
});
