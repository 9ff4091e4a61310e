import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { syncQueue } from '@/core/api/syncQueue';

import { Refusal } from '../../../../dev/server/api';
import { ONE_TIME_CODE } from '../../../../dev/server/people';
import { debtors } from '../../../../dev/server/records/debtors';
import { identityOf } from '../../../../dev/server/records/identities';
import { prescriptionOf } from '../../../../dev/server/records/prescriptions';
import { stockOf } from '../../../../dev/server/records/stock';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { playForeground } from '../../../../dev/test/foreground';
import { bodiesOf } from '../../../../dev/test/sheet';
import { touch } from '../../../../dev/test/touch';

const setInFront = playForeground();
const DISPENSE = 'POST /pharmacies/prescriptions/:id/dispense';
const PARTIAL = 'POST /pharmacies/prescriptions/:id/partial-dispense';

const open = async (id: string, as = 'pharmacist') => {
  const server = await openScreen(`/prescription/${id}`, { as });
  await screen.findByText('Care workflow');
  await pass(1);
  return server;
};
const TRANSFER = 'POST /pharmacies/prescriptions/:id/transfer';
const READ = 'GET /pharmacies/:facility/prescriptions/:id';
const tapBox = async (name: RegExp) => touch(await screen.findByRole('checkbox', { name }));
const tick = (name: string) => fireEvent.press(screen.getByRole('checkbox', { name }));
const enterCode = async (code: string) => {
  const boxes = await screen.findByLabelText('Code, 6 digits');
  await act(async () => void fireEvent.changeText(boxes, code));
};
const confirmPart = async () => {
  await press(/^Next: Preview/);
  await press('Confirm -REM Dispense');
};
const queued = () => syncQueue.getState().actions.filter((action) => action.type === 'dispense');

test('a site confirms prices and stock, and marks the medicines ready', async () => {
  const server = await open('rx-2');
  await press(/Confirm Stock & Price/);
  await touch(screen.getByRole('switch', { name: 'Paracetamol 500 mg' }));
  type('Unit price (₦)', 'about 1200');
  await press('Save & Unlock Patient Payment');
  await screen.findByText('Enter a positive unit price (₦) for every in-stock item');
  type('Unit price (₦)', '500');
  await press('Save & Unlock Patient Payment');
  await screen.findByText(/Patient checkout unlocked \(₦3,225\)/);
  // A colleague's price since.
  const colleagues = [{ unitPrice: 700 }, { inStock: false }].map((price, index) => ({ ...price, index }));
  Object.assign(prescriptionOf(server.world, 'rx-2'), { confirmedLinePricing: colleagues });
  await press(/Update \/ Confirm Store Prices/);
  await pass(1);
  expect(valueOf('Unit price (₦)')).toBe('700');
  type('Unit price (₦)', '900');
  await press('Cancel');
  await press(/Update \/ Confirm Store Prices/);
  expect(valueOf('Unit price (₦)')).toBe('700');
  await press('Cancel');
  await press('Confirm stock');
  await press('Mark medication ready');
  await screen.findByText('Patient notified that medication is ready');
  expect(prescriptionOf(server.world, 'rx-2').workflowStatus).toBe('ready_for_pickup');
});

test('a price put right after a lost answer is set, whatever a colleague has made of it since', async () => {
  const server = await open('rx-1');
  const mend = server.lose('POST /prescriptions/:id/line-item-pricing');
  await press(/Confirm Store Prices/);
  await press('Save & Unlock Patient Payment');
  await screen.findByText(/No answer came/);
  mend();
  Object.assign(prescriptionOf(server.world, 'rx-1'), { confirmedLinePricing: [{ unitPrice: 9, index: 0 }] });
  await press('Save & Unlock Patient Payment');
  await screen.findByText(/Patient checkout unlocked/);
  expect(prescriptionOf(server.world, 'rx-1').confirmedLinePricing).not.toMatchObject([{ unitPrice: 9 }]);
});

