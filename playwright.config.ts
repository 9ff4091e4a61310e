import { defineConfig } from '@playwright/test';

import { chromium } from './e2e/chromium';

// With APP_URL the journeys go through an app that is already running, such as that of `npm start`.
const running = process.env.APP_URL;

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.journey.ts',
  fullyParallel: true,
  workers: process.env.CI ? 4 : undefined,
  // A busy machine gets a second try, which the report calls flaky.
  retries: process.env.CI ? 1 : 0,
  timeout: 60_000,
  expect: { timeout: 10_000 },
  reporter: 'list',
  use: {
    baseURL: running ?? 'http://localhost:8181',
    viewport: { width: 412, height: 915 },
    locale: 'en-NG',
    timezoneId: 'Africa/Lagos',
    trace: 'retain-on-failure',
    launchOptions: { executablePath: chromium() },
  },
  // The built app, as a plain web server would serve it.
  webServer: running
    ? undefined
    : { command: 'npx tsx e2e/serve.ts dist 8181', port: 8181, reuseExistingServer: !process.env.CI },
});
