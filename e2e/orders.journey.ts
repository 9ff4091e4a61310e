/*
 * Plays one consultation, con-6, in the browser as a doctor, then reads the development server's
 * records to see what arrived. The orders are filled in one after another on the same tab, and the
 * prescription and the lab order must show on the page before the next form is opened. The server
 * is looked at only after the consultation is handed off, and every check reads the first entry of
 * its list.
 */
import { suggestions } from '../dev/server/records/appointments';
import { imagingOrders } from '../dev/server/records/imagingOrders';
import { labOrders } from '../dev/server/records/labOrders';
import { prescriptions } from '../dev/server/records/prescriptions';
import { referrals } from '../dev/server/records/referrals';
import { expect, test, visit, workAs } from './journey';

test('what a doctor orders in a consultation reaches the pharmacy, the bench, the imaging centre and the front desk', async ({
  page,
  server,
}) => {
  // Takes the first match, since Playwright refuses to click when several elements fit. A string
  // also matches part of a button's name, while a pattern such as /^Lipid Panel/ ties it to the
  // beginning.
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  await workAs(page, 'doctor');
  await visit(page, '/consult/con-6');
  await page.getByRole('tab', { name: 'Orders' }).click();

  // A list of suggestions lies over the fields below it, where it can be pressed.
  await press('e-Prescribe');
  await page.getByLabel('Drug name').fill('a');
  await press(/^Amoxicillin/);
  // Emptied first, so that the frequency comes from the pressed suggestion and not from text
  // already there.
  await page.getByLabel('Frequency').fill('');
  await press('Twice daily');
  // The test types no quantity: the form has to supply the 10, which is compared again in the
  // server's record.
  await expect(page.getByLabel('Quantity')).toHaveValue('10');
  await page.getByRole('radio', { name: /Direct to Patient's Partner/ }).click();
  await press('Send prescription');
  await expect(page.getByText('💊 Amoxicillin')).toBeVisible();

  await press('Order labs');
  await page.getByLabel('Test 1').fill('l');
  await press(/^Lipid Panel/);
  await press('Create lab order');
  await expect(page.getByText('🧪 Lipid Panel')).toBeVisible();

  await press('🩻 Order Radiology');
  await press('Harmattan Imaging');
  await press(/^Chest X-Ray/);
  await page.getByLabel('Clinical Indication / Rule Out').fill('Cough for three weeks');
  await press('Stage Radiology Referral for Handoff');
  await expect(page.getByLabel('Studies (comma-separated)')).toHaveValue('Chest X-Ray');
  await page.getByRole('switch', { name: 'Refer to Network' }).click();
  await page.getByLabel('Specialty / Focus').fill('Endocrinology');
  await page.getByRole('switch', { name: 'Schedule follow-up' }).click();
  await press('2 weeks');
  await press('Complete & hand off');
  await expect(page.getByText('Consultation completed').first()).toBeVisible();

  const ordered = { consultationId: 'con-6', patientId: 'pat-15' };
  // Only the named fields are compared, but a list must match in length too: a second medication
  // would fail here.
  expect(prescriptions(server.world)[0]).toMatchObject({
    ...ordered,
    pharmacyId: 'fac-3',
    medications: [{ quantity: 10 }],
  });
  expect(labOrders(server.world)[0]).toMatchObject({ ...ordered, tests: [{ name: 'Lipid Panel' }] });
  expect(imagingOrders(server.world)[0]).toMatchObject({ ...ordered, radiologyCenterId: 'fac-6' });
  expect(referrals(server.world)[0]).toMatchObject({ patientId: 'pat-15', specialty: 'Endocrinology' });
  expect(suggestions(server.world)[0]).toMatchObject({ patientId: 'pat-15', suggestion: { timeframe: '2 weeks' } });
});
