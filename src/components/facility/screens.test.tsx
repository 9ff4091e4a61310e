import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { useFinanceFacility } from '@/components/shell/facility-choice/useFinanceFacility';
import { useAuthStore } from '@/core/session/authStore';
import * as inAppBrowser from '@/platform/inAppBrowser';
import * as sharing from '@/ui/share';

import { Refusal, type Asked } from '../../../dev/server/api';
import { accountNamed } from '../../../dev/server/people';
import { debtors } from '../../../dev/server/records/debtors';
import { profileOf } from '../../../dev/server/records/facilityProfiles';
import { StandIn } from '../../../dev/server/standIn';
import { address, lookAwayAndBack, openScreen, pass, type, valueOf } from '../../../dev/test/app';
import { bodiesOf, said, settle, tap, tapOneOf } from '../../../dev/test/sheet';

const flip = (name: string) => tap(name, 'switch');
const STATION = '/admin/facilities/fac-1/care-station-config';

describe('settings', () => {
  test('no card offers to save what it could not read', async () => {
    const server = new StandIn();
    server.answer('GET /facilities/:id/profile', new Refusal(500, 'Down'));
    server.answer(`GET ${STATION}`, new Refusal(500, 'Down'));
    await openScreen('/facility/fac-1', { as: 'hospital_admin', server });
    await screen.findByText('Could not load the credit policy');
    await screen.findByText('Could not load these settings');
    expect(screen.queryByText(/^Save /)).toBeNull();

    server.answer(`GET ${STATION}`, { enabled: false, careStationEnabled: true, enabledRoles: ['midwife'] });
    await tapOneOf('Retry', -1);
    await flip('Nurse / Triage Bay');
    await tap('Save Station Config');
    expect(bodiesOf(server, `PUT ${STATION}`)).toEqual([
      { enabled: true, careStationEnabled: true, assistedIntakeEnabled: true, enabledRoles: ['midwife', 'nurse'] },
    ]);
  });

  test.each([
    [500, 'Could not load the credit policy'],
    [403, 'Save Credit Policy'],
  ])('beside a profile without a policy, a billing service that answers %i leaves "%s"', async (status, shown) => {
    const server = new StandIn();
    server.answer('GET /facilities/:id/profile', { name: 'Hope Clinic' });
    server.answer('GET /facility-billing/:id/config', new Refusal(status, 'No'));
    await openScreen('/facility/fac-2', { as: 'clinic_admin', server });
    await screen.findByText(shown);
  });

  test('each editor of the profile sends its own fields and no others', async () => {
    const server = await openScreen('/facility/fac-6', { as: 'rad_admin' });
    await flip('🚚 Delivery & Courier Pickup Capacity');
    await tap('Facility Direct Queue');
    type('STAT (mins)', '3');
    await tap('Save Radiology Settings');
    expect(bodiesOf(server, 'PUT /facilities/fac-6/profile')).toEqual([
      { deliveryEnabled: true },
      { supportHandlingMode: 'facility_direct' },
      {
        radiologyModalities: expect.arrayContaining(['xray']),
        radiologySlaTargets: expect.objectContaining({ statMinutes: 5 }),
      },
    ]);
  });

  test('a slow reading from before a save does not bring the former targets back', async () => {
    const server = await openScreen('/facility/fac-6', { as: 'rad_admin' });
    await tap('Open Credit Book →');
    server.answer('GET /facilities/:id/profile', () => ({ ...profileOf(server.world, 'fac-6') }));
    const letGo = server.hold('GET /facility-wallets/:id');
    await act(async () => router.back());
    await settle();
    type('STAT (mins)', '15');
    await tap('Save Radiology Settings');
    await act(async () => letGo());
    await settle();
    expect(screen.getByLabelText('STAT (mins)')).toHaveDisplayValue('15');
  });

  test('a slow reading from before a save does not switch the station back on', async () => {
    const server = await openScreen('/facility/fac-1', { as: 'hospital_admin' });
    await tap('Open Credit Book →');
    let answer = () => {};
    server.answer(`GET ${STATION}`, () => new Promise((done) => (answer = () => done({ enabled: true }))));
    await act(async () => router.back());
    let stored: object = { enabled: true };
    server.answer(`GET ${STATION}`, () => stored);
    server.answer(`PUT ${STATION}`, ({ body }: Asked) => (stored = body));
    await flip('Shared Care Station Terminal (Kiosk)');
    await tap('Save Station Config');
    answer();
    await settle();
    expect(screen.getByRole('switch', { name: 'Shared Care Station Terminal (Kiosk)' })).not.toBeChecked();
  });

  test('a new exit PIN leaves the roles as a colleague has set them, and a message to staff goes to this site', async () => {
    const server = await openScreen('/facility/fac-1', { as: 'hospital_admin' });
    await screen.findByLabelText('4-Digit Station Exit PIN');
    type('4-Digit Station Exit PIN', '4821');
    server.answer(`GET ${STATION}`, { enabledRoles: ['nurse'] });
    await lookAwayAndBack();
    await tap('Save Station Config');
    expect(bodiesOf(server, `PUT ${STATION}`)).toMatchObject([{ enabledRoles: ['nurse'], kioskExitPin: '4821' }]);
    expect(screen.getByRole('switch', { name: 'Front Desk / Receptionist' })).not.toBeChecked();

    await tap('Message Staff');
    await screen.findByText('Message my staff');
    expect(address()).toBe('/facility/fac-1');
  });

  test('modules that could not be read cannot be switched', async () => {
    const server = new StandIn();
    server.answer('GET /admin/facilities/:id', new Refusal(500, 'Down'));
    await openScreen('/facility/fac-6', { as: 'admin', server });
    await screen.findByText("Could not load the facility's modules");
    expect(screen.queryByRole('switch', { name: 'Theatre' })).toBeNull();
  });

  test('where the profile is refused each time, the rest of the facility is no older for that', async () => {
    const server = new StandIn();
    server.answer('GET /facilities/:id/profile', new Refusal(403, 'No'));
    await openScreen('/facility/fac-1', { as: 'platform_pharmacist', server });
    await flip('Theatre');
    await pass(60);
    expect(screen.queryByText(/^Updated/)).toBeNull();
  });

  test('a refused module is neither carried along nor takes the next one back', async () => {
    const server = new StandIn();
    let refuse = () => {};
    let enabledModules: unknown = ['radiology'];
    server.answer('GET /admin/facilities/:id', () => ({ name: 'Harmattan Imaging', enabledModules }));
    server.answer('PATCH /admin/facilities/:id', ({ body }: Asked) => {
      if (String(body.enabledModules).includes('theatre'))
        return new Promise((answer) => (refuse = () => answer(new Refusal(400, 'No'))));
      ({ enabledModules } = body);
      return {};
    });
    await openScreen('/facility/fac-6', { as: 'admin', server });
    await flip('Theatre');
    await flip('Dialysis');
    refuse();
    await settle();
    expect(bodiesOf(server, 'PATCH /admin/facilities/fac-6').map(({ enabledModules }) => enabledModules)).toEqual([
      ['radiology', 'theatre'],
      ['radiology', 'dialysis'],
    ]);
    expect(screen.getByRole('switch', { name: 'Theatre' })).not.toBeChecked();
    expect(screen.getByRole('switch', { name: 'Dialysis' })).toBeChecked();
  });

  test('a credit switch saves the whole policy, and its copy', async () => {
    const server = await openScreen('/facility/fac-2', { as: 'clinic_admin' });
    await screen.findByText('Enable Facility Credit');
    type('Default Patient Credit Limit (₦, 0 = Uncapped)', 'lots');
    await flip('Enable Facility Credit');
    expect(screen.getByRole('switch', { name: 'Enable Facility Credit' })).not.toBeChecked();
    type('Default Patient Credit Limit (₦, 0 = Uncapped)', '50000');
    await flip('Enable Facility Credit');
    expect(bodiesOf(server, 'PUT /facility-billing/fac-2/config')).toMatchObject([
      { creditEnabled: true, defaultCreditLimitKobo: 5_000_000 },
    ]);
    expect(screen.getByRole('switch', { name: 'Enable Facility Credit' })).toBeChecked();

    await tapOneOf('Flat ₦', 0);
    type('Pay-Later Fee (₦)', '500');
    await tap('Flat %');
    expect(screen.getByLabelText('Pay-Later Fee (%)')).toHaveDisplayValue('');
  });
});

