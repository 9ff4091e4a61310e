import { act, screen, waitFor } from '@testing-library/react-native';

import { Refusal } from '../../../../dev/server/api';
import { admissionOf } from '../../../../dev/server/records/admissions';
import { StandIn } from '../../../../dev/server/standIn';
import { pass, press, type } from '../../../../dev/test/app';
import { bodiesOf, tap } from '../../../../dev/test/sheet';
import { loseAnswer, openChart } from '../../../../dev/test/ward';
import { computeAdmissionNetDue } from './bill';

const CHART = '/hospitals/fac-1/admissions/adm-1';

test.each([
  [undefined, 0],
  [{ totalAmount: 5000, netBalanceNgn: 0 }, 0],
  [{ totalAmount: 12_000, totalPaid: 15_000 }, 0],
  [{ total: '100.3', paidAmount: 0.1, balanceDue: null }, 100.2],
])('of the bill %j, %d is due', (bill, due) => expect(computeAdmissionNetDue(bill).netDue).toBe(due));

test('a deposit whose answer was lost shows in the balance and is not asked for again; the balance is what the payment then asks for', async () => {
  const server = await openChart('accountant', 'Summary');
  await press('+ Deposit');
  type('Deposit Amount (₦)', '1,000');
  await press('Record Deposit');
  await screen.findByText('Enter a valid deposit amount in ₦');
  type('Deposit Amount (₦)', ' 6500 ');
  await press('TRANSFER');
  loseAnswer(server, `POST ${CHART}/deposits`);
  await press('Record Deposit');
  await screen.findByText(/^No answer came/);
  await screen.findByText('Deposits / paid (2)');
  expect(screen.getByLabelText('Deposit Amount (₦)')).toHaveDisplayValue('');
  await press('Cancel');

  await press('Pay Bill');
  await press('TRANSFER');
  await press('Record Bill Payment');
  await screen.findByText('Bill payment ₦80,000 recorded');
  expect(bodiesOf(server, `POST ${CHART}/deposits`)).toEqual([{ amountNgn: 6500, paymentMethod: 'bank_transfer' }]);
  expect(bodiesOf(server, `POST ${CHART}/bill/payment`)).toEqual([{ amount: 80_000, method: 'transfer' }]);
});

test('a bill that cannot be read is no ₦0, and what another desk has taken meanwhile is not asked for again', async () => {
  const server = new StandIn();
  const mend = server.lose(`GET ${CHART}/bill`);
  await openChart('accountant', 'Summary', { server });
  await screen.findByText('The bill could not be read', {}, { timeout: 90_000 });
  expect(screen.queryByText('₦0')).toBeNull();
  mend();
  await press('Retry');
  await screen.findByText('₦86,500');

  admissionOf(server.world, 'adm-1').account.paid += 80_000;
  await press('Pay Bill');
  await screen.findByText('Balance due: ₦6,500');
  expect(screen.getByLabelText('Payment Amount (₦)')).toHaveDisplayValue('');

  type('Payment Amount (₦)', '6500');
  admissionOf(server.world, 'adm-1').account.paid += 6_000;
  await press('Record Bill Payment');
  await screen.findByText('Balance due: ₦500');
  expect(screen.getByLabelText('Payment Amount (₦)')).toHaveDisplayValue('');
  expect(bodiesOf(server, `POST ${CHART}/bill/payment`)).toEqual([]);
});

test('right after a part was paid the rest is proposed, once the bill says it', async () => {
  const server = await openChart('accountant', 'Summary');
  let letGo = () => {};
  server.answer(`POST ${CHART}/bill/payment`, () => {
    admissionOf(server.world, 'adm-1').account.paid += 50_000;
    letGo = server.hold(`GET ${CHART}/bill`);
  });
  await press('Pay Bill');
  type('Payment Amount (₦)', '50000');
  await press('Record Bill Payment');
  await press('Pay Bill');
  await act(async () => letGo());
  await screen.findByText('Balance due: ₦36,500');
  expect(screen.getByLabelText('Payment Amount (₦)')).toHaveDisplayValue('36500');
});

test('what would not go along is not changed while a payment is on its way', async () => {
  const server = await openChart('accountant', 'Summary');
  const letGo = server.hold(`POST ${CHART}/bill/payment`);
  await press('Pay Bill');
  await press('Record Bill Payment');
  await press('TRANSFER');
  screen.getByRole('button', { name: 'CASH', selected: true });
  await act(async () => letGo());
  await screen.findByText('Bill payment ₦86,500 recorded');
});

test('what was just paid is not proposed once more while the bill can not be read', async () => {
  const server = await openChart('accountant', 'Summary');
  const letGo = server.hold(`POST ${CHART}/bill/payment`);
  await press('Pay Bill');
  await press('Record Bill Payment');
  await pass(1);
  server.answer(`GET ${CHART}/bill`, new Refusal(503, 'Busy'));
  await act(async () => letGo());
  await screen.findByText('Bill payment ₦86,500 recorded');
  await pass(10);
  await press('Pay Bill');
  expect(screen.getByLabelText('Payment Amount (₦)')).toHaveDisplayValue('');
});

test('who has been billed for nothing yet owes ₦0, and can leave a deposit', async () => {
  const server = new StandIn();
  server.answer(`GET ${CHART}/bill`, null);
  await openChart('accountant', 'Summary', { server });
  expect(await screen.findAllByText('₦0')).toHaveLength(3);
  expect(screen.queryByText('The bill could not be read')).toBeNull();
  await press('+ Deposit');
  type('Deposit Amount (₦)', '5000');
  await press('Record Deposit');
  await screen.findByText('Deposit ₦5,000 recorded');
});

