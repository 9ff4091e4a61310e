import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { Refusal } from '../../../../dev/server/api';
import { imagingOrderOf, imagingResultOf } from '../../../../dev/server/records/imagingOrders';
import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { bodiesOf, tap, tapOneOf } from '../../../../dev/test/sheet';

const PAY = 'PATCH /radiology/orders/img-1/pay';
const FINALIZE = 'POST /radiology/results/rad-result-4/finalize';

test.each([
  ['rad_technician', ['Push MWL', 'Cancel order', 'Score']],
  ['rad_admin', ['Push MWL', 'Cancel order', 'Score', 'Assign Radiologist']],
  ['imaging-doctor', ['Sign Off']],
  ['nurse', []],
])('%s is offered %j for a preliminary report', async (as, steps) => {
  await openScreen('/imaging/img-4', { as });
  await screen.findByText('Impression: Cardiomegaly with pulmonary oedema.');
  const all = ['Push MWL', 'Cancel order', 'Score', 'Assign Radiologist', 'Sign Off', 'Amend', 'Record Payment'];
  expect(all.filter((name) => screen.queryByRole('button', { name: new RegExp(name) }))).toEqual(steps);
});

test("the radiographer sees what the ordering doctor warned of, and nothing that wasn't", async () => {
  const server = new StandIn();
  imagingOrderOf(server.world, 'img-1').clinicalSafety = {
    metallicImplants: true,
    pregnancyPossible: true,
    contrastAllergy: true,
    renalImpairment: false,
  };
  await openScreen('/imaging/img-1', { as: 'rad_technician', server });
  await screen.findByText('• Metallic implants / pacemaker');
  screen.getByText('• Pregnancy possible');
  screen.getByText('• Prior contrast allergy');
  expect(screen.queryByText(/^• Renal/)).toBeNull();
});

test("what the centre's own form has found is warned of, too, and no reaction isn't made an allergy", async () => {
  const server = new StandIn();
  const found = { contrastAllergyDetails: 'Anaphylaxis to iodinated contrast', egfr: 18 };
  imagingOrderOf(server.world, 'img-1').clinicalSafety = found;
  imagingOrderOf(server.world, 'img-2').clinicalSafety = { contrastAllergyDetails: 'None known', egfr: 74 };
  imagingOrderOf(server.world, 'img-3').clinicalSafety = { contrastAllergyDetails: 'No previous reaction' };
  await openScreen('/imaging/img-1', { as: 'rad_technician', server });
  await screen.findByText('• Contrast allergy: Anaphylaxis to iodinated contrast');
  screen.getByText('• Renal impairment / eGFR < 45');
  await act(async () => router.setParams({ id: 'img-2' }));
  await screen.findByText('• Contrast required');
  expect(screen.queryByText(/^• .*contrast allergy/i)).toBeNull();
  await act(async () => router.setParams({ id: 'img-3' }));
  await screen.findByText('• Contrast allergy: No previous reaction');
  expect(screen.queryByText('• Prior contrast allergy')).toBeNull();
});

test('a payment is never guessed; one on credit names its debtor, and one in cash does not', async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  await press('Record Payment / Pay-Later');
  type('Amount received (total ₦12,000)', '-1500');
  await press('Record payment');
  await screen.findByText('Enter the amount received.');
  type('Amount received (total ₦12,000)', '1500');
  await press('Record payment');
  await screen.findByText('Total ₦12,000 · Paid ₦1,500 · Balance due ₦10,500');

  await press('Record Payment / Pay-Later');
  await press('Credit');
  await press('Approve Credit / Pay-Later');
  await screen.findByText('• CREDIT — ₦0 (deferred ₦10,500)');
  expect(bodiesOf(server, PAY)).toEqual([
    { amountPaid: 1500, paymentMethod: 'cash' },
    {
      amountPaid: 0,
      paymentMethod: 'credit',
      customerName: 'Efosa Igbinedion-Omoregie',
      customerPhone: '+2348035550108',
    },
  ]);
});

test('each payment begins as cash', async () => {
  await openScreen('/imaging/img-1', { as: 'rad_technician' });
  await press('Record Payment / Pay-Later');
  await press('Credit');
  await press('Close');
  await press('Record Payment / Pay-Later');
  screen.getByRole('button', { name: 'Cash', selected: true });
});

