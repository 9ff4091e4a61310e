import { defineConfig } from '@playwright/test';

import { chromium } from './e2e/chromium';

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.journey.ts',
  fullyParallel: true,
  workers: process.env.CI ? 4 : undefined,
  timeout: 60_000,
  expect: { timeout: 10_000 },
  reporter: 'list',
  use: {
    baseURL: 'http://localhost:8181',
    viewport: { width: 412, height: 915 },
    locale: 'en-NG',
    timezoneId: 'Africa/Lagos',
    trace: 'retain-on-failure',
    launchOptions: { executablePath: chromium() },
  },
  // The built app, as a plain web server would serve it.
  webServer: { command: 'npx tsx e2e/serve.ts dist 8181', port: 8181, reuseExistingServer: !process.env.CI },
});
