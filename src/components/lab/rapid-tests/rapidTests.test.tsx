import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { Refusal } from '../../../../dev/server/api';
import { rapidTestOrderOf } from '../../../../dev/server/records/rapidTests';
import { address, openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { tap } from '../../../../dev/test/sheet';
import { keysOf } from '../../../../dev/test/ward';

test("a doctor's order holds the tests as they were ticked, and its urgency in the note", async () => {
  const server = await openScreen('/diagnostics/order?consultationId=con-6&facilityId=fac-1', { as: 'doctor' });
  await screen.findByText('PCN Tier 2 · CHEW/Nurse POCT Station');
  await tap(/^Widal/, 'checkbox');
  await tap(/^PCV/, 'checkbox');
  type('Provisional Diagnosis *', ' Typhoid ');
  await press('⚡ STAT Priority');
  await press('Order 2 tests (1 on-site · 1 referral)');
  await screen.findByText('Ordered — patient moved to the diagnostics tier');
  expect(server.requests('POST /diagnostics')[0]?.body).toMatchObject({
    tests: [{ key: 'widal' }, { key: 'pcv' }],
    performerFacilityId: 'fac-1',
    note: 'Provisional Dx: Typhoid | STAT / URGENT PRIORITY',
  });
  expect(address()).not.toMatch(/diagnostics/);
});

test('a test that is repeated within the hour is ordered again, though the first order had no answer', async () => {
  const form = '/diagnostics/order?consultationId=con-6&facilityId=fac-1';
  const server = await openScreen(form, { as: 'doctor' });
  const order = async () => {
    await tap(/^Blood Glucose/, 'checkbox');
    await press(/^Order 1 test/);
    await pass(1);
  };
  const mend = server.lose('POST /diagnostics');
  await order();
  mend();
  act(() => router.back());
  await pass(3000);
  act(() => router.push(form));
  await order();
  const [first, second] = keysOf(server, 'POST /diagnostics');
  expect([first === second, second]).toEqual([false, expect.any(String)]);
});

test('an order that is answered late takes nothing from the next one that is being typed', async () => {
  const form = '/diagnostics/order?consultationId=con-6&facilityId=fac-1';
  const server = await openScreen(form, { as: 'doctor' });
  await tap(/^Blood Glucose/, 'checkbox');
  const letGo = server.hold('POST /diagnostics');
  await press(/^Order 1 test/);
  act(() => router.back());
  act(() => router.push(form));
  type('Provisional Diagnosis *', 'Malaria');
  await act(async () => letGo());
  await screen.findByText(/Ordered — patient moved/);
  expect(valueOf('Provisional Diagnosis *')).toBe('Malaria');
});

test('no test is ticked that would not go along with the order on its way', async () => {
  const server = await openScreen('/diagnostics/order?consultationId=con-6&facilityId=fac-1', { as: 'doctor' });
  await tap(/^PCV/, 'checkbox');
  const letGo = server.hold('POST /diagnostics');
  await press(/^Order 1 test/);
  await tap(/^Urinalysis/, 'checkbox');
  expect(screen.getByRole('checkbox', { name: /^Urinalysis/ })).not.toBeChecked();
  await act(async () => letGo());
  await screen.findByText('Ordered — patient moved to the diagnostics tier');
});

test('an order is billed, paid in part on credit, and given the results that there are', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  await press(/Tobi Adewale/);
  type('Your facility price (₦)', '1,5');
  await press('Accept & bill patient');
  await screen.findByText('Enter a price (₦) or a catalog item ID');
  type('Your facility price (₦)', '3000');
  await press('Accept & bill patient');
  await screen.findByText('₦3,000 · awaiting payment');

  await press(/Tobi Adewale/);
  await press('PAY LATER');
  type('Upfront deposit (₦, 0 or partial)', '1000');
  type('Debtor Phone Number', '0803');
  screen.getByText(/^Deferred Principal: ₦2,000 · .*: ₦500 → Total ₦2,500$/);
  await tap(/^Waive/, 'switch');
  await press('Approve Credit / Deposit');
  await screen.findByText('₦3,000 · balance ₦2,000');
  expect(server.requests('POST /diagnostics/poct-1/mark-paid')[0]?.body).toMatchObject({
    method: 'pay_later',
    partialDeposit: true,
    customerName: 'Tobi Adewale',
    waivePayLaterFee: true,
  });

  await press(/Tobi Adewale/);
  await pass(1);
  expect(screen.queryByRole('button', { name: 'CREDIT' })).toBeNull();
  type('Malaria RDT (Pf/Pv Antigen) — result', ' Positive ');
  await press(/^Upload results/);
  await screen.findByText('Results uploaded — doctor & patient notified');
  expect(rapidTestOrderOf(server.world, 'poct-1').results).toEqual([{ testKey: 'malaria_rdt', result: 'Positive' }]);
});

