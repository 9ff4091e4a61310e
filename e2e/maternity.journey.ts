/*
 * Takes a midwife through one patient's care in a single session: registration, a first contact
 * with an addendum, then an observation in labour that leads to calling a doctor. The contact
 * depends on the pregnancy saved before it, and the escalation on the alert that the observation
 * raises.
 */
import { expect, test, visit, workAs } from './journey';

test('a midwife books a woman, records her first contact, and calls a doctor to a labour', async ({ page }) => {
  // Without `exact`, a string matches any part of a name in either case, and the first match is
  // pressed. Short names can therefore hit an earlier button.
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  await workAs(page, 'midwife');

  await press('+ Register Pregnancy');
  await page.getByLabel('Search patient by name or phone').fill('nneka');
  await press(/Nneka Onuoha/);
  await page.getByLabel('Gravida').fill('4');
  await press('Save Pregnancy Record');

  await press('Record ANC Visit');
  await expect(page.getByText('Record ANC Visit — Nneka Onuoha')).toBeVisible();
  await page.getByLabel('BP Systolic').fill('142');
  await press('Save ANC Contact');

  await press(/Nneka Onuoha/);
  // The diastolic value was never filled in, so the record shows a dash and not a zero.
  await expect(page.getByText('BP 142/—')).toBeVisible();
  await press(/Add Addendum/i);
  await page.getByRole('dialog').getByRole('textbox').fill('Repeat the pressure in a week');
  await press(/^Save/);
  await expect(page.getByText('Timestamped addendum saved')).toBeVisible();
  await expect(page.getByText('Repeat the pressure in a week')).toBeVisible();

  await page.keyboard.press('Escape');
  await visit(page, '/labour');
  await press('Record observation');
  // A rate of 96 is low enough to raise the alert expected below.
  await page.getByLabel('Fetal heart rate (/min)').fill('96');
  await press('Save observation');
  await expect(page.getByText(/1 alert raised/).first()).toBeVisible();
  await press('Escalate to Quenmara 24/7 Doctor');
  await page.getByLabel('Clinical complication / reason').fill('Fetal heart rate 96 in the second stage');
  await press('Send Escalation Now');
  await expect(page.getByText('Doctor escalated', { exact: true })).toBeVisible();
});