describe('the console', () => {
  test('invites somebody in a role of this kind of site, and ends central cover for a reason', async () => {
    const server = await openScreen('/facility-console', { as: 'clinic_admin' });
    server.answer('PUT /facility-hours/:id/quenmara-central', {});
    server.answer('GET /facility-hours/:id/quenmara-central', new Refusal(503, 'Busy'));
    await tap('Invite staff');
    type('First name', 'Ada');
    type('Last name', 'Obi');
    type('Email', ' ada@clinic.example ');
    await tap('Midwife');
    await tap('Send invitation');
    expect(bodiesOf(server, 'POST /admin/facilities/fac-2/staff/invite')).toEqual([
      { firstName: 'Ada', lastName: 'Obi', email: 'ada@clinic.example', role: 'midwife' },
    ]);
    await screen.findByText('Ada Obi');

    await flip('Quenmara Central cover');
    await tap('Turn off');
    await screen.findByText(/Tell us briefly why/);
    type('Reason', 'We have our own doctors');
    await tap('Turn off');
    await screen.findByText(/turned this off: "We have our own doctors"/);
    expect(screen.getByRole('switch', { name: 'Quenmara Central cover' })).not.toBeChecked();
  });

  test('assisted intake that was switched off stays off with a new exit PIN, until a role is given it', async () => {
    const server = new StandIn();
    server.answer('GET /admin/facilities/fac-2/care-station-config', {
      assistedIntakeEnabled: false,
      enabledRoles: [],
    });
    await openScreen('/facility-console', { as: 'clinic_admin', server });
    await screen.findByLabelText('4-Digit Station Exit PIN');
    type('4-Digit Station Exit PIN', '4821');
    await tap('Save Care Station Settings');
    await flip('Nurse Assisted Intake');
    await tap('Save Care Station Settings');
    const saved = bodiesOf(server, 'PUT /admin/facilities/fac-2/care-station-config');
    expect(saved).toMatchObject([
      { assistedIntakeEnabled: false, enabledRoles: [], kioskExitPin: '4821' },
      { assistedIntakeEnabled: true, enabledRoles: ['nurse'] },
    ]);
    // By then it may have been changed elsewhere.
    expect(saved[1]).not.toHaveProperty('kioskExitPin');
  });

  test('a support mode outlives a slow reading from before it was chosen', async () => {
    const server = new StandIn();
    const letGo = server.hold('GET /facilities/fac-2/profile');
    const profile = Object.assign(profileOf(server.world, 'fac-2'), { supportHandlingMode: 'central_managed' });
    server.answer('GET /facilities/fac-2/profile', () => ({ ...profile }));
    await openScreen('/facility-console', { as: 'clinic_admin', server });
    await tap('Hybrid Co-Managed');
    await act(async () => letGo());
    await settle();
    expect(screen.getByRole('button', { name: 'Hybrid Co-Managed' })).toBeSelected();
  });

  test('that nobody knows who answers patients is said, and read again', async () => {
    const server = new StandIn();
    server.answer('GET /facilities/fac-2/profile', new Refusal(500, 'Down'));
    await openScreen('/facility-console', { as: 'clinic_admin', server });
    const notice = 'Who answers patients now could not be read';
    await screen.findByText(notice);
    server.answer('GET /facilities/fac-2/profile', { supportHandlingMode: 'facility_direct' });
    await tapOneOf('Retry', 0);
    expect(screen.queryByText(notice)).toBeNull();
    expect(screen.getByRole('button', { name: 'Facility Direct Queue' })).toBeSelected();
  });

  test('a message to staff names the site, or it would go to the whole platform', async () => {
    const server = await openScreen('/facility-console', { as: 'clinic_admin' });
    await tap('Message staff');
    type('Title', 'Drill');
    type('Message', 'At noon');
    await tap('Send to my facility');
    expect(bodiesOf(server, 'POST /admin/broadcast')).toEqual([
      { title: 'Drill', body: 'At noon', targetFacilityId: 'fac-2' },
    ]);
  });

  test("saves a time and a closure that are still being typed over a colleague's changes, and stops at what is none", async () => {
    const server = await openScreen('/facility-console', { as: 'clinic_admin' });
    await tap(/Opening hours/);
    const typeMonday = (time: string) =>
      screen
        .getAllByLabelText('Opens')
        .slice(0, 1)
        .forEach((field) => fireEvent.changeText(field, time));
    typeMonday('9:5');
    await tap('Save opening hours');
    await screen.findByText(/"9:5" is not a time/);
    typeMonday('930');
    await server.respond({
      method: 'PUT',
      url: '/api/v1/facility-hours/fac-2',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ closures: [{ date: '2099-12-25', reason: 'Christmas' }] }),
    });
    await lookAwayAndBack();
    type('Date (YYYY-MM-DD)', '2099-10-01');
    await tap('+ Add closure');
    type('Date (YYYY-MM-DD)', '1 November');
    await tap('Save opening hours');
    await screen.findByText(/^Closure date must be/);
    type('Date (YYYY-MM-DD)', '2099-11-01');
    await tap('Save opening hours');
    expect(bodiesOf(server, 'PUT /facility-hours/fac-2').at(-1)).toMatchObject({
      weekly: { monday: [{ start: '09:30', end: '18:00' }] },
      closures: [
        { date: '2099-10-01', reason: null },
        { date: '2099-11-01', reason: null },
        { date: '2099-12-25', reason: 'Christmas' },
      ],
    });
    expect(screen.getByRole('button', { name: 'Save opening hours' })).toBeDisabled();
  });
});

