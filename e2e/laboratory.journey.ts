import type { Page } from '@playwright/test';

import { accountNamed, PASSWORD } from '../dev/server/people';
import { labOrderOf, labOrders } from '../dev/server/records/labOrders';
import { expect, signIn, test, visit, workAs } from './journey';
import { PICTURE } from './picture';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test("a doctor's order goes through the laboratory from hand to hand, and back to the doctor", async ({
  page,
  server,
}) => {
  // Triples the time allowed, as five sign-ins and the whole chain of work share one test.
  test.slow();
  // An empty bench, so that each button stands there once.
  labOrders(server.world).length = 0;

  await workAs(page, 'doctor');
  await visit(page, '/consult/con-6');
  await page.getByRole('tab', { name: 'Orders' }).click();
  await button(page, 'Order labs').click();
  await page.getByLabel('Test 1').fill('Full Blood Count');
  await button(page, 'Create lab order').click();
  await expect(page.getByText('🧪 Full Blood Count')).toBeVisible();

  await workAs(page, 'laboratory-receptionist');
  await expect(page.getByText('Nneka Onuoha')).toBeVisible();
  await button(page, 'Collect Payment').click();
  await button(page, 'POS Card').click();
  await page.getByLabel('Amount Collected (₦)').fill('2500');
  // The switch's name holds the sum that is left: 2,500 collected leaves 2,500, so the order costs
  // 5,000. A wrong remainder would leave this locator without a match.
  await page.getByRole('switch', { name: 'Defer remaining ₦2,500 to Credit' }).click();
  await button(page, 'Issue Receipt & Clear Gate #1').click();
  await expect(page.getByText('Paid / Cleared (Credit / Pay Later)')).toBeVisible();

  await workAs(page, 'lab-technician');
  await button(page, 'Full Workbench').click();
  await button(page, 'Sample Collected').click();
  await button(page, /^Allocate Tube Code/).click();
  await page.getByRole('checkbox', { name: /^Confirm code written/ }).click();
  await button(page, 'Marker Confirmed & Tube Ready').click();
  await button(page, 'Upload Results').click();
  await page.getByLabel('Result Value').fill('4.9');
  await page.getByLabel('Unit', { exact: true }).fill('g/dL');
  await button(page, 'Critical').click();
  // Listening starts before the button is pressed, so the chooser can't open unnoticed.
  const chooser = page.waitForEvent('filechooser');
  await button(page, '📤 Upload Report').click();
  await (await chooser).setFiles(PICTURE);
  await expect(page.getByText('1 file(s) attached')).toBeVisible();
  await button(page, 'Submit Results').click();
  await button(page, 'Log Critical Alert & Read-Back').click();
  await button(page, 'QC Review').click();
  await button(page, 'Approve QC').click();
  // Waiting for the next step's button shows that the approval went through, before workAs leaves
  // the page and drops whatever is still under way.
  await expect(button(page, 'MLSCN Release Sign-Off')).toBeVisible();
  // `toMatchObject` compares the name and ignores the other properties of the uploaded file.
  expect(server.requests('POST /laboratories/orders/lab-1/attachments')[0]?.body.files).toMatchObject({
    name: 'report.png',
  });

  await workAs(page, 'lab-admin');
  await button(page, 'MLSCN Sign-Off').click();
  await page.getByRole('checkbox', { name: /^I verify/ }).click();
  await button(page, 'Authorize & Release Result').click();
  await button(page, 'Print & Handout').click();
  await button(page, 'Use Supervisor Override PIN ›').click();
  // The override stands in for the usual way through Gate #2, and the print must then still count
  // as the original.
  await page.getByLabel('Supervisor Override PIN (Gate #2)').fill('2468');
  await button(page, 'Authorize Original Print').click();
  await expect(page.getByText('✓ Authorized: ORIGINAL')).toBeVisible();
  await button(page, 'Record Physical Handout').click();
  await expect(button(page, 'Reprint / Handout')).toBeVisible();

  await workAs(page, 'doctor');
  await visit(page, '/consult/con-6');
  await button(page, 'Review Results').click();
  await expect(page.getByText('⚠️ Critical Finding Detected (1)')).toBeVisible();
  // The figure and unit typed by the technician come back joined to the name of the test that the
  // doctor ordered.
  await expect(page.getByText('Full Blood Count: 4.9 g/dL')).toBeVisible();
  await page.getByLabel('Doctor Assessment & Plan Update *').fill('Severe anaemia: crossmatch two units');
  await button(page, 'Recall to Room 1').click();
  await expect(page.getByText('Patient recalled to Room 1')).toBeVisible();
  // The card must go once the doctor has dealt with the result. A missing element counts as hidden
  // too.
  await expect(page.getByText('🔬 Laboratory Results Ready')).toBeHidden();
});

// Codes are spent in order from X1-01. The first user takes that one, and after a reload and a
// sign-out the second user must be offered X1-02, although the server has not heard of either
// collection.
test('a leased code is used once, whether the app is killed or a colleague takes over', async ({ page, server }) => {
  // The collections wait on the device throughout: the server never hears which codes are gone.
  await page.route('**/specimens', (route) => route.abort());
  // The code is part of the button's name, so each call also checks which code the device offers
  // next. If a used one came up again, the click would find nothing.
  const collectOffline = async (step: string, code: string) => {
    await button(page, step).last().click();
    await button(page, `Offline Lease (${code})`).click();
    await page.getByRole('checkbox', { name: /^Confirm code written/ }).click();
    await button(page, 'Queue Offline Collection').click();
    await expect(page.getByText(`Offline specimen queued with tube code ${code}`)).toBeVisible();
  };

  await workAs(page, 'lab-technician');
  await button(page, 'Lease 50 Codes').click();
  await expect(page.getByText('50/50 codes (X1)')).toBeVisible();
  await collectOffline('Collect Sample', 'X1-01');
  // A reload drops what the app held in memory. The count of 49 out of 50 must therefore come from
  // what was stored on the device.
  await page.reload();
  await button(page, 'Full Workbench').waitFor();
  await expect(page.getByText('49/50 codes (X1)')).toBeVisible();

  // Signs out by hand instead of using workAs, which would clear localStorage and with it the
  // point of the test: what the device keeps when people change.
  await button(page, 'Open navigation menu').click();
  await button(page, 'Sign out').click();
  await expect(page).toHaveURL(/\/(landing|login)$/);
  await signIn(page, { email: accountNamed('lab-admin').user.email, password: PASSWORD });
  await collectOffline('Redraw (-R1)', 'X1-02');

  await page.unroute('**/specimens');
  // Sending is left to the app, so the server's record is polled for up to 30 seconds. It must end
  // with the code that the colleague wrote on the tube.
  await expect.poll(() => labOrderOf(server.world, 'lab-4').handwrittenCode, { timeout: 30_000 }).toBe('X1-02');
});
