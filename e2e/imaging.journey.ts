import { expect, test, visit, workAs } from './journey';
import { PICTURE } from './picture';

test("a doctor's scan goes from payment and booking to a signed report, and back to the doctor", async ({
  page,
  server,
}) => {
  test.slow();
  // `exact` has an effect on string names alone. The patterns below therefore carry their own
  // anchors where the start of a name matters.
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  // A locator is looked up afresh at each use, so this constant serves whichever dialog is open at
  // that moment.
  const sheet = page.getByRole('dialog');

  await workAs(page, 'doctor');
  await visit(page, '/consult/con-6');
  await page.getByRole('tab', { name: 'Orders' }).click();
  await button('🩻 Order Radiology').click();
  await button(/^Harmattan Imaging/).click();
  await button(/^Chest X-Ray/).click();
  await page.getByLabel('Clinical Indication / Rule Out').fill('Sudden chest pain');
  await button('Stage Radiology Referral for Handoff').click();
  await button('Complete & hand off').click();
  await expect(page.getByText('Consultation completed').first()).toBeVisible();

  await workAs(page, 'rad-technician');
  await button(/Chest X-Ray.*Nneka Onuoha/).click();
  await button('Record Payment / Pay-Later').click();
  await button('Pay Later').click();
  await page.getByLabel(/^Upfront deposit/).fill('2000');
  await button('Approve Credit / Pay-Later').click();
  // The deposit of 2,000 is taken off a price of 8,000, which leaves the 6,000 shown as deferred.
  await expect(page.getByText('• PAY_LATER — ₦2,000 (deferred ₦6,000)')).toBeVisible();

  await button('Schedule').click();
  await page.getByLabel('Scheduled Date & Time (ISO)').fill('2099-01-04 10:30');
  await button('Confirm Schedule').click();
  await expect(page.getByText('Appointment scheduled — patient notified')).toBeVisible();
  await button('Push MWL').click();
  await expect(page.getByText('MWL pushed (A260007)')).toBeVisible();
  await button('Start exam').click();

  await button('Save preliminary report').click();
  await page.getByLabel('Impression (required)').fill('Right pneumothorax');
  await button('CRITICAL').click();
  // The button that opened the sheet has the same name, so the search is kept to the dialog: a
  // click on a locator that matches two elements is an error.
  await sheet.getByRole('button', { name: 'Save preliminary report' }).click();
  // The wait has to start before the click and be awaited after it. Awaited here, it would hang;
  // started later, it could miss the event.
  const chooser = page.waitForEvent('filechooser');
  await button('🖼️ Gallery').click();
  // The same picture given twice must count as two scans, which the "2/2" below confirms.
  await (await chooser).setFiles([PICTURE, PICTURE]);
  await button('Open scan 1').click();
  // An image that failed to load has a natural width of 0, so this shows that the picture was
  // really decoded and not just that an element is there.
  await expect(sheet.locator('img')).toHaveJSProperty('naturalWidth', 320);
  await button('Next ›').click();
  await expect(page.getByText('Scan View (2/2)')).toBeVisible();
  await button('Close').click();
  const files = page.waitForEvent('filechooser');
  await button('📁 DICOM / File').click();
  await (await files).setFiles({ name: 'chest.dcm', mimeType: 'application/dicom', buffer: Buffer.from('DICM') });
  const dicom = page.waitForEvent('download');
  // The file comes third, after the two pictures. It is downloaded under its own name instead of
  // being opened in the viewer.
  await button('Open scan 3, DICOM').click();
  expect((await dicom).suggestedFilename()).toBe('chest.dcm');
  await button('2. Procedure Done').click();
  await expect(page.getByText('Procedure completed')).toBeVisible();
  // Two pictures and one file make 3. This check doesn't retry, so it stands after the message
  // that the procedure is completed.
  expect(server.requests('POST /radiology/orders/img-7/procedure-complete')[0]?.body).toEqual({ imageCount: 3 });
  await button('🚨 Critical Notify').click();
  await button('Log & Send Critical Alert').click();
  await expect(page.getByText('Critical finding alert logged and physician notified')).toBeVisible();

  await workAs(page, 'imaging-doctor');
  await visit(page, '/imaging/signoff');
  await button('Open Order').first().click();
  await button('✍️ Sign Off & Finalize').click();
  // The button above took the first order in the list; the technician's impression shows that it
  // was the right one.
  await expect(page.getByLabel('Impression', { exact: true })).toHaveValue('Right pneumothorax');
  await button('Finalize & Release Report').click();
  await button('📄 QR Verified PDF').click();
  await button('Verify QR').click();
  await expect(page.getByText('✓ Authentic report (Harmattan Imaging)')).toBeVisible();
  const download = page.waitForEvent('download');
  await button('Share PDF').click();
  expect((await download).suggestedFilename()).toMatch(/^radiology-report-rad-result-\d+\.pdf$/);

  await workAs(page, 'doctor');
  await visit(page, '/consult/con-6');
  await button(/Radiology Results? Ready/).click();
  await expect(sheet.getByText('Right pneumothorax')).toBeVisible();
  await page.getByLabel('Provider Clinical Interpretation / Note').fill('Chest drain today');
  await button('Acknowledge Radiology Result').click();
  await expect(page.getByText('Provider note: Chest drain today')).toBeVisible();
});