describe('money', () => {
  test('a top-up is verified when the payer comes back, and not when they cancel', async () => {
    const session = jest
      .spyOn(inAppBrowser, 'openBrowserSession')
      .mockResolvedValueOnce('cancelled')
      .mockResolvedValueOnce('returned');
    const server = await openScreen('/facility/wallet', { as: 'hospital_admin' });
    for (const verified of [0, 1]) {
      await tap('Fund wallet');
      await tap('Continue to payment');
      expect(server.requests('GET /facility-wallets/fac-1/fund/verify/:txRef')).toHaveLength(verified);
    }
    expect(session).toHaveBeenLastCalledWith(expect.stringMatching(/^https:/), 'quenmara-pro://facility/wallet');
    expect(said()).toBe('Wallet funded — balance ₦150,000');
    await screen.findByText('₦150,000');
    expect(address()).toBe('/facility/wallet');
  });

  test('money typed for another account stays with it through a reload', async () => {
    const server = new StandIn();
    server.answer('POST /withdrawals', new Refusal(504, 'Gateway timeout'));
    await openScreen('/facility/withdraw', { as: 'hospital_admin', server });
    await tap('Use other bank details', 'radio');
    type('Amount (₦)', '6,000');
    type('Bank code (e.g. 044)', '058');
    type('Account number', '0123456789');
    type('Account name', 'Ada Obi');
    await tap('Request withdrawal');
    expect(server.requests('GET /withdrawals/facility/fac-1')).toHaveLength(2);
    await tap('Request withdrawal');
    expect(bodiesOf(server, 'POST /withdrawals')[1]).toEqual({
      facilityId: 'fac-1',
      amount: 6000,
      bankCode: '058',
      accountNumber: '0123456789',
      accountName: 'Ada Obi',
    });
  });

  test('money typed for another account goes there though its screen was left, and the next to the usual one', async () => {
    const server = await openScreen('/facility/withdraw', { as: 'hospital_admin' });
    await tap('Use other bank details', 'radio');
    type('Amount (₦)', '6000');
    type('Bank code (e.g. 044)', '058');
    type('Account number', '0123456789');
    type('Account name', 'Ada Obi');
    await act(async () => router.back());
    await act(async () => router.push('/facility/withdraw'));
    await tap('Request withdrawal');
    type('Amount (₦)', '7000');
    await tap('Request withdrawal');
    expect(bodiesOf(server, 'POST /withdrawals')).toMatchObject([
      { amount: 6000, accountNumber: '0123456789', accountName: 'Ada Obi' },
      { amount: 7000, bankAccountId: 'account-1' },
    ]);
  });

  test('a reload that names another default leaves the payout with the account on show', async () => {
    const server = new StandIn();
    const accounts = (usual: string) =>
      ['first', 'second'].map((accountId) => ({ accountId, accountName: accountId, isDefault: accountId === usual }));
    server.answer('GET /facility-wallets/:id/bank-accounts', accounts('first'));
    server.answer('POST /withdrawals', new Refusal(504, 'Gateway timeout'));
    await openScreen('/facility/withdraw', { as: 'hospital_admin', server });
    await screen.findByText('first');
    server.answer('GET /facility-wallets/:id/bank-accounts', accounts('second'));
    type('Amount (₦)', '6000');
    await tap('Request withdrawal');
    await tap('Request withdrawal');
    expect(bodiesOf(server, 'POST /withdrawals').map(({ bankAccountId }) => bankAccountId)).toEqual(['first', 'first']);
  });

  test('a payout is proposed for the account that is the default by then', async () => {
    const server = new StandIn();
    const accounts = (usual: string) =>
      ['former', 'new'].map((accountId) => ({ accountId, accountName: accountId, isDefault: accountId === usual }));
    server.answer('GET /facility-wallets/:id/bank-accounts', accounts('former'));
    await openScreen('/facility/withdraw', { as: 'hospital_admin', server });
    await tap('Use other bank details', 'radio');
    type('Account name', 'Ada Obi');
    await tap(/^former/, 'radio');
    await act(async () => router.back());
    server.answer('GET /facility-wallets/:id/bank-accounts', accounts('new'));
    await act(async () => router.push('/facility/withdraw'));
    expect(await screen.findByRole('radio', { name: /^new/ })).toBeChecked();
  });

  test('a payout whose answer is lost is not asked for twice', async () => {
    const server = await openScreen('/facility/withdraw', { as: 'hospital_admin' });
    const mend = server.lose('POST /withdrawals');
    const letGo = server.hold('GET /withdrawals/facility/fac-1');
    await screen.findByText('Request withdrawal');
    type('Amount (₦)', '6,000');
    await tap('Request withdrawal');
    expect(said()).toBe('This may have been recorded. Check the payout history before trying again.');
    // The history can't be read yet either, and she presses again.
    await pass(11);
    await tap('Request withdrawal');
    await act(async () => (mend(), letGo()));
    await settle();
    expect(valueOf('Amount (₦)')).toBe('');
    const keys = server.requests('POST /withdrawals').map(({ headers }) => headers['idempotency-key']);
    expect(keys).toEqual([keys[0], keys[0]]);
  });

  test('after a repayment without an answer the sheet shows what is owed now', async () => {
    const server = new StandIn();
    server.answer('POST /pos/debtors/debt-1/payments', () => {
      Object.assign(debtors(server.world)[0] ?? {}, { outstandingBalance: 50_000 });
      return new Refusal(504, 'Gateway timeout');
    });
    await openScreen('/facility/credit-book', { as: 'hospital_admin', server });
    await tapOneOf('Collect Repayment', 0);
    type('Repayment amount (₦)', '6500');
    await tap('Record Repayment');
    expect(bodiesOf(server, 'POST /pos/debtors/debt-1/payments')).toEqual([
      { amount: 6500, paymentMethod: 'cash', facilityId: 'fac-1' },
    ]);
    await screen.findByText('Outstanding balance: ₦50,000');
    expect(valueOf('Repayment amount (₦)')).toBe('');
  });

  test('a debt that arrived without an answer is not recorded again, and an equal second one is', async () => {
    const server = await openScreen('/facility/credit-book', { as: 'hospital_admin' });
    const mend = server.lose('POST /pos/debtors');
    const letGo = server.hold('GET /pos/debtors');
    await tap('+ Credit');
    type('Customer / Patient Name', 'Ada Obi');
    type('Customer Phone', '08031234567');
    type('Credit Amount (₦)', '2500');
    await tap('Create Credit Account');
    expect(said()).toBe('This may have been recorded. Check the credit book before trying again.');
    await pass(11);
    await tap('Create Credit Account');
    await act(async () => (mend(), letGo()));
    await pass(3);
    expect(said()).toBe('Record Pay-Later / Credit Account: the first try has arrived after all.');
    await tap('+ Credit');
    type('Customer / Patient Name', 'Ada Obi');
    type('Customer Phone', '08031234567');
    type('Credit Amount (₦)', '2500');
    await tap('Create Credit Account');
    const [first, again, second] = server
      .requests('POST /pos/debtors')
      .map(({ headers }) => headers['idempotency-key']);
    expect([again === first, second === first]).toEqual([true, false]);
  });

  test("the facility that one person chose is not the next one's", async () => {
    await openScreen('/facility/wallet', { as: 'admin' });
    await tap(/Hope Clinic/);
    await screen.findByText('₦250,000');
    await act(() => useAuthStore.getState().logout());
    expect(useFinanceFacility.getState().choice).toBeUndefined();
  });
});

