import { prescriptions } from '../dev/server/records/prescriptions';
import { visitOf } from '../dev/server/records/visits';
import { expect, test, visit, workAs } from './journey';

test('a doctor takes a consultation from the claim to an addendum', async ({ page, server }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const sheet = page.getByRole('dialog');
  await workAs(page, 'doctor');
  await visit(page, '/consult/con-2');
  await button('🩺 Claim & Start Consultation').click();
  await expect(page.getByText('Patient claimed — consultation started')).toBeVisible();

  await page.getByRole('tab', { name: 'Chat' }).click();
  await page.getByLabel('Message patient…').fill('Do you sleep under a net?');
  await button('Send message').click();
  await expect.poll(() => server.requests('POST /consultations/con-2/messages').length).toBe(1);

  await page.getByRole('tab', { name: 'Brief & Note' }).click();
  // With a fever the pill pulses, and so never stands still to be clicked.
  await button(/^AI Co-Pilot with/).dispatchEvent('click');
  await sheet.getByRole('button', { name: '✨ Accept Plan & Pre-fill Rx' }).click();
  await button('Send prescription').click();
  await expect(sheet).toBeHidden();
  await expect(page.getByLabel('Diagnosis', { exact: true })).toHaveValue('Uncomplicated malaria');

  await button('Finalize').click();
  await expect(page.getByText('Note finalized')).toBeVisible();
  await button('Complete consultation').click();
  await button(/^Complete & /).click();
  await expect(page.getByText('✓ This consultation is completed.')).toBeVisible();

  await button('📋 Add Timestamped Addendum').last().click();
  await page.getByLabel('Enter addendum note…').fill('Rapid test positive.');
  await button('Save Addendum').click();
  await expect(sheet).toBeHidden();
  await expect(page.getByText('Rapid test positive.')).toBeVisible();

  expect(visitOf(server.world, 'con-2')).toMatchObject({ status: 'completed', diagnosis: 'Uncomplicated malaria' });
  expect(prescriptions(server.world).filter(({ consultationId }) => consultationId === 'con-2')).toHaveLength(1);
});
