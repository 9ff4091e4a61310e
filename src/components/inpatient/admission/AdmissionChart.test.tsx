import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { Refusal } from '../../../../dev/server/api';
import { admissionOf } from '../../../../dev/server/records/admissions';
import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { bodiesOf, said, tap } from '../../../../dev/test/sheet';
import { keysOf, openChart } from '../../../../dev/test/ward';

const CHART = '/hospitals/fac-1/admissions/adm-1';
const ORDERS = '/hospitals/admissions/adm-1/orders';
const NOTE = 'Document care, observations, handover…';

test("a link can't lead a hospital's staff into another hospital, and what is typed stays with its patient", async () => {
  const server = await openScreen('/admission/adm-1?hospitalId=fac-9', { as: 'nurse' });
  await tap(/^Notes/, 'tab');
  type(NOTE, 'About Mr Okeke');
  await tap(/^MAR/, 'tab');
  await tap(/^Notes/, 'tab');
  expect(screen.getByLabelText(NOTE)).toHaveDisplayValue('About Mr Okeke');

  await act(async () => router.setParams({ id: 'adm-2' }));
  await screen.findByText('Hadiza Usman');
  await tap(/^Notes/, 'tab');
  expect(screen.getByLabelText(NOTE)).toHaveDisplayValue('');
  expect(screen.queryByText(/Penicillin/)).toBeNull();

  await act(async () => router.setParams({ id: 'adm-1' }));
  await tap(/^Notes/, 'tab');
  expect(screen.getByLabelText(NOTE)).toHaveDisplayValue('About Mr Okeke');
  expect(server.received.filter(({ path }) => path.includes('fac-9'))).toEqual([]);
});

test("the server's refusal takes the chart away and its silence doesn't; a failed list is not an empty one", async () => {
  const server = await openChart('nurse', 'Vitals');
  await screen.findByText('NEWS2 7 · High Risk');
  server.isAway = true;
  await press('Record vitals');
  type('Heart rate', '99');
  await press('Save vitals');
  await screen.findByText('Saved — will sync');
  await screen.findByText(/^Network request failed/, {}, { timeout: 5000 });
  expect(screen.getByRole('button', { name: 'Record vitals' })).toBeEnabled();
  expect(screen.getByText('NEWS2 7 · High Risk')).toBeOnTheScreen();

  server.isAway = false;
  server.answer(`GET ${CHART}`, new Refusal(403, 'Not your patient'));
  await press('Try again');
  await screen.findByText('Not your patient');
  expect(screen.queryByRole('button', { name: 'Record vitals' })).toBeNull();
});