test('what was handed over is not priced again, and keeps its place among the prices', async () => {
  const server = new StandIn();
  const given = { dispensedQty: 30, remainingQty: 0 };
  Object.assign(prescriptionOf(server.world, 'rx-1').medications[0] ?? {}, given);
  await openScreen('/prescription/rx-1', { as: 'pharmacist', server });
  await press(/Confirm Store Prices/);
  await screen.findByText('Handed over already: not charged again.');
  type('Unit price (₦)', '50');
  await press('Save & Unlock Patient Payment');
  await screen.findByText(/Patient checkout unlocked/);
  expect(bodiesOf(server, 'POST /prescriptions/:id/line-item-pricing')).toMatchObject([
    {
      items: [
        { unitPrice: 0, inStock: false },
        { unitPrice: 50, inStock: true },
      ],
    },
  ]);
});

test('what a rider has on the way is not priced again', async () => {
  await open('rx-7');
  expect(screen.getByText('Track Delivery & Proof')).toBeTruthy();
  expect(screen.queryByText(/Confirm Store Prices/)).toBeNull();
});

test('what was prescribed without a quantity is counted before it is priced or handed over', async () => {
  const server = new StandIn();
  const rx = prescriptionOf(server.world, 'rx-1');
  rx.medications = [{ name: 'Amoxicillin', dosage: '500mg', frequency: 'TDS', duration: '7 days' }];
  await openScreen('/prescription/rx-1', { as: 'pharmacist', server });
  await press(/Confirm Store Prices/);
  type('Unit price (₦)', '70');
  await press('Save & Unlock Patient Payment');
  await screen.findByText(/^Enter how much is to be handed over/);
  type('Quantity to hand over', '21');
  await press('Save & Unlock Patient Payment');
  await screen.findByText(/Patient checkout unlocked/);
  expect(screen.queryByText('Dispense all')).toBeNull();
  await press(/^Review -REM Partial/);
  type('Quantity of Amoxicillin', '21');
  await confirmPart();
  await pass(1);
  expect(bodiesOf(server, PARTIAL)).toMatchObject([{ dispensedItems: [{ name: 'Amoxicillin', quantity: 21 }] }]);
  expect(bodiesOf(server, 'POST /prescriptions/:id/line-item-pricing')).toMatchObject([{ items: [{ quantity: 21 }] }]);
});

test('a full dispense on credit needs a debtor, opens an account and lowers the stock', async () => {
  const server = await open('rx-1');
  await press('Credit');
  type('Debtor Phone Number', ' ');
  await press('Dispense all on Credit / Pay Later');
  await screen.findByText(/Debtor name and phone are required/);
  type('Debtor Phone Number', '08030000000');
  type('Upfront Deposit (₦, optional / 0)', '-1000');
  await press('Dispense all on Credit / Pay Later');
  await screen.findByText('Upfront deposit must be 0 or a positive amount in ₦');
  type('Upfront Deposit (₦, optional / 0)', '1000');
  await press('Dispense all on Credit / Pay Later');
  await screen.findByText('✓ This prescription is delivered.');
  expect(screen.getByText('Credit Ledger Linked (credit)')).toBeTruthy();
  expect(debtors(server.world)[0]).toMatchObject({ customerName: 'Chinedu Okeke', totalPaid: 1000 });
  expect(stockOf(server.world, 'fac-3')[0]?.quantity).toBe(390);
  expect(server.requests(DISPENSE)).toHaveLength(1);
});

test('credit that was only looked at is no choice: the prescription is paid in cash again the next time', async () => {
  const server = await open('rx-1');
  await press('Credit');
  await act(async () => router.back());
  await act(async () => router.push('/prescription/rx-1'));
  await pass(1);
  await press('Dispense all');
  await pass(1);
  expect(bodiesOf(server, DISPENSE)).toMatchObject([{ paymentMode: 'cash' }]);
});