test.each([
  ['/facility/credit-book', 'GET /pos/debtors'],
  ['/facility/stock-count', 'GET /procurement/lots'],
  ['/facility/asset-status', 'GET /procurement/assets'],
] as const)('of a thousand rows %s draws only a few', async (at, route) => {
  const server = new StandIn();
  server.answer(
    route,
    Array.from({ length: 1000 }, () => ({ name: 'One', customerName: 'One', outstandingBalance: 1 })),
  );
  await openScreen(at, { as: 'hospital_admin', server });
  expect((await screen.findAllByText('One')).length).toBeLessThan(40);
});

test('a lot cannot go below nothing, and a correction keeps its sign and its lot', async () => {
  await openScreen('/facility/stock-count', { as: 'hospital_admin' });
  await tap(/Syringes/);
  type('Delta (positive = add, negative = remove)', '7');
  await tap('Cancel');
  await tap(/Syringes/);
  expect(valueOf('Delta (positive = add, negative = remove)')).toBe('7');
  await tap('Cancel');
  await tap(/Normal saline/);
  expect(valueOf('Delta (positive = add, negative = remove)')).toBe('');
  type('Delta (positive = add, negative = remove)', '-5');
  type('Reason (required)', 'Count');
  await tap('Apply Adjustment');
  expect(said()).toBe('Insufficient stock for that adjustment');
  type('Delta (positive = add, negative = remove)', '10');
  await tap('Apply Adjustment');
  expect(said()).toBe('Stock adjusted by +10');
  await screen.findByText(/^10 bags/);
});

