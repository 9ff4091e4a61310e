/*
 * Drives the app in a browser through changes to an account: the active appointment, the photo and
 * care setting, a licence, and the rights an administrator gives to staff. Where a test needs
 * special accounts, it alters them in `server.world` before signing in, so that the app meets them
 * from its first request. Then `server.answer` swaps the answer to a route, often a refusal first
 * and a working handler after it, so that the same button is seen to fail and to recover. What the
 * app sent is read back through `server.requests`.
 */
import type { Page } from '@playwright/test';

import { type Asked, Refusal } from '../dev/server/api';
import { staffArea } from '../dev/server/areas/staff';
import { PASSWORD } from '../dev/server/people';
import type { World } from '../dev/server/world';
import { faultsOf } from './inspect';
import { expect, signIn, test } from './journey';

/**
 * Without `exact`, Playwright matches part of a name in either case, so 'Back' would also find 'Go
 * back'.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Has to be waiting before the click that opens the chooser, as the event isn't kept for a late
 * listener. That is why callers start both in one `Promise.all`, with this one first.
 */
const chooser = (page: Page) => page.waitForEvent('filechooser');
const bodies = (requests: { body: object }[]) => requests.map(({ body }) => body);

/**
 * `role` is the part of the address before the @, such as 'rad-admin'. An init script runs before
 * the page's own scripts on every load, so the flag is there at sign-in and still there after a
 * `page.goto`. The sign-in journey in `away.journey.ts` leaves the flag out and meets the request
 * to turn on alerts.
 */
async function signInAs(page: Page, role: string) {
  await page.addInitScript(() => localStorage.setItem('quenmara.pushPrimed', '1'));
  await signIn(page, { email: `${role}@quenmara.example`, password: PASSWORD });
}

/**
 * Takes the last menu button because Playwright refuses to click when a locator matches several
 * elements.
 */
async function openFromMenu(page: Page, item: string) {
  await button(page, 'Open navigation menu').last().click();
  await page.getByPlaceholder('Search menu...').fill(item);
  await button(page, item).click();
}

