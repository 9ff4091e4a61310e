import { Refusal } from '../dev/server/api';
import { PASSWORD } from '../dev/server/people';
import { expect, signIn, test } from './journey';

test('a doctor signs in, sees what is urgent, and leaves', async ({ page, server }) => {
  server.answer('GET /me/care-capabilities', { effective: ['outpatient'] });
  server.answer('GET /practice/me', new Refusal(503, 'Switched off', 'INDEPENDENT_PRACTICE_DISABLED'));
  server.answer('GET /telehealth-queue/sla-dashboard', { summary: { total: 12, breached: 0 }, queue: [] });
  server.answer('GET /notifications/unread-count', { count: 5 });
  server.answer('GET /rpm/alerts', [
    { status: 'open', severity: 'critical' },
    { status: 'open', severity: 'low' },
    { status: 'open', severity: 'low' },
    { status: 'acknowledged', severity: 'low' },
  ]);
  await page.clock.install();
  await page.addInitScript(() => localStorage.setItem('quenmara.pushPrimed', '1'));
  await signIn(page, { email: 'doctor@quenmara.example', password: PASSWORD });

  await expect(page).toHaveURL(/\/queue$/);
  const tabs = page.getByRole('tablist').last().getByRole('tab');
  await expect(tabs).toHaveText([/Today/, /Queue/, /Schedule/, /Patients/, /Inbox/]);
  await expect(page.getByRole('tab', { name: 'Queue, 12' })).toBeVisible();
  for (const name of ['Care team inbox, 5', 'RPM alerts, 4', 'Notifications, 5 unread']) {
    await expect(page.getByRole('button', { name })).toBeVisible();
  }

  const beats = () => server.requests('POST /presence/heartbeat');
  await expect.poll(() => beats().length).toBe(1);
  expect(beats()[0]).toMatchObject({
    headers: { authorization: 'Bearer access-1' },
    body: { status: 'available', facilityId: 'fac-1', userName: 'Adaeze Okonkwo' },
  });

  // A source that fails is no all-clear, and costs no other its count.
  server.answer('GET /rpm/alerts', new Refusal(500, 'Down'));
  await page.clock.runFor(31_000);
  await expect(page.getByRole('button', { name: 'RPM alerts, 4' })).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Queue, 12' })).toBeVisible();
  expect(beats()).toHaveLength(2);

  await page.getByRole('button', { name: 'Open navigation menu' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/\/login$/);
  expect(server.requests('POST /auth/logout')[0]?.headers.authorization).toBe('Bearer access-1');

  // Nothing goes on behind the sign-in screen, and a reload finds nobody signed in.
  await page.clock.runFor(1_000);
  server.received.length = 0;
  await page.clock.runFor(65_000);
  expect(server.received).toEqual([]);
  await page.reload();
  await expect(page).toHaveURL(/\/(login|landing)$/);
});