test('a work order is started, then completed', async () => {
  await openScreen('/facility/asset-status', { as: 'hospital_admin' });
  await tap(/Standby generator/);
  await tap('Start');
  await tap('Complete');
  await screen.findByText('completed');
});

test('a claim that was submitted is followed at the HMO', async () => {
  await openScreen('/insurance/claim/claim-1', { as: 'accountant' });
  await tap('Submit to HMO');
  await screen.findByText('Claim Submitted');
  await tap('Refresh status');
  expect(said()).toBe('Status: Accepted');
});

test('of a thousand insured patients only those near the eye are drawn', async () => {
  const server = new StandIn();
  server.answer(
    'GET /insurance/policies',
    Array.from({ length: 1000 }, (_, place) => ({ policyId: `policy-${place}`, memberId: `M${place}` })),
  );
  await openScreen('/insurance', { as: 'accountant', server });
  await tap('Policies', 'tab');
  await screen.findByText('Member: M0');
  await pass(5);
  expect(screen.getAllByText(/^Member: /).length).toBeLessThan(40);
});

test('a denied claim is appealed', async () => {
  await openScreen('/insurance/claim/claim-3', { as: 'accountant' });
  await tap('Lodge appeal');
  type('Appeal reason', 'It was an emergency');
  await tap('Submit appeal');
  await screen.findByText('Claim Appealed');
});

