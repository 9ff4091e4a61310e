import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { localDateKey, localIsoDaysFromNow } from '@/core/rules/days';

import { Refusal, type Asked } from '../../../dev/server/api';
import { accountNamed } from '../../../dev/server/people';
import { addAppointment, appointments } from '../../../dev/server/records/appointments';
import { debtors, defer } from '../../../dev/server/records/debtors';
import { profileOf } from '../../../dev/server/records/facilityProfiles';
import { patientOf } from '../../../dev/server/records/patients';
import { StandIn } from '../../../dev/server/standIn';
import { lookAwayAndBack, openScreen, pass, type, valueOf } from '../../../dev/test/app';
import { bodiesOf, said, settle, tap, tapOneOf } from '../../../dev/test/sheet';
import { touch } from '../../../dev/test/touch';
import { keysOf } from '../../../dev/test/ward';
import { MOST_READ } from './schedule/agenda';

const DOWN = new Refusal(503, 'Down');
const LIMIT = 'Default Patient Credit Limit (₦, 0 = Uncapped)';
const isChosen = (name: string) => screen.getByRole('button', { name }).props.accessibilityState?.selected;
const policies = (server: StandIn) => bodiesOf(server, 'PUT /facilities/fac-3/profile');
const leaveOf = (...people: string[]) =>
  people.map((name) => {
    const { userId } = accountNamed(name).user;
    const days = { startDate: '2027-01-04', endDate: '2027-01-08' };
    return { leaveId: name, staffUserId: userId, requestedBy: userId, leaveType: 'annual', status: 'pending', ...days };
  });

test('roles can be invited once the line is back', async () => {
  const server = new StandIn();
  let isDown = true;
  server.answer('GET /admin/facilities/:id/permission-modules', () =>
    isDown ? DOWN : { facilityType: 'hospital', modules: [] },
  );
  await openScreen('/facility-console', { as: 'hospital_admin', server });
  await pass(10);
  isDown = false;
  await lookAwayAndBack();
  await tap('Invite staff');
  expect(screen.queryByText('Midwife')).toBeOnTheScreen();
});

test('a manager knows whose leave is approved, once the line is back', async () => {
  const server = new StandIn();
  server.answer('GET /enterprise-scheduling/leave', leaveOf('nurse', 'doctor'));
  const mend = server.lose('GET /admin/facilities/:id/staff');
  await openScreen('/shifts', { as: 'hr_admin', server });
  await pass(20);
  mend();
  await pass(60);
  expect(screen.queryAllByText('A colleague · Annual leave')).toHaveLength(0);
});

test('the request that slides up once the former was approved takes no touch for a moment', async () => {
  const server = new StandIn();
  const pending = leaveOf('nurse', 'doctor');
  server.answer('GET /enterprise-scheduling/leave', () => pending);
  server.answer('PATCH /enterprise-scheduling/leave/:id/approve', () => pending.shift());
  await openScreen('/shifts', { as: 'hospital_admin', server });
  const approvals = await screen.findAllByRole('button', { name: 'Approve' });
  await Promise.all(approvals.slice(0, 1).map(touch));
  fireEvent.press(screen.getByRole('button', { name: 'Approve' }));
  await settle();
  expect(server.requests('PATCH /enterprise-scheduling/leave/:id/approve')).toHaveLength(1);
});

test('a profile that could not be read is not one with delivery off and central support', async () => {
  const server = new StandIn();
  Object.assign(profileOf(server.world, 'fac-2'), { deliveryEnabled: true, supportHandlingMode: 'facility_direct' });
  server.answer('GET /facilities/:id/profile', DOWN);
  await openScreen('/facility/fac-2', { as: 'clinic_admin', server });
  await screen.findByText('Could not load the credit policy');
  expect(screen.queryByRole('switch', { name: /Delivery & Courier/, checked: false })).toBeNull();
  expect(screen.queryByRole('button', { name: 'Central Managed (Default)' })).toBeNull();
});