test('neither a hanging read nor a passing fault of the server takes the chart away', async () => {
  const server = new StandIn();
  ['bill', 'timeline', 'central-reviews'].forEach((part) => server.hold(`GET ${CHART}/${part}`));
  await openChart('nurse', 'Vitals', { server });
  await screen.findByText('NEWS2 7 · High Risk');
  server.answer(`GET ${CHART}`, new Refusal(503, 'Busy'));
  await press('Record vitals');
  type('Heart rate', '99');
  await press('Save vitals');
  const reads = server.requests(`GET ${CHART}`).length;
  await pass(5);
  expect(server.requests(`GET ${CHART}`).length).toBeGreaterThan(reads);
  expect(screen.getByText(/NEWS2 7 · High Risk/)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Record vitals' })).toBeEnabled();
});

test('a discharged admission is read, and takes addenda only', async () => {
  await openChart('doctor', 'Summary', { id: 'adm-5' });
  await screen.findByText('🔒 Signed Document #DS-1001 · v1');
  expect(screen.queryByRole('button', { name: /Discharge patient|Transfer bed|Finalize|Tele-Review/ })).toBeNull();
  await tap(/^Notes/, 'tab');
  expect(screen.queryByLabelText(NOTE)).toBeNull();
  expect(screen.getByRole('button', { name: '+ Add Addendum' })).toBeOnTheScreen();
});

test('a note that was being written when the stay ended can be added to its record', async () => {
  const server = await openChart('nurse', 'Notes');
  const { stay } = admissionOf(server.world, 'adm-1');
  type(NOTE, 'Gave him water at four');
  stay.status = 'discharged';
  await press('Add note');
  await screen.findByText('Your note was not recorded');
  await press('Save as addendum');
  await screen.findByText('Timestamped addendum saved');
  expect(screen.queryByText('Your note was not recorded')).toBeNull();
  expect(stay.addendums).toMatchObject([{ content: 'Gave him water at four', authorName: 'Bisi Adeyemi' }]);
});

test('a doctor adopts the brief, adds the latest vitals and records the round', async () => {
  const server = new StandIn();
  Object.assign(admissionOf(server.world, 'adm-1').vitals[0] ?? {}, { recordedAt: new Date().toISOString() });
  await openChart('doctor', 'Summary', { server });
  server.answer(`GET ${CHART}/ai-round-brief`, { patientSummary: 'Tired', suggestedAssessment: 'Worse' });
  await tap(/^Notes/, 'tab');
  type(NOTE, 'Ate little');
  await tap(/^Summary/, 'tab');
  await press('✨ Generate');
  await screen.findByText('Vitals Trend: —');
  await screen.findByText(/^Made /);
  await press('📋 Adopt Brief into Rounding Note');
  await press('🩺 Prefill Vitals');
  await press('Record Doctor Round Note');
  await screen.findByText('Assessment and Plan are required for SOAP rounding notes');
  type('Plan (P) *', ' Escalate ');
  type('Orders Placed (comma separated)', 'FBC, , CXR,');
  await press('Record Doctor Round Note');
  await screen.findByText('Doctor round recorded');

  const objective = 'T 38.9°C, HR 112 bpm, BP 108/68 mmHg, RR 22/min, SpO2 94%, NEWS2 7';
  expect(bodiesOf(server, `POST ${CHART}/rounding`)).toEqual([
    {
      noteFormat: 'SOAP',
      soap: { subjective: 'Tired', objective, assessment: 'Worse', plan: 'Escalate' },
      findings: `Tired\n\n${objective}\n\nWorse`,
      plan: 'Escalate',
      ordersPlaced: ['FBC', 'CXR'],
      authorRole: 'doctor',
      authorName: 'Adaeze Okonkwo',
      signature: 'Dr. Adaeze Okonkwo',
    },
  ]);
  expect(screen.getByLabelText('Plan (P) *')).toHaveDisplayValue('');
  await screen.findByText('Plan: Escalate');
  // A nursing note that was begun is another one.
  await press('Nursing');
  expect(screen.getByLabelText(NOTE)).toHaveDisplayValue('Ate little');
});

test('a brief goes below what is written, and a doctor sees the plan that a blank one stands for before signing it', async () => {
  const server = await openChart('doctor', 'Summary');
  server.answer(`GET ${CHART}/ai-round-brief`, { vitalsTrend: 'Rising', suggestedAssessment: 'Worse' });
  await press('✨ Generate');
  await tap(/^Notes/, 'tab');
  await press('Doctor Round');
  await press('Free Text');
  type('Clinical Findings *', 'Chest clear');
  await press('✨ Adopt AI Brief');
  expect(screen.getByLabelText('Clinical Findings *')).toHaveDisplayValue(/^Chest clear\s+Findings: Rising/);

  expect(screen.getByText(/^Left blank, .*“Continue current inpatient plan”/)).toBeOnTheScreen();
  await press('Record Doctor Round Note');
  await screen.findByText('Doctor round recorded');
  expect(bodiesOf(server, `POST ${CHART}/rounding`)).toMatchObject([{ plan: 'Continue current inpatient plan' }]);
});

test('a newer brief takes the place of the former one, and a recorded round leaves nothing in its other forms', async () => {
  const server = await openChart('doctor', 'Summary');
  server.answer(`GET ${CHART}/ai-round-brief`, { vitalsTrend: 'Steady', suggestedAssessment: 'Stable' });
  await press('✨ Generate');
  await press('📋 Adopt Brief into Rounding Note');
  await tap(/^Summary/, 'tab');
  server.answer(`GET ${CHART}/ai-round-brief`, { vitalsTrend: 'Falling', suggestedAssessment: 'Septic' });
  await press('🔄 Refresh');
  await press('📋 Adopt Brief into Rounding Note');
  expect([valueOf('Objective (O)'), valueOf('Assessment (A) *')]).toEqual(['Falling', 'Septic']);

  await press('Free Text');
  type('Clinical Findings *', 'Septic. To intensive care.');
  await press('Record Doctor Round Note');
  await screen.findByText('Doctor round recorded');
  await press('SOAP');
  expect([valueOf('Objective (O)'), valueOf('Assessment (A) *')]).toEqual(['', '']);
});

test('the next note can be begun while the chart is still being read', async () => {
  const server = await openChart('nurse', 'Notes');
  server.hold(`GET ${CHART}/bill`);
  type(NOTE, 'Slept well');
  await press('Add note');
  await screen.findByText('Note added');
  expect(screen.getByLabelText(NOTE)).toBeEnabled();
});

test('signs that are hours old say so in a round, whether charted or from a brief', async () => {
  const server = await openChart('doctor', 'Summary');
  server.answer(`GET ${CHART}/ai-round-brief`, { vitalsTrend: 'Pulse 80' });
  await press('✨ Generate');
  await tap(/^Notes/, 'tab');
  await press('Doctor Round');
  await pass(9 * 3600);
  await press('✨ Adopt AI Brief');
  await press('🩺 Prefill Vitals');
  expect(valueOf('Objective (O)')).toMatch(/^Pulse 80 \(as of .*\)\nT 38.9°C.* \(as of .*\)$/);
});

test('signs that were filled in for a round say their time once its doctor comes back hours later', async () => {
  const server = new StandIn();
  Object.assign(admissionOf(server.world, 'adm-1').vitals[0] ?? {}, { recordedAt: new Date().toISOString() });
  await openChart('doctor', 'Notes', { server });
  await press('Doctor Round');
  await press('🩺 Prefill Vitals');
  expect(valueOf('Objective (O)')).toMatch(/NEWS2 7$/);
  await act(async () => router.setParams({ id: 'adm-2' }));
  jest.setSystemTime(Date.now() + 6 * 3_600_000);
  await act(async () => router.setParams({ id: 'adm-1' }));
  await tap(/^Notes/, 'tab');
  await press('Doctor Round');
  expect(valueOf('Objective (O)')).toMatch(/NEWS2 7 \(as of [^)]*\)$/);
});