test('a payment that arrived without an answer shows, and its amount is gone; until then it keeps its key', async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  const mend = server.lose(PAY);
  const letGo = server.hold('GET /radiology/orders/img-1');
  await press('Record Payment / Pay-Later');
  type('Amount received (total ₦12,000)', '5000');
  await press('Record payment');
  await pass(9);
  screen.getByText(/^Whether a colleague was quicker could not be checked/);
  await press('Record payment');
  await pass(41);
  await press('Record payment');
  await pass(9);
  await act(async () => (mend(), letGo()));
  await screen.findByText('Paid ₦5,000 · Balance due ₦7,000');
  expect(valueOf('Amount received (total ₦12,000)')).toBe('');
  const keys = server.requests(PAY).map(({ headers }) => headers['idempotency-key']);
  expect(keys).toEqual([keys[0], keys[0]]);
});

test("a payment that never arrived isn't said to have, though another desk has taken one since", async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  await press('Record Payment / Pay-Later');
  type('Amount received (total ₦12,000)', '5000');
  server.isAway = true;
  await press('Record payment');
  await screen.findByText(/^No answer came/);
  server.isAway = false;
  const paymentEntries = [{ amount: 3000, method: 'cash' }];
  Object.assign(imagingOrderOf(server.world, 'img-1'), { amountPaid: 3000, paymentEntries });
  await screen.findByText('Paid ₦3,000 · Balance due ₦9,000', {}, { timeout: 60_000 });
  await pass(1);
  expect(screen.queryByText(/has arrived after all/)).toBeNull();
  expect(valueOf('Amount received (total ₦12,000)')).toBe('');
});

test('a payment by card stays one, though another desk takes money meanwhile', async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  await press('Record Payment / Pay-Later');
  await press(/^POS/);
  const paymentEntries = [{ amount: 3000, method: 'cash' }];
  Object.assign(imagingOrderOf(server.world, 'img-1'), { amountPaid: 3000, paymentEntries });
  await screen.findByText('Paid ₦3,000 · Balance due ₦9,000', {}, { timeout: 60_000 });
  type('Amount received (total ₦12,000)', '5000');
  await press('Record payment');
  expect(bodiesOf(server, PAY)).toEqual([{ amountPaid: 5000, paymentMethod: 'pos' }]);
});

test('after a payment by card that arrived unheard of, the next one begins as cash', async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  await press('Record Payment / Pay-Later');
  await press(/^POS/);
  type('Amount received (total ₦12,000)', '5000');
  server.lose(PAY);
  const mend = server.lose('GET /radiology/orders/img-1');
  await press('Record payment');
  await screen.findByText(/^No answer came/);
  await press('Close');
  mend();
  await screen.findByText(/^Total .* Balance due ₦7,000$/, {}, { timeout: 60_000 });
  await press('Record Payment / Pay-Later');
  screen.getByRole('button', { name: 'Cash', selected: true });
});

test('a credit approval whose answer was lost makes no second debt', async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  const mend = server.lose(PAY);
  await press('Record Payment / Pay-Later');
  await press('Credit');
  type('Upfront deposit (₦, 0 allowed) (total ₦12,000)', '5000');
  await press('Approve Credit / Pay-Later');
  await screen.findByText('Paid ₦5,000 · Balance due ₦7,000');
  mend();
  await press('Record payment');
  await act(async () => router.back());
  await act(async () => router.push('/imaging/img-1'));
  await press('Record Payment / Pay-Later');
  screen.getByRole('button', { name: 'Cash', selected: true });
  await press('Credit');
  await press('Approve Credit / Pay-Later');
  await pass(1);
  expect(server.requests(PAY)).toHaveLength(1);
});