test('a suspended appointment leaves one way: to another', async ({ page, server }) => {
  const nurse = server.world.accounts.find(({ user }) => user.role === 'nurse');
  const [suspended, other] = nurse?.appointments ?? [];
  if (!nurse || !suspended || !other) throw new Error('The stand-in has no nurse with two appointments');
  // The status is kept in two places, on the appointment and on the user as the selected one, and
  // both are set to agree before the app asks for them.
  Object.assign(suspended, { status: 'suspended', suspensionReason: 'Contract ended' });
  nurse.user.selectedPractitionerRoleStatus = 'suspended';
  await signInAs(page, 'nurse');

  await expect(page.getByText('This appointment is suspended')).toBeVisible();
  await expect(page.getByText('Contract ended')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
  await expect(button(page, 'Go back')).toBeHidden();
  // Typing another address is no way round the suspension: the app leads back to the page where an
  // appointment is chosen.
  await page.goto('/profile');
  await expect(page).toHaveURL(/\/staff-identity$/);

  // A refused switch has to show the server's reason and leave the person where they were, still
  // suspended.
  server.answer('POST /practitioners/me/select-role', new Refusal(403, 'Not allowed'));
  await button(page, 'Switch to this appointment').click();
  await expect(page.getByText('Not allowed')).toBeVisible();
  await expect(page.getByText('This appointment is suspended')).toBeVisible();

  // Opened before the switch is pressed, so that the test knows the new access token and can look
  // for it in later requests.
  const tokens = server.world.openSession(nurse);
  // Does the server's share of a switch: the user takes on the role, facility and status of the
  // other appointment, and the answer carries new tokens.
  server.answer('POST /practitioners/me/select-role', () => {
    const { role, facilityId, facilityName, practitionerRoleId, status } = other;
    const selected = { selectedPractitionerRoleId: practitionerRoleId, selectedPractitionerRoleStatus: status };
    Object.assign(nurse.user, { role, facilityId, facilityName, ...selected });
    return { tokens };
  });
  await button(page, 'Switch to this appointment').click();
  await expect(page.getByText('Switched to Hope Clinic')).toBeVisible();
  await expect(page).toHaveURL(/\/walkins$/);
  // The last request counts, since earlier ones may stem from the first sign-in. It has to carry
  // the token from the switch: with the old one the app would ask on behalf of the session it has
  // just left.
  const asked = server.requests('GET /me/care-capabilities').at(-1);
  expect(asked?.headers.authorization).toBe(`Bearer ${tokens.accessToken}`);
  // Two equal bodies: one from the refused press, one from the press that went through.
  expect(bodies(server.requests('POST /practitioners/me/select-role'))).toEqual(
    Array(2).fill({
      practitionerRoleId: other.practitionerRoleId,
      reason: 'mobile_self_service_context_switch',
    }),
  );
});

test('a nurse gets a face, other tabs and another hat from the profile', async ({ page, server }) => {
  await signInAs(page, 'nurse');
  await expect(page).toHaveURL(/\/(ward|queue)$/);
  await page.goto('/profile');
  const [photo] = await Promise.all([chooser(page), button(page, 'Upload profile photo').click()]);
  await photo.setFiles({ name: 'me.png', mimeType: 'image/png', buffer: Buffer.from('picture') });
  await expect(page.getByText('Profile picture updated')).toBeVisible();
  // The outer element carries the person's name, and the picture itself is an `img` inside it. The
  // data URL shows that a picture is drawn there, not just a placeholder such as initials.
  const face = page.getByRole('img', { name: 'Bisi Adeyemi' }).locator('img');
  await expect(face).toHaveAttribute('src', /^data:image/);

  // After a refusal the choice has to fall back to 'Both', and the tabs have to stay as they were.
  // The Profile tab tells the two states apart: it is hidden under 'Both' and appears once
  // 'Outpatient' is accepted.
  server.answer('PUT /me/care-mode', new Refusal(409, 'You are on a ward round'));
  await page.getByRole('radio', { name: 'Outpatient' }).click();
  await expect(page.getByText('You are on a ward round')).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Both' })).toBeChecked();
  await expect(page.getByRole('tab', { name: 'Profile' })).toBeHidden();
  server.answer('PUT /me/care-mode', staffArea['PUT /me/care-mode']);
  await page.getByRole('radio', { name: 'Outpatient' }).click();
  await expect(page.getByRole('tab', { name: 'Profile' })).toBeVisible();

  await button(page, 'Switch to Receptionist, Hope Clinic').click();
  await expect(page.getByText('Switched active hat to receptionist (Hope Clinic)')).toBeVisible();
  await expect(page).toHaveURL(/\/profile$/);
  await expect(page.getByText('Your facility supports a single care setting')).toBeVisible();
});

test('a licence is submitted with its document, and nothing of it goes with another', async ({ page, server }) => {
  await signInAs(page, 'doctor');
  await openFromMenu(page, 'Staff identity & facilities');
  // Attaches a document to a renewal and then gives it up. The form for a new licence, opened
  // next, has to start without that document.
  await button(page, 'Renew this licence').click();
  const [scan] = await Promise.all([chooser(page), button(page, 'Attach licence document (PDF or photo)').click()]);
  await scan.setFiles({ name: 'mdcn.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') });
  await expect(button(page, 'Attached: mdcn.pdf')).toBeVisible();
  await button(page, 'Cancel').click();

  await button(page, 'Add licence').click();
  await expect(button(page, 'Attach licence document (PDF or photo)')).toBeVisible();
  await page.getByRole('radio', { name: 'Foreign / other regulator' }).click();
  await page.getByRole('radio', { name: 'Pharmacy', exact: true }).click();
  await page.getByLabel('Registration number').fill(' PCN 77 ');
  // February 2031 has 28 days. JavaScript's `Date` can roll such a day over into March, so the
  // form has to catch it before anything is sent.
  await page.getByLabel('Expires on').fill('2031-02-30');
  await button(page, 'Submit licence').click();
  await expect(page.getByText('That is not a real date')).toBeVisible();
  await page.getByLabel('Expires on').fill('2031-02-28');

  server.answer('POST /practitioners/me/credentials', new Refusal(500, 'Try later'));
  await button(page, 'Submit licence').click();
  await expect(page.getByText('Try later')).toBeVisible();
  server.answer('POST /practitioners/me/credentials', staffArea['POST /practitioners/me/credentials']);
  // Nothing is filled in again after the failure, so this also shows that the form keeps its
  // values.
  await button(page, 'Submit licence').click();
  await expect(page.getByText('Licence submitted for verification')).toBeVisible();
  await expect(page.getByText('Pharmacy credential is awaiting verification')).toBeVisible();
  // The number goes out without the spaces typed around it, and the date as midnight UTC, which
  // keeps the day the same whatever the time zone of the browser.
  expect(server.requests('POST /practitioners/me/credentials').at(-1)?.body).toEqual({
    type: 'pharmacy',
    authority: 'PCN',
    registrationNumber: 'PCN 77',
    expiresAt: '2031-02-28T00:00:00.000Z',
    verificationMethod: 'document_only',
  });
  // The document chosen for the cancelled renewal was never uploaded, neither then nor along with
  // the new licence.
  expect(server.requests('POST /practitioners/me/credentials/document')).toHaveLength(0);
});

