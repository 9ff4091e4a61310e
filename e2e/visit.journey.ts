import type { Page } from '@playwright/test';

import { ONE_TIME_CODE } from '../dev/server/people';
import { DELIVERY_CODE } from '../dev/server/records/deliveries';
import { prescriptions } from '../dev/server/records/prescriptions';
import { expect, test, workAs } from './journey';

/** She has an account, is allergic to aspirin, and has her medicines brought to her door. */
const PATIENT = { name: 'Hadiza Usman', phone: '08035550107' };
const COMPLAINT = 'Cough with green sputum';
const DIAGNOSIS = 'Community-acquired pneumonia';

test('one visit passes through six pairs of hands, from the door to her record', async ({ page, server }) => {
  test.setTimeout(300_000);
  page.setDefaultTimeout(15_000);
  for (const [who, work] of [
    ['nurse', takeIn],
    ['doctor', consult],
    ['platform-pharmacist', review],
    ['pharmacist', dispense],
    ['pharmacy-admin', dispatch],
    ['delivery-agent', deliver],
    ['doctor', lookBack],
  ] as const) {
    await test.step(`${who}: ${work.name}`, async () => {
      await workAs(page, who);
      await work(handsOn(page));
    });
  }
  // She had medicines on their way already: the rider has brought this visit's.
  const [prescription] = prescriptions(server.world);
  expect(prescription).toMatchObject({ patientName: PATIENT.name, status: 'dispensed', workflowStatus: 'delivered' });
});

type Hands = ReturnType<typeof handsOn>;

async function takeIn({ open, press, fill, see }: Hands) {
  await open(/Walk-ins/);
  await press('Register walk-in patient');
  await fill({ 'Patient name': PATIENT.name, 'Phone (optional)': PATIENT.phone });
  await press('Register patient');
  await press('Verify in Care Station');
  await fill({ 'Chief Complaint': COMPLAINT });
  await open('Urgent');
  await press('Look Up / Link Patient Account');
  await fill({ 'SMS OTP Code': ONE_TIME_CODE });
  await press('Verify & Open Patient Session');

  await open('📋 Structured Hx');
  await fill({ Duration: '4 days', Allergies: 'Latex' });
  await press('Confirm: No red flags reported');
  await press('Confirm: Nothing else reported');
  await fill({ 'Blood pressure': '146/88', Temperature: '37,9', 'Heart rate': '94', 'SpO₂': '95', Weight: '64' });
  await press('Save Vitals & Complete Hx Intake');
  await see('(100% complete)');
  await press('🩺 Send Straight to Doctor Queue');
  await see(`${PATIENT.name} sent to doctor queue`);
}

async function consult({ page, open, press, fill, see }: Hands) {
  await open(/Queue/);
  await press('Hadiza U., urgent');
  await see(COMPLAINT);
  await press('Claim & Attend Now');
  await page.waitForURL(/\/consult\//);
  await see('146/88', '37.9', /Aspirin.*Latex/);
  await fill({ Diagnosis: DIAGNOSIS });

  await open('Orders');
  await press(/e-Prescribe/);
  await fill({ 'Drug name': 'amox' });
  await press(/^Amoxicillin/);
  await press('Send prescription');
  await see('💊 Amoxicillin');
  await open('Brief & Note');
  await press('Complete consultation');
  await press(/^Complete & /);
  await see('Consultation completed');
}

async function review({ page, open, press, see }: Hands) {
  await open(/Scripts/);
  await press(/Hadiza Usman/);
  await press('Complete clinical review');
  await see('Alpha Pharmacy');
  for (const check of await page.getByRole('dialog').getByRole('checkbox').all()) await check.click();
  await page.getByRole('dialog').getByText('Alpha Pharmacy').click();
  await press('Approve and send electronically');
  await see('Approved and sent to the local pharmacy');
}

async function dispense({ open, press, see }: Hands) {
  await open(/Scripts/);
  await press(/Hadiza Usman/);
  await see('Amoxicillin');
  await press('Confirm stock');
  await press('Mark medication ready');
  await press('Dispense all');
  await see(/dispensed/i);
}

async function dispatch({ open, press, see }: Hands) {
  await open(/Deliveries/);
  await press('Assign agent');
  await press('Assign to Musa Lawan');
  await see('Assigned to Musa Lawan');
}

async function deliver({ page, open, press, fill, see }: Hands) {
  await open(/Active/);
  await press('📦 Picked up');
  await press('🛵 In transit');
  // The newest job stands first, and another was in transit already.
  await expect(page.getByRole('button', { name: /Enter Patient OTP/ })).toHaveCount(2);
  await press(/Enter Patient OTP/);
  await fill({ '5-digit delivery OTP *': DELIVERY_CODE });
  await press('Confirm delivery');
  await see('Delivery confirmed!');
}

async function lookBack({ page, open, press, see }: Hands) {
  await open(/Patients/);
  await press(/Hadiza Usman/);
  await see(COMPLAINT, DIAGNOSIS, 'Aspirin, Latex');
  await open(/^Vitals/);
  await see('146/88', '37.9');
  await open(/^Meds/);
  await see('Amoxicillin');
  await open(/^Visits/);
  await press(new RegExp(COMPLAINT));
  await expect(page.getByRole('dialog')).toContainText('Amoxicillin');
}

/** What a person can do at the screen on show. Those that were left lie hidden beneath it. */
function handsOn(page: Page) {
  const shown = { visible: true };
  const named = (role: 'button' | 'tab', name: string | RegExp) =>
    page.getByRole(role, { name, exact: true }).filter(shown).first();
  return {
    page,
    open: (tab: string | RegExp) => named('tab', tab).click(),
    press: (button: string | RegExp) => named('button', button).click(),
    async fill(texts: Record<string, string>) {
      for (const [label, text] of Object.entries(texts)) {
        await page.getByLabel(label, { exact: true }).filter(shown).last().fill(text);
      }
    },
    async see(...texts: (string | RegExp)[]) {
      for (const text of texts) await expect(page.getByText(text).filter(shown).first()).toBeVisible();
    },
  };
}
