import { expect, test as base, type Page } from '@playwright/test';

import { accountNamed, ONE_TIME_CODE } from '../dev/server/people';
import { StandIn } from '../dev/server/standIn';

/** A journey through the built app with a server of its own, which answers in the test's process. */
export const test = base.extend<{ server: StandIn }>({
  server: [
    async ({ context }, use) => {
      // A journey presses faster than any finger: only its double clicks lie near enough to be taken for such.
      await context.addInitScript(() => {
        let at = 1e9;
        const setApart = (click: MouseEvent) => {
          at += click.detail > 1 ? 100 : 1000;
          Object.defineProperties(click, { pageX: { value: 0 }, timeStamp: { value: at } });
        };
        addEventListener('click', setApart, true);
      });
      const server = new StandIn();
      await context.route('**/api/v1/**', async (route) => {
        const request = route.request();
        const answer = await server.respond({
          method: request.method(),
          url: request.url(),
          headers: await request.allHeaders(),
          body: request.postData() ?? undefined,
        });
        // A page that has gone on no longer waits for its answer.
        await (answer ? route.fulfill(answer) : route.abort()).catch(() => {});
      });
      await use(server);
      expect(server.faults).toEqual([]);
    },
    { auto: true },
  ],
});

export { expect };

export interface Credentials {
  email: string;
  password: string;
}

/** From the welcome screen to the first screen of work. */
export async function signIn(page: Page, { email, password }: Credentials): Promise<void> {
  await page.goto('/');
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByLabel('Work email').fill(email);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}

/** Takes the device over as one of the stand-in's people, whoever had it before, and waits for their first screen. */
export async function workAs(page: Page, name: string): Promise<void> {
  const { user, password, hasSecondFactor } = accountNamed(name);
  // A file of the app's own address, on which the app doesn't run and so can't store anything again.
  await page.goto('/metadata.json');
  await page.evaluate(() => {
    localStorage.clear();
    // Else the question about alerts lies over the first screen.
    localStorage.setItem('quenmara.pushPrimed', '1');
  });
  await signIn(page, { email: user.email, password });
  if (hasSecondFactor) await page.locator('[autocomplete=one-time-code]').fill(ONE_TIME_CODE);
  await page.getByRole('tab').first().waitFor();
}

/** Goes to a screen without loading the app anew, as a link inside it does. */
export const visit = (page: Page, address: string): Promise<void> =>
  page.evaluate((to) => {
    history.pushState(null, '', to);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
