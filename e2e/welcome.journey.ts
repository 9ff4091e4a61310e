import { faultsOf } from './inspect';
import { expect, test } from './journey';

test('the app opens on its welcome screen, also by an address that there is none of', async ({ page }) => {
  await page.goto('/nowhere/at-all');
  await expect(page).toHaveURL(/\/landing$/);
  await page.goto('/');
  await expect(page.getByText('Your patients.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Log in' })).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  await expect(page).toHaveURL(/\/landing$/);
});

test('a visitor reads how to join, and finds the form for their kind of site', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Get your facility on Quenmara' }).click();
  await expect(page.getByRole('heading', { name: 'Free to join & run' })).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);

  await page.getByRole('button', { name: 'Create Radiology Workspace In-App' }).click();
  await expect(page.getByRole('heading', { name: 'Register your imaging centre' })).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  await page.getByRole('button', { name: 'PPMV Store' }).click();
  await page.getByRole('button', { name: 'Create PPMV Store workspace now' }).click();
  await expect(page.getByText('Enter your PCN or State registration number')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
});
