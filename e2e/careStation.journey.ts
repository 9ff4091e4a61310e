import type { Page } from '@playwright/test';

import { PASSWORD } from '../dev/server/people';
import { addRapidTestOrder } from '../dev/server/records/rapidTests';
import { STEP_IN_PIN } from '../dev/server/records/stations';
import { visits } from '../dev/server/records/visits';
import { expect, test, visit, workAs } from './journey';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last().click();
const fill = (page: Page, label: string, text: string) => page.getByLabel(label, { exact: true }).last().fill(text);

/** Makes the device a station, which its administrator then leaves to the patients. */
async function enrol(page: Page) {
  await workAs(page, 'hospital-admin');
  await visit(page, '/care-station');
  await press(page, 'Register this device as a station');
  await fill(page, 'Station name', 'Front hall');
  await press(page, 'Register and sign out');
}

async function stepIn(page: Page) {
  await press(page, 'Hauwa Bello, midwife');
  await fill(page, 'Your Care Station PIN', STEP_IN_PIN);
  await press(page, 'Step in');
}

test("a walk-in goes from the door into the doctor's queue", async ({ page, server }) => {
  await workAs(page, 'nurse');
  await visit(page, '/walkins');
  await press(page, 'Register walk-in patient');
  await fill(page, 'Patient name', 'Kola Bamidele');
  await fill(page, 'Age', '41');
  await press(page, 'Register patient');

  await fill(page, 'Blood pressure', '150');
  await page.getByRole('button', { name: /^Insert slash/ }).dblclick();
  await page.keyboard.type('95');
  const vitals = { Temperature: '38.4', 'Heart rate': '96', 'SpO₂': '97', Weight: '82' };
  for (const [label, value] of Object.entries(vitals)) await fill(page, label, value);
  await press(page, 'Record vitals & tests');
  const measured = () => server.requests('POST /ai-intake/walk-ins/:id/vitals').map(({ body }) => body);
  await expect.poll(measured).toMatchObject([{ bp: '150/95' }]);
  await press(page, /Clinical History/);
  await fill(page, 'Chief complaint *', 'Fever since Tuesday');
  await press(page, 'Confirm: No red flags reported');
  await press(page, 'Send to doctor');
  await press(page, 'Confirm & send');
  await expect(page.getByText('Sent to doctor queue')).toBeVisible();
  await expect(page.getByText('Kola Bamidele')).toBeHidden();

  await workAs(page, 'doctor');
  await visit(page, '/queue');
  await page.getByRole('tab', { name: /^Waiting/ }).click();
  await expect(page.getByRole('button', { name: /^Kola B/ })).toBeVisible();
});

test('an enrolled tablet restarts into its kiosk and serves a patient up to the rapid test', async ({
  page,
  server,
}) => {
  await enrol(page);
  await expect(page.getByText('Quenmara Care Station Kiosk')).toBeVisible();
  await expect.poll(() => server.requests('POST /auth/logout')).toHaveLength(1);

  await page.goto('/');
  await fill(page, 'Phone Number *', '08035550103');
  await press(page, 'Continue to Verification & Hx Intake →');
  await fill(page, '6-Digit SMS OTP Code', '123456');
  await press(page, 'Verify & Continue to AI Hx Intake');
  for (const [asked, answer] of ['A cough', 'Four days ago', 'An inhaler', 'Sulfa tablets'].entries()) {
    await fill(page, 'Your reply', answer);
    await press(page, 'Send');
    await expect(page.getByText(`(${20 * (asked + 1)}% complete)`)).toBeVisible();
  }
  await press(page, 'No, nothing else');
  await expect(page.getByText('(100% complete)')).toBeVisible();

  await press(page, '🖥️ Join Queue & Talk to Doctor on This Station');
  await stepIn(page);
  await fill(page, 'Message doctor', 'It is worse at night');
  await press(page, 'Send');
  await expect(page.getByText('It is worse at night')).toBeVisible();
  await press(page, '📱 Transfer to My Phone (Get 6-Digit Code)');
  await expect(page.getByLabel('Phone handoff QR code')).toBeVisible();

  const { consultationId = '', patientId = '' } = visits(server.world).at(-1) ?? {};
  addRapidTestOrder(server.world, { consultationId, patientId, tests: [{ key: 'malaria_rdt', name: 'Malaria RDT' }] });
  await press(page, 'Negative (-)');
  await press(page, 'Submit Results & Resume Doctor Call');
  await stepIn(page);
  await expect(page.getByText('🖥️ Station Consultation Terminal')).toBeVisible();

  await press(page, 'Finish & Clear Station for Next Patient');
  await expect(page.getByLabel('Phone Number *')).toHaveValue('');
  await expect(page.getByText(/Blessing|worse at night/)).toBeHidden();
});

