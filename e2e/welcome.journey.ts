import { expect, test } from './journey';

test('the app opens on its welcome screen, also by an address that there is none of', async ({ page }) => {
  await page.goto('/nowhere/at-all');
  await expect(page).toHaveURL(/\/landing$/);
  await page.goto('/');
  await expect(page.getByText('Your patients.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Log in' })).toBeVisible();
  await expect(page).toHaveURL(/\/landing$/);
});
