import { expect, test, visit, workAs } from './journey';

test('the hub assigns a waiting patient, and its doctor finds them', async ({ page }) => {
  await workAs(page, 'central-admin');
  await page.getByRole('button', { name: 'Open Central queue' }).click();
  await page.getByRole('button', { name: 'Assign doctor' }).last().click();
  await page.getByRole('button', { name: 'Assign Aisha Mohammed' }).click();
  await expect(page.getByText('With Aisha Mohammed')).toBeVisible();

  await workAs(page, 'central-doctor');
  await visit(page, '/consults');
  await expect(page.getByText('Wale Akintola').first()).toBeVisible();
});
