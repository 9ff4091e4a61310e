import { expect, test, visit, workAs } from './journey';
import { PICTURE } from './picture';

test('a scan goes from payment and booking to a signed report with its certificate', async ({ page, server }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const sheet = page.getByRole('dialog');

  await workAs(page, 'rad-technician');
  await button(/CT Brain/).click();
  await button('Record Payment / Pay-Later').click();
  await button('Pay Later').click();
  await page.getByLabel(/^Upfront deposit/).fill('20000');
  await button('Approve Credit / Pay-Later').click();
  await expect(page.getByText('• PAY_LATER — ₦20,000 (deferred ₦45,000)')).toBeVisible();

  await button('Schedule').click();
  await page.getByLabel('Scheduled Date & Time (ISO)').fill('2027-01-04 10:30');
  await button('Confirm Schedule').click();
  await expect(page.getByText('Appointment scheduled — patient notified')).toBeVisible();
  await button('Push MWL').click();
  await expect(page.getByText('MWL pushed (A260002)')).toBeVisible();
  await button('Start exam').click();

  await button('Save preliminary report').click();
  await page.getByLabel('Impression (required)').fill('Right MCA infarct');
  await button('CRITICAL').click();
  await sheet.getByRole('button', { name: 'Save preliminary report' }).click();
  const chooser = page.waitForEvent('filechooser');
  await button('🖼️ Gallery').click();
  await (await chooser).setFiles([PICTURE, PICTURE]);
  await button('Open scan 1').click();
  await button('Next ›').click();
  await expect(page.getByText('Scan View (2/2)')).toBeVisible();
  await button('Close').click();
  await button('2. Procedure Done').click();
  await expect(page.getByText('Procedure completed')).toBeVisible();
  expect(server.requests('POST /radiology/orders/img-2/procedure-complete')[0]?.body).toEqual({ imageCount: 2 });
  await button('🚨 Critical Notify').click();
  await button('Log & Send Critical Alert').click();
  await expect(page.getByText('Critical finding alert logged and physician notified')).toBeVisible();

  await workAs(page, 'imaging-doctor');
  await visit(page, '/imaging/img-2');
  await button('✍️ Sign Off & Finalize').click();
  await expect(page.getByLabel('Impression', { exact: true })).toHaveValue('Right MCA infarct');
  await button('Finalize & Release Report').click();
  await button('📄 QR Verified PDF').click();
  await button('Verify QR').click();
  await expect(page.getByText('✓ Authentic report (Harmattan Imaging)')).toBeVisible();
  const download = page.waitForEvent('download');
  await button('Share PDF').click();
  expect((await download).suggestedFilename()).toMatch(/^radiology-report-rad-result-\d+\.pdf$/);
});