test('a part of a controlled prescription goes out as that part, through code and ID, and shows its PIN', async () => {
  const server = await open('rx-3');
  tick('Paracetamol 500 mg');
  await press('Review -REM Partial (1 item)');
  type('Quantity of Tramadol 50 mg', '6');
  await confirmPart();
  await enterCode('000000');
  await screen.findByText('Invalid OTP, try again');
  await enterCode(ONE_TIME_CODE);
  await screen.findByText('Verify Physical ID (Controlled Rx)');
  type('ID Number', '12345678901');
  await press('Verify Patient ID');
  await screen.findByText('RX-26-0003-REM');
  expect(screen.getByText(/^70\d{4}$/)).toBeTruthy();
  expect(server.requests(DISPENSE)).toEqual([]);
  expect(bodiesOf(server, PARTIAL).at(-1)).toMatchObject({
    dispensedItems: [{ name: 'Tramadol 50 mg', quantity: 6 }],
    otpCode: ONE_TIME_CODE,
  });
  expect(stockOf(server.world, 'fac-3')[4]?.quantity).toBe(114);
});

test('a part that an ID check held up goes out after it as that part, though the record can not be read just then', async () => {
  const server = await open('rx-3');
  await press(/Partial Dispense/);
  type('Quantity of Tramadol 50 mg', '6');
  await confirmPart();
  await enterCode(ONE_TIME_CODE);
  await screen.findByText('Verify Physical ID (Controlled Rx)');
  type('ID Number', '12345678901');
  const letGo = server.hold(READ);
  await press('Verify Patient ID');
  await pass(10);
  await act(async () => letGo());
  await screen.findByText('RX-26-0003-REM');
  expect(bodiesOf(server, PARTIAL)[2]).toMatchObject({
    dispensedItems: [{ name: 'Tramadol 50 mg', quantity: 6 }, {}],
    otpCode: ONE_TIME_CODE,
  });
});

test('a quantity that started over with its prescription is shown as it will be sent', async () => {
  const server = await open('rx-1');
  const quantity = 'Quantity of Amlodipine 10 mg';
  await press(/Partial Dispense/);
  type(quantity, '10');
  // A colleague hands out five while the phone is locked.
  await setInFront(false);
  Object.assign(prescriptionOf(server.world, 'rx-1').medications[0] ?? {}, { dispensedQty: 5, remainingQty: 25 });
  await setInFront(true);
  await screen.findByText('This prescription has changed meanwhile');
  expect(valueOf(quantity)).toBe('25');
});

test('a quantity typed key by key as "1.5" gives 1, not 15', async () => {
  await open('rx-1');
  await press(/Partial Dispense/);
  const quantity = 'Quantity of Amlodipine 10 mg';
  type(quantity, '');
  for (const key of '1.5') type(quantity, `${valueOf(quantity)}${key}`);
  await press(/^Next: Preview/);
  expect(screen.getByText('Now: 1 · Balance: 29')).toBeTruthy();
});

test('what was typed for a part goes with its sheet, sent or not', async () => {
  const server = await open('rx-1');
  const quantity = 'Quantity of Amlodipine 10 mg';
  const reason = 'Dispensing & Stock Reason';
  await press(/Partial Dispense/);
  type(quantity, '10');
  await press(/^Next: Preview/);
  type(reason, 'Short of stock');
  await press('Close');
  await press(/Partial Dispense/);
  expect(valueOf(quantity)).toBe('30');
  type(quantity, '10');
  await press(/^Next: Preview/);
  expect(valueOf(reason)).toBe('');
  type(reason, 'Out of stock');
  await tapBox(/^Split & issue/);
  await press('Confirm -REM Dispense');
  await press(/Partial Dispense/);
  expect(valueOf(quantity)).toBe('20');
  await press(/^Next: Preview/);
  expect(valueOf(reason)).toBe('');
  expect(bodiesOf(server, PARTIAL)).toMatchObject([{ reason: 'Out of stock' }]);
});