test('a doctor moves an appointment only to a day that there is, and books a revisit', async () => {
  const server = await openScreen('/schedule', { as: 'doctor' });
  await tapOneOf('Reschedule', -1);
  type('New date (YYYY-MM-DD)', '2027-02-31');
  await tap('Confirm reschedule');
  expect(said()).toBe('Enter a date as YYYY-MM-DD');
  await pass(3);
  type('New date (YYYY-MM-DD)', '2025-02-28');
  await tap('Confirm reschedule');
  expect(said()).toMatch(/^That day is over/);
  type('New date (YYYY-MM-DD)', '2027-02-28');
  type('New time (HH:MM)', '9:30');
  await tap('Confirm reschedule');
  expect(bodiesOf(server, 'PATCH /scheduling/appointments/appt-4')).toEqual([
    { scheduledAt: new Date(2027, 1, 28, 9, 30).toISOString(), adminOverride: true },
  ]);

  await tap('+ Book Revisit');
  type('Search patient by name, phone, or MRN', 'Tobi');
  await tap('Search Patient');
  await tap(/Tobi Adewale/);
  await tap('+7d (1 Wk)');
  await tap('Confirm Revisit Booking');
  await screen.findByText(/1-Week Follow-up/);
});

test("a booking is its own patient's: no other is chosen while it is on its way, and a note doesn't go along", async () => {
  const server = await openScreen('/schedule', { as: 'doctor' });
  const letGo = server.hold('POST /scheduling/staff-book');
  const choose = async (name: string) => {
    type('Search patient by name, phone, or MRN', name);
    await tap('Search Patient');
    await tap(new RegExp(`^${name}`));
  };
  await tap('+ Book Revisit');
  await choose('Tobi');
  type('Reason / Revisit Note', 'Bring the X-ray');
  await choose('Amaka');
  await tap('Confirm Revisit Booking');
  expect(screen.queryByLabelText('Search patient by name, phone, or MRN')).toBeNull();
  await act(async () => letGo());
  await settle();
  expect(screen.queryByText('Confirm Revisit Booking')).toBeNull();
  expect(bodiesOf(server, 'POST /scheduling/staff-book')).toMatchObject([{ reason: '2-Week Follow-up / Revisit' }]);
});

