import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { imagePicker } from '@/platform/imagePicker';

import { Refusal } from '../../../../dev/server/api';
import { labOrderOf, labOrders, type LabOrder } from '../../../../dev/server/records/labOrders';
import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass, press, type } from '../../../../dev/test/app';
import { bodiesOf, tap, tapOneOf } from '../../../../dev/test/sheet';
import { touch } from '../../../../dev/test/touch';

const PAYMENTS = 'POST /lab-front-desk/:labId/orders/:orderId/payments';
const SPECIMENS = 'POST /laboratories/orders/:orderId/specimens';
const RESULTS = 'POST /laboratories/orders/:orderId/results';
/** Money is taken from a bill that can't be read once the person has said so. */
const UNREAD = /^Whether a colleague was quicker could not be checked/;

/** The console with one of the stand-in's orders alone. */
async function openConsole(as: string, orderId: string, change: Partial<LabOrder> = {}) {
  const server = new StandIn();
  const order = Object.assign(labOrderOf(server.world, orderId), change);
  labOrders(server.world).splice(0, Infinity, order);
  await openScreen('/lab/incoming', { as, server });
  await screen.findByRole('tab', { name: /Processed/ });
  const sent = (route: string) => bodiesOf(server, route);
  return { server, order, sent };
}

afterEach(() => jest.restoreAllMocks());

test.each([
  ['laboratory-receptionist', ['Collect Payment']],
  ['lab_technician', ['Receive', 'Sample Collected']],
  ['lab_admin', ['Collect Payment', 'Receive', 'Sample Collected']],
])('%s is offered %j for an unpaid order', async (role, steps) => {
  await openConsole(role, 'lab-1');
  await screen.findByText('Segun Oladipo');
  const offered = ['Collect Payment', 'Receive', 'Sample Collected', 'Upload Results', 'Print Release'];
  expect(offered.filter((name) => screen.queryByRole('button', { name }))).toEqual(steps);
});

test('a payment whose answer never came goes out under the same key, also after its screen was left', async () => {
  const { server, sent } = await openConsole('laboratory-receptionist', 'lab-1');
  server.answer(PAYMENTS, new Refusal(504, 'Gateway timeout'));
  await press('Collect Payment');
  await press('POS Card');
  type('POS RRN / Slip Reference', 'RRN-1');
  for (const amount of ['7500', '7500', '7000']) {
    if (sent(PAYMENTS).length) await press('Collect Payment');
    type('Amount Collected (₦)', amount);
    await press('Issue Receipt & Clear Gate #1');
    await pass(1);
    await press('Cancel');
    // The same order is offered on the tab behind the console.
    if (router.canGoBack()) act(() => router.back());
  }
  const [first, again, other] = sent(PAYMENTS).map(({ idempotencyKey }) => idempotencyKey);
  expect(first).toMatch(/^lab_fd_pay_/);
  expect([again === first, other === first]).toEqual([true, false]);
  expect(sent(PAYMENTS)[2]).toMatchObject({ entries: [{ posRrn: 'RRN-1' }] });
});

test("a part payment that has arrived without an answer leaves its slip's number to no other one", async () => {
  const { server } = await openConsole('laboratory-receptionist', 'lab-1');
  const mend = server.lose(PAYMENTS);
  await press('Collect Payment');
  await press('POS Card');
  type('POS RRN / Slip Reference', 'RRN-1');
  type('Amount Collected (₦)', '500');
  await press('Issue Receipt & Clear Gate #1');
  mend();
  await pass(20);
  expect(screen.getByLabelText('Amount Collected (₦)')).toHaveDisplayValue('');
  await press('POS Card');
  expect(screen.getByLabelText('POS RRN / Slip Reference')).toHaveDisplayValue('');
});

test("a payment that never arrived isn't said to have, though another desk has taken one since", async () => {
  const { server, order, sent } = await openConsole('laboratory-receptionist', 'lab-1');
  await press('Collect Payment');
  await press('POS Card');
  type('Amount Collected (₦)', '500');
  server.isAway = true;
  await press('Issue Receipt & Clear Gate #1');
  await screen.findByText(/^No answer came/);
  server.isAway = false;
  order.balanceDueNgn -= 300;
  await screen.findAllByText(/^This has changed\./, {}, { timeout: 60_000 });
  await pass(1);
  expect(screen.queryByText(/has arrived after all/)).toBeNull();
  type('Amount Collected (₦)', '500');
  await press('Issue Receipt & Clear Gate #1');
  await pass(1);
  expect(sent(PAYMENTS)).toMatchObject([{ entries: [{ tender: 'pos_card', amountNgn: 500 }] }]);
});