/** Counts the moments at which the text is drawn, however brief. */
async function watchFor(page: Page, text: string): Promise<() => number> {
  let sightings = 0;
  await page.exposeFunction('sighted', () => sightings++);
  const watch = (wanted: string) =>
    new MutationObserver(() => {
      if (document.body?.innerText.includes(wanted)) Reflect.get(globalThis, 'sighted')();
    }).observe(document, { childList: true, subtree: true, attributes: true });
  await page.addInitScript(watch, text);
  await page.evaluate(watch, text);
  return () => sightings;
}

test("nothing in a browser's history shows a staff screen of a locked phone", async ({ page }) => {
  await workAs(page, 'nurse');
  await visit(page, '/walkins');
  // The station that is locked lies on top of another, which was left open.
  await press(page, '🖥️ Launch Care Station / Kiosk');
  await press(page, '📷 Scan Now');
  await page.getByRole('button', { name: 'Open navigation menu' }).last().click();
  await press(page, 'Care Station & Outpost');
  await press(page, 'Launch Kiosk Mode');
  await fill(page, '4-Digit Staff Exit PIN', '7391');
  await press(page, 'Lock & Launch Kiosk Mode');
  await expect(page.getByText('Welcome — Start Your Visit')).toBeVisible();
  const sightings = await watchFor(page, 'Register walk-in patient');

  const jump = (steps: number) => () => page.evaluate((back) => history.go(-back), steps);
  for (const leave of [jump(3), jump(1), jump(2), () => visit(page, '/walkins')]) {
    const hasLeft = page.waitForEvent('framenavigated');
    await leave();
    await hasLeft;
    await expect(async () => {
      await page.getByRole('button', { name: 'Staff Unlock 🔒' }).click({ timeout: 2_000 });
      await page.getByRole('button', { name: 'Cancel' }).click({ timeout: 2_000 });
    }).toPass();
    await expect(page.getByRole('button', { name: 'Launch Kiosk Mode' })).toBeHidden();
  }
  expect(sightings()).toBe(0);
  await press(page, 'Staff Unlock 🔒');
  await fill(page, '4-Digit Staff PIN', '7391');
  await press(page, 'Unlock Staff Mode');
  await expect(page.getByRole('button', { name: 'Launch Kiosk Mode' })).toBeVisible();
});

test('a reload of a station with staff signed in brings back neither their screens nor the last patient', async ({
  page,
}) => {
  await enrol(page);
  await press(page, 'Staff Unlock 🔒');
  await stepIn(page);
  await press(page, 'Sign in with a staff account');
  await fill(page, 'Work email', 'nurse@quenmara.example');
  await fill(page, 'Password', PASSWORD);
  await press(page, 'Sign in');
  await page.getByRole('tab', { name: /Walk-ins/ }).click();
  await press(page, /Tobi Adewale Code/);
  await press(page, /Clinical History/);
  await press(page, 'Confirm: No red flags reported');
  await press(page, '🖥️ Open in Care Station Terminal');
  await press(page, 'Finish & Clear Station for Next Patient');
  await expect(page).toHaveURL(/care-station$/);

  const sightings = await watchFor(page, 'Register walk-in patient');
  for (const restart of [() => page.reload(), () => page.goto('/walkins')]) {
    await restart();
    await expect(page.getByLabel('Full Name (if new patient)')).toHaveValue('');
  }
  expect(sightings()).toBe(0);
});
