import { type Asked, Refusal } from '../dev/server/api';
import { accountNamed } from '../dev/server/people';
import { expect, test, visit, workAs } from './journey';

test('a sign-out in one browser tab ends the other too', async ({ page, context }) => {
  await workAs(page, 'nurse');
  const other = await context.newPage();
  await other.goto('/');
  await other.getByRole('tab').first().waitFor();

  await page.getByRole('button', { name: 'Open navigation menu' }).last().click();
  await page.getByRole('button', { name: 'Sign out', exact: true }).click();
  await expect(other).toHaveURL(/landing|login/);
});

test('two tabs renew one session, whose token works once, and both go on', async ({ page, context, server }) => {
  await workAs(page, 'nurse');
  const other = await context.newPage();
  await other.goto('/');
  await other.getByRole('tab').first().waitFor();

  const nurse = accountNamed('nurse', server.world.accounts);
  const spent = new Set<unknown>();
  server.answer('POST /auth/refresh', async ({ body }: Asked) => {
    if (spent.has(body.refreshToken)) return new Refusal(401, 'This session was ended for safety.', 'TOKEN_REUSED');
    spent.add(body.refreshToken);
    await new Promise((done) => setTimeout(done, 300));
    return { tokens: server.world.openSession(nurse) };
  });
  for (const { headers } of server.received) server.world.closeSession(headers.authorization?.slice(7) ?? '');
  await Promise.all([page, other].map((tab) => tab.getByRole('tab', { name: 'Inbox' }).click()));
  await expect.poll(() => spent.size).toBe(1);
  for (const tab of [page, other]) {
    await tab.getByRole('tab', { name: 'Queue' }).click();
    await tab.waitForLoadState('networkidle');
    await expect(tab).toHaveURL(/queue/);
  }
  expect(server.requests('POST /auth/refresh')).toHaveLength(1);
});

test('a reload is no way out of a phone that was left to patients, and its PIN still opens it', async ({ page }) => {
  await workAs(page, 'nurse');
  await visit(page, '/care-station');
  await page.getByRole('button', { name: 'Launch Kiosk Mode' }).click();
  await page.getByLabel('4-Digit Staff Exit PIN').fill('739154');
  await page.getByRole('button', { name: 'Lock & Launch Kiosk Mode' }).click();
  const unlock = page.getByRole('button', { name: /^Staff Unlock/ });
  await expect(unlock).toBeVisible();

  await page.goto('/queue');
  await expect(unlock).toBeVisible();
  await expect(page).toHaveURL(/care-station/);
  await unlock.click();
  await page.getByLabel('4-Digit Staff PIN').fill('739154');
  await page.getByRole('button', { name: 'Unlock Staff Mode' }).click();
  await expect(page.getByRole('button', { name: 'Launch Kiosk Mode' })).toBeVisible();
});

test('the keyboard reaches nothing on a tab that was left', async ({ page }) => {
  await workAs(page, 'accountant');
  await page.getByRole('tab', { name: 'Profile' }).click();
  const signOut = await page.getByRole('button', { name: 'Sign Out', exact: true }).elementHandle();
  await page.getByRole('tab', { name: 'Home' }).click();
  const takesFocus = () => signOut?.evaluate((button) => (button.focus(), button === document.activeElement));
  await expect.poll(takesFocus).toBe(false);
});

test('a screen opens in a slow browser, though the one below is never still', async ({ page, context }) => {
  await workAs(page, 'lab-technician');
  const developer = await context.newCDPSession(page);
  await developer.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.getByRole('button', { name: 'Full Workbench' }).click();
  await expect(page.getByText(/^Incoming lab orders/)).toBeVisible();
});

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 360, height: 640 } });

  test('a refused form shows its first error, also when a later one is older', async ({ page }) => {
    await page.goto('/register');
    const name = page.getByLabel(/full name/);
    const submit = page.getByRole('button', { name: /^Create / });
    await name.fill('Ada Obi');
    await submit.click();
    await name.fill('');
    await submit.click();
    await expect(name).toBeFocused();
    await expect(name).toBeInViewport();
  });

  test('the end of a list can be scrolled clear of the floating notices', async ({ page }) => {
    await page.addInitScript(() => Object.assign(globalThis, { device: { push: { permission: { granted: false } } } }));
    await workAs(page, 'nurse');
    await visit(page, '/ward');
    const last = page.getByRole('button', { name: /Efosa/ }).last();
    await page.mouse.move(180, 300);
    await expect(async () => {
      await page.mouse.wheel(0, 2_000);
      const strip = await page.getByText(/^Alerts are off/).boundingBox();
      const card = await last.boundingBox({ timeout: 500 });
      expect(card && strip && card.y + card.height < strip.y).toBe(true);
    }).toPass({ timeout: 15_000 });
  });
});