test('who wants no rest gets no follow-up, also where the prescription closes with the part', async () => {
  const server = new StandIn();
  Object.assign(prescriptionOf(server.world, 'rx-1'), { status: 'active', workflowStatus: undefined });
  await openScreen('/prescription/rx-1', { as: 'pharmacist', server });
  await press(/Partial Dispense/);
  type('Quantity of Amlodipine 10 mg', '10');
  await press(/^Next: Preview/);
  await tapBox(/^Split & issue/);
  expect(screen.getByText(/^This prescription closes with what is handed over now/)).toBeTruthy();
  await press('Confirm -REM Dispense');
  await screen.findByText('Partial dispense recorded');
  expect(bodiesOf(server, PARTIAL)).toMatchObject([{ transferRemainder: false }]);
});

test('an ID check that ends late neither sends a refused dispense again nor closes another sheet', async () => {
  const server = await open('rx-1');
  let verify = () => {};
  server.answer('POST /pharmacies/patients/:id/verify-physical-id', () => new Promise<void>((done) => (verify = done)));
  await press('🪪 Verify Patient ID');
  type('ID Number', '12345678901');
  await press('Verify Patient ID');
  server.answer(DISPENSE, new Refusal(400, 'A code is needed', undefined, { requiresOtp: true }));
  await press('Dispense all');
  await screen.findByText('OTP required');
  await act(async () => verify());
  await screen.findByText('Patient Physical ID Verified!');
  expect(server.requests(DISPENSE)).toHaveLength(1);
  await enterCode(ONE_TIME_CODE);
  expect(bodiesOf(server, DISPENSE)[1]).toMatchObject({ otpCode: ONE_TIME_CODE });
});

test('what needs the code is never queued, and is tried again under the same key', async () => {
  const server = await open('rx-3');
  server.answer(PARTIAL, () => void (server.isAway = true));
  await press(/Partial Dispense/);
  await confirmPart();
  await screen.findByText(/cannot be saved offline/);
  expect(queued()).toEqual([]);
  server.isAway = false;
  await press('Confirm -REM Dispense');
  const [first, second] = bodiesOf(server, PARTIAL);
  expect(second?.idempotencyKey).toBe(first?.idempotencyKey);
});

test('a dispense that gets no answer waits under its key, even when the pharmacist has left', async () => {
  const server = await open('rx-1');
  let cutOff = () => {};
  server.answer(DISPENSE, () => new Promise<void>((done) => (cutOff = done)));
  await press('Dispense all');
  await act(async () => router.back());
  server.isAway = true;
  await act(async () => cutOff());
  const { idempotencyKey } = bodiesOf(server, DISPENSE)[0] ?? {};
  expect(queued()).toMatchObject([{ label: 'Dispense rx-1', idempotencyKey, payload: { paymentMode: 'cash' } }]);
  await act(() => syncQueue.clear());
});

test('what was handed over offline is not offered again until it has arrived and been read', async () => {
  const server = await open('rx-1');
  server.isAway = true;
  await press(/Partial Dispense/);
  type('Quantity of Amlodipine 10 mg', '10');
  type('Quantity of Metformin 500 mg', '0');
  await press(/^Next: Preview/);
  await screen.findByText(/^Without a network, nobody here gets to see/);
  await tapBox(/^Split & issue/);
  await press('Confirm -REM Dispense');
  await screen.findByText(/saved offline/);
  expect(address()).not.toContain('rx-1');
  server.isAway = false;
  const letGo = server.hold(PARTIAL);
  await act(async () => router.push('/prescription/rx-1'));
  await screen.findByText(/still waiting on this device/);
  expect(screen.queryByText('Dispense all')).toBeNull();
  await pass(1);
  await act(async () => letGo());
  await screen.findByText('Dispense all');
  expect(screen.getByText('20')).toBeTruthy();
});

test('after a dispense whose outcome could not be read, nothing more is handed over', async () => {
  const server = await open('rx-1');
  server.answer(PARTIAL, () => server.answer(READ, new Refusal(500, 'Down')));
  await press(/Partial Dispense/);
  await confirmPart();
  await screen.findByText('These quantities may lack the last dispense');
  expect(screen.queryByText('Dispense all')).toBeNull();
});

