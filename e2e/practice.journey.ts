/*
 * Follows a doctor with a practice through three tasks in one session: making an invite link,
 * issuing a prescription from a patient's folder and requesting a payout. Each is judged by what
 * the page shows, and the invite also by what the browser has stored.
 */
import { expect, test, visit, workAs } from './journey';

test('a doctor invites a patient, prescribes from a folder and asks for a payout', async ({ page }) => {
  // Exact names keep 'QR code' from matching a longer name; patterns are not affected by the flag.
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  await workAs(page, 'practice-doctor');
  await page.getByRole('tab', { name: /Practice/ }).click();
  await button('Invite a patient').click();
  await button('QR code').click();
  // Scrolls down before the link is made, so that the viewport check below is about the place
  // where the doctor then is.
  await page.getByText('Saturday clinic').scrollIntoViewIfNeeded();
  await button('Create invite link').click();
  // Shown once: it must not come up above what the doctor is looking at.
  await expect(page.getByText('Share this link now')).toBeInViewport();
  await expect(page.getByRole('img', { name: 'QR code of the invite link' })).toBeVisible();
  // Whoever has the address can join, so the device keeps no copy.
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('/practice/join/');

  await visit(page, '/practice/panel');
  await button(/Yetunde Afolabi/).click();
  await button('+ Prescribe').click();
  await page.getByRole('textbox', { name: 'Medication Name' }).fill('Phenoxymethylpenicillin');
  await page.getByRole('textbox', { name: 'Dosage' }).fill('500mg');
  await page.getByRole('textbox', { name: 'Frequency' }).fill('QDS');
  await button('Issue Prescription').click();
  await expect(button(/Phenoxymethylpenicillin/)).toBeVisible();

  await visit(page, '/practice/earnings');
  await button('Request a payout').click();
  await button(/^All \(/).click();
  await page.getByRole('textbox', { name: 'Confirm your account number' }).fill('0123454821');
  await button('Request payout').click();
  // Exact, so that a longer text which merely contains the word does not count.
  await expect(page.getByText('Pending', { exact: true })).toBeVisible();
});
