import { test as base, type Page } from '@playwright/test';

import { StandIn } from '../dev/server/standIn';

/** A journey through the built app with a server of its own, which answers in the test's process. */
export const test = base.extend<{ server: StandIn }>({
  server: [
    async ({ context }, use) => {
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
    },
    { auto: true },
  ],
});

export { expect } from '@playwright/test';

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