test('ticks and notes outlive a slow reading, but not a change by somebody else', async () => {
  const server = await open('rx-1');
  tick('Metformin 500 mg');
  await act(async () => router.push('/prescription/rx-2'));
  await act(async () => router.back());
  await pass(1);
  expect(server.requests(READ)).toHaveLength(3);
  await screen.findByText('Review -REM Partial (1 item)');
  Object.assign(prescriptionOf(server.world, 'rx-1').medications[0] ?? {}, { dispensedQty: 10, remainingQty: 20 });
  await act(async () => router.push('/prescription/rx-2'));
  await act(async () => router.back());
  await screen.findByText('This prescription has changed meanwhile');
  expect(screen.getByText('Dispense all')).toBeTruthy();
});

test('what was refused after its wait is not sent once more when it has been done by hand', async () => {
  const server = await open('rx-1');
  server.isAway = true;
  await press('Dispense all');
  await screen.findByText('Saved offline — will sync');
  server.isAway = false;
  server.answer(DISPENSE, new Refusal(403, 'Verify the patient first', 'CARE_VERIFICATION_REQUIRED'));
  await pass(60);
  expect(queued()).toMatchObject([{ status: 'failed' }]);
  server.answer(DISPENSE, () => ({}));
  await act(async () => router.push('/prescription/rx-1'));
  await press('Dispense all');
  await screen.findByText('Dispensed');
  expect(queued()).toEqual([]);
});

test('a part whose answer was lost is recorded once, and its PIN is not lost with it', async () => {
  const server = await open('rx-3');
  identityOf(server.world, 'pat-5').physicalIdVerified = true;
  prescriptionOf(server.world, 'rx-3').requiresOtp = false;
  const mend = server.lose(PARTIAL);
  await press(/Partial Dispense/);
  type('Quantity of Tramadol 50 mg', '6');
  await confirmPart();
  await screen.findByText('No answer came: this may have been recorded');
  expect(queued()).toEqual([]);
  await act(async () => router.back());
  mend();
  await act(async () => router.push('/prescription/rx-3'));
  const letGo = server.hold(PARTIAL);
  await press('Confirm -REM Dispense');
  await act(async () => router.back());
  await act(async () => letGo());
  await act(async () => router.push('/prescription/rx-3'));
  await screen.findByText('RX-26-0003-REM');
  expect(screen.queryByText('No answer came: this may have been recorded')).toBeNull();
  expect(stockOf(server.world, 'fac-3')[4]?.quantity).toBe(114);
});

test('a part that went out with its code, and whose answer was lost, still gives its PIN', async () => {
  const server = await open('rx-3');
  identityOf(server.world, 'pat-5').physicalIdVerified = true;
  await press(/Partial Dispense/);
  type('Quantity of Tramadol 50 mg', '6');
  await confirmPart();
  const mend = server.lose(PARTIAL);
  await enterCode(ONE_TIME_CODE);
  await screen.findByText('No answer came: this may have been recorded');
  mend();
  await press('Confirm -REM Dispense');
  await screen.findByText('RX-26-0003-REM');
  expect(stockOf(server.world, 'fac-3')[4]?.quantity).toBe(114);
});

test('who leaves a dispense under way comes back to it, has no second go, and finds the PIN that came meanwhile', async () => {
  const server = await open('rx-1');
  let letGo = () => {};
  const remainderPrescription = { prescriptionNumber: 'RX-26-0001-REM', transferPin: '701234' };
  server.answer(PARTIAL, () => new Promise((done) => (letGo = () => done({ remainderPrescription }))));
  await press(/Partial Dispense/);
  await confirmPart();
  await act(async () => router.back());
  await act(async () => router.push('/prescription/rx-1'));
  expect(await screen.findByRole('button', { name: /Partial Dispense/ })).toBeDisabled();
  await act(async () => letGo());
  await screen.findByText('701234');
});