test('the next revisit is proposed for the day and time of the last, without its patient or note', async () => {
  await openScreen('/schedule', { as: 'receptionist' });
  await tap('+ Book Revisit');
  type('Search patient by name, phone, or MRN', 'Tobi');
  await tap('Search Patient');
  await tap(/^Tobi/);
  type('Date (YYYY-MM-DD)', '2099-01-05');
  type('Time (HH:MM)', '9:30');
  type('Reason / Revisit Note', 'Bring the X-ray');
  await tap('Confirm Revisit Booking');
  await tap('+ Book Revisit');
  expect(['Date (YYYY-MM-DD)', 'Time (HH:MM)', 'Reason / Revisit Note'].map(valueOf)).toEqual([
    '2099-01-05',
    '9:30',
    '2-Week Follow-up / Revisit',
  ]);
  await tap('Confirm Revisit Booking');
  expect(said()).toBe('Select a patient first');

  type('Reason / Revisit Note', 'Bring the scan');
  await tap('Close');
  await tap('+ Book Revisit');
  expect(valueOf('Reason / Revisit Note')).toBe('2-Week Follow-up / Revisit');
});

test('a cancelled appointment is offered no more, though the agenda can no longer be read', async () => {
  const server = await openScreen('/schedule', { as: 'receptionist' });
  server.answer('DELETE /scheduling/appointments/:id', () => {
    server.answer('GET /scheduling/agenda', new Refusal(500, 'Down'));
    return {};
  });
  const before = (await screen.findAllByRole('button', { name: 'Cancel' })).length;
  await tapOneOf('Cancel', 0);
  await tap('Cancel appointment');
  expect(screen.getAllByRole('button', { name: 'Cancel' })).toHaveLength(before - 1);
});

test('a nurse asks for cover, and her manager chooses who gives it', async () => {
  const server = await openScreen('/shifts', { as: 'nurse' });
  await tapOneOf('Ask for cover', 0);
  await tap('Send request');
  await screen.findByText('Cover requested. Waiting for a manager.');
  expect(screen.queryByText('Approve')).toBeNull();

  screen.unmount();
  const staff = [
    { userId: 'user-2', role: 'nurse', email: 'herself' },
    { userId: 'away', role: 'nurse', email: 'away', status: 'suspended' },
  ];
  server.answer('GET /admin/facilities/:id/staff', () => [...staff]);
  await openScreen('/shifts', { as: 'hospital_admin', server });
  await tap('Choose cover');
  await screen.findByText(/add staff first/);
  await tap('Close');
  staff.push({ userId: 'free', role: 'nurse', email: 'free' });
  await tap('Choose cover');
  expect(screen.queryByRole('button', { name: /^(herself|away)$/ })).toBeNull();
  await tap('free');
  await waitFor(() => expect(said()).toBe('Swap approved. The shift has moved.'));
});

test('the last day of leave follows the first until it has one of its own', async () => {
  const server = await openScreen('/shifts', { as: 'midwife' });
  await tap('Request leave');
  type('First day (YYYY-MM-DD)', '2099-11-02');
  expect(screen.getByLabelText('Last day (YYYY-MM-DD)')).toHaveDisplayValue('2099-11-02');
  type('Last day (YYYY-MM-DD)', '2099-11-06');
  type('First day (YYYY-MM-DD)', '2099-11-03');
  type('Reason', ' Rest ');
  await tap('Send request');
  expect(bodiesOf(server, 'POST /enterprise-scheduling/leave')).toEqual([
    { leaveType: 'annual', startDate: '2099-11-03', endDate: '2099-11-06', reason: 'Rest' },
  ]);
  await tap('Cancel request');
  expect(said()).toBe('Leave request cancelled');
});

test("a manager decides on others' leave, never on their own", async () => {
  const server = new StandIn();
  const { userId } = accountNamed('hospital_admin').user;
  server.answer(
    'GET /enterprise-scheduling/leave',
    [userId, 'user-2'].map((staffUserId) => ({ leaveId: `of-${staffUserId}`, staffUserId, status: 'pending' })),
  );
  server.answer('GET /enterprise-scheduling/substitutions', []);
  server.answer('PATCH /enterprise-scheduling/leave/of-user-2/approve', {});
  await openScreen('/shifts', { as: 'hospital_admin', server });
  await tap('Approve');
  expect(said()).toMatch(/^Leave approved/);
});