test('what was typed into an order that was closed again is gone: credit, its debtor, a result', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  await press(/Nneka Onuoha/);
  await press('CREDIT');
  type('Debtor Full Name', 'Her aunt');
  await press('Close');
  await press(/Nneka Onuoha/);
  expect(valueOf('Amount received (₦)')).toBe('1500');
  await press('CREDIT');
  expect(valueOf('Debtor Full Name')).toBe('Nneka Onuoha');
  await press('Close');

  const { patientName, tests } = rapidTestOrderOf(server.world, 'poct-3');
  const result = `${tests[0]?.name} — result`;
  await press(new RegExp(patientName));
  type(result, 'Negative');
  await press('Close');
  await press(new RegExp(patientName));
  expect(valueOf(result)).toBe('');
});

test('credit that a colleague has just given is not given twice', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  const order = rapidTestOrderOf(server.world, 'poct-2');
  await press(/Nneka Onuoha/);
  await press('CREDIT');
  type('Debtor Phone Number', '0803');
  Object.assign(order, { status: 'credit_approved', billing: { ...order.billing, creditDeferred: true } });
  await press('Approve Credit / Deposit');
  await screen.findByText(/^This has changed meanwhile, and nothing was sent/);
  expect(server.requests('POST /diagnostics/poct-2/mark-paid')).toEqual([]);
});

test('a payment that arrived without an answer is not offered again', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  server.answer('POST /diagnostics/poct-2/mark-paid', () => {
    rapidTestOrderOf(server.world, 'poct-2').status = 'paid';
    return new Refusal(504, 'Gateway timeout');
  });
  await press(/Nneka Onuoha/);
  await press('Record payment received');
  await screen.findByText('Enter results');
  expect(screen.queryByRole('button', { name: 'Record payment received' })).toBeNull();
});

test('a payment is recorded once, though the list that would show it can not be read', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  await press(/Nneka Onuoha/);
  server.answer('GET /diagnostics/worklist', new Refusal(500, 'Down'));
  await press('Record payment received');
  await screen.findByText(/^Whether a colleague was quicker could not be checked/);
  await press('Record payment received');
  await screen.findByText('Payment recorded');
  await pass(1);
  await press(/Nneka Onuoha/);
  await press('Record payment received');
  await screen.findByText(/^This was recorded a moment ago/);
  expect(server.requests('POST /diagnostics/poct-2/mark-paid')).toHaveLength(1);
});

test('a payment without an answer is the same one, however late it is pressed again', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  server.answer('POST /diagnostics/poct-2/mark-paid', new Refusal(504, 'Gateway timeout'));
  await press(/Nneka Onuoha/);
  for (const minutes of [10, 0]) {
    await press('Record payment received');
    await pass(minutes * 60 + 1);
  }
  const [first, again] = keysOf(server, 'POST /diagnostics/poct-2/mark-paid');
  expect(again).toBe(first);
});

test('typed results stay when the order moves on to the bench', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  const order = Object.assign(rapidTestOrderOf(server.world, 'poct-2'), { status: 'paid' });
  await pass(20);
  await press(/Nneka Onuoha/);
  const field = `${order.tests[0]?.name} — result`;
  type(field, 'Negative');
  order.status = 'processing';
  await pass(20);
  expect(valueOf(field)).toBe('Negative');
});

