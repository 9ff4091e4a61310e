import type { Page } from '@playwright/test';

import { Refusal, type Handler } from '../dev/server/api';
import { accountsArea } from '../dev/server/areas/accounts';
import { FACILITIES, PASSWORD } from '../dev/server/people';
import { expect, signIn, test } from './journey';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * Screens left behind may still have a menu button of their own in the page, so the last one is
 * pressed.
 */
const openMenu = (page: Page) => button(page, 'Open navigation menu').last().click();
const search = (page: Page) => page.getByPlaceholder('Search menu...');
/**
 * Turns a role into its address: `hospital_admin` gives the local part `hospital-admin`.
 */
const signInAs = (page: Page, role: string) =>
  signIn(page, { email: `${role.replaceAll('_', '-')}@quenmara.example`, password: PASSWORD });

test('a nurse goes on as a pharmacist elsewhere', async ({ page, server }) => {
  const { id, name, type } = FACILITIES.pharmacy;
  const nurse = server.world.accounts.find(({ user }) => user.role === 'nurse');
  const [own] = nurse?.appointments ?? [];
  if (!nurse || !own) throw new Error('The stand-in has no nurse');
  const pharmacist = { ...own, role: 'pharmacist', facilityId: id, facilityName: name, facilityCategory: type };
  // Three appointments, but the menu must count 2 hats: the one that has ended is no choice. The
  // second copies the nurse's own and changes role, facility and privileges.
  nurse.appointments = [
    own,
    { ...pharmacist, practitionerRoleId: 'pr2', privileges: [{ code: 'pharmacy.dispense' }] },
    { ...own, practitionerRoleId: 'pr3', role: 'doctor', status: 'ended' },
  ];
  // The handler below reads this at each request, so setting it to false later mends the answer
  // without registering a new one.
  let isDown = true;
  server.answer('GET /practitioners/me', () =>
    isDown
      ? new Refusal(500, 'Down')
      : { roles: nurse.appointments, selectedPractitionerRoleId: own.practitionerRoleId },
  );
  // The first attempt to switch is turned down, and the refusal's own words must reach the screen.
  server.answer('POST /practitioners/me/select-role', new Refusal(409, 'Shift not open'));
  await signInAs(page, 'nurse');
  await expect(page).toHaveURL(/\/(ward|queue)$/);

  // What failed at the start is asked for again when the menu opens.
  await expect.poll(() => server.requests('GET /practitioners/me').length).toBeGreaterThan(0);
  isDown = false;
  await openMenu(page);
  await expect(page.getByText('2 HATS')).toBeVisible();
  const other = button(page, 'Switch active hat to Pharmacist at Alpha Pharmacy');
  await expect(other).toContainText('⇄ Pharmacist · Alpha Pharmacy');
  await other.click();
  await expect(page.getByText('Shift not open')).toBeVisible();
  expect(server.requests('POST /practitioners/me/select-role').map(({ body }) => body)).toEqual([
    { practitionerRoleId: 'pr2', reason: 'mobile_self_service_context_switch' },
  ]);

  // Holds the answer back until `openShift` is called. That keeps the switch pending long enough
  // to see its label and to let the second click of the double fall into it.
  let openShift = () => {};
  const shift = new Promise<void>((done) => (openShift = done));
  const selectRole: Handler = async (asked, world) => {
    await shift;
    return accountsArea['POST /practitioners/me/select-role']?.(asked, world);
  };
  server.answer('POST /practitioners/me/select-role', selectRole);
  await other.dblclick();
  await expect(page.getByText('⇄ Switching…')).toBeVisible();
  openShift();
  await expect(page.getByText('Switched to Pharmacist (Alpha Pharmacy)')).toBeVisible();
  await expect(page).toHaveURL(/\/prescriptions$/);
  // One request was refused earlier and one succeeded now; the double click must not have added a
  // third.
  expect(server.requests('POST /practitioners/me/select-role')).toHaveLength(2);
  // The bar comes last: the prescriptions above it have tabs of their own.
  const bar = page.getByRole('tablist').last().getByRole('tab');
  // With a list, the tabs must match in number and order, so a tab left over from the nurse's bar
  // would fail here.
  await expect(bar).toHaveText([/Walk-ins/, /Scripts/, /Scan/, /Inventory/, /Profile/]);

  // Nothing is asked about the former facility any more, and a reload finds the same hat.
  server.received.length = 0;
  await page.reload();
  await expect(page).toHaveURL(/\/prescriptions$/);
  // Waits until the reloaded app has asked the server something. Without this, the check below
  // could pass on a list that is still empty.
  await expect.poll(() => server.requests('GET /auth/me').length).toBeGreaterThan(0);
  // Path and query values are joined into one text, so the former facility's id is found in either
  // place.
  expect(server.received.filter(({ path, query }) => `${path}${Object.values(query)}`.includes('fac-1'))).toEqual([]);
});

test('an administrator finds the wallet in the menu', async ({ page }) => {
  await signInAs(page, 'hospital_admin');
  await openMenu(page);
  await expect(button(page, 'Facility money & stock')).toContainText('6');
  await button(page, 'Collapse all sections').click();
  await expect(button(page, 'Assist patient accounts')).toBeHidden();
  await button(page, 'Expand all sections').click();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Staff permissions' })).toBeVisible();

  // A search without a match must say so. The next one replaces the text and is not added to it.
  await search(page).fill('nowhere');
  await expect(page.getByText('No menu items match “nowhere”')).toBeVisible();
  await search(page).fill('wallet');
  await button(page, 'Facility wallet').click();
  await expect(page).toHaveURL(/\/facility\/wallet$/);
  // Choosing an entry must also close the menu, and the search field goes with it.
  await expect(search(page)).toBeHidden();

  // Elsewhere the menu starts afresh, with the section of this place open.
  await openMenu(page);
  await expect(search(page)).toHaveValue('');
  await expect(button(page, 'Facility wallet')).toBeVisible();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Staff permissions' })).toBeHidden();

  // So it does back at the first place, where everything had been unfolded.
  await page.goBack();
  await expect(page).toHaveURL(/\/facility-console$/);
  await openMenu(page);
  await expect(button(page, 'Assist patient accounts')).toBeVisible();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Staff permissions' })).toBeHidden();
});

test('who may learn at the academy finds it in the menu', async ({ page, server }) => {
  await signInAs(page, 'pharmacy_admin');
  await openMenu(page);
  await expect(button(page, 'Learning')).toBeVisible();
  await button(page, 'Sign out').click();
  await expect(page).toHaveURL(/\/login$/);
  // Leaving must tell the server exactly once, not just forget the session on the device.
  expect(server.requests('POST /auth/logout')).toHaveLength(1);
});