test("a doctor's hours outlive a bare answer, and cancelling asks first", async () => {
  const server = new StandIn();
  await openScreen('/schedule', { as: 'doctor', server });
  await flip('Tuesday');
  const friday = [{ start: '20:00', end: '06:00' }];
  let stored: object = { weeklySchedule: { friday } };
  server.answer('GET /doctors/me/schedule', () => stored);
  server.answer('PUT /doctors/me/schedule', ({ body }: Asked) => void (stored = body));
  await lookAwayAndBack();
  await tap('Save working hours');
  expect(bodiesOf(server, 'PUT /doctors/me/schedule')).toMatchObject([
    { weeklySchedule: { tuesday: [{ start: '09:00', end: '17:00' }], friday } },
  ]);
  expect(screen.getByRole('switch', { name: 'Tuesday' })).toBeChecked();

  await tapOneOf('Cancel', -1);
  expect(server.requests('DELETE /scheduling/appointments/:id')).toHaveLength(0);
  await tap('Cancel appointment');
  expect(screen.queryByText('Amaka Nwachukwu')).toBeNull();
});

test("a bank account is saved under the bank's name for it", async () => {
  const server = await openScreen('/facility/bank-accounts', { as: 'clinic_admin' });
  await tap('Add a bank account');
  type('Bank code (e.g. 044)', '0-58');
  type('Account number', '0123456789');
  await tap('Save account');
  expect(bodiesOf(server, 'POST /facility-wallets/fac-2/bank-accounts')).toEqual([
    { bankCode: '058', accountNumber: '0123456789', isDefault: false },
  ]);
  expect(said()).toBe('The bank confirmed this account as HOPE CLINIC LTD');
  await tap(/^Remove 058/);
  expect(screen.queryByText('HOPE CLINIC LTD')).toBeNull();
});

test('a credit account is recorded by hand, and its reminder never opens an unsafe link', async () => {
  const shared = jest.spyOn(sharing, 'share').mockResolvedValue('shared');
  const server = new StandIn();
  server.answer('POST /pos/debtors/:id/whatsapp-slip', { waMeUrl: 'javascript:alert(1)', message: 'Please pay' });
  await openScreen('/facility/credit-book', { as: 'clinic_admin', server });
  await tap('+ Credit');
  type('Customer / Patient Name', 'Ada Obi');
  type('Customer Phone', '0803');
  type('Credit Amount (₦)', '2500');
  await tap('Create Credit Account');
  await screen.findByText('Items: Deferred clinical balance');
  await tap('WhatsApp Reminder');
  expect(shared.mock.calls).toEqual([[{ message: 'Please pay' }]]);
});

test("a new debtor's bill does not name what somebody else was treated for", async () => {
  const server = await openScreen('/facility/credit-book', { as: 'clinic_admin' });
  await tap('+ Credit');
  type('Customer / Patient Name', 'Ada Obi');
  type('Service / Item Description', 'HIV viral load');
  await tap('Cancel');
  await tap('+ Credit');
  type('Customer / Patient Name', 'Musa Garba');
  type('Customer Phone', '+2348034445556');
  type('Credit Amount (₦)', '4000');
  await tap('Create Credit Account');
  expect(bodiesOf(server, 'POST /pos/debtors')).toMatchObject([{ items: [{ name: 'Deferred clinical balance' }] }]);
});

test('a reminder that gets no answer holds no bill link up, and goes out in our own words', async () => {
  const shared = jest.spyOn(sharing, 'share').mockResolvedValue('shared');
  const server = new StandIn();
  server.answer('GET /pos/debtors', [
    { debtorId: 'd', customerName: 'Ada', outstandingBalance: 500, sharedBillUrl: 'https://bill.example/d' },
  ]);
  server.answer('POST /pos/debtors/:id/whatsapp-slip', {});
  server.hold('POST /pos/debtors/:id/whatsapp-slip');
  await openScreen('/facility/credit-book', { as: 'clinic_admin', server });
  shared.mockClear();
  await tap('WhatsApp Reminder');
  await tap('Share Bill Link');
  expect(shared).toHaveBeenCalledTimes(1);
  await pass(15);
  expect(shared.mock.lastCall?.[0].message).toMatch(/^Friendly payment reminder/);
});

test('a radiology centre designates who signs off, and goes over to practice', async () => {
  await openScreen('/facility-console', { as: 'rad_admin' });
  await tap(/^(Grant|Revoke) Sign-Off$/);
  expect(said()).toMatch(/reporting radiologist/i);
  await tap('Sandbox Mode');
  await screen.findByText('🟠 Sandbox Onboarding Active');
});