test('a deposit that arrived without an answer is not recorded again as cash', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  server.answer('POST /diagnostics/poct-2/mark-paid', () => {
    const billing = { amount: 1500, paidAmount: 1000, creditDeferred: true };
    Object.assign(rapidTestOrderOf(server.world, 'poct-2'), { status: 'credit_approved', billing });
    return new Refusal(504, 'Gateway timeout');
  });
  await press(/Nneka Onuoha/);
  await press('CREDIT');
  type('Upfront deposit (₦, 0 or partial)', '1000');
  type('Debtor Phone Number', '0803');
  await press('Approve Credit / Deposit');
  await press('Record payment received');
  await screen.findByText('Enter how much the patient paid');
  expect(server.requests('POST /diagnostics/poct-2/mark-paid')).toHaveLength(1);
});

test('a waived fee is still waived when credit that got no answer is sent again from a new opening', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  await press(/Nneka Onuoha/);
  await press('CREDIT');
  type('Debtor Phone Number', '0803');
  await tap(/^Waive/, 'switch');
  server.isAway = true;
  await press('Approve Credit / Deposit');
  await screen.findByText(/^No answer came/);
  server.isAway = false;
  await press('Close');
  await press(/Nneka Onuoha/);
  await press('Approve Credit / Deposit');
  await screen.findByText(/^Approved on Credit/);
  expect(server.requests('POST /diagnostics/poct-2/mark-paid')[0]?.body).toMatchObject({ waivePayLaterFee: true });
});

test('a cancelled order leaves the list', async () => {
  await openScreen('/diagnostics', { as: 'nurse' });
  await press(/Tobi Adewale/);
  await press('Cancel order');
  await screen.findByRole('tab', { name: 'All, 3' });
  expect(screen.queryByText('Tobi Adewale')).toBeNull();
});

test('an order that has just been paid for is not cancelled from an old list', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  await press(/Nneka Onuoha/);
  rapidTestOrderOf(server.world, 'poct-2').status = 'paid';
  await press('Cancel order');
  await screen.findByText('This is “paid” by now. Nothing was sent.');
  expect(server.requests('POST /diagnostics/poct-2/cancel')).toEqual([]);
});

test("a colleague's result is not replaced from an older list", async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  const order = rapidTestOrderOf(server.world, 'poct-3');
  await press(new RegExp(order.patientName));
  type(`${order.tests[0]?.name} — result`, 'Negative');
  order.status = 'completed';
  await press(/^Upload results/);
  await screen.findByText('This is “completed” by now. Nothing was sent.');
  expect(server.requests('POST /diagnostics/poct-3/results')).toEqual([]);
});

test('a transferred order is found under its own tab', async () => {
  const server = await openScreen('/diagnostics', { as: 'nurse' });
  await press(/Tobi Adewale/);
  await press('↗ Transfer to Partner Lab / Pharmacy');
  await tap(/^Clearwater Laboratory/, 'radio');
  await press('Confirm Partner Facility Transfer');
  await screen.findByText('↗ Transferred');
  await tap('Transferred', 'tab');
  screen.getByText('Showing 1 order');
  expect(rapidTestOrderOf(server.world, 'poct-1').performerFacilityId).toBe('fac-5');
});

test('a doctor follows their own orders and can open none', async () => {
  await openScreen('/diagnostics', { as: 'doctor' });
  await screen.findByText('Mercy Tarka');
  expect(screen.queryByRole('button', { name: /Mercy Tarka/ })).toBeNull();
});

test('what was ordered is gone from the form, though the doctor had left before the answer', async () => {
  const form = '/diagnostics/order?consultationId=con-6&facilityId=fac-1';
  const server = await openScreen(form, { as: 'doctor' });
  await tap(/^Blood Glucose/, 'checkbox');
  type('Additional notes for attendant (optional)', 'Repeat at 14:00');
  const letGo = server.hold('POST /diagnostics');
  await press(/^Order 1 test/);
  act(() => router.back());
  await act(async () => letGo());
  await pass(1);
  act(() => router.push(form));
  expect(valueOf('Additional notes for attendant (optional)')).toBe('');
});