test('a waived fee is still waived when a credit approval without an answer is sent again from a new opening', async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  await press('Record Payment / Pay-Later');
  await press('Credit');
  await tap(/^Waive/, 'switch');
  server.isAway = true;
  await press('Approve Credit / Pay-Later');
  await screen.findByText(/^No answer came/);
  server.isAway = false;
  await press('Close');
  await press('Record Payment / Pay-Later');
  await press('Approve Credit / Pay-Later');
  await screen.findByText('• CREDIT — ₦0 (deferred ₦12,000)');
  expect(bodiesOf(server, PAY)).toMatchObject([{ waivePayLaterFee: true }]);

  await press('Record Payment / Pay-Later');
  await press('Credit');
  expect(screen.getByRole('switch', { name: /^Waive/ })).not.toBeChecked();
});

test('what was signed off while a sheet was open is neither preliminary again nor cancelled', async () => {
  const server = await openScreen('/imaging/img-4', { as: 'rad_technician' });
  await press('Save preliminary report');
  await screen.findByDisplayValue(/^Enlarged/);
  type('Findings', 'Larger effusions');
  imagingResultOf(server.world, 'rad-result-4').reportStatus = 'final';
  imagingOrderOf(server.world, 'img-4').status = 'completed';
  await press('Cancel order');
  await screen.findByText('This is “completed” by now. Nothing was sent.');
  await tapOneOf('Save preliminary report', -1);
  await screen.findByText('This report has been signed off already. Nothing was sent.');
  await press('3. Report Complete');
  await screen.findByText('Report stage marked complete');
  expect(bodiesOf(server, 'POST /radiology/orders/:id/report-complete')).toMatchObject([
    { reportFindings: expect.stringMatching(/^Enlarged/) },
  ]);
  expect(server.requests('POST /radiology/orders/:id/results')).toEqual([]);
  expect(server.requests('PATCH /radiology/orders/:id/status')).toEqual([]);
});

test('a payment that a colleague has just taken is not taken again', async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  await press('Record Payment / Pay-Later');
  type('Amount received (total ₦12,000)', '12000');
  imagingOrderOf(server.world, 'img-1').amountPaid = 12_000;
  await press('Record payment');
  await screen.findByText(/^This has changed meanwhile, and nothing was sent/);
  expect(server.requests(PAY)).toEqual([]);
});

test('a payment that is still on its way is not taken again by whoever comes back to the order', async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  const letGo = server.hold(PAY);
  await press('Record Payment / Pay-Later');
  type('Amount received (total ₦12,000)', '5000');
  await press('Record payment');
  await act(async () => router.back());
  await act(async () => router.push('/imaging/img-1'));
  await press('Record Payment / Pay-Later');
  expect(screen.getByRole('button', { name: 'Recording…' })).toBeBusy();
  await act(async () => letGo());
});

test('the stages are sent in any order for the server to judge, and a cancelled order offers none', async () => {
  const server = await openScreen('/imaging/img-4', { as: 'rad_technician' });
  await screen.findByText(/^Impression: Cardiomegaly/);
  Object.assign(imagingResultOf(server.world, 'rad-result-4'), { impression: 'Corrected' });
  await pass(21);
  for (const [stage, told] of [
    ['4. Forward Results', 'The report must be signed off first'],
    ['1. Check-In', 'Pipeline stage: checked in'],
    ['3. Report Complete', 'Pipeline stage: report complete'],
    ['Cancel order', 'Cancelled'],
  ] as const) {
    await press(stage);
    await screen.findByText(told);
  }
  expect(bodiesOf(server, 'POST /radiology/orders/img-4/report-complete')).toEqual([
    { reportFindings: expect.stringMatching(/^Enlarged/), impression: 'Corrected' },
  ]);
  expect(screen.queryByRole('button', { name: /Check-In|Save preliminary/ })).toBeNull();
});

test('a stage that was forgotten is sent after the sign-off, too', async () => {
  await openScreen('/imaging/img-5', { as: 'rad_technician' });
  await screen.findByText('FINAL');
  for (const [stage, told] of [
    ['1. Check-In', 'Patient checked in'],
    ['2. Procedure Done', 'Procedure completed'],
    ['4. Forward Results', /^Results forwarded/],
  ] as const) {
    await press(stage);
    await screen.findByText(told);
  }
  await screen.findByText('Completed');
});