test('after all of it was sent without an answer, a part can be handed over once the record shows neither', async () => {
  const server = await open('rx-3');
  identityOf(server.world, 'pat-5').physicalIdVerified = true;
  prescriptionOf(server.world, 'rx-3').requiresOtp = false;
  let letGo = () => {};
  server.answer(DISPENSE, () => {
    letGo = server.hold(READ);
    return new Refusal(503, 'Busy');
  });
  await press('Dispense all');
  await pass(10);
  await screen.findByText('These quantities may lack the last dispense');
  expect(screen.queryByRole('button', { name: /Partial Dispense/ })).toBeNull();
  await act(async () => letGo());
  await press(/Partial Dispense/);
  await screen.findByText(/^A dispense got no answer/);
  type('Quantity of Tramadol 50 mg', '6');
  await confirmPart();
  await screen.findByText('RX-26-0003-REM');
  expect(bodiesOf(server, PARTIAL)).toMatchObject([{ dispensedItems: [{ quantity: 6 }, {}] }]);
  expect(server.requests(DISPENSE)).toHaveLength(1);
});

test('what a colleague has handed out meanwhile is not handed out again', async () => {
  const server = await open('rx-1');
  const given = { dispensedQty: 10, remainingQty: 20 };
  Object.assign(prescriptionOf(server.world, 'rx-1').medications[0] ?? {}, given);
  await press('Dispense all');
  await screen.findByText(/^This has changed meanwhile, and nothing was sent/);
  await screen.findByText('20');
  expect(server.requests(DISPENSE)).toEqual([]);
  await press('Dispense all');
  await screen.findByText('Dispensed');
});

test.each([
  [
    'rx-1',
    'pharmacist',
    [/Transfer Rx/, 'Confirm & Transfer Prescription'],
    'POST /pharmacies/prescriptions/:id/transfer',
  ],
  ['rx-5', 'doctor', ['Cancel Rx', 'Confirm Cancel'], 'PATCH /pharmacies/prescriptions/:id/cancel'],
])(
  'what a colleague has handed over meanwhile, %s, %s moves nowhere else',
  async (id, as, [first = '', last], write) => {
    const server = await open(id, as);
    if (last) await press(first);
    Object.assign(prescriptionOf(server.world, id), { status: 'dispensed', workflowStatus: 'delivered' });
    await press(last ?? first);
    await screen.findByText('This prescription is delivered by now. Nothing was sent.');
    expect(server.requests(write)).toEqual([]);
  },
);

test('a reading from before a part was handed over does not bring it back', async () => {
  const server = await open('rx-1');
  const before = structuredClone(prescriptionOf(server.world, 'rx-1'));
  let arrive = () => {};
  await press(/Partial Dispense/);
  type('Quantity of Amlodipine 10 mg', '10');
  await press(/^Next: Preview/);
  await tapBox(/^Split & issue/);
  // One that was asked for on coming back to the app, and is answered last.
  server.answer(READ, () => new Promise((done) => (arrive = () => done(before))));
  await act(async () => router.push('/prescription/rx-2'));
  await act(async () => router.back());
  server.answer(READ, () => prescriptionOf(server.world, 'rx-1'));
  const letGo = server.hold(PARTIAL);
  await press('Confirm -REM Dispense');
  server.answer(READ, new Refusal(500, 'Down'));
  await act(async () => letGo());
  await pass(1);
  await act(async () => arrive());
  await screen.findByText('These quantities may lack the last dispense');
  expect(screen.queryByText('Dispense all')).toBeNull();
});

test('a refused dispense is told to who has left', async () => {
  const server = await open('rx-1');
  server.answer(DISPENSE, new Refusal(422, 'Recalled batch'));
  const letGo = server.hold(DISPENSE);
  await press('Dispense all');
  await act(async () => router.back());
  await act(async () => letGo());
  await screen.findByText('Chinedu Okeke: Recalled batch');
});

test('what was transferred is dispensed here no more, also without a network', async () => {
  const server = await open('rx-1');
  server.answer(READ, new Refusal(404, 'It is at another pharmacy'));
  await press('Dispense all');
  await screen.findByText('This prescription is no longer at this pharmacy.');
  server.isAway = true;
  await pass(30);
  expect(screen.queryByRole('button', { name: /Dispense/ })).toBeNull();
  expect(server.requests(DISPENSE)).toEqual([]);
  expect(queued()).toEqual([]);
});