test('the balance is deferred in the name of the patient', async () => {
  const server = await openChart('accountant', 'Summary');
  await press('Defer to Credit');
  await press('Pay Later');
  await tap(/^Waive/, 'switch');
  await press('Defer Remaining Balance to Credit');
  await screen.findByText('Accounts: Credit Deferred');
  expect(bodiesOf(server, `POST ${CHART}/bill/defer-credit`)).toEqual([
    { paymentMethod: 'pay_later', method: 'pay_later', customerName: 'Chinedu Okeke', waivePayLaterFee: true },
  ]);
});

test('a billing policy that could not be read is not a disabled one', async () => {
  const server = new StandIn();
  server.answer('GET /facilities/fac-1/profile', new Refusal(500, 'Down'));
  await openChart('nurse', 'Summary', { server });
  await screen.findByText("The hospital's billing policy could not be read.");
  expect(screen.queryByText(/is disabled in hospital billing policy/)).toBeNull();
});

test('whoever leaves balances to credit can read a billing policy again that failed', async () => {
  const server = new StandIn();
  server.answer('GET /facilities/fac-1/profile', new Refusal(503, 'Busy'));
  await openChart('accountant', 'Summary', { server });
  expect(await screen.findByRole('button', { name: 'Defer to Credit' })).toBeDisabled();
  server.answer('GET /facilities/fac-1/profile', { creditEnabled: true });
  await press('Try again');
  await press('Defer to Credit');
  await screen.findByText('Defer Balance to Credit Book');
});

test('a nurse takes no money, and clears the patient by deferring', async () => {
  const server = await openChart('nurse', 'Summary');
  expect(screen.queryByRole('button', { name: /Deposit|Pay Bill|Defer to Credit/ })).toBeNull();
  await press('Finalize Clearance');
  await screen.findByText('An outstanding balance remains');
  await tap(/^Defer balance to Credit on Finalize/, 'switch');
  expect(screen.getByText(/^Deferred Principal: ₦86,500 · .*: ₦500 flat → Total ₦87,000/)).toBeOnTheScreen();
  await press('Finalize Clearance');
  await screen.findByText('Clinical: Cleared');
  expect(bodiesOf(server, `POST ${CHART}/clearance/finalize`)).toEqual([
    {},
    { deferBalanceToCredit: true, settlementMethod: 'credit', customerName: 'Chinedu Okeke' },
  ]);
});

test('a discharge that is refused for money says what to do, and books a week on by the calendar of Lagos', async () => {
  const server = await openChart('doctor', 'Summary');
  jest.setSystemTime(Date.parse('2027-03-03T00:30:00+01:00'));
  await press('Discharge patient');
  type('Follow-up instructions (optional)', 'Chest film');
  await press('Confirm discharge & sign');
  await screen.findByText(/^An outstanding balance remains — toggle "Defer Remaining Balance to Credit"/);
  await tap(/^Defer Remaining Balance to Credit/, 'switch');
  await press('Confirm discharge & sign');
  await screen.findByText('Patient discharged with remaining balance deferred to Credit Book');
  expect(bodiesOf(server, `PATCH ${CHART}/discharge`)[1]).toMatchObject({
    dischargeDisposition: 'routine',
    conditionAtDischarge: 'improved',
    deferBalanceToCredit: true,
    followUpAppointment: { date: '2027-03-10', doctorId: 'user-1', notes: 'Chest film' },
    specialtyReferrals: [{ clinicDate: '2027-03-10', referralReason: 'Discharge referral to General Medicine clinic' }],
  });
});

test('a discharge whose answer was lost is told to be done, not to be out of reach; by whom, nobody can tell', async () => {
  const server = await openChart('doctor', 'Summary', { id: 'adm-2' });
  admissionOf(server.world, 'adm-2').account.paid = 25_000;
  await press('Discharge patient');
  loseAnswer(server, 'PATCH /hospitals/fac-1/admissions/adm-2/discharge');
  await press('Confirm discharge & sign');
  await screen.findByText('Signed Discharge Summary');
  await press('Confirm discharge & sign');
  await screen.findByText(/^This has been done by now\. .* or a colleague was quicker\.$/);
});

test('a transfer offers the free beds of the chosen ward, and forgets a bed of another', async () => {
  const server = await openChart('doctor', 'Summary');
  await press('Transfer bed');
  await press('Bed 8 (isolation)');
  await press('High Dependency (1 free)');
  await screen.findByRole('button', { name: 'Bed 2' });
  expect(screen.queryByRole('button', { name: 'Bed 1' })).toBeNull();
  expect(screen.getByRole('button', { name: 'Confirm transfer' })).toBeDisabled();
  await press('Bed 2');
  await press('Confirm transfer');
  await screen.findByText('Patient transferred to new bed');
  expect(bodiesOf(server, `PATCH ${CHART}/transfer`)).toEqual([{ newWardId: 'HDU', newBedId: 'HDU-2' }]);
});

test('a bed that has just been taken is offered no longer, and the reason is still there', async () => {
  const server = await openChart('doctor', 'Summary');
  await press('Transfer bed');
  type('Reason for transfer (optional)', 'Isolation');
  await press('Bed 8 (isolation)');
  admissionOf(server.world, 'adm-2').stay.bedId = 'MED-8';
  await press('Confirm transfer');
  await screen.findByText('That bed has just been taken');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Bed 8 (isolation)' })).toBeNull());
  expect(screen.getByLabelText('Reason for transfer (optional)')).toHaveDisplayValue('Isolation');
});
