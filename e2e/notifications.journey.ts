/*
 * Tests what the app does with notifications that reach the device, through a `device` object in
 * the page that plays the system's part. `receive` stands for news that arrives while the app is
 * open and must show a banner, `tap` for one that was pressed and must open its screen. The tests
 * cover taps before sign-in, unusual targets, open sheets and the banner's time.
 */
import type { Page } from '@playwright/test';

import { PASSWORD } from '../dev/server/people';
import { expect, signIn, test, visit } from './journey';

/** What the device does: shows a notification to the open app, or tells that one was tapped. */
const device = async (page: Page, act: 'receive' | 'tap', given: object) => {
  // Waits until the app listens for this kind of event. One handed over sooner could find nobody
  // to take it.
  await page.waitForFunction((name) => Reflect.get(globalThis, 'device')?.push?.isHeard(name), act);
  await page.evaluate(([name, value]) => Reflect.get(globalThis, 'device').push[name](value), [act, given] as const);
};
const as = (role: string) => ({ email: `${role.replaceAll('_', '-')}@quenmara.example`, password: PASSWORD });

test('a notification tapped before signing in opens after it, once', async ({ page }) => {
  await page.goto('/');
  await device(page, 'tap', { type: 'chat_message', conversationId: 'c9' });
  await page.getByLabel('Work email').fill(as('nurse').email);
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await expect(page).toHaveURL(/\/messages\/c9$/);
  // Once the network is quiet the address must be unchanged: no late redirect to the first screen
  // may replace the chat.
  await page.waitForLoadState('networkidle');
  await expect(page).toHaveURL(/\/messages\/c9$/);

  // The tap is used up by now, so a fresh start leads to the ward and not to the chat again.
  await page.goto('/landing');
  await expect(page).toHaveURL(/\/ward$/);
});

test('an emergency opens at once, and nothing opens what it must not', async ({ page, server }) => {
  // This answer never comes. Opening the emergency must not wait for the notification to be marked
  // as read.
  server.answer('PATCH /notifications/:id/read', () => new Promise(() => {}));
  await signIn(page, as('nurse'));
  await expect(page).toHaveURL(/\/queue$/);

  // The session id holds an underscore, a dot, a colon and a hyphen, and has to arrive whole in
  // `/emergency/ab_1.c:d-e`, without the other parameter.
  const url = '/intake?x=1&sessionId=ab_1.c:d-e';
  const data = { type: 'intake_emergency_pre_arrival', url, notificationId: 'n1' };
  await device(page, 'receive', { title: 'Emergency', data });
  await expect(page.getByText('Emergency', { exact: true })).toBeVisible();
  // Receiving alone shows the banner and leaves the nurse where she is; the screen changes with
  // the press on it.
  await expect(page).toHaveURL(/\/queue$/);
  await page.getByText('Emergency', { exact: true }).click();
  await expect(page).toHaveURL(/\/emergency\/ab_1\.c:d-e$/);
  expect(server.requests('PATCH /notifications/:id/read').map(({ path }) => path)).toEqual(['/notifications/n1/read']);

  // A nurse's tap on this type leads nowhere, so the emergency stays open.
  await device(page, 'tap', { type: 'academy_reminder' });
  await expect(page).toHaveURL(/\/emergency\//);
  // Put into the address as it is, this id would turn `/messages/../admin/users` into
  // `/admin/users`.
  await device(page, 'tap', { type: 'new_message', conversationId: '../admin/users' });
  await expect(page).toHaveURL(/\/messages\//);
  expect(page.url()).not.toContain('/admin/users');

  // What lies over the screens hides the banner, and so tells the news itself.
  await visit(page, '/notifications');
  await page.getByRole('button', { name: 'Open navigation menu' }).last().click();
  await expect(page.getByRole('button', { name: 'Sign out' })).toBeVisible();
  await device(page, 'receive', { title: 'Bed 4', body: 'Oxygen is falling', data: {} });
  await expect(page.getByRole('dialog').getByText('Bed 4: Oxygen is falling')).toBeVisible();
});

// The sheet has to give way to the emergency, yet keep its state: after going back, the half-typed
// registration number is still in its field.
test('an emergency is not hidden by a sheet, which is there again afterwards', async ({ page }) => {
  await signIn(page, as('nurse'));
  await page.getByRole('button', { name: 'Open navigation menu' }).click();
  await page.getByRole('button', { name: /^Bisi Adeyemi/ }).click();
  await page.getByRole('button', { name: /Staff identity & facilities/ }).click();
  await page.getByText('Add licence', { exact: true }).click();
  await page.getByLabel('Registration number').fill('NMCN/77');
  await device(page, 'tap', { type: 'intake_emergency_pre_arrival', sessionId: 's1' });
  await expect(page).toHaveURL(/\/emergency\/s1$/);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(page.getByLabel('Registration number')).toHaveValue('NMCN/77');
});

test('the newest notification shows, for five seconds', async ({ page }) => {
  // The clock is replaced before the app loads, so that its timers run on the test's time and
  // `runFor` can move them.
  await page.clock.install();
  await signIn(page, as('hospital_admin'));
  await expect(page).not.toHaveURL(/login|landing/);
  await device(page, 'receive', { title: 'First', data: {} });
  await page.clock.runFor(3_000);
  await device(page, 'receive', { title: 'Second', data: { type: 'patient_joined_queue' } });
  // Seven seconds after the first, the second is four seconds old. Had it inherited the first
  // one's timer, it would have gone at five seconds, when just two seconds old.
  await page.clock.runFor(4_000);
  await expect(page.getByText('First', { exact: true })).toBeHidden();
  await expect(page.getByText('Second', { exact: true })).toBeVisible();
  // Now 5.5 seconds old, the second has passed its five.
  await page.clock.runFor(1_500);
  await expect(page.getByText('Second', { exact: true })).toBeHidden();

  await device(page, 'tap', { type: 'patient_joined_queue' });
  await expect(page).toHaveURL(/\/board$/);
});
