import { expect, test } from './journey';

test('the app opens on its welcome screen', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByText('Your patients.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Log in' })).toBeVisible();
  await expect(page).toHaveURL(/\/landing$/);
});
