import { expect, test, workAs } from './journey';

test('a sign-out in one browser tab ends the other too', async ({ page, context }) => {
  await workAs(page, 'nurse');
  const other = await context.newPage();
  await other.goto('/');
  await other.getByRole('tab').first().waitFor();

  await page.getByRole('button', { name: 'Open navigation menu' }).last().click();
  await page.getByRole('button', { name: 'Sign out', exact: true }).click();
  await expect(other).toHaveURL(/landing|login/);
});

test('the keyboard reaches nothing on a tab that was left', async ({ page }) => {
  await workAs(page, 'accountant');
  await page.getByRole('tab', { name: 'Profile' }).click();
  const signOut = await page.getByRole('button', { name: 'Sign Out', exact: true }).elementHandle();
  await page.getByRole('tab', { name: 'Home' }).click();
  const takesFocus = () => signOut?.evaluate((button) => (button.focus(), button === document.activeElement));
  await expect.poll(takesFocus).toBe(false);
});
