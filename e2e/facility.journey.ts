import { expect, test, visit, workAs } from './journey';

test('an administrator tops the wallet up at the payment page, and comes back to it', async ({ page, context }) => {
  await context.route('https://pay.quenmara.example/**', (route) => route.fulfill({ body: 'Paid' }));
  await workAs(page, 'hospital-admin');
  await page.getByRole('tab', { name: 'Facility' }).click();
  await page.getByRole('button', { name: 'Facility wallet 💰' }).click();
  await page.getByRole('button', { name: 'Fund wallet' }).click();
  await page.getByRole('button', { name: '₦50,000' }).click();

  const opened = context.waitForEvent('page');
  await page.getByRole('button', { name: 'Continue to payment' }).click();
  const payment = await opened;
  await payment.getByText('Paid').waitFor();
  await payment.close();
  await expect(page.getByText('₦175,000', { exact: true })).toBeVisible();

  await visit(page, '/facility/credit-book');
  await page.getByRole('button', { name: 'Collect Repayment' }).first().click();
  await page.getByRole('button', { name: 'Record Repayment' }).click();
  await expect(page.getByText('Balance settled in full')).toBeVisible();
  await expect(page.getByText('Hadiza Usman')).toBeHidden();
});
