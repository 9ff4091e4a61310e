/*
 * Covers the waiting queue from both sides: a doctor reads a patient's brief and history and then
 * claims him, and a nurse still sees the list after a restart without the server. The first is
 * proved by the address and the recorded claim, the second by what stays on the page.
 */
import { expect, test, visit, workAs } from './journey';

test('a doctor reads the brief of the sickest, looks into his past, and takes him', async ({ page, server }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  await workAs(page, 'doctor');
  await visit(page, '/queue');
  await button('Chinedu O., emergency').click();
  await expect(page.getByText('• Chest pain spreading to the left arm')).toBeVisible();

  await button('View Patient Chart').click();
  await button(/Blood pressure and sugar review/).click();
  await expect(page.getByText('Blood pressure above target.')).toBeVisible();
  await button('📋 Add Timestamped Addendum').click();
  await page.getByRole('textbox', { name: 'Addendum' }).fill('Came back with chest pain.');
  await button('Save Addendum').click();
  await expect(page.getByText('Timestamped addendum saved')).toBeVisible();

  await visit(page, '/queue');
  await button('Chinedu O., emergency').click();
  await button('Claim & Attend Now').click();
  await expect(page).toHaveURL(/\/consult\/con-1$/);
  expect(server.requests('POST /consultations/con-1/claim')).toHaveLength(1);
});

test('the queue outlives a restart without a network, and says that it is old', async ({ page, server }) => {
  await workAs(page, 'nurse');
  await visit(page, '/queue');
  // The queue has to be seen while the server still answers; otherwise there would be nothing to
  // show after the restart.
  await expect(page.getByText('Fatima A.')).toBeVisible();

  server.isAway = true;
  await page.reload();
  // A tab in sight shows that the app has started again before the queue is opened.
  await page.getByRole('tab').first().waitFor();
  await visit(page, '/queue');
  await expect(page.getByText('Fatima A.')).toBeVisible();
  // Until here only the server was silent. This cuts the browser's own network, so the page can
  // learn that it is offline.
  await page.context().setOffline(true);
  await expect(page.getByText("You're offline — showing the last synced queue")).toBeVisible();
});