test('a note without an answer leaves its field once the chart shows it', async () => {
  const server = await openChart('nurse', 'Notes');
  server.lose('POST /hospitals/:hospitalId/admissions/:admissionId/notes');
  type(NOTE, 'Refused lunch.');
  await press('Add note');
  await screen.findByText('Refused lunch.');
  expect(screen.getByLabelText(NOTE)).toHaveDisplayValue('');
});

test('a note without an answer has not arrived because yesterday’s, read late, says the same', async () => {
  const server = new StandIn();
  server.answer(`GET ${CHART}/notes`, new Refusal(503, 'Down'));
  server.answer(`POST ${CHART}/notes`, new Refusal(504, 'Late'));
  await openScreen('/admission/adm-1', { as: 'nurse', server });
  await tap(/^Notes/, 'tab');
  type(NOTE, 'Stable.');
  await press('Add note');
  server.answer(`GET ${CHART}/notes`, [{ id: 'yesterday', content: 'Stable.', authorName: 'Bisi Adeyemi' }]);
  await pass(120);
  await screen.findByText('Stable.');
  expect(screen.getByLabelText(NOTE)).toHaveDisplayValue('Stable.');
});

test('a note without an answer has not arrived because a colleague’s says the same', async () => {
  const server = await openChart('nurse', 'Notes');
  server.answer(`POST ${CHART}/notes`, new Refusal(504, 'Late'));
  type(NOTE, 'Stable.');
  server.answer(`GET ${CHART}/notes`, [{ id: 'theirs', content: 'Stable.', authorName: 'Adaeze Okonkwo' }]);
  await press('Add note');
  await pass(120);
  await screen.findByText('Stable.');
  expect(screen.getByLabelText(NOTE)).toHaveDisplayValue('Stable.');
});