test('what an administrator grants reaches the member it was meant for', async ({ page, server }) => {
  const colleague = server.world.accounts.find(({ user }) => user.role === 'doctor');
  const other = server.world.accounts.find(({ user }) => user.role === 'midwife');
  Object.assign(colleague?.user ?? {}, { facilityId: 'fac-6', sandboxAccessRequested: true });
  Object.assign(other?.user ?? {}, { facilityId: 'fac-6', role: 'doctor' });
  await signInAs(page, 'rad-admin');
  await openFromMenu(page, 'Staff permissions');
  await page.getByText('Adaeze Okonkwo').click();

  // A promise runs its executor at once, so `grant` is the real release before anyone can call it.
  // Until then the answer to the permission request hangs.
  let grant = () => {};
  const granted = new Promise<void>((done) => (grant = done));
  server.answer('PUT /radiology/:facilityId/staff/:userId/permissions', () => granted);
  const signOff = page.getByRole('switch', { name: 'Reporting Radiologist Sign-Off Authority' });
  await signOff.click();
  await expect(button(page, 'Save Permissions')).toBeDisabled();
  // Leaves the first member while their request is still open and opens another. The late answer
  // may report its success, but mustn't turn on the switch of the member now on screen.
  await button(page, 'Back').click();
  await page.getByText('Hauwa Bello').click();
  await expect(page.getByRole('switch', { name: 'Prescribe' })).toBeVisible();
  grant();
  await expect(page.getByText('Reporting radiologist enabled')).toBeVisible();
  await expect(signOff).not.toBeChecked();

  // Whoever comes back before the answer finds what it made, and doesn't undo it with the next save.
  server.answer('PUT /radiology/:facilityId/staff/:userId/permissions', async (asked: Asked, world: World) => {
    await new Promise<void>((done) => (grant = done));
    return staffArea['PUT /radiology/:facilityId/staff/:userId/permissions']?.(asked, world);
  });
  await signOff.click();
  await button(page, 'Back').click();
  await page.getByText('Hauwa Bello').click();
  await expect(signOff).toBeDisabled();
  grant();
  await expect(signOff).toBeChecked();

  await page.getByRole('switch', { name: 'Prescribe' }).click();
  server.answer('PUT /admin/facilities/:facilityId/staff/:userId/permissions', new Refusal(500, 'Try later'));
  await button(page, 'Save Permissions').click();
  await expect(page.getByText('Try later')).toBeVisible();
  // A failed save keeps the unsaved choice, so it can be sent again without another press on the
  // switch.
  await expect(page.getByRole('switch', { name: 'Prescribe' })).toBeChecked();
  server.answer(
    'PUT /admin/facilities/:facilityId/staff/:userId/permissions',
    staffArea['PUT /admin/facilities/:facilityId/staff/:userId/permissions'],
  );
  await button(page, 'Save Permissions').click();
  await expect(page.getByText('Permissions updated')).toBeVisible();
  const saved = server.requests('PUT /admin/facilities/:facilityId/staff/:userId/permissions').at(-1);
  // The path has to name the second member, and `clinical.radiology_release` has to stand beside
  // the newly chosen `clinical.prescribe`. A list drawn up from the rights as they were before the
  // grant would lack it and take the right away again.
  expect([saved?.path.includes(other?.user.userId ?? '-'), saved?.body]).toEqual([
    true,
    { permissions: ['patients.view', 'clinical.vitals', 'clinical.radiology_release', 'clinical.prescribe'] },
  ]);

  // Only the first member asked for sandbox access, so this label leads to them. Back in the list,
  // the label has to follow the change just made.
  await page.getByText('📩 Sandbox Requested').click();
  const sandbox = page.getByRole('switch', { name: 'Sandbox Training Mode Access' });
  await sandbox.click();
  await expect(page.getByText('Sandbox Mode turned OFF for staff member (Live Mode Only).')).toBeVisible();
  await expect(sandbox).not.toBeChecked();
  await button(page, 'Back').click();
  await expect(page.getByText('🔒 Live Only')).toBeVisible();
});