test('a look at the credit book on a weak line costs no typed setting and turns nothing off', async () => {
  const server = new StandIn();
  const stored = { ...profileOf(server.world, 'fac-3'), deliveryEnabled: true };
  let isDown = false;
  server.answer('GET /facilities/:id/profile', () => (isDown ? DOWN : stored));
  server.answer('GET /admin/facilities/:id', { facilityId: 'fac-3', name: 'Alpha', type: 'pharmacy' });
  await openScreen('/facility/fac-3', { as: 'pharmacy_admin', server });
  await screen.findByText('Save Credit Policy');
  type(LIMIT, '350000');
  isDown = true;
  await lookAwayAndBack();
  expect(screen.queryByRole('switch', { name: /Delivery & Courier/, checked: true })).toBeOnTheScreen();
  isDown = false;
  await lookAwayAndBack();
  expect(screen.getByLabelText(LIMIT)).toHaveDisplayValue('350000');
});

test('a fee whose kind was touched and touched back is still ₦500', async () => {
  const server = await openScreen('/facility/fac-3', { as: 'pharmacy_admin' });
  await screen.findByText('Save Credit Policy');
  await tap('Flat %');
  await tapOneOf('Flat ₦', 0);
  await tap('Save Credit Policy');
  expect(policies(server)).toEqual([]);
});

test('an emptied limit is not unlimited credit because another switch was pressed', async () => {
  const server = await openScreen('/facility/fac-3', { as: 'pharmacy_admin' });
  await screen.findByText('Save Credit Policy');
  type(LIMIT, '');
  await tap('Allow Retail Pay-Later', 'switch');
  expect(policies(server)).toEqual([]);
});

test('a station PIN whose save got no answer does not go out again with a later switch', async () => {
  const PIN = '4-Digit Station Exit PIN';
  const STATION = 'PUT /admin/facilities/:id/care-station-config';
  const server = await openScreen('/facility-console', { as: 'clinic_admin' });
  await screen.findByLabelText(PIN);
  type(PIN, '4821');
  const mend = server.lose(STATION);
  await tap('Save Care Station Settings');
  mend();
  await tap('Receptionist Assisted Intake', 'switch');
  await tap('Save Care Station Settings');
  expect(bodiesOf(server, STATION).map(({ kioskExitPin }) => kioskExitPin)).toEqual(['4821', undefined]);
  await screen.findByText('The last PIN may not have been saved: type it again.');
});

test('a role that a colleague has taken away does not come back because it was once saved without an answer', async () => {
  const STATION = '/admin/facilities/:id/care-station-config';
  const server = new StandIn();
  let stored: object = { enabledRoles: ['nurse'] };
  server.answer(`GET ${STATION}`, () => stored);
  server.answer(`PUT ${STATION}`, ({ body }: Asked) => (stored = body));
  await openScreen('/facility/fac-1', { as: 'hospital_admin', server });
  await tap('Front Desk / Receptionist', 'switch');
  const mend = server.lose(`PUT ${STATION}`);
  await tap('Save Station Config');
  mend();
  stored = { ...stored, enabledRoles: ['nurse'] };
  await lookAwayAndBack();
  await tap('Shared Care Station Terminal (Kiosk)', 'switch');
  await tap('Save Station Config');
  expect(bodiesOf(server, `PUT ${STATION}`).at(-1)?.enabledRoles).toEqual(['nurse']);
});

test('the console shows who answers patients as it was just set on the record', async () => {
  await openScreen('/facility-console', { as: 'hospital_admin' });
  await settle();
  await act(async () => router.push('/facility/fac-1'));
  await settle();
  await tapOneOf('Facility Direct Queue', -1);
  await act(async () => router.back());
  await pass(5);
  expect(isChosen('Facility Direct Queue')).toBe(true);
});

test('central cover that is off by now, though nobody was told, is not offered to be kept on', async () => {
  const server = await openScreen('/facility-console', { as: 'pharmacy_admin' });
  await tap('Quenmara Central cover', 'switch');
  type('Reason', 'We have our own doctors');
  const mend = server.lose('PUT /facility-hours/:id/quenmara-central');
  await tap('Turn off');
  await screen.findByText('Quenmara Central cover is off');
  expect(screen.queryByText('Keep it on')).toBeNull();

  mend();
  await tap('Quenmara Central cover', 'switch');
  await tap('Quenmara Central cover', 'switch');
  expect(valueOf('Reason')).toBe('');
});

