/*
 * Two journeys that depend on hardware: a nurse takes vitals from a Bluetooth cuff while the
 * server is out of reach, and a receptionist scans a patient's code and takes a photo. The device
 * is set up before the page is visited, and both end with the requests the server received.
 */
import { tokenFor } from '../dev/server/records/tokens';
import { plugInCamera, showCode } from './camera';
import { expect, test, visit, workAs } from './journey';

test("an admission's vitals wait through a dead spot and a restart, and arrive once", async ({ page, server }) => {
  const nearby = [{ id: 'cuff', name: 'Ward BP' }];
  // An init script runs before the page's own scripts at every navigation, so the cuff is still
  // there when the app starts again.
  await page.addInitScript((bluetooth) => Object.assign(globalThis, { device: { bluetooth } }), {
    isPresent: true,
    nearby,
  });
  await workAs(page, 'nurse');
  await visit(page, '/vitals');
  await page.getByLabel('Admission ID').fill('adm-1');
  await page.getByRole('button', { name: 'Enter vitals' }).click();
  await page.getByRole('button', { name: '⚡ Auto-Fill via BLE Sensor' }).click();
  await page.getByRole('button', { name: '🔍 Scan for Bluetooth Sensors' }).click();
  await page.getByRole('button', { name: 'Pair & Read' }).click();
  // Sending and checking are repeated together, so the page need not be listening yet at the first
  // send. The short wait of 500 ms soon leads to another send.
  await expect(async () => {
    await page.evaluate(() => {
      Reflect.get(globalThis, 'device').bluetooth.send('cuff', [0x04, 122, 0, 80, 0, 94, 0, 72, 0]);
    });
    await expect(page.getByLabel('BP systolic')).toHaveValue('122', { timeout: 500 });
  }).toPass();
  // Typed with a comma, and expected at the server as the number 39.6.
  await page.getByLabel('Temperature').fill('39,6');
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Heart rate')).toBeFocused();
  await expect(page.getByText('CRITICAL')).toBeVisible();
  await page.getByRole('button', { name: 'Pain 7' }).click();

  // The server goes away before the press, so the save cannot get through and has to be kept on
  // the device.
  server.isAway = true;
  await page.getByRole('button', { name: 'Save vitals' }).click();
  await expect(page.getByText('Saved — will sync')).toBeVisible();
  // Leaving the page ends the running app while the server is still away. What it held in memory
  // is gone, so the vitals must come from storage.
  await page.goto('/metadata.json');
  server.isAway = false;
  await page.goto('/');

  const arrived = () => server.requests('POST /hospitals/fac-1/admissions/adm-1/vitals').map(({ body }) => body);
  await expect
    .poll(arrived, { timeout: 30_000 })
    .toMatchObject([{ temperature: 39.6, heartRate: 72, bloodPressure: '122/80', painScore: 7 }]);
});

test('the front desk proves an account by its QR code and adds the missing face photo', async ({ page, server }) => {
  await plugInCamera(page);
  await workAs(page, 'receptionist');
  await visit(page, '/patient-verify');
  await page.getByLabel('Find patient by phone, email, or MRN').fill('0803 555 0102');
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await page.getByRole('tab', { name: 'No-Phone Fallback' }).click();
  await page.getByRole('tab', { name: 'QR', exact: true }).click();
  await page.getByRole('button', { name: '📷 Scan Patient QR' }).click();
  await showCode(page, tokenFor('patient', 'pat-2'), 'qrcode');
  await expect(page.getByText('Face Photo Missing')).toBeVisible({ timeout: 20_000 });

  await page.getByRole('button', { name: '📷 Capture Live Face Photo' }).click();
  const sheet = page.getByRole('dialog');
  // A readyState of 4 means the video has enough data to play; a capture before that might find no
  // frame.
  await expect(sheet.locator('video')).toHaveJSProperty('readyState', 4);
  // The button in the sheet has the same name as the one that opened it, so the search stays
  // inside the dialog.
  await sheet.getByRole('button', { name: '📷 Capture Live Face Photo' }).click();
  await sheet.getByRole('button', { name: 'Save Live Face Photo' }).click();
  await expect(page.getByText('Face Photo Verified')).toBeVisible();
  const [saved] = server.requests('POST /ai-intake/care-station/patients/pat-2/face-photo');
  // The last dot asks for at least one character after the comma, so an empty image fails.
  expect(saved?.body.facePhotoDataUrl).toMatch(/^data:image\/jpeg;base64,./);
});