test('a round without an answer is neither made twice nor taken for arrived because of a note', async () => {
  const server = await openChart('doctor', 'Notes');
  await press('Doctor Round');
  type('Assessment (A) *', 'Stable');
  type('Plan (P) *', 'Step down');
  server.answer(`POST ${CHART}/rounding`, new Refusal(504, 'Late'));
  await press('Record Doctor Round Note');
  await press('Nursing');
  type(NOTE, 'Stable overnight');
  await press('Add note');
  await screen.findByText('Stable overnight');
  await press('Doctor Round');
  expect(valueOf('Plan (P) *')).toBe('Step down');
  await press('Record Doctor Round Note');
  const [first, again] = keysOf(server, `POST ${CHART}/rounding`);
  expect(again).toBe(first);
});

test("a ward's request reaches the central doctors, and their answer the chart", async () => {
  const server = await openChart('nurse', 'Summary');
  await press('🌐 Request Central Tele-Review');
  await press('STAT');
  type('Reason for Review *', 'Septic');
  await press('Submit Review Request');
  await screen.findByText('Awaiting Central');

  screen.unmount();
  await openScreen('/rounds', { as: 'central-doctor', server });
  await press(/Chinedu Okeke/);
  await tap(/^Notes/, 'tab');
  await press('Doctor Round');
  await press('🌐 Central Review');
  type('Specialist Assessment (Findings) *', 'Sepsis');
  type('Recommendations for Attending Team *', 'Cultures, fluids');
  await press('Record Doctor Round Note');
  await tap(/^Summary/, 'tab');
  await screen.findByText('✓ Specialist Recommendations (Aisha Mohammed):');
  expect(screen.queryByRole('button', { name: /Request Central/ })).toBeNull();
});

test('an order counts once the server shows it under this admission, keeps its key until it is changed, and its type for the next', async () => {
  const server = await openChart('doctor', 'Orders');
  const order = { orderId: 'new', admissionId: 'adm-2', facilityId: 'fac-1', description: 'Of another patient' };
  server.answer(`POST ${ORDERS}`, { order, idempotent: false });
  server.answer(`GET ${ORDERS}`, { orders: [order] });
  await press('Lab');
  type('Order instructions', 'Repeat bloods');
  type('Tests', 'U&E');
  await press('Create order');
  await screen.findByText('The server did not confirm a persisted order for this admission');

  // The doctor looks into another chart, comes back and presses again.
  await act(async () => router.setParams({ id: 'adm-2' }));
  await tap(/^Orders/, 'tab');
  expect(screen.getByLabelText('Order instructions')).toHaveDisplayValue('');
  await act(async () => router.setParams({ id: 'adm-1' }));
  await tap(/^Orders/, 'tab');
  await press('Create order');
  await press('STAT');
  server.answer(`POST ${ORDERS}`, { order: { ...order, admissionId: 'adm-1' }, idempotent: false });
  await press('Create order');
  await screen.findByText('Order persisted');
  expect(valueOf('Tests')).toBe('');

  const [first, again, changed] = keysOf(server, `POST ${ORDERS}`);
  expect(again).toBe(first);
  expect(changed).not.toBe(first);
  await screen.findByText('No inpatient orders');
});

test('an order to which a test was added stays, though the one without it turns out to have arrived', async () => {
  const server = await openChart('doctor', 'Orders');
  await press('Lab');
  type('Order instructions', 'Before breakfast');
  type('Tests', 'CBC');
  const mend = server.lose(`POST ${ORDERS}`);
  const mendList = server.lose(`GET ${ORDERS}`);
  await press('Create order');
  await pass(12);
  mend();
  type('Tests', 'CBC, Blood culture');
  server.isAway = true;
  await press('Create order');
  await pass(1);
  server.isAway = false;
  mendList();
  await screen.findByText('Lab · CBC', {}, { timeout: 60_000 });
  await pass(1);
  expect(valueOf('Tests')).toBe('CBC, Blood culture');
});

