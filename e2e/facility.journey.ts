import { expect, test, workAs } from './journey';

test('an administrator tops the wallet up at the payment page, and comes back to it', async ({ page, context }) => {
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
});

test('a payment deferred at the pharmacy stands in the credit book until it is repaid', async ({ page, server }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const shown = (text: string | RegExp) => page.getByText(text, { exact: true }).filter({ visible: true });

  await workAs(page, 'pharmacist');
  await button(/Chinedu Okeke/)
    .first()
    .click();
  await button('Credit').click();
  await page.getByLabel('Upfront Deposit (₦, optional / 0)').fill('1000');
  await button('Dispense all on Credit / Pay Later').click();
  await expect(shown('Credit Ledger Linked (credit)')).toBeVisible();

  await workAs(page, 'pharmacy-admin');
  await page.getByRole('tab', { name: 'Facility' }).click();
  await button('Credit Book (AR) 📒').click();
  await page.getByPlaceholder('Search customer, phone, or ID…').fill('Chinedu');
  await button('Collect Repayment').click();
  // ₦3,900 of medicine and the pharmacy's fee of ₦500, less the deposit.
  await expect(shown('Outstanding balance: ₦3,400')).toBeVisible();
  await page.getByLabel('Repayment amount (₦)').fill('2000');
  await button('Record Repayment').click();
  await expect(shown('Repayment recorded — remaining ₦1,400')).toBeVisible();

  await expect(shown('₦1,400')).toBeVisible();
  await button('Collect Repayment').click();
  await button('Transfer').click();
  await button('Record Repayment').click();
  await expect(shown('No matching credit accounts')).toBeVisible();
  await page.getByRole('tab', { name: 'All (incl. settled)' }).click();
  await expect(shown('Settled')).toBeVisible();
  expect(server.requests('POST /pos/debtors/:id/payments').map(({ body }) => body)).toMatchObject([
    { amount: 2000, paymentMethod: 'cash' },
    { amount: 1400, paymentMethod: 'transfer' },
  ]);
});
