/*
 * Plays a person leaving the app and returning, and a first sign-in on a device without permission
 * for alerts. Both tests install Playwright's clock before signing in, so that the app's timers
 * hang on it and minutes pass at once. `show` stands in for switching apps, and the clock is moved
 * between its calls to set how long the person was away.
 */
import type { Page } from '@playwright/test';

import { PASSWORD } from '../dev/server/people';
import { faultsOf } from './inspect';
import { expect, signIn, test } from './journey';

const nurse = { email: 'nurse@quenmara.example', password: PASSWORD };

/** The person goes to another app, or comes back. */
const show = (page: Page, state: 'hidden' | 'visible') =>
  page.evaluate((visibility) => {
    // An own property on `document` covers the browser's getter. It has to be configurable, or the
    // second call on the same page would throw.
    Object.defineProperty(document, 'visibilityState', { configurable: true, get: () => visibility });
    document.dispatchEvent(new Event('visibilitychange'));
  }, state);

test('patients are hidden while the app is away, and after half an hour it asks who is there', async ({ page }) => {
  await page.clock.install();
  await signIn(page, nurse);
  await expect(page).toHaveURL(/\/queue$/);
  const cover = page.getByTestId('privacy-cover');

  // Also what lies over the screens is hidden: the cover is on top of it.
  await page.getByRole('button', { name: 'Open navigation menu' }).click();
  await expect(page.getByRole('button', { name: 'Sign out' })).toBeVisible();
  await show(page, 'hidden');
  // A trial click checks that the cover would receive the press, without pressing. With the menu
  // open it fails if the menu lies on top.
  await cover.click({ trial: true });
  // 29 minutes stay under the limit and keep the session's page; the 31 minutes further down go
  // over it.
  await page.clock.fastForward('29:00');
  await show(page, 'visible');
  await expect(cover).toBeHidden();
  await expect(page).toHaveURL(/\/queue$/);

  await show(page, 'hidden');
  await page.clock.fastForward('31:00');
  await show(page, 'visible');
  await expect(page).toHaveURL(/\/landing$/);
});

test('the first sign-in on a device asks for alerts, and says so while they are off', async ({ page, server }) => {
  await page.clock.install();
  // Has to be in place before the app's scripts run: permission isn't granted yet, but may still
  // be asked for.
  await page.addInitScript(() => {
    const push = { permission: { granted: false, canAskAgain: true }, token: 'phone-1' };
    Object.assign(globalThis, { device: { push } });
  });
  await signIn(page, nurse);
  await expect(page).toHaveURL(/\/queue$/);
  // Answers arrive in real time, whatever the clock says, so they are awaited before the clock
  // moves on to the prompt.
  await page.waitForLoadState('networkidle');
  await page.clock.runFor(2_000);
  await expect(page.getByText('Stay on top of your patients')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  await page.getByRole('button', { name: 'Not now' }).click();
  await page.clock.runFor(1_000);
  await expect(page.getByText('Stay on top of your patients')).toBeHidden();
  // Declining mustn't register the device.
  expect(server.requests('POST /notifications/token')).toHaveLength(0);

  await page.getByRole('button', { name: 'Turn on alerts' }).click();
  await expect(page.getByText(/^Alerts are off/)).toBeHidden();
  // The token is sent some time after the press, so the count is polled instead of read once.
  await expect.poll(() => server.requests('POST /notifications/token').length).toBe(1);
  expect(server.requests('POST /notifications/token')[0]?.body).toMatchObject({ token: 'phone-1' });
});