test('a step that got no answer holds up no other one', async () => {
  const server = new StandIn();
  server.answer('POST /radiology/orders/:id/mwl-push', new Refusal(503, 'PACS is down'));
  await openScreen('/imaging/img-1', { as: 'rad_technician', server });
  await press('Push MWL');
  await screen.findByText('PACS is down');
  const mend = server.lose('PATCH /radiology/orders/:id/status');
  await press('Start exam');
  await screen.findByText('In Progress');
  mend();
  await press('1. Check-In');
  await screen.findByText('Patient checked in');
});

test('a scan is booked for the time that the desk reads on its own clock', async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  await press('Schedule');
  type('Scheduled Date & Time (ISO)', '2099-11-26 25:30');
  await press('Confirm Schedule');
  await screen.findByText(/^Enter scheduled date/);
  type('Scheduled Date & Time (ISO)', '2020-11-26 10:30');
  await press('Confirm Schedule');
  await screen.findByText(/^That day is over/);
  type('Scheduled Date & Time (ISO)', '2099-11-26 10:30');
  type('Prep / Station Notes (optional)', 'Full bladder');
  await press('Confirm Schedule');
  await screen.findByText(/^Scan at .*10:30/);
  expect(bodiesOf(server, 'PATCH /radiology/orders/img-1/schedule')).toEqual([
    { scheduledAt: new Date(2099, 10, 26, 10, 30).toISOString(), notes: 'Full bladder' },
  ]);
  await press('Schedule');
  expect(valueOf('Scheduled Date & Time (ISO)')).toBe('2099-11-26T10:30');
  expect(valueOf('Prep / Station Notes (optional)')).toBe('Full bladder');
});

test("saving the checklist keeps a colleague's checks and the fields that the items came with", async () => {
  const server = await openScreen('/imaging/img-1', { as: 'rad_technician' });
  const order = imagingOrderOf(server.world, 'img-1');
  order.prepChecklist = [{ item: 'Fasted' }, { item: 'Bladder full' }];
  await pass(30);
  await press('Prep Checklist');
  await tapOneOf('COMPLETED', 0);
  screen.getByText('0/2 prep items completed');
  order.prepChecklist = [{ item: 'Fasted' }, { item: 'Bladder full', status: 'waived', by: 'Halima' }];
  await pass(30);
  await press('Save Prep Checklist');
  await screen.findByText('1/2 prep items completed');
  expect(order.prepChecklist).toEqual([
    { item: 'Fasted', status: 'completed' },
    { item: 'Bladder full', status: 'waived', by: 'Halima' },
  ]);
});

test('a first report is saved, scored and assigned, and has no certificate yet', async () => {
  const server = await openScreen('/imaging/img-2', { as: 'rad_admin' });
  await press('Save preliminary report');
  type('Radiation Dose (optional)', '2,1');
  await tapOneOf('Save preliminary report', 1);
  await screen.findByText('Enter findings or an impression before submitting.');
  type('Impression (required)', ' Infarct ');
  await tapOneOf('Save preliminary report', 1);
  await screen.findByText('The radiation dose must be a valid number');
  type('Radiation Dose (optional)', '2.1');
  await tapOneOf('Save preliminary report', 1);
  await screen.findByText('Impression: Infarct');
  expect(server.requests('POST /radiology/orders/img-2/results')[0]?.body).toMatchObject({
    findings: '',
    radiationDose: 2.1,
    radiationDoseUnit: 'mSv',
    reportStatus: 'preliminary',
  });

  await press(/Score/);
  type('Custom / Subcategory Value', '4A');
  await press('Save Standardized Score');
  await screen.findByText('Standardized Score: BI-RADS 4A');
  await press(/Assign Radiologist/);
  await screen.findByText('Dr. Uzo Madu');
  await press('Assign for Radiologist Sign-Off');
  await screen.findByText('Assigned to radiologist for sign-off');
  expect(server.requests('POST /radiology/fac-6/teleradiology/assign')[0]?.body.urgency).toBe('stat');
  await press(/QR Verified PDF/);
  await screen.findByText('Report must be finalized before PDF export');
});