test('whoever has left while central cover is turned off reads of it in its own name', async () => {
  const server = await openScreen('/facility-console', { as: 'pharmacy_admin' });
  await tap('Quenmara Central cover', 'switch');
  type('Reason', 'We have our own doctors');
  const letGo = server.hold('PUT /facility-hours/:id/quenmara-central');
  await tap('Turn off');
  await act(async () => router.push('/notifications'));
  letGo();
  await settle();
  expect(said()).toBe('Quenmara Central cover is off');
});

test('a night nurse has her shift after midnight', async () => {
  const server = new StandIn();
  const night = { date: '2027-01-05', startTime: '20:00', endTime: '08:00', startAt: '2027-01-05T20:00:00+01:00' };
  server.answer('GET /enterprise-scheduling/shifts', [{ shiftId: 's1', ...night, status: 'active', area: 'Ward B' }]);
  await openScreen('/profile', { as: 'nurse', server });
  jest.setSystemTime(new Date('2027-01-06T00:30:00+01:00'));
  await act(async () => router.push('/shifts'));
  await settle();
  expect(screen.queryByText(/Ward B/)).toBeOnTheScreen();
});

test('of two nurses of one name, the manager sees which one takes the shift', async () => {
  const server = new StandIn();
  const fromStaffUserId = accountNamed('clinic-nurse').user.userId;
  server.answer('GET /enterprise-scheduling/substitutions', [
    { substitutionId: 's1', shiftId: 'x', fromStaffUserId, role: 'nurse', status: 'pending', date: '2027-01-04' },
  ]);
  const profile = { firstName: 'Blessing', lastName: 'Okafor' };
  server.answer(
    'GET /admin/facilities/:id/staff',
    ['b1@clinic.ng', 'b2@clinic.ng'].map((email) => ({ userId: email, role: 'nurse', email, profile })),
  );
  await openScreen('/shifts', { as: 'clinic_admin', server });
  await settle();
  await tap('Choose cover');
  expect(screen.queryByText(/b2@clinic\.ng/)).toBeOnTheScreen();
});

test('the 121st facility is found, or the list says that it ends before', async () => {
  const server = new StandIn();
  const all = Array.from({ length: 130 }, (_, at) => ({ facilityId: `f${at}`, name: `Site ${at}`, type: 'clinic' }));
  server.answer('GET /admin/facilities', ({ query }: Asked) => all.slice(0, Number(query.limit)));
  await openScreen('/facilities', { as: 'admin', server });
  await settle();
  type('Search facilities', 'Site 120');
  await settle();
  expect(screen.queryByText('No facilities match your search.')).toBeNull();
});

test('a visit that has begun since the agenda was read is not cancelled as an appointment', async () => {
  const server = new StandIn();
  const visit = { appointmentId: 'a1', patientName: 'Ada Obi', startAt: '2027-01-04T09:00:00Z', status: 'confirmed' };
  server.answer('GET /scheduling/agenda', () => [{ ...visit }]);
  await openScreen('/schedule', { as: 'receptionist', server });
  await screen.findByText('Ada Obi');
  visit.status = 'in_progress';
  await tap('Cancel');
  await tap('Cancel appointment');
  await screen.findByText(/^This has changed meanwhile, and nothing was sent/);
  expect(server.requests('DELETE /scheduling/appointments/:id')).toHaveLength(0);
});

test('a doctor in a dead spot still sees the appointments, and how old they are', async () => {
  const server = await openScreen('/schedule', { as: 'doctor' });
  await screen.findByText(/Diabetes review/);
  await pass(120);
  server.isAway = true;
  await lookAwayAndBack();
  screen.getByText(/Diabetes review/);
  await screen.findAllByText(/^Updated \dm ago$/);
});

test('a debt that a colleague has just collected is not collected again', async () => {
  const server = await openScreen('/facility/credit-book', { as: 'pharmacy_admin' });
  await screen.findAllByText('Collect Repayment');
  const [debt] = debtors(server.world).filter(({ facilityId }) => facilityId === 'fac-3');
  await tapOneOf('Collect Repayment', 0);
  Object.assign(debt ?? {}, { outstandingBalance: 0 });
  await tap('Record Repayment');
  expect(server.requests('POST /pos/debtors/:id/payments')).toHaveLength(0);
});