test("a doctor's round that never arrived is not taken for a note in the same words", async () => {
  const server = await openChart('doctor', 'Notes');
  await press('Doctor Round');
  type('Assessment (A) *', 'Stable');
  type('Plan (P) *', 'Continue');
  server.isAway = true;
  await press('Record Doctor Round Note');
  await screen.findByText(/^No answer came/);
  server.isAway = false;
  await press('Nursing');
  type(NOTE, 'Stable. Continue fluids.');
  await press('Add note');
  await screen.findByText('Stable. Continue fluids.');
  await press('Doctor Round');
  expect(valueOf('Assessment (A) *')).toBe('Stable');
});

test('an order that arrived without an answer leaves its form, and the same one after that is new', async () => {
  const server = await openChart('doctor', 'Orders');
  type('Order instructions', 'Walk him');
  const mend = server.lose(`POST ${ORDERS}`);
  await press('Create order');
  await screen.findByText('Walk him');
  mend();
  await screen.findByText('The first try has arrived after all.', {}, { timeout: 5_000 });
  await pass(3);
  expect(valueOf('Order instructions')).toBe('');
  type('Order instructions', 'Walk him');
  await press('Create order');
  await screen.findByText('Order persisted');
  expect(screen.getAllByText('Walk him')).toHaveLength(2);
});

test('tests without an answer have not arrived because a colleague’s go by the same words', async () => {
  const server = await openChart('doctor', 'Orders');
  const theirs = { orderId: 'theirs', admissionId: 'adm-1', facilityId: 'fac-1', type: 'lab', priority: 'routine' };
  const orders = [{ ...theirs, description: 'Routine bloods', details: { tests: ['CRP'] } }];
  server.answer(`POST ${ORDERS}`, new Refusal(504, 'Late'));
  await press('Lab');
  type('Order instructions', 'Routine bloods');
  type('Tests', 'Potassium');
  server.answer(`GET ${ORDERS}`, { orders });
  await press('Create order');
  await screen.findByText('Lab · CRP');
  await pass(5);
  expect(valueOf('Tests')).toBe('Potassium');
});

test("a result's note can be left while it is sent, and is there again should it be refused", async () => {
  const server = await openChart('nurse', 'Orders');
  const ASSESSMENT = 'Document Bedside Clinical Assessment';
  server.answer(`POST ${CHART}/notes`, new Refusal(422, 'The chart is locked'));
  const letGo = server.hold(`POST ${CHART}/notes`);
  await press(/View Lab Results/);
  type(ASSESSMENT, 'Repeat potassium');
  await press('Save to Clinical Notes');
  await press('Close');
  expect(screen.queryByLabelText(ASSESSMENT)).toBeNull();
  await act(async () => letGo());
  await screen.findByText('Chinedu Okeke: The chart is locked');
  await press(/View Lab Results/);
  expect(valueOf(ASSESSMENT)).toBe('Repeat potassium');
});

test('abnormal results are told however the laboratory spells them, and can be copied into a note', async () => {
  const server = new StandIn();
  const results = [
    { name: 'Potassium', value: 6.3, unit: 'mmol/L', minRange: 3.5, maxRange: 5.1, status: 'high', isCritical: true },
    { name: 'Urea', value: 14, status: 'HIGH' },
    { testName: 'Film', resultValue: 'Blasts', status: 'abnormal' },
    { name: 'Basophils', value: 0 },
  ];
  Object.assign(admissionOf(server.world, 'adm-1').orders[0] ?? {}, { details: { findings: [] }, result: { results } });
  await openChart('nurse', 'Orders', { server });
  await press('🔬 View Lab Results & Reference Ranges');
  await screen.findByText('🚨 CRITICAL LAB FINDING DETECTED (1)');
  await press('Copy Abnormal');
  await press('Save to Clinical Notes');
  await screen.findByText('Clinical assessment note saved to admission chart');
  expect(bodiesOf(server, `POST ${CHART}/notes`)[0]?.content).toBe(
    [
      '[Inpatient Lab Review - ward-order-2]',
      'Abnormal Findings:',
      '• Potassium: 6.3 mmol/L [CRITICAL] (Ref: 3.5 - 5.1)',
      '• Urea: 14 [HIGH]',
      '• Film: Blasts [ABNORMAL]',
      'Plan:',
    ].join('\n'),
  );
});