test('an assignment that got no answer is made again over what a colleague has assigned since', async () => {
  const server = await openScreen('/imaging/img-4', { as: 'rad_admin' });
  const mend = server.lose('POST /radiology/:id/teleradiology/assign');
  await press(/Assign Radiologist/);
  await press('Assign for Radiologist Sign-Off');
  await screen.findByText(/^No answer came/);
  mend();
  const order = imagingOrderOf(server.world, 'img-4');
  const { assignedTo } = order;
  order.assignedTo = 'somebody else';
  await press('Assign for Radiologist Sign-Off');
  await screen.findByText('Assigned to radiologist for sign-off');
  expect(order.assignedTo).toBe(assignedTo);
});

test('a report that could not be read is not saved over with blanks', async () => {
  const server = new StandIn();
  const result = imagingResultOf(server.world, 'rad-result-4');
  server.answer('GET /radiology/results/rad-result-4', new Refusal(503, 'Busy'));
  await openScreen('/imaging/img-4', { as: 'rad_technician', server });
  await press('Save preliminary report');
  expect(await screen.findByRole('button', { name: 'Latest text not read' })).toBeDisabled();
  expect(screen.getByLabelText('Findings')).toBeDisabled();

  server.answer('GET /radiology/results/rad-result-4', result);
  await tapOneOf('Try again', -1);
  type('Findings', 'Larger effusions');
  await tapOneOf('Save preliminary report', -1);
  expect(result).toMatchObject({
    findings: 'Larger effusions',
    impression: 'Cardiomegaly with pulmonary oedema.',
    criticality: 'critical',
  });
});

test('the latest text is signed, as it is corrected meanwhile and without what was deleted', async () => {
  const server = await openScreen('/imaging/img-4', { as: 'imaging-doctor' });
  await screen.findByText(/^Impression: Cardiomegaly/);
  const result = Object.assign(imagingResultOf(server.world, 'rad-result-4'), { impression: 'Corrected' });
  await press(/Sign Off/);
  await press('Finalize & Release Report');
  await screen.findByText(/^This has changed meanwhile/);
  await screen.findByDisplayValue('Corrected');

  type('Recommendation', 'Mine');
  type('Findings', '');
  Object.assign(result, { impression: 'Corrected again', recommendation: 'Theirs' });
  await pass(21);
  await screen.findByDisplayValue('Corrected again');
  screen.getByText('Changed meanwhile: Theirs');
  await press('Finalize & Release Report');
  await screen.findByText('FINAL');
  expect(server.requests(FINALIZE)).toMatchObject([
    { body: { findings: '', impression: 'Corrected again', recommendation: 'Mine', criticality: 'critical' } },
  ]);
});

test('a report that was typed and not saved is there again, until it has arrived, with an answer or without', async () => {
  const server = await openScreen('/imaging/img-4', { as: 'rad_technician' });
  await press('Save preliminary report');
  type('Findings', 'Larger effusions');
  await act(async () => router.back());
  await act(async () => router.push('/imaging/img-4'));
  await screen.findByText(/text that is not saved yet/);
  await press('Save preliminary report');
  await screen.findByDisplayValue('Larger effusions');
  const mend = server.lose('POST /radiology/orders/:id/results');
  await tapOneOf('Save preliminary report', -1);
  await screen.findByText(/^No answer came/);
  mend();
  Object.assign(imagingResultOf(server.world, 'rad-result-4'), { findings: 'Corrected by a colleague' });
  await pass(21);
  expect(valueOf('Findings')).toBe('Corrected by a colleague');
  expect(screen.queryByText(/text that is not saved yet/)).toBeNull();
});

test('a certificate is verified without credentials, and goes with an amendment', async () => {
  const server = new StandIn();
  server.answer('GET /radiology/results/:id/pdf', { pdfUrl: '', qrToken: null });
  await openScreen('/imaging/img-5', { as: 'rad_admin', server });
  await press(/QR Verified PDF/);
  await screen.findByText(/^The server sent an empty certificate/);
  server.answer('GET /radiology/results/:id/pdf', { qrToken: 'qr-rad-result-5' });
  await press(/QR Verified PDF/);
  await press('Verify QR');
  await screen.findByText('✓ Authentic report (Harmattan Imaging)');
  expect(server.requests('GET /radiology/verify/:token')[0]?.account).toBeUndefined();
  await press(/Amend Report/);
  type('Updated Impression', 'Benign cyst');
  await press('Submit Report Amendment');
  await screen.findByText('AMENDED');
  expect(screen.queryByText(/QR Token|Authentic/)).toBeNull();
});