test('notes that would not be sent, and a part that records no debt, are said before it goes', async () => {
  const server = await open('rx-1');
  fireEvent.changeText(screen.getAllByLabelText('Substitution note (optional)')[0] ?? screen.root, 'Another brand');
  await press('Dispense all');
  await screen.findByText('Your notes would not be sent');
  expect(server.requests(DISPENSE)).toEqual([]);
  await press('Review with the notes');
  await confirmPart();
  expect(bodiesOf(server, PARTIAL)).toMatchObject([{ dispensedItems: [{ substitutionNote: 'Another brand' }, {}] }]);
});

test('a part on credit records no debt, and says so', async () => {
  await open('rx-1');
  await press('Credit');
  await press(/Partial Dispense/);
  await screen.findByText('A part records no debt');
  await press('Go on without credit');
  await screen.findByText(/^Next: Preview/);
});

test('branches of one chain can be told apart, and one that takes no prescriptions is not offered', async () => {
  const server = await open('rx-1');
  const branch = { pharmacyId: 'p1', name: 'HealthFirst Pharmacy', status: 'active', city: 'Ikeja' };
  server.answer('GET /pharmacies', [branch, { pharmacyId: 'p2', name: 'Closed Chemist', status: 'suspended' }]);
  await press(/Transfer Rx/);
  await screen.findByText('Ikeja · Facility: p1');
  expect(screen.queryByText('Closed Chemist')).toBeNull();
});

test('what still waits for its clearance is not dispensed', async () => {
  const server = new StandIn();
  Object.assign(prescriptionOf(server.world, 'rx-1'), { flowStage: 'awaiting_onboard_pharmacist_review' });
  await openScreen('/prescription/rx-1', { as: 'pharmacist', server });
  await screen.findByText(/^⏳ Awaiting Quenmara Onboard/);
  expect(screen.queryByText('Dispense all')).toBeNull();
});

test('what is controlled is offered to no medicine store, in whole or in part', async () => {
  await open('rx-3');
  await press(/Transfer Rx/);
  await screen.findByRole('radio', { name: /Alpha Pharmacy/ });
  expect(screen.queryByText('Mama Ngozi Medicines')).toBeNull();
});

test('once the ID is verified, the tier that the refusal told gives way to the record', async () => {
  const server = await open('rx-1');
  server.answer(DISPENSE, new Refusal(403, 'ID first', 'CONTROLLED_MED_PHYSICAL_ID_REQUIRED', { verificationTier: 1 }));
  await press('Dispense all');
  await screen.findByText(/^Tier 1 —/);
  server.answer(DISPENSE, () => ({}));
  type('ID Number', '12345678901');
  await press('Verify Patient ID');
  await screen.findByText('Dispensed');
  await press('🪪 Verify Patient ID');
  await screen.findByText(/^Tier 2 —/);
});

test('a delivery whose reference is its order is still found by its prescription', async () => {
  const server = await open('rx-1');
  prescriptionOf(server.world, 'rx-1').workflowStatus = 'out_for_delivery';
  server.answer('GET /deliveries/facility', () => [
    { deliveryId: 'del-9', referenceId: 'order-9', prescriptionId: 'rx-1', agentName: 'Musa' },
  ]);
  await act(async () => router.push('/prescription/rx-1'));
  await screen.findByText('Rider: Musa');
});

test('refusals say what to do next', async () => {
  const server = await open('rx-1');
  server.answer(DISPENSE, new Refusal(409, 'It was Already Dispensed'));
  await press('Dispense all');
  await screen.findByText('Already dispensed');
  server.answer(DISPENSE, new Refusal(403, 'Verify the patient first', 'CARE_VERIFICATION_REQUIRED'));
  await press('Dispense all');
  await press('Verify Patient');
  expect(address()).toBe('/patient-verify');
});