test('a payment that never arrived is sent again from a new opening as it was, with its rest on credit and the fee waived', async () => {
  const { server, sent } = await openConsole('laboratory-receptionist', 'lab-1');
  await press('Collect Payment');
  type('Amount Collected (₦)', '3000');
  await tap(/^Defer remaining/, 'switch');
  await tap(/^Waive/, 'switch');
  server.isAway = true;
  await press('Issue Receipt & Clear Gate #1');
  await screen.findByText(/^No answer came/);
  server.isAway = false;
  await press('Cancel');
  await press('Collect Payment');
  await press('Issue Receipt & Clear Gate #1');
  await screen.findByText('₦3,000 collected + ₦4,500 deferred to credit');
  expect(sent(PAYMENTS)).toMatchObject([{ waivePayLaterFee: true }]);
});

test('after a payment by card that arrived unheard of, the next one begins as cash', async () => {
  const { server, order, sent } = await openConsole('laboratory-receptionist', 'lab-1');
  await press('Collect Payment');
  await press('POS Card');
  type('Amount Collected (₦)', '3000');
  const mend = server.lose(PAYMENTS);
  server.answer('GET /laboratories/:labId/orders', new Refusal(500, 'Down'));
  await press('Issue Receipt & Clear Gate #1');
  await screen.findByText(UNREAD);
  await press('Issue Receipt & Clear Gate #1');
  await screen.findByText(/^No answer came/);
  await press('Cancel');
  mend();
  server.answer('GET /laboratories/:labId/orders', () => [order]);
  await pass(20);
  await press('Collect Payment');
  type('Amount Collected (₦)', '4500');
  await press('Issue Receipt & Clear Gate #1');
  await pass(1);
  expect(sent(PAYMENTS)[1]).toMatchObject({ entries: [{ tender: 'cash', amountNgn: 4500 }] });
});