test('a midwife has no orders, and raises and resolves flags, which stay in sight when a refresh fails', async () => {
  const server = await openChart('midwife', 'Flags');
  expect(screen.queryByRole('tab', { name: /^Orders/ })).toBeNull();
  const letGo = server.hold('PATCH /attention-flags/:id/resolve');
  await press('Resolve');
  type('Reason', 'Wanders');
  const create = screen.getByRole('button', { name: 'Create attention flag' });
  expect(create).toBeEnabled();
  await act(async () => letGo());
  await screen.findByRole('tab', { name: 'Flags' });

  server.answer('GET /attention-flags/admissions/adm-1', new Refusal(500, 'Down'));
  await act(async () => [create, create].forEach((button) => void fireEvent.press(button)));
  await screen.findByText('Could not refresh attention flags. Showing the last loaded data.');
  expect(screen.getByText('Wanders')).toBeOnTheScreen();
  expect(bodiesOf(server, 'POST /attention-flags/admissions/adm-1')).toEqual([
    { reason: 'Wanders', priority: 'medium' },
  ]);
});

test('a chart that lies open learns what others have written since', async () => {
  const server = await openChart('nurse', 'Summary');
  await screen.findByText('⚠️ Allergies: Penicillin');
  const { stay } = admissionOf(server.world, 'adm-1');
  stay.allergies.push('Aspirin');
  await pass(62);
  await screen.findByText(/Allergies: Penicillin, Aspirin/);
  stay.allergies = ['NKDA'];
  await pass(62);
  expect(screen.queryByText(/Allergies/)).toBeNull();
});

test('a chart that lies open in a dead spot keeps its lists, and says that they may lack something', async () => {
  const server = await openChart('nurse', 'MAR');
  await screen.findByText('Azithromycin');
  server.isAway = true;
  await pass(130);
  await screen.findByText(/^This list could not be refreshed/);
  expect(screen.getByText('Azithromycin')).toBeOnTheScreen();
  server.isAway = false;
  server.answer('GET /hospitals/admissions/adm-1/medications', new Refusal(403, 'Not your patient'));
  await press('Try again');
  await screen.findByText('Not your patient');
  expect(screen.queryByText('Azithromycin')).toBeNull();
});

test('a flag is raised with one answer, however long its list takes', async () => {
  const server = await openChart('nurse', 'Flags');
  server.hold('GET /attention-flags/admissions/:admissionId');
  type('Reason', 'Fell at night');
  await press('Create attention flag');
  await pass(1);
  expect(said()).toBe('Attention flag created');
});

test('a flag whose first try had arrived, and was resolved since, is not called created', async () => {
  const server = await openChart('nurse', 'Flags');
  const flags = 'GET /attention-flags/admissions/:admissionId';
  const mends = [server.lose('POST /attention-flags/admissions/:admissionId'), server.lose(flags)];
  type('Reason', 'Fell at night');
  await press('Create attention flag');
  await screen.findByText(/No answer came/);
  const flag = { flagId: 'flag-9', admissionId: 'adm-1', facilityId: 'fac-1', reason: 'Fell at night' };
  server.answer('POST /attention-flags/admissions/:admissionId', { ...flag, status: 'active' });
  server.answer(flags, [{ ...flag, status: 'resolved', resolvedAt: new Date().toISOString() }]);
  mends.forEach((mend) => mend());
  await press('Create attention flag');
  await screen.findByText(/^Your first try had arrived, and the flag has been resolved since/);
});