test('a payout that reached somebody else without an answer leaves the next one with the usual account', async () => {
  const PAY = 'POST /withdrawals';
  const server = await openScreen('/facility/withdraw', { as: 'hospital_admin' });
  await tap('Use other bank details', 'radio');
  type('Amount (₦)', '6000');
  type('Bank code (e.g. 044)', '058');
  type('Account number', '0123456789');
  type('Account name', 'Ada Obi');
  const mend = server.lose(PAY);
  await tap('Request withdrawal');
  mend();
  await screen.findByText('₦6,000 → Ada Obi');
  type('Amount (₦)', '50000');
  await tap('Request withdrawal');
  expect(bodiesOf(server, PAY).at(-1)).toEqual({ facilityId: 'fac-1', amount: 50_000, bankAccountId: 'account-1' });
});

test('whoever is typed while it is unknown whether the former was paid is the one who is paid next', async () => {
  const PAY = 'POST /withdrawals';
  const server = await openScreen('/facility/withdraw', { as: 'hospital_admin' });
  await tap('Use other bank details', 'radio');
  type('Amount (₦)', '6000');
  type('Bank code (e.g. 044)', '058');
  type('Account number', '0123456789');
  type('Account name', 'Ada Obi');
  const mends = [server.lose(PAY), server.hold('GET /withdrawals/facility/:id')];
  await tap('Request withdrawal');
  await pass(20);
  type('Account number', '0123456780');
  type('Account name', 'Musa Bello');
  mends.forEach((mend) => mend());
  await screen.findByText('₦6,000 → Ada Obi');
  type('Amount (₦)', '50000');
  await tap('Request withdrawal');
  const musa = { bankCode: '058', accountNumber: '0123456780', accountName: 'Musa Bello' };
  expect(bodiesOf(server, PAY).at(-1)).toEqual({ facilityId: 'fac-1', amount: 50_000, ...musa });
});

test('a stock correction that is answered late is not taken for that of the lot on show by then', async () => {
  const server = await openScreen('/facility/stock-count', { as: 'hospital_admin' });
  await tap(/^Syringes/);
  type('Delta (positive = add, negative = remove)', '-5');
  type('Reason (required)', 'Broken');
  const letGo = server.hold('POST /procurement/lots/:id/adjust');
  await tap('Apply Adjustment');
  await tap('Cancel');
  await tap(/^Normal saline/);
  await act(async () => letGo());
  await settle();
  expect(said()).toBe('Syringes 5 ml: Stock adjusted by -5');
});

test('a repayment seen to arrive once its sheet was closed is asked about, and lends the next one no receipt', async () => {
  const PAY = 'POST /pos/debtors/:id/payments';
  const server = await openScreen('/facility/credit-book', { as: 'hospital_admin' });
  await tapOneOf('Collect Repayment', 0);
  type('Repayment amount (₦)', '2000');
  type('Receipt / POS Reference (optional)', 'RRN-1');
  const mends = [PAY, 'GET /pos/debtors'].map(server.lose);
  await tap('Record Repayment');
  await pass(20);
  await tap('Cancel');
  mends.forEach((mend) => mend());
  await screen.findAllByText('₦54,500', {}, { timeout: 60_000 });
  await tapOneOf('Collect Repayment', 0);
  screen.getByText(/^This has changed\. If you had sent your amount, it may have arrived/);
  expect(screen.queryByText(/^Nothing says so far that it has arrived/)).toBeNull();
  type('Repayment amount (₦)', '3000');
  await tap('Record Repayment');
  expect(bodiesOf(server, PAY).map(({ receiptNumber }) => receiptNumber)).toEqual(['RRN-1', undefined]);
});

test('what another desk lets a customer pay later is not taken for a debt that never reached the book', async () => {
  const server = await openScreen('/facility/credit-book', { as: 'hospital_admin' });
  await tap('+ Credit');
  type('Customer / Patient Name', 'Ada Obi');
  type('Customer Phone', '+2348035559999');
  type('Credit Amount (₦)', '5000');
  server.isAway = true;
  await tap('Create Credit Account');
  server.isAway = false;
  const sale = { sourceType: 'prescription', customerName: 'Ada Obi', item: 'Amoxicillin', amount: 700 };
  defer(server.world, { ...sale, facilityId: 'fac-1', customerPhone: '+2348035559999' });
  await screen.findByText('Items: Amoxicillin', {}, { timeout: 60_000 });
  await pass(1);
  expect(valueOf('Credit Amount (₦)')).toBe('5000');
});