test('a receipt at the bench is for what is still due and never guessed, and the specimen follows it with the new version', async () => {
  const { sent } = await openConsole('lab_admin', 'lab-1', { paymentStatus: 'partial', balanceDueNgn: 2500 });
  await press('Sample Collected');
  await press(/^Allocate Tube Code/);
  await screen.findByText(/^Gate #1 Locked: collect front-desk receipt/);

  expect(screen.getByLabelText('Amount (NGN)')).toHaveDisplayValue('2500');
  type('Amount (NGN)', '2,0');
  await press('Mark Paid');
  await screen.findByText('Enter a valid amount paid (greater than ₦0).');
  type('Amount (NGN)', '');
  await press('POS');
  await press('Mark Paid');
  await pass(1);
  expect(sent(PAYMENTS)).toMatchObject([{ entries: [{ tender: 'pos_card', amountNgn: 2500 }] }]);
  expect(screen.queryByLabelText('Amount (NGN)')).toBeNull();

  await press(/^Allocate Tube Code/);
  await screen.findByText('Tube code issued: #001-SO-E');
  expect(sent(SPECIMENS).map(({ expectedVersion }) => expectedVersion)).toEqual([1, 2]);
  expect(screen.getByRole('button', { name: 'Marker Confirmed & Tube Ready' })).toBeDisabled();
});

test("a colleague's change while the sheet is open is caught, although the list has read it", async () => {
  const { order } = await openConsole('lab_technician', 'lab-2');
  await press('Sample Collected');
  order.entityVersion += 1;
  await pass(20);
  await press(/^Allocate Tube Code/);
  await screen.findByText(/^This order has changed/);
});

test('a receipt that the list has yet to read is no change that keeps the tube from its code', async () => {
  const { server, order } = await openConsole('lab_admin', 'lab-1');
  await press('Sample Collected');
  server.answer('GET /laboratories/:labId/orders', new Refusal(500, 'Down'));
  await press('Mark Paid');
  await screen.findByText(UNREAD);
  await press('Mark Paid');
  await pass(1);
  server.answer('GET /laboratories/:labId/orders', () => [order]);
  await press(/^Allocate Tube Code/);
  await screen.findByText('Tube code issued: #001-SO-E');
});

test('an order that is received while its specimen is being drawn gets its tube code all the same', async () => {
  const { order } = await openConsole('lab_technician', 'lab-2');
  await press('Sample Collected');
  Object.assign(order, { status: 'processing', entityVersion: order.entityVersion + 1 });
  await press(/^Allocate Tube Code/);
  await screen.findByText('Tube code issued: #002-NO-F');
});

test('a bill that was paid at the desk meanwhile is neither taken again nor holds the tube up', async () => {
  const { order, sent } = await openConsole('lab_technician', 'lab-1');
  await press('Sample Collected');
  await screen.findByLabelText('Amount (NGN)');
  Object.assign(order, { paymentStatus: 'paid', balanceDueNgn: 0, entityVersion: order.entityVersion + 1 });
  await pass(20);
  expect(screen.queryByLabelText('Amount (NGN)')).toBeNull();
  await press(/^Allocate Tube Code/);
  await screen.findByText('Tube code issued: #001-SO-E');
  expect(sent(PAYMENTS)).toEqual([]);
});

test('the desk takes no money for what has been paid for since, and a receipt is recorded once while the list is old', async () => {
  const { server, order, sent } = await openConsole('lab_admin', 'lab-1');
  await press('Sample Collected');
  server.answer('GET /laboratories/:labId/orders', new Refusal(500, 'Down'));
  for (const time of [1, 2]) {
    await press('Mark Paid');
    await pass(time);
  }
  await tapOneOf('Close', -1);

  await press('Collect Payment');
  server.answer('GET /laboratories/:labId/orders', () => [order]);
  await pass(20);
  expect(screen.getByLabelText('Amount Collected (₦)')).toHaveDisplayValue('');
  await press('Issue Receipt & Clear Gate #1');
  await screen.findByText('This order has been paid for or cleared meanwhile.');
  expect(sent(PAYMENTS)).toHaveLength(1);
});

test('for a test that nobody knows the tube of, none is chosen beforehand', async () => {
  const { sent } = await openConsole('lab_technician', 'lab-2', { tests: [{ name: 'Ferritin' }] });
  await press('Sample Collected');
  await press(/^Allocate Tube Code/);
  await screen.findByText('Choose the tube that these tests go into.');
  await press('S · SST (Gold)');
  await press(/^Allocate Tube Code/);
  await screen.findByText(/^Tube code issued/);
  expect(sent(SPECIMENS)).toMatchObject([{ containerSuffix: 'S', collectionType: 'SST Serum' }]);
});

test('a tube whose code did not come back is not confirmed', async () => {
  const { server } = await openConsole('lab_technician', 'lab-1', { paymentStatus: 'paid' });
  server.answer(SPECIMENS, {});
  await press('Sample Collected');
  await press(/^Allocate Tube Code/);
  await screen.findByText(/^No tube code came back/);
  expect(screen.queryByText('Marker Confirmed & Tube Ready')).toBeNull();
});

test('a rejected sample is drawn again as a redraw', async () => {
  const { sent } = await openConsole('lab_technician', 'lab-3');
  await press('Reject Sample');
  await press('Lipemic / turbid sample');
  await press('Reject Sample & Queue Redraw');
  await screen.findByText('Rejected (LIPEMIC): Lipemic / turbid sample');
  await press('Redraw (-R1)');
  await press(/^Allocate Tube Code/);
  await screen.findByText('Tube code issued: #003-SA-S-R1');
  expect(sent(SPECIMENS)).toMatchObject([{ specimenKey: 'redraw_1' }]);
});

test('a critical result goes with its report image and leads on to the read-back', async () => {
  const uri = 'data:image/png;base64,UEhPVE8=';
  jest.spyOn(imagePicker, 'pickSeveral').mockResolvedValue([{ uri, type: 'image/png' }]);
  const { server, order, sent } = await openConsole('lab_technician', 'lab-3', { tests: [{ name: 'Potassium' }] });
  server.answer('GET *UEhPVE8=', 'the picture');
  await press('Upload Results');
  type('Result Value', '2.1');
  type('Reference Range', '3.5 - 5.1');
  await press('Critical');
  await press('📤 Upload Report');
  await screen.findByText('1 file(s) attached');
  server.answer('GET /laboratories/:labId/staff', [
    null,
    { role: 'doctor', userId: 'on-call', profile: { firstName: 'Dr. Ada', lastName: 'Obi' } },
  ]);
  // The doctor is called before the list has been read again.
  const letGo = server.hold('GET /laboratories/:labId/orders');
  await press('Submit Results');
  await screen.findByDisplayValue(order.doctorId);
  letGo();
  await press('Dr. Ada Obi');
  await press('Log Critical Alert & Read-Back');
  await screen.findByText('Critical-value alert & read-back logged');
  // Whatever the order's priority was.
  screen.getByText('CRITICAL');
  expect(sent(RESULTS)).toMatchObject([{ attachedFiles: [{ name: 'report_0.jpg', mimeType: 'image/png' }] }]);
  expect(sent(`POST /laboratories/results/${order.resultId}/critical-alert`)).toMatchObject([
    { testName: 'Potassium', value: '2.1', criticalDirection: 'low', notifiedDoctor: 'on-call', patientId: 'pat-10' },
  ]);
});

test('every critical value leads to its read-back, and one that was closed stays on offer; a blank is not normal', async () => {
  const names = ['Potassium', 'Glucose', 'Sodium', 'Urea'];
  const { order, sent } = await openConsole('lab_technician', 'lab-3', { tests: names.map((name) => ({ name })) });
  await press('Upload Results');
  const values = screen.getAllByLabelText('Result Value');
  const flags = screen.getAllByRole('button', { name: 'Critical' });
  // A number doesn't tell whose it is.
  for (const place of [0, 1, 2]) fireEvent.changeText(values[place] ?? screen.root, '2.5');
  for (const place of [0, 1]) await touch(flags[place] ?? screen.root);
  await press('Submit Results');
  await screen.findByDisplayValue('Potassium');
  await tapOneOf('Close', -1);
  await screen.findByDisplayValue('Glucose');
  await press('Log Critical Alert & Read-Back');
  await screen.findByText('Critical-value alert & read-back logged');
  await press('Critical Read-Back (1 due)');
  await screen.findByDisplayValue('Potassium');
  await press('Log Critical Alert & Read-Back');
  await screen.findByRole('button', { name: 'Critical Read-Back' });
  expect(sent(`POST /laboratories/results/${order.resultId}/critical-alert`)).toMatchObject([
    { testName: 'Glucose' },
    { testName: 'Potassium' },
  ]);
  expect(sent(RESULTS)[0]?.tests).toMatchObject([{}, {}, { status: 'normal' }, { testName: 'Urea', value: '' }]);
  expect(sent(RESULTS)[0]?.tests).not.toMatchObject([{}, {}, {}, { status: 'normal' }]);
});

test('a value outside its range that was left at normal is asked about once', async () => {
  const tests = ['Malaria', 'HBsAg', 'Blood group', 'Rhesus factor'].map((name) => ({ name }));
  const { sent } = await openConsole('lab_technician', 'lab-3', { tests });
  await press('Upload Results');
  screen.getAllByLabelText('Result Value').forEach((field) => fireEvent.changeText(field, 'Positive'));
  await press('Submit Results');
  await screen.findByText(/^Malaria Positive, HBsAg Positive: outside the range, yet flagged normal/);
  expect(sent(RESULTS)).toEqual([]);
  await pass(1);
  await press('Submit Results');
  await screen.findByText('Results submitted — awaiting QC review');
});

test('after a lost answer a critical alert is logged once, under its result', async () => {
  const { server, order, sent } = await openConsole('lab_technician', 'lab-3', { tests: [{ name: 'Potassium' }] });
  server.answer(RESULTS, () => {
    Object.assign(order, { status: 'awaiting_validation', resultId: 'res-77' });
    return {};
  });
  await press('Upload Results');
  type('Result Value', '6.8');
  await press('Critical');
  await press('Submit Results');
  await screen.findByDisplayValue('Potassium');
  const alerts = 'POST /laboratories/results/res-77/critical-alert';
  const mend = server.lose(alerts);
  await press('Log Critical Alert & Read-Back');
  await screen.findByText(/No answer came/);
  mend();
  await press('Log Critical Alert & Read-Back');
  await screen.findByText('Critical-value alert & read-back logged');
  const keys = server.requests(alerts).map(({ headers }) => headers['idempotency-key']);
  expect([keys.length, new Set(keys).size]).toEqual([2, 1]);
  expect(sent('POST /laboratories/results/lab-3/critical-alert')).toEqual([]);
});

test('a critical value stays due after a lost answer, a release by a colleague and a restart, until it is logged', async () => {
  const { server, order } = await openConsole('lab_technician', 'lab-3', { tests: [{ name: 'Potassium' }] });
  await press('Upload Results');
  type('Result Value', '7.2');
  await press('Critical');
  server.lose(RESULTS);
  await press('Submit Results');
  await screen.findByText(/No answer came/);
  await pass(1);
  await tapOneOf('Close', -1);
  await screen.findByDisplayValue('7.2');
  await tapOneOf('Close', -1);
  order.status = 'validated';
  await pass(20);
  await screen.findByRole('button', { name: 'Critical Read-Back (1 due)' });

  screen.unmount();
  await openScreen('/lab/incoming', { as: 'lab_technician', server });
  await press('Critical Read-Back (1 due)');
  await press('Log Critical Alert & Read-Back');
  await screen.findByText('Critical-value alert & read-back logged');
  await pass(1);
  expect(screen.queryByRole('button', { name: /^Critical Read-Back/ })).toBeNull();
});

test('a critical value that a colleague has read back to the doctor is due no more', async () => {
  const { server, order } = await openConsole('lab_technician', 'lab-3', { tests: [{ name: 'Potassium' }] });
  await press('Upload Results');
  type('Result Value', '7.2');
  await press('Critical');
  await press('Submit Results');
  await screen.findByDisplayValue('7.2');
  await tapOneOf('Close', -1);
  await screen.findByRole('button', { name: 'Critical Read-Back (1 due)' });
  const logged = { testName: 'Potassium', value: '7.2' };
  const alerts = [{ ...logged, resultId: 'yesterday' }];
  server.answer('GET /laboratories/:labId/critical-alerts', alerts);
  await pass(61);
  screen.getByRole('button', { name: 'Critical Read-Back (1 due)' });
  await press('Critical Read-Back (1 due)');
  alerts.push({ ...logged, resultId: String(order.resultId) });
  await pass(61);
  screen.getByDisplayValue('7.2');
  await tapOneOf('Close', -1);
  await pass(61);
  screen.getByRole('button', { name: 'Critical Read-Back' });
});

test.each([
  ['Upload Results', 'lab-3', 'sample_rejected', 'Submit Results', RESULTS],
  [
    'Reject Sample',
    'lab-3',
    'validated',
    'Reject Sample & Queue Redraw',
    'POST /laboratories/orders/:orderId/reject-sample',
  ],
  ['QC Review', 'lab-5', 'validated', 'Approve QC', 'POST /laboratories/orders/:orderId/qc-approve'],
  [
    'MLSCN Release Sign-Off',
    'lab-6',
    'validated',
    'Authorize & Release Result',
    'POST /laboratories/orders/:orderId/validate',
  ],
])('%s is not carried out once a colleague has moved the order on', async (open, id, status, send, route) => {
  const { order, sent } = await openConsole('lab_technician', id, { deltaWarnings: [] });
  await press(open);
  if (id === 'lab-6') await tap(/^I verify specimen match/, 'checkbox');
  order.status = status;
  // A result that goes out is checked though the list has yet to be read.
  if (id !== 'lab-6') await pass(20);
  await tapOneOf(send, -1);
  await screen.findByText(/^This is “.*” by now. Nothing was sent.$/);
  expect(sent(route)).toEqual([]);
});

test('a result that was corrected meanwhile is looked at before it is released', async () => {
  const { order, sent } = await openConsole('lab_technician', 'lab-6', { deltaWarnings: [], balanceDueNgn: 500 });
  await press('MLSCN Release Sign-Off');
  await tap(/^I verify specimen match/, 'checkbox');
  Object.assign(order, { entityVersion: order.entityVersion + 1, balanceDueNgn: 200 });
  await pass(20);
  expect(screen.getByRole('checkbox', { name: /^I verify specimen match/ })).toBeChecked();
  const deltaWarnings = [{ analyteCode: 'HBA1C', message: 'HbA1c doubled' }];
  Object.assign(order, { entityVersion: order.entityVersion + 2, balanceDueNgn: 0, deltaWarnings });
  await tapOneOf('Authorize & Release Result', -1);
  await screen.findByText(/^This has changed meanwhile, and nothing was sent/);
  await screen.findByText(/HbA1c doubled/);
  expect(screen.getByRole('checkbox', { name: /^I verify specimen match/ })).not.toBeChecked();
  expect(sent('POST /laboratories/orders/:orderId/validate')).toEqual([]);
});

test('a redraw that has come in is not rejected for the tube in hand', async () => {
  const { order, sent } = await openConsole('lab_technician', 'lab-3');
  await press('Reject Sample');
  Object.assign(order, { entityVersion: order.entityVersion + 2, handwrittenCode: '003-SA-S-R1' });
  await pass(20);
  await tapOneOf('Reject Sample & Queue Redraw', -1);
  await screen.findByText(/^Another tube has come in/);
  expect(sent('POST /laboratories/orders/:orderId/reject-sample')).toEqual([]);
});

test('results for a sample that is back on the bench are no second try of those without an answer', async () => {
  const { server, order } = await openConsole('lab_technician', 'lab-3', { tests: [{ name: 'Potassium' }] });
  const mend = server.lose(RESULTS);
  await press('Upload Results');
  type('Result Value', '4.2');
  await press('Submit Results');
  await screen.findByText(/No answer came/);
  mend();
  await tapOneOf('Close', -1);
  Object.assign(order, { status: 'processing', resultId: undefined, entityVersion: order.entityVersion + 1 });
  await pass(20);
  await press('Upload Results');
  await press('Submit Results');
  await screen.findByText(/^This has changed since your first try/);
  await pass(1);
  await press('Submit Results');
  await screen.findByText('Results submitted — awaiting QC review');
  expect(order.status).toBe('qc_pending');
});

test('a critical value that may have arrived stays due after a corrected try, until its sample is rejected', async () => {
  const { server } = await openConsole('lab_technician', 'lab-3', { tests: [{ name: 'Potassium' }] });
  server.answer(RESULTS, new Refusal(504, 'Late'));
  await press('Upload Results');
  for (const [value, flag] of [
    ['7.2', 'Critical'],
    ['4.2', 'Normal'],
  ] as const) {
    type('Result Value', value);
    await press(flag);
    await press('Submit Results');
    await pass(1);
  }
  await tapOneOf('Close', -1);
  await screen.findByDisplayValue('7.2');
  await tapOneOf('Close', -1);
  await press('Reject Sample');
  await tapOneOf('Reject Sample & Queue Redraw', -1);
  await screen.findByText(/^Sample rejected/);
  expect(screen.queryByRole('button', { name: /^Critical Read-Back/ })).toBeNull();
});

test('a result entry that was left is there again for the same tube alone', async () => {
  const { order, sent } = await openConsole('lab_technician', 'lab-3', { tests: [{ name: 'Potassium' }] });
  await press('Upload Results');
  type('Result Value', '4.1');
  await tapOneOf('Close', -1);
  await press('Upload Results');
  expect(screen.getByLabelText('Result Value')).toHaveDisplayValue('4.1');
  await tapOneOf('Close', -1);
  order.handwrittenCode = '003-SA-S-R1';
  await pass(20);
  await press('Upload Results');
  expect(screen.getByLabelText('Result Value')).toHaveDisplayValue('');
  expect(sent(RESULTS)).toEqual([]);
});

test('"already submitted" is success only after this form\'s own lost answer, with the same values', async () => {
  const { server } = await openConsole('lab_technician', 'lab-3', { tests: [] });
  const taken = new Refusal(409, 'A colleague was first', 'AWAITING_VALIDATION');
  await press('Upload Results');
  type('Result Value', '12');
  for (const refusal of [taken, new Refusal(502, 'Bad gateway')]) {
    server.answer(RESULTS, refusal);
    await press('Submit Results');
    await screen.findByText(refusal.message);
    expect(screen.getByLabelText('Result Value')).toHaveDisplayValue('12');
  }
  server.answer(RESULTS, taken);
  type('Result Value', '21');
  await press('Submit Results');
  await screen.findByText(taken.message);
  type('Result Value', '12');
  await press('Submit Results');
  await screen.findByText('Results submitted — awaiting QC review');
});

test('a flagged result is released only with the checklist and a note, and is not offered again meanwhile', async () => {
  const { server, order, sent } = await openConsole('lab_technician', 'lab-6', {
    handwrittenCode: undefined,
    pendingRedrawCode: '006-R1',
  });
  await press('MLSCN Release Sign-Off');
  // A redraw that was never drawn is no tube of this result.
  expect(screen.queryByText(/Tube: #006-R1/)).toBeNull();
  expect(screen.getByRole('button', { name: 'Authorize & Release Result' })).toBeDisabled();
  await tap(/^I verify specimen match/, 'checkbox');
  await press('Authorize & Release Result');
  await screen.findByText(/^Provide a delta review note/);
  type('Delta Review Note (required)', ' Repeated ');
  server.answer('GET /laboratories/:labId/orders', () =>
    order.status === 'validated' ? new Promise((done) => setTimeout(done, 3000, [])) : [order],
  );
  await tap('Authorize & Release Result');
  expect(screen.getByRole('button', { name: 'Authorize & Release Result' })).toBeDisabled();
  await pass(3);
  expect(screen.queryByText('MLSCN Result Release Sign-Off')).toBeNull();
  await screen.findByText('No incoming orders');
  expect(sent('POST /laboratories/orders/lab-6/validate')).toEqual([
    { mode: 'strict_four_eyes', soloReleaseChecklistCompleted: true, deltaReviewedNote: 'Repeated' },
  ]);
});

test("a balance holds the print back until a supervisor's PIN, and the next print is a reprint", async () => {
  const { sent } = await openConsole('laboratory-receptionist', 'lab-7');
  await tap(/Processed/, 'tab');
  await press('Print & Handout');
  await press('Authorize Original Print');
  await screen.findByText('A balance is due on this order');
  type('Supervisor Override PIN (Gate #2)', '2468');
  await press('Authorize Original Print');
  await screen.findByText('✓ Authorized: ORIGINAL');
  await press('Authorize Reprint Copy');
  await screen.findByText('Enter a brief reason before issuing a reprint copy');

  await press('Clinic courier');
  await press('Record Physical Handout');
  await screen.findByText('Enter the representative or courier name');
  type('Collector Full Name', 'Musa');
  await tap(/^Confirm photo ID/, 'checkbox');
  await press('Record Physical Handout');
  await screen.findByRole('button', { name: 'Reprint / Handout' });
  expect(sent('POST /lab-front-desk/fac-5/orders/lab-7/handout')).toEqual([
    { collectedBy: 'courier', representativeName: 'Musa', idVerified: true },
  ]);
});

test('a print that arrived without an answer is not offered as the original again', async () => {
  const { server, order } = await openConsole('laboratory-receptionist', 'lab-7', { balanceDueNgn: 0 });
  server.answer('POST /lab-front-desk/fac-5/orders/lab-7/print-release', () => {
    order.printCount = 1;
    return new Refusal(504, 'Gateway timeout');
  });
  await tap(/Processed/, 'tab');
  await press('Print & Handout');
  await press('Authorize Original Print');
  await screen.findByRole('button', { name: 'Authorize Reprint Copy' });
});

test('a tube that is looked up leads to its next step; an unknown code leaves no patient standing', async () => {
  await openConsole('lab_technician', 'lab-3');
  type('Quick Tube / Code Lookup', ' #003-SA ');
  await press('Lookup');
  await screen.findByText('2-Factor Match: Sani Abdullahi');
  await press('Open Order');
  await screen.findByText('Upload Lab Results');
  await press('Close');
  await pass(1);
  type('Quick Tube / Code Lookup', '999');
  await press('Lookup');
  await screen.findAllByText('Specimen not found');
  expect(screen.queryByText(/^2-Factor Match/)).toBeNull();
});

test.each([
  ['qc_pending', 'Review the submitted results before approving for validation.'],
  ['validated', 'Print Release & Result Handout'],
  ['cancelled', 'Sani Abdullahi: no step is due here. Cancelled.'],
])('a tube of an order that is %s leads to no second drawing', async (status, shown) => {
  await openConsole('lab_technician', 'lab-3', { status, resultId: 'res-1' });
  type('Quick Tube / Code Lookup', '003-SA');
  await press('Lookup');
  await press('Open Order');
  await screen.findByText(shown);
});

test('the second half of a bill is a payment of its own, though the list could not be read in between', async () => {
  const { server, order, sent } = await openConsole('laboratory-receptionist', 'lab-1');
  server.answer('GET /laboratories/:labId/orders', new Refusal(500, 'Down'));
  for (const balance of [3750, 0]) {
    await press('Collect Payment');
    type('Amount Collected (₦)', '3750');
    await press('Issue Receipt & Clear Gate #1');
    await screen.findByText(UNREAD);
    await press('Issue Receipt & Clear Gate #1');
    await pass(12);
    expect(order.balanceDueNgn).toBe(balance);
  }
  expect(sent(PAYMENTS)).toHaveLength(2);
});

test('a bill that a colleague has paid a part of puts no old deposit, and no rest of it, on credit', async () => {
  const { order, sent } = await openConsole('laboratory-receptionist', 'lab-1');
  await press('Collect Payment');
  await press('Credit');
  type('Upfront Deposit Collected Now (₦, optional / 0)', '2000');
  order.balanceDueNgn = 5000;
  await pass(20);
  await press('Approve Retail Credit & Clear Gate #1');
  await screen.findAllByText(/^This has changed\. If you had sent your amount, it may have arrived/);
  expect(sent(PAYMENTS)).toEqual([]);
});

test('a match that stays on show is not paid for twice', async () => {
  const { sent } = await openConsole('laboratory-receptionist', 'lab-1', { handwrittenCode: '001-SO-E' });
  type('Quick Tube / Code Lookup', '001-SO');
  await press('Lookup');
  await press('Open Order');
  await press('Issue Receipt & Clear Gate #1');
  await pass(1);
  await press('Open Order');
  expect(sent(PAYMENTS)).toHaveLength(1);
  expect(screen.queryByText(/^Collect Front-Desk Payment|^Gate #1 Unpaid/)).toBeNull();
});

test('an administrator fills the catalogue, and logs a print and a handout with one tap each', async () => {
  const { order } = await openConsole('lab_admin', 'lab-7', { balanceDueNgn: 0 });
  await press('Seed Nigeria Catalog');
  await screen.findByText(/^Seeded [1-9]\d* tests & [1-9]\d* panels$/);
  await tap(/Processed/, 'tab');
  await press('Print Release');
  await screen.findByText('Print release logged');
  await pass(1);
  await press('Record Handout');
  await screen.findByRole('button', { name: 'Reprint / Handout' });
  expect(order.printCount).toBe(1);
});

test("what comes late of one patient's print is not taken for the patient's whose sheet has been opened since", async () => {
  const server = new StandIn();
  const [owing, paid] = ['lab-7', 'lab-8'].map((id) => labOrderOf(server.world, id)) as [LabOrder, LabOrder];
  owing.balanceDueNgn = 5000;
  labOrders(server.world).splice(0, Infinity, owing, paid);
  await openScreen('/lab/incoming', { as: 'laboratory-receptionist', server });
  await tap(/Processed/, 'tab');
  const letGo = server.hold('POST /lab-front-desk/:labId/orders/:orderId/print-release');
  await tapOneOf('Print Release', 0);
  await press('Reprint / Handout');
  letGo();
  await screen.findByText(`${owing.patientName}: A balance is due on this order`);
});

test('an administrator claims a stray run and closes a conflict', async () => {
  const { order } = await openConsole('lab_admin', 'lab-3');
  await press('Analyzer & Sync (2)');
  await press('Claim to Order');
  await screen.findByText(/^Enter the target Order ID/);
  type('Target Order ID to claim run', ' lab-3 ');
  await press('Claim to Order');
  await screen.findByText('No unmatched LIS analyzer runs.');
  await press('Mark Resolved');
  await screen.findByText('Zero unresolved offline sync conflicts.');
  expect(order.status).toBe('awaiting_validation');
});

test('a stray run takes no released order back into validation', async () => {
  const { order, sent } = await openConsole('lab_admin', 'lab-6');
  await press('Analyzer & Sync (2)');
  type('Target Order ID to claim run', 'LAB-2026-0006');
  order.status = 'validated';
  await pass(20);
  await press('Claim to Order');
  await screen.findByText('This order is finished, and takes no more values.');
  expect(sent('POST /laboratories/:labId/unmatched-runs/:runId/claim')).toEqual([]);
});

test("the platform's administrator looks on with a reason, until the server has forgotten the choice", async () => {
  const server = await openScreen('/lab/incoming', { as: 'super_admin' });
  await press('Open Clearwater Laboratory');
  type('Reason', 'Audit');
  await press('Open laboratory');
  await screen.findByText('Segun Oladipo');
  expect(screen.queryByRole('button', { name: /Receive|Collect Payment|Gate #1/ })).toBeNull();

  server.answer('GET /laboratories/:labId/orders', new Refusal(403, 'Choose again', 'FACILITY_CONTEXT_REQUIRED'));
  await pass(15);
  await screen.findByText('Choose a laboratory');
  await press('Open Clearwater Laboratory');
  server.answer('GET /laboratories/:labId/orders', []);
  type('Reason', 'Audit');
  await press('Open laboratory');
  await screen.findByText('No incoming orders');
});

test('an order that is being received stays busy, whatever becomes of another', async () => {
  const server = new StandIn();
  server.answer('PATCH /laboratories/orders/lab-1/status', () => new Promise(() => {}));
  await openScreen('/lab/incoming', { as: 'lab_technician', server });
  for (const button of await screen.findAllByRole('button', { name: 'Receive' })) fireEvent.press(button);
  await screen.findByText('Order received — status: processing');
  await pass(1);
  expect(labOrderOf(server.world, 'lab-2').status).toBe('processing');
  expect(screen.getByRole('button', { name: 'Receive' })).toBeDisabled();
});

test.each([
  ['settled', { balanceDueNgn: 0 }],
  ['put on credit', { paymentStatus: 'credit' }],
])('a bill that another desk has just %s is not settled again from an old list', async (_, change) => {
  const { order, sent } = await openConsole('laboratory-receptionist', 'lab-1');
  await press('Collect Payment');
  Object.assign(order, change);
  await press('Issue Receipt & Clear Gate #1');
  await screen.findByText(/^This has changed meanwhile, and nothing was sent/);
  expect(sent(PAYMENTS)).toEqual([]);
});

test('results that were corrected are approved anew, though the first approval had no answer', async () => {
  const { server, order } = await openConsole('lab_technician', 'lab-5');
  const mend = server.lose('POST /laboratories/orders/:orderId/qc-approve');
  for (const time of [1, 2]) {
    Object.assign(order, { status: 'qc_pending', qcApprovedAt: undefined });
    await pass(20);
    await press('QC Review');
    await press('Approve QC');
    await pass(1);
    if (time === 1) await press('Cancel');
    mend();
  }
  expect(order.status).toBe('awaiting_validation');
});
