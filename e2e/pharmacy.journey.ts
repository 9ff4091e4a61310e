/*
 * Plays the dispensing counter and the scanner in the browser, and checks some results against the
 * server's stock and requests. The scanner journeys plug in the camera before they open the scan
 * page, and go through two helpers: one picks the purpose of a scan, the other also shows a code,
 * waits for the result and closes it, leaving the page ready for the next purpose.
 */
import type { Page } from '@playwright/test';

import { ONE_TIME_CODE } from '../dev/server/people';
import { barcodeOf, stockOf } from '../dev/server/records/stock';
import { tokenFor } from '../dev/server/records/tokens';
import { plugInCamera, showCode, takeCodeAway } from './camera';
import { expect, test, visit, workAs } from './journey';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().click();
/**
 * Hidden copies of a text are dropped before the first is taken; otherwise a hidden one could be
 * picked although the text is in sight elsewhere.
 */
const see = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible({ timeout: 20_000 });

test('a part of a controlled prescription is handed over after code and ID', async ({ page, server }) => {
  await workAs(page, 'pharmacist');
  await visit(page, '/prescriptions');
  await press(page, /Amaka Nwachukwu/);
  await press(page, /Partial Dispense/);
  await page.getByLabel('Quantity of Tramadol 50 mg').fill('6');
  await press(page, /Next: Preview/);
  await press(page, 'Confirm -REM Dispense');
  await page.getByLabel('Code, 6 digits').fill(ONE_TIME_CODE);
  await page.getByLabel('ID Number').fill('12345678901');
  await page.getByRole('button', { name: 'Verify Patient ID', exact: true }).click();
  await see(page, 'RX-26-0003-REM');
  // The stock is read once, without a retry, so the wait for the -REM number has to come before
  // it.
  expect(stockOf(server.world, 'fac-3')[4]?.quantity).toBe(114);
});

test('a dispense without a network outlives a restart and is recorded once', async ({ page, server }) => {
  await workAs(page, 'pharmacist');
  await visit(page, '/prescriptions');
  await press(page, /Chinedu Okeke/);
  await see(page, 'Settlement Mode');
  // The prescription is loaded by now; only the dispensing itself meets a server that is away.
  server.isAway = true;
  await press(page, 'Dispense all');
  await see(page, /Whether a colleague was quicker could not be checked/);
  // The first press ended in a warning, so it takes a second one to go ahead and keep the dispense
  // on the device.
  await press(page, 'Dispense all');
  await see(page, 'Saved offline — will sync');
  server.isAway = false;
  await page.reload();
  // The stock is polled first because the sync takes its time after the reload. The requests below
  // are counted just once, and before the sync there might be none.
  await expect.poll(() => stockOf(server.world, 'fac-3')[0]?.quantity, { timeout: 60_000 }).toBe(390);
  expect(server.requests('POST /pharmacies/prescriptions/:id/dispense')).toHaveLength(1);
});

test("the scanner reads a pharmacist's real codes, and photographs a pack and a bill", async ({ page }) => {
  await plugInCamera(page);
  await workAs(page, 'pharmacist');
  await visit(page, '/scan');
  // One camera picture may not be enough, so the press is repeated until the warning shows, with 2
  // seconds for each try.
  await expect(async () => {
    await press(page, /Scan Medicine Now/);
    await expect(page.getByText('🔴 DO NOT SELL WITHOUT Rx')).toBeVisible({ timeout: 2000 });
  }).toPass();
  await press(page, /Scan Next Medicine/);

  await scan(page, /Inventory lookup/, [barcodeOf(2), 'ean13'], '900 tablets', 'Scan another');
  await scan(page, /Patient check-in/, [tokenFor('patient', 'pat-1')], 'Chinedu Okeke', 'Done');
  await scan(page, /Prescription authenticity/, [tokenFor('prescription', 'rx-3')], 'Authentic', 'Done');
  // This purpose needs a prescription ID between the choice and the code, so the steps are written
  // out instead of calling scan.
  await choose(page, /Match drug to Rx/);
  await page.getByLabel('Prescription ID').fill('rx-1');
  await showCode(page, barcodeOf(1), 'ean13');
  await see(page, '✓ Pack Barcode Matches Prescription');
  await takeCodeAway(page);
  await press(page, /Whole-Pack Dispense/);
  await see(page, 'Whole-pack prescription dispensed');

  await visit(page, '/inventory');
  await press(page, /Bill of Supply/);
  await press(page, /Full-Screen Camera/);
  await expect(async () => {
    await press(page, /Capture & Extract/);
    await expect(page.getByText('Extracted Items (2)')).toBeVisible({ timeout: 3000 });
  }).toPass();
  await press(page, 'Import 2 Item(s)');
  await see(page, 'Zinc sulphate 20 mg');
});

test('the scanner reads a wristband and a specimen label', async ({ page }) => {
  await plugInCamera(page);
  await workAs(page, 'super_admin');
  await visit(page, '/scan');
  await scan(page, /Inpatient wristband/, [tokenFor('wristband', 'adm-1')], 'adm-1', 'Done');
  await scan(page, /Specimen label/, [`91${tokenFor('specimen', 'lab-3')}`, 'datamatrix'], 'Lab request', 'Done');
});

// On a screen of 360 by 640 a message can be rendered and still lie outside the visible part. That
// is why the last check asks for the viewport and not just for visibility.
test('why a typed code was refused comes into sight on a small phone', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await plugInCamera(page);
  await workAs(page, 'pharmacist');
  await visit(page, '/scan');
  await choose(page, /Patient check-in/);
  // A wristband's token is a real code of the wrong kind for a check-in, which brings up the
  // refusal.
  await page.getByLabel('Presentation code').fill(tokenFor('wristband', 'adm-1'));
  await press(page, 'Resolve');
  await expect(page.getByText(/not valid for patient check-in/)).toBeInViewport();
});

/**
 * Looks for the purpose inside the dialog only, so a button of a similar name on the page behind
 * it is not pressed.
 */
async function choose(page: Page, purpose: RegExp) {
  await press(page, /Scan purpose/);
  await page.getByRole('dialog').getByRole('button', { name: purpose }).click();
}

/**
 * The kind follows the third parameter of showCode, so the two cannot drift apart. When it is left
 * out, the spread passes the text alone.
 */
type Code = [text: string, kind?: Parameters<typeof showCode>[2]];

/**
 * Needs the scan page open with no dialog in the way. The code is taken away before the closing
 * button is pressed, so that the next scan does not start with the old code before the camera. The
 * shown text must be the whole text of an element: 'Authentic' is not met by 'Authenticity'.
 */
async function scan(page: Page, purpose: RegExp, code: Code, shown: string, done: string) {
  await choose(page, purpose);
  await showCode(page, ...code);
  await expect(page.getByRole('dialog').getByText(shown, { exact: true })).toBeVisible({ timeout: 20_000 });
  await takeCodeAway(page);
  await press(page, done);
}