test('a debt that never reached the book is not said to have arrived once settled accounts are listed', async () => {
  const server = new StandIn();
  const settled = { sourceType: 'manual', customerName: 'Ada Obi', item: 'Scan', amount: 7000, paid: 7000 };
  defer(server.world, { ...settled, facilityId: 'fac-1', customerPhone: '+2348035559999' });
  await openScreen('/facility/credit-book', { as: 'hospital_admin', server });
  await tap('+ Credit');
  type('Customer / Patient Name', 'Ada Obi');
  type('Customer Phone', '+2348035559999');
  type('Credit Amount (₦)', '5000');
  server.isAway = true;
  await tap('Create Credit Account');
  server.isAway = false;
  await tap('Cancel');
  await tap(/^All \(incl\. settled\)/, 'tab');
  await pass(1);
  await screen.findByText(/Ada Obi/);
  expect(String(said())).not.toMatch(/has arrived after all/);
});

test('cover that is asked for once more for want of an answer is asked for once', async () => {
  const ASK = 'POST /enterprise-scheduling/shifts/:id/substitute';
  const server = await openScreen('/shifts', { as: 'nurse' });
  const mends = [ASK, 'GET /enterprise-scheduling/substitutions'].map(server.lose);
  await tapOneOf('Ask for cover', 0);
  await tap('Send request');
  mends.forEach((mend) => mend());
  await tap('Send request');
  expect(await screen.findAllByText('Your swap request')).toHaveLength(1);
});

test('cover that is asked for again, after a request without an answer was refused, is asked for', async () => {
  const ASK = 'POST /enterprise-scheduling/shifts/:id/substitute';
  const server = await openScreen('/shifts', { as: 'nurse' });
  const ask = async () => {
    await tapOneOf('Ask for cover', 0);
    await tap('Send request');
  };
  const mend = server.lose(ASK);
  await ask();
  mend();
  server.answer('GET /enterprise-scheduling/substitutions', []);
  await lookAwayAndBack();
  await ask();
  expect(new Set(keysOf(server, ASK)).size).toBe(2);
});

test('cover that was refused before anybody saw the request arrive is asked for anew', async () => {
  const [ASK, LIST] = [
    'POST /enterprise-scheduling/shifts/:id/substitute',
    'GET /enterprise-scheduling/substitutions',
  ] as const;
  const server = new StandIn();
  const mends = [ASK, LIST].map(server.lose);
  await openScreen('/shifts', { as: 'nurse', server });
  await pass(20);
  await tapOneOf('Ask for cover', 0);
  await tap('Send request');
  await tap('Cancel');
  mends.forEach((mend) => mend());
  server.answer(LIST, [{ shiftId: server.requests(ASK)[0]?.param('id'), status: 'denied' }]);
  await lookAwayAndBack();
  await tapOneOf('Ask for cover', 0);
  await tap('Send request');
  expect(new Set(keysOf(server, ASK)).size).toBe(2);
});

test('at a busy clinic an appointment is cancelled at the first press, though last week alone fills an answer', async () => {
  const server = new StandIn();
  const visit = (id: string, startAt: string) => ({ appointmentId: id, patientName: `Patient ${id}`, startAt });
  const past = Array.from({ length: MOST_READ }, (_, place) => visit(`old-${place}`, '2020-01-01T09:00:00Z'));
  const coming = visit('new', new Date(Date.now() + 86_400_000).toISOString());
  server.answer('GET /scheduling/agenda', ({ query }: Asked) =>
    [...(String(query.from) < localDateKey() ? past : []), coming].slice(0, MOST_READ),
  );
  await openScreen('/schedule', { as: 'receptionist', server });
  await tap('Cancel');
  await tap('Cancel appointment');
  expect(server.requests('DELETE /scheduling/appointments/:id')).toHaveLength(1);
});

test("an HMO's word on a claim is asked for anew after an answer was lost, not the former word repeated", async () => {
  const REFRESH = 'POST /insurance/claims/:id/status/refresh';
  const server = await openScreen('/insurance/claim/claim-1', { as: 'accountant' });
  await tap('Submit to HMO');
  const mend = server.lose(REFRESH);
  await tap('Refresh status');
  mend();
  await tap('Refresh status');
  expect(new Set(keysOf(server, REFRESH)).size).toBe(2);
});