test.each(['GET /radiology/results/rad-result-5', 'GET /radiology/results/rad-result-5/pdf'])(
  'a certificate that was asked for before the report was there is shown, also where %s is the slower one',
  async (slower) => {
    const server = new StandIn();
    const letGo = [slower, 'GET /radiology/results/rad-result-5'].map((route) => server.hold(route));
    await openScreen('/imaging/img-5', { as: 'rad_technician', server });
    await press(/QR Verified PDF/);
    await pass(1);
    for (const answer of letGo.reverse()) await act(async () => answer());
    await screen.findByText('Impression: No evidence of malignancy.');
    await screen.findByText('Verified QR PDF report ready');
    await pass(1);
    expect(screen.getByRole('button', { name: 'Share PDF' })).toBeOnTheScreen();
    Object.assign(imagingResultOf(server.world, 'rad-result-5'), { impression: 'Malignant' });
    await pass(21);
    expect(screen.queryByRole('button', { name: 'Share PDF' })).toBeNull();
  },
);

test('a certificate ends with the text that it certifies, whoever has amended that', async () => {
  const server = await openScreen('/imaging/img-5', { as: 'rad_admin' });
  await press(/QR Verified PDF/);
  await screen.findByRole('button', { name: 'Share PDF' });
  Object.assign(imagingResultOf(server.world, 'rad-result-5'), { impression: 'Malignant', reportStatus: 'amended' });
  await press('Share PDF');
  await screen.findByText(/^This has changed meanwhile/);
  expect(screen.queryByRole('button', { name: 'Share PDF' })).toBeNull();
});

test('what a radiologist typed and left behind is not released at the next visit', async () => {
  await openScreen('/imaging/img-4', { as: 'imaging-doctor' });
  await press(/Sign Off/);
  await screen.findByDisplayValue(/^Enlarged/);
  type('Findings', "Another patient's fracture");
  await act(async () => router.back());
  await act(async () => router.push('/imaging/img-4'));
  await press(/Sign Off/);
  await screen.findByDisplayValue(/^Enlarged/);
});

test('a report that could only be read once its amendment was open is not emptied by that', async () => {
  const server = new StandIn();
  server.answer('GET /radiology/results/rad-result-5', new Refusal(503, 'Busy'));
  await openScreen('/imaging/img-5', { as: 'rad_admin', server });
  await screen.findByText('The report or its scans could not be loaded.');
  server.answer('GET /radiology/results/rad-result-5', imagingResultOf(server.world, 'rad-result-5'));
  await press(/Amend Report/);
  await tapOneOf('Try again', -1);
  await screen.findByDisplayValue(/^Scattered/);
  type('Addendum Reason / Note *', 'Seen by a second reader');
  await press('Submit Report Amendment');
  await screen.findByText('AMENDED');
  expect(imagingResultOf(server.world, 'rad-result-5').findings).toMatch(/^Scattered/);
});

test('an amendment starts from what was signed, not from a text that was never saved', async () => {
  const server = await openScreen('/imaging/img-4', { as: 'rad_admin' });
  await press('Save preliminary report');
  await screen.findByDisplayValue(/^Enlarged/);
  type('Findings', 'Larger effusions?');
  await press('Close');
  imagingResultOf(server.world, 'rad-result-4').reportStatus = 'final';
  await pass(21);
  await press(/Amend Report/);
  await screen.findByDisplayValue(/^Enlarged/);
  type('Addendum Reason / Note *', 'Side corrected');
  await press('Submit Report Amendment');
  await screen.findByText('AMENDED');
  expect(imagingResultOf(server.world, 'rad-result-4').findings).toMatch(/^Enlarged/);
});

test("nothing typed for one order stands over another's", async () => {
  await openScreen('/imaging/img-5', { as: 'rad_admin' });
  await press(/Amend Report/);
  await act(async () => router.setParams({ id: 'img-4' }));
  await screen.findByText(/^Impression: Cardiomegaly/);
  expect(screen.queryByText('Amend / Addendum Report')).toBeNull();
});
