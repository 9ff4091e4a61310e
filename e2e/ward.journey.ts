import type { Page } from '@playwright/test';

import { NURSE_PIN } from '../dev/server/areas/inpatient/doses';
import { admissions, packCodeOf, wristbandOf } from '../dev/server/records/admissions';
import { plugInCamera, showCode } from './camera';
import { expect, test, visit, workAs } from './journey';

const GTIN = '06151100000077';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();
const openTab = (page: Page, name: string) => page.getByRole('tab', { name: new RegExp(`^${name}`) }).click();
const sees = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();

async function openChart(page: Page, name: string) {
  await workAs(page, name);
  await visit(page, '/rounds');
  await press(page, /Fatima Aliyu/);
}

test('a stay from admission to discharge, with vitals taken where there is no signal', async ({ page, server }) => {
  test.slow();
  await plugInCamera(page);

  await test.step('the doctor admits and prescribes', async () => {
    await workAs(page, 'doctor');
    await visit(page, '/ward');
    await press(page, '+ Admit Patient');
    await page.getByLabel('Find registered patient').fill('Fatima');
    await press(page, /^Fatima Aliyu/);
    await press(page, 'Bed 3');
    await page.getByLabel('Primary admitting diagnosis').fill('Severe malaria');
    await press(page, 'Confirm Admission');
    await sees(page, 'Fatima Aliyu admitted');
    await press(page, /Severe malaria/);
    await openTab(page, 'MAR');
    await press(page, 'Prescribe medication');
    await page.getByLabel('Drug name').fill('Artesunate');
    await page.getByLabel('Dosage').fill('120mg');
    await page.getByLabel('Route').fill('IV');
    await page.getByLabel('Frequency').fill('stat');
    await page.getByLabel('Governed package GTIN').fill(GTIN);
    await press(page, 'Prescribe');
    await sees(page, '120mg · IV · STAT');
  });
  const admission = admissions(server.world).at(-1);
  const admissionId = admission?.stay.admissionId ?? '';

  await test.step('two readings outlive a dead network and a restart, and arrive once, in order', async () => {
    await openChart(page, 'nurse');
    await openTab(page, 'Vitals');
    server.isAway = true;
    for (const pulse of ['104', '135']) {
      await press(page, 'Record vitals');
      await page.getByLabel('Heart rate').fill(pulse);
      await press(page, 'Save vitals');
      // The first reading's toast may still be there: only the sheet's going says that this one is kept.
      await expect(page.getByRole('button', { name: 'Save vitals' })).toBeHidden();
      await sees(page, 'Saved — will sync');
      await sees(page, /^Network request failed/);
    }
    await page.goto('/');
    await page.getByRole('tab').first().waitFor();
    expect(admission?.vitals).toEqual([]);

    server.isAway = false;
    await page.evaluate(() => ['offline', 'online'].forEach((news) => dispatchEvent(new Event(news))));
    await expect
      .poll(() => admission?.vitals.map(({ heartRate }) => heartRate), { timeout: 60_000 })
      .toEqual([135, 104]);
    await visit(page, `/admission/${admissionId}`);
    await openTab(page, 'Vitals');
    await sees(page, 'Triggers: Severe tachycardia (HR 135 bpm)');
  });

  await test.step('the nurse scans wristband and pack, and gives the dose', async () => {
    await openTab(page, 'MAR');
    await page.setViewportSize({ width: 360, height: 640 });
    await press(page, 'Begin safety check');
    await page.getByLabel('Wristband presentation code').fill(wristbandOf('adm-1'));
    await press(page, 'Verify wristband');
    // The button is at the sheet's end, and the refusal at its top.
    await expect(page.getByText(/^This wristband belongs to another patient/)).toBeInViewport();
    // The camera rests until she has taken note of it.
    await press(page, 'Repeat all checks');
    await showCode(page, wristbandOf(admissionId));
    await expect(page.getByText('Step 2 of 4')).toBeVisible({ timeout: 30_000 });
    await showCode(page, packCodeOf(GTIN), 'datamatrix');
    await page.getByRole('checkbox', { name: 'full name' }).click();
    await page.getByRole('checkbox', { name: 'date of birth' }).click();
    await page.getByLabel('Prepared dose').fill('120mg');
    await page.getByLabel('Prepared route').fill('IV');
    await press(page, 'Run server safety checks');
    await page.getByLabel('Nurse PIN').fill(NURSE_PIN);
    await press(page, 'Confirm Administration (Biometric / PIN)');
    await sees(page, /^Administered$/);
  });

  await test.step('the administrator takes the payment, clears and discharges', async () => {
    await openChart(page, 'hospital-admin');
    await press(page, 'Pay Bill');
    await press(page, 'Record Bill Payment');
    await sees(page, 'Bill payment ₦25,000 recorded');
    await press(page, 'Finalize Clearance');
    await sees(page, 'Clinical: Cleared');
    await press(page, 'Discharge patient');
    await press(page, 'Confirm discharge & sign');
    await sees(page, 'Patient discharged and follow-up scheduled');
    await openTab(page, 'Discharged');
    await press(page, /Fatima Aliyu/);
    await sees(page, 'Signed Discharge Summary');
  });
});