test('a visit that arrived without an answer and was cancelled is booked anew', async () => {
  const BOOK = 'POST /scheduling/staff-book';
  const server = await openScreen('/schedule', { as: 'receptionist' });
  const book = async () => {
    type('Search patient by name, phone, or MRN', 'Tobi');
    await tap('Search Patient');
    await tap(/^Tobi/);
    await tap('Confirm Revisit Booking');
  };
  const mend = server.lose(BOOK);
  await tap('+ Book Revisit');
  await book();
  await pass(1);
  mend();
  await tap('Close');
  await tapOneOf('Cancel', -1);
  await tap('Cancel appointment');
  await tap('+ Book Revisit');
  await book();
  expect(new Set(keysOf(server, BOOK)).size).toBe(2);
});

test("the next patient keeps the day that was set, though the former's booking shows only now", async () => {
  const server = await openScreen('/schedule', { as: 'receptionist' });
  const choose = async (name: string) => {
    type('Search patient by name, phone, or MRN', name);
    await tap('Search Patient');
    await tap(new RegExp(`^${name}`));
  };
  await tap('+ Book Revisit');
  await choose('Tobi');
  await tap('+7d (1 Wk)');
  const mend = [server.lose('POST /scheduling/staff-book'), server.lose('GET /scheduling/agenda')];
  await tap('Confirm Revisit Booking');
  await pass(12);
  mend.forEach((again) => again());
  await choose('Amaka');
  expect(said()).toMatch(/^Tobi .*has arrived/);
  expect(valueOf('Date (YYYY-MM-DD)')).toBe(localIsoDaysFromNow(7));
  await tap('Confirm Revisit Booking');
  expect(bodiesOf(server, 'POST /scheduling/staff-book')).toHaveLength(2);
});

test("a visit that was never booked isn't taken for the one of last week, nor for another on its day", async () => {
  const server = await openScreen('/schedule', { as: 'doctor' });
  const [seen = ''] = patientOf(server.world, 'pat-16').name.split(' ');
  await tap('+ Book Revisit');
  type('Search patient by name, phone, or MRN', seen);
  await tap('Search Patient');
  await tap(new RegExp(`^${seen}`));
  server.isAway = true;
  await tap('Confirm Revisit Booking');
  await screen.findByText(/^No answer came/);
  server.isAway = false;
  const startAt = `${localIsoDaysFromNow(14)}T14:00:00Z`;
  addAppointment(server.world, { facilityId: 'fac-1', patientId: 'pat-16', startAt, reason: 'Scan' });
  await tap('Close');
  await tap(/^All/, 'tab');
  await screen.findByText(/Blood pressure review/);
  await tap('+ Book Revisit');
  expect(said()).toBeUndefined();
  await tap('Confirm Revisit Booking');
  expect(said()).toMatch(/^Visit booked/);
});

test('leave that arrived without an answer and was cancelled is asked for anew', async () => {
  const ASK = 'POST /enterprise-scheduling/leave';
  const server = await openScreen('/shifts', { as: 'doctor' });
  const ask = async () => {
    await tap('Request leave');
    type('First day (YYYY-MM-DD)', '2099-02-01');
    type('Reason', 'Wedding');
    await tap('Send request');
  };
  const mend = server.lose(ASK);
  await ask();
  await pass(1);
  mend();
  await tap('Close');
  await tapOneOf('Cancel request', 0);
  await ask();
  expect(new Set(keysOf(server, ASK)).size).toBe(2);
});

test('leave that was never asked for is not taken for the one before, which the list shows only now', async () => {
  const server = await openScreen('/shifts', { as: 'doctor' });
  const ask = async (day: string) => {
    await tap('Request leave');
    type('First day (YYYY-MM-DD)', day);
    type('Reason', 'Wedding');
    await tap('Send request');
  };
  const mend = server.lose('GET /enterprise-scheduling/leave');
  await ask('2099-02-01');
  await pass(12);
  server.isAway = true;
  await ask('2099-03-01');
  server.isAway = false;
  mend();
  await screen.findByText(/2099/, {}, { timeout: 60_000 });
  await pass(1);
  expect(valueOf('First day (YYYY-MM-DD)')).toBe('2099-03-01');
});