test('the central pharmacist approves only with every check, and no medicine store for what is controlled', async () => {
  const server = await open('rx-5', 'platform_pharmacist');
  expect(screen.queryByText('Dispense all')).toBeNull();
  await press('Complete clinical review');
  await screen.findByText('Alpha Pharmacy');
  expect(screen.queryByText('Mama Ngozi Medicines')).toBeNull();
  await press('Approve and send electronically');
  await screen.findByText(/complete every clinical safety check/);
  const tickAll = () => screen.getAllByRole('checkbox').forEach((box) => fireEvent.press(box));
  tickAll();
  Object.assign(prescriptionOf(server.world, 'rx-5').medications[0] ?? {}, { duration: '30 days' });
  await press('Approve and send electronically');
  await screen.findByText(/^This has changed meanwhile, and nothing was sent/);
  await press('Approve and send electronically');
  await screen.findByText(/complete every clinical safety check/);
  tickAll();
  await press('Approve and send electronically');
  await screen.findByText('Approved and sent to the local pharmacy');
  expect(bodiesOf(server, 'POST /pharmacies/platform/prescriptions/:id/review')).toMatchObject([
    { decision: 'approve', allowOpenNetwork: true, clinicalChecks: { doseReviewed: true } },
  ]);
});

test('the prescriber revises the course, and with it the quantity, then cancels', async () => {
  const server = await open('rx-5', 'doctor');
  await press('Modify');
  type('Duration', 'until better');
  await press('Save Changes');
  await screen.findByText('Enter how much Tramadol 50 mg is to be dispensed');
  type('Duration', '3 days');
  await press('Save Changes');
  await screen.findByText('50 mg · every 8 hours · 3 days · oral');
  expect(prescriptionOf(server.world, 'rx-5').medications).toMatchObject([{ quantity: 9 }]);
  await press('Cancel Rx');
  await press('Confirm Cancel');
  await screen.findByText('✓ This prescription is cancelled.');
});

test('a revised course is not counted by words that did not come to its quantity', async () => {
  const server = new StandIn();
  // Two tablets of 500 mg each time.
  const course = { dosage: '1 g', frequency: 'three times daily', duration: '5 days', quantity: 30 };
  Object.assign(prescriptionOf(server.world, 'rx-5').medications[0] ?? {}, course);
  await openScreen('/prescription/rx-5', { as: 'doctor', server });
  await press('Modify');
  type('Frequency', 'TDS');
  await press('Save Changes');
  await screen.findByText('Enter how much Tramadol 50 mg is to be dispensed');
  expect(valueOf('Quantity to dispense')).toBe('');
});

test('a revised course of an inhaler is not counted by its doses', async () => {
  const server = new StandIn();
  prescriptionOf(server.world, 'rx-6').workflowStatus = 'pending_pharmacist_review';
  await openScreen('/prescription/rx-6', { as: 'doctor', server });
  await press('Modify');
  type('Dosage', '200mcg');
  type('Frequency', 'twice daily');
  await press('Save Changes');
  await screen.findByText('Enter how much Salbutamol inhaler is to be dispensed');
});

test('the visit that it came of can be read from it', async () => {
  const server = await open('rx-1');
  await press('View Linked Visit Record');
  await screen.findByText(/hypertension/i);
  expect(server.requests('GET /consultations/con-20/clinical-record')).toHaveLength(1);
});

test('a transfer without a target releases it to any counter, and its PIN outlives a lost answer', async () => {
  const server = await open('rx-1');
  const mend = server.lose(TRANSFER);
  await press(/Transfer Rx/);
  await press('Confirm & Transfer Prescription');
  await screen.findByText(/No answer came/);
  // The first one has arrived: its PIN is shown nowhere else.
  mend();
  const { transferPin } = prescriptionOf(server.world, 'rx-1');
  await screen.findByText('This prescription is no longer at this pharmacy.');
  await press('Confirm & Transfer Prescription');
  await screen.findByText(`Transferred! PIN: ${transferPin}`);
  await pass(60);
  screen.getByText(`Transfer PIN: ${transferPin}`);
  expect(bodiesOf(server, TRANSFER)[0]).toEqual({
    targetPharmacyId: null,
    reason: 'Prescription transferred to partner pharmacy',
  });
});