test('a bank account that arrived without an answer and was removed is saved anew, and not as the default', async () => {
  const ADD = 'POST /facility-wallets/:id/bank-accounts';
  const server = await openScreen('/facility/bank-accounts', { as: 'clinic_admin' });
  const add = async () => {
    await tap('Add a bank account');
    type('Bank code (e.g. 044)', '058');
    type('Account number', '0123456789');
  };
  const mend = server.lose(ADD);
  await add();
  await tap('Make this the default payout account', 'checkbox');
  await tap('Save account');
  await pass(1);
  mend();
  await tap(/^Remove 058/);
  await add();
  await tap('Save account');
  expect(new Set(keysOf(server, ADD)).size).toBe(2);
  expect(bodiesOf(server, ADD).map(({ isDefault }) => isDefault)).toEqual([true, false]);
});

test('a bank account whose first try never arrived is still to be the default, and the next one is not', async () => {
  const server = await openScreen('/facility/bank-accounts', { as: 'clinic_admin' });
  const enter = (accountNumber: string) => {
    type('Bank code (e.g. 044)', '058');
    type('Account number', accountNumber);
  };
  await tap('Add a bank account');
  enter('0123456789');
  await tap('Make this the default payout account', 'checkbox');
  server.isAway = true;
  await tap('Save account');
  server.isAway = false;
  await tap('Cancel');
  await tap('Add a bank account');
  await tap('Save account');
  await tap('Add a bank account');
  enter('0123456780');
  await tap('Save account');
  const sent = bodiesOf(server, 'POST /facility-wallets/:id/bank-accounts');
  expect(sent.map(({ isDefault }) => isDefault)).toEqual([true, false]);
});

test('an invitation that is begun anew goes out, though an equal one got no answer before', async () => {
  const INVITE = 'POST /admin/facilities/:id/staff/invite';
  const server = await openScreen('/facility-console', { as: 'hospital_admin' });
  const invite = async () => {
    type('First name', 'Ada');
    type('Last name', 'Obi');
    type('Email', 'ada@example.ng');
    await tap('Send invitation');
  };
  const mend = server.lose(INVITE);
  await tap('Invite staff');
  await invite();
  mend();
  await tap('Cancel');
  await tap('Invite staff');
  await tap('Start over');
  await invite();
  expect(new Set(keysOf(server, INVITE)).size).toBe(2);
});

test('an appointment that a colleague has moved on is moved from there, not from where a lost answer had put it', async () => {
  const server = await openScreen('/schedule', { as: 'doctor' });
  const mend = server.lose('PATCH /scheduling/appointments/:id');
  await tapOneOf('Reschedule', -1);
  type('New date (YYYY-MM-DD)', localIsoDaysFromNow(3));
  await tap('Confirm reschedule');
  mend();
  await tap('Close');
  for (const one of appointments(server.world)) one.startAt = `${localIsoDaysFromNow(5)}T12:00:00Z`;
  await lookAwayAndBack();
  await tapOneOf('Reschedule', -1);
  expect(valueOf('New date (YYYY-MM-DD)')).toBe(localIsoDaysFromNow(5));
});

test('a claim that is submitted late is not taken for the one on show by then', async () => {
  const server = await openScreen('/insurance/claim/claim-1', { as: 'accountant' });
  const letGo = server.hold('POST /insurance/claims/:id/submit');
  await tap('Submit to HMO');
  await act(async () => router.back());
  await act(async () => router.push('/insurance/claim/claim-2'));
  await act(async () => letGo());
  expect(said()).toBe('Claim claim-1: Claim submitted to HMO');
});

test('a holiday that a colleague has added since the console was opened outlives a change of the hours', async () => {
  const server = await openScreen('/facility-console', { as: 'clinic_admin' });
  await screen.findByText(/Opening hours/);
  await pass(1800);
  const closures = [{ date: '2099-12-25', reason: 'Christmas' }];
  await server.respond({
    method: 'PUT',
    url: '/api/v1/facility-hours/fac-2',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ closures }),
  });
  await tap(/Opening hours/);
  await tap('Open 24 hours', 'switch');
  await tap('Save opening hours');
  expect(bodiesOf(server, 'PUT /facility-hours/fac-2').at(-1)).toMatchObject({ is24x7: true, closures });
});
