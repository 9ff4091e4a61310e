import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { Refusal } from '../../../../dev/server/api';
import { visitOf } from '../../../../dev/server/records/visits';
import { StandIn } from '../../../../dev/server/standIn';
import { pass, press, type, valueOf } from '../../../../dev/test/app';
import { openConsultation } from '../../../../dev/test/consultation';
import { bodiesOf, said, tap, tapOneOf } from '../../../../dev/test/sheet';
import { POLL_INTERVALS } from '@/core/api/settings';

const SUMMARY = 'GET /consultations/:id/patient-summary';
const DOWN = new Refusal(500, 'Down');

async function leaveAndReturn(meanwhile = () => {}) {
  await act(async () => router.push('/notification-settings'));
  meanwhile();
  await act(async () => router.back());
  await pass(0.1);
}

test('a history outlives the reload that fails after it', async () => {
  const server = await openConsultation('con-6');
  server.answer(SUMMARY, DOWN);
  await press('Record Hx');
  type('Allergies (comma-separated)', 'Penicillin');
  await press('Save Structured History');
  expect(said()).toMatch(/could not be checked, and nothing was sent/);
  await press('Save Structured History');
  await pass(1);
  await press('Record Hx');
  expect(screen.getByLabelText('Allergies (comma-separated)')).toHaveDisplayValue('Penicillin');
  type('Family History', 'Mother - DM');
  await press('Save Structured History');
  await pass(1);
  expect(bodiesOf(server, 'POST /consultations/:id/history')[1]).toEqual({ familyHistory: ['Mother - DM'] });
});

test("a doctor's reading of a scan is not acknowledged away while the list can't be read again", async () => {
  const server = await openConsultation('con-6');
  await tap('Orders', 'tab');
  server.answer(SUMMARY, DOWN);
  await press('Review Images & Acknowledge');
  type('Provider Clinical Interpretation / Note', 'Benign.');
  await press('Acknowledge Radiology Result');
  expect(said()).toMatch(/could not be checked/);
  await press('Acknowledge Radiology Result');
  await pass(1);
  screen.getByText('Provider note: Benign.');
  expect(screen.queryByRole('button', { name: 'Quick Acknowledge' })).toBeNull();
  screen.getByText(/^Not all orders/);

  server.answer(SUMMARY, {});
  await press('Try again');
  await screen.findByText(/^No prescriptions, lab orders/);
});

test('what was just prescribed is handed off, not what an old list names', async () => {
  const server = new StandIn();
  server.answer(SUMMARY, {
    activePrescriptions: [{ prescriptionId: 'old', routingChannel: 'direct_to_pharmacy', pharmacyId: 'fac-3' }],
  });
  await openConsultation('con-6', { server });
  await tap('Orders', 'tab');
  await press('e-Prescribe');
  type('Drug name', 'Metformin');
  type('Quantity', '60');
  await tap(/^3\. Open Partner Network/, 'radio');
  await press('Send prescription');
  await screen.findByText('💊 Metformin');
  await tap('Brief & Note', 'tab');
  await press('Complete consultation');
  await press('Complete & hand off');
  expect(bodiesOf(server, 'POST /consultations/:id/complete')).toMatchObject([
    { handoff: { pharmacy: { routingChannel: 'open_partner_network' } } },
  ]);
});

test('what was typed is there after a look elsewhere, and below it what is generated', async () => {
  const server = await openConsultation('con-6');
  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Feet examined.');
  await act(async () => router.back());
  await act(async () => router.push('/consult/con-6'));
  expect(await screen.findByLabelText('Clinical note')).toHaveDisplayValue('Feet examined.');

  const letGo = server.hold('POST /clinical-docs/consultations/:id/soap-note');
  await press('✨ SOAP note');
  type('Clinical note', 'Feet examined. No ulcer.');
  await act(async () => letGo());
  await pass(0.1);
  expect(screen.getByLabelText('Clinical note')).toHaveDisplayValue(/^Feet examined\. No ulcer\.\s+SUBJECTIVE/);
});

test('a note that a locked record lacks goes into an addendum', async () => {
  const server = await openConsultation('con-6');
  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Feet examined.');
  type('Diagnosis', 'Diabetic foot');
  await leaveAndReturn(() => Object.assign(visitOf(server.world, 'con-6'), { locked: true, notes: 'Seen by Dr Eze.' }));
  expect(screen.getAllByText('Not saved')).toHaveLength(2);
  expect(screen.getByLabelText('Diagnosis')).toHaveDisplayValue('');
  screen.getByText('Seen by Dr Eze.');

  await tapOneOf('Put into an addendum', 1);
  await press('Save Addendum');
  await pass(0.5);
  expect(bodiesOf(server, 'POST /consultations/:id/addendum')).toEqual([{ content: 'Feet examined.' }]);
  expect(screen.getAllByText('Not saved')).toHaveLength(1);
  screen.getByText('Diabetic foot');
});

test('a note that is refused, since a colleague has ended the visit meanwhile, waits for an addendum', async () => {
  const server = await openConsultation('con-6');
  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Feet examined.');
  Object.assign(visitOf(server.world, 'con-6'), { status: 'completed', notes: 'Seen by Dr Eze.' });
  await press('Save draft');
  await pass(0.5);
  expect(said()).toBe('This visit is completed by now. Nothing was sent.');
  screen.getByText('✓ This consultation is completed.');
  await press('Put into an addendum');
  expect(valueOf('Enter addendum note…')).toBe('Feet examined.');
});

test('what stood in for a diagnosis never becomes the final one', async () => {
  const server = await openConsultation('con-6');
  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Feet examined.');
  await press('Finalize');
  await screen.findByText('Note finalized');
  await leaveAndReturn();
  expect(screen.getByLabelText('Diagnosis')).toHaveDisplayValue('');
  await press('Complete consultation');
  await press(/^Complete & /);
  expect(bodiesOf(server, 'POST /consultations/:id/complete').map(({ diagnosis }) => diagnosis)).toEqual([undefined]);
});

test('a visit that was closed meanwhile is not opened again by the late answer to its start', async () => {
  const server = new StandIn();
  const letGo = server.hold('PATCH /consultations/:id/status');
  await openConsultation('con-7', { server });
  await leaveAndReturn(() => Object.assign(visitOf(server.world, 'con-7'), { status: 'cancelled' }));
  await act(async () => letGo());
  await pass(0.1);
  screen.getByText('✓ This consultation is cancelled.');
});

test('a staged order is sent or dropped before the visit ends without a handoff', async () => {
  const server = await openConsultation('con-6');
  await tap('Orders', 'tab');
  for (const study of [/^Chest X-Ray/, /^Pelvic Ultrasound|^Abdom/]) {
    await press('🩻 Order Radiology');
    await press('Harmattan Imaging');
    await press(study);
    type('Clinical Indication / Rule Out', 'Cough');
    await press('Stage Radiology Referral for Handoff');
    await pass(0.5);
    await press('Close');
    await pass(0.5);
  }
  await tap('Brief & Note', 'tab');
  await press(/Visit Wrap-Up/);
  await press(/Complete Visit/);
  await screen.findByText(/has not been sent yet/);
  await press('Send order now');
  await pass(0.5);
  expect(bodiesOf(server, 'POST /radiology/:id/orders')).toMatchObject([{ studies: [{}, {}] }]);
  expect(server.requests('POST /consultations/:id/complete')).toHaveLength(0);
  await press(/Complete Visit/);
  expect(server.requests('POST /consultations/:id/complete')).toHaveLength(1);
});

test('a staged order that was sent without an answer is settled before a handoff, which does not order it again', async () => {
  const server = await openConsultation('con-6');
  await tap('Orders', 'tab');
  await press('🩻 Order Radiology');
  await press('Harmattan Imaging');
  await press(/^Chest X-Ray/);
  type('Clinical Indication / Rule Out', 'Cough');
  await press('Stage Radiology Referral for Handoff');
  await pass(0.5);
  await press('Close');
  await tap('Brief & Note', 'tab');
  await press(/Visit Wrap-Up/);
  await press(/Complete Visit/);
  const mend = server.lose('POST /radiology/:id/orders');
  await press('Send order now');
  await pass(40);
  await act(async () => mend());
  await press('Not now');
  await press(/Full Handoff Options/);
  await pass(0.5);
  await press('Send order now');
  await pass(0.5);
  const [first, again] = server.requests('POST /radiology/:id/orders').map(({ headers }) => headers['idempotency-key']);
  expect(again).toBe(first);
  await press(/^Complete & /);
  expect(bodiesOf(server, 'POST /consultations/:id/complete')).toEqual([
    expect.not.objectContaining({ handoff: expect.objectContaining({ radiology: expect.anything() }) }),
  ]);
});

test('what is added after signing is on show, and a second save says that the first is under way', async () => {
  const server = await openConsultation('con-6');
  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Feet examined.');
  await press('Finalize');
  await screen.findByText('Note finalized');
  await tapOneOf(/^\+ Add/, 0);
  expect(screen.getByLabelText('Clinical note')).toHaveDisplayValue(/^Feet examined\.\s+\w/);

  const letGo = server.hold('PATCH /consultations/:id/diagnosis');
  type('Diagnosis', 'Diabetes');
  await press('Save Diagnosis');
  await press(/^AI Co-Pilot with/);
  await press(/^\+ Set as Diagnosis: Poorly/);
  await screen.findByText(/^Another save is still under way/);
  await act(async () => letGo());
});

test('who looks at another tab while a note is being signed finds it signed', async () => {
  const server = await openConsultation('con-6');
  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Feet examined.');
  const letGo = server.hold('PATCH /clinical-docs/*');
  await press('Finalize');
  await tap('Orders', 'tab');
  await act(async () => letGo());
  await tap('Brief & Note', 'tab');
  screen.getByText('Finalized');
  expect(screen.queryByRole('button', { name: 'Finalize' })).toBeNull();

  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Feet examined. Ulcer on the left heel.');
  await press('Save draft');
  expect(visitOf(server.world, 'con-6').notes).toBe('Feet examined. Ulcer on the left heel.');
});

test('what is written on after a signing without an answer is saved with the visit, and opens no signed document', async () => {
  const server = await openConsultation('con-6');
  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Feet examined.');
  const mend = server.lose('PATCH /clinical-docs/*');
  await press('Finalize');
  await screen.findByText(/^No answer came/);
  mend();
  type('Clinical note', 'Feet examined. Ulcer on the left heel.');
  await press('Save draft');
  expect(visitOf(server.world, 'con-6')).toMatchObject({
    notes: 'Feet examined. Ulcer on the left heel.',
    clinicalNotes: [{ content: 'Feet examined.', finalized: true }],
  });
});

test('a discharge summary is signed itself, also after a look at the orders', async () => {
  const server = new StandIn();
  const visit = Object.assign(visitOf(server.world, 'con-6'), { consultationType: 'inpatient' });
  await openConsultation('con-6', { server });
  await press('🏥 Discharge');
  await press('Save draft');
  await tap('Orders', 'tab');
  await tap('Brief & Note', 'tab');
  await press('Finalize');
  await screen.findByText('Note finalized');
  expect(visit.clinicalNotes).toEqual([expect.objectContaining({ type: 'discharge_summary', finalized: true })]);

  visit.notes = 'Collapsed in the corridor.';
  await pass(65);
  screen.getByText('Changed meanwhile: Collapsed in the corridor.');
});

test('a visit whose completion got no answer shows that it is over, and the next case leaves one set of tabs', async () => {
  const server = await openConsultation('con-6');
  const mend = server.lose('POST /consultations/:id/complete');
  await press('Complete consultation');
  await press(/^Complete & /);
  await pass(1);
  await screen.findByText('✓ This consultation is completed.');
  expect(screen.queryByRole('button', { name: /^Complete & / })).toBeNull();
  await act(async () => mend());

  await press('🩺 Proceed to Next Case →');
  await pass(1);
  expect(screen.getAllByRole('tab', { name: /^Queue/, includeHiddenElements: true })).toHaveLength(1);
  expect(router.canDismiss()).toBe(false);
});

test('over the next patient, a completion names its own, and advice for the last one says nothing', async () => {
  const server = await openConsultation('con-7');
  server.answer('GET /consultations/con-7/ddx', { differentials: [{ diagnosis: 'Gastritis' }] });
  await pass(POLL_INTERVALS.ddx / 1000);
  server.answer('GET /consultations/con-7/ddx', { differentials: [{ diagnosis: 'Angina' }] });
  server.answer('POST /consultations/con-7/ddx/compute', DOWN);
  type('Diagnosis', 'Gastritis');
  const adviseLate = server.hold('GET /consultations/con-7/ddx');
  await press('Save Diagnosis');
  const letGo = server.hold('POST /consultations/con-7/complete');
  await press('Complete consultation');
  await press(/^Complete & /);
  await act(async () => router.push('/consult/con-6'));
  await act(async () => adviseLate());
  expect(said()).toBe('Diagnosis saved');
  await act(async () => letGo());
  expect(said()).toBe('Efosa I.: Consultation completed');
});

test('a prescription without a date was added recently', async () => {
  const server = new StandIn();
  server.answer(SUMMARY, {
    activePrescriptions: [{ prescriptionId: 'rx-9', consultationId: 'con-8', medications: [{ name: 'Zinc' }] }],
  });
  await openConsultation('con-8', { server });
  await screen.findByText('💊 Late prescription added — Zinc on recently.');
});

test('an imaging order that has arrived without an answer is gone from its form', async () => {
  const server = await openConsultation('con-6');
  await tap('Orders', 'tab');
  await press('🩻 Order Radiology');
  await pass(2);
  type('Custom Study Name', 'Chest X-Ray PA');
  type('Clinical Indication / Rule Out', 'Cough');
  const mend = server.lose('POST /radiology/:id/orders');
  await press('Submit Radiology Order');
  mend();
  await pass(10);
  expect(valueOf('Custom Study Name')).toBe('');
});

test('a blood test that was never ordered is not taken for an older one, which the list shows only now', async () => {
  const server = new StandIn();
  const before = { orderId: 'old', tests: [{ name: 'FBC' }], status: 'completed' };
  let isDown = true;
  server.answer(SUMMARY, () => (isDown ? DOWN : { labOrders: [before] }));
  await openConsultation('con-6', { server });
  await tap('Orders', 'tab');
  await press('Order labs');
  type('Test 1', 'FBC');
  server.isAway = true;
  await press('Create lab order');
  await pass(1);
  server.isAway = false;
  isDown = false;
  await screen.findByText('Lab orders (1)', {}, { timeout: 60_000 });
  await pass(1);
  expect(valueOf('Test 1')).toBe('FBC');
});

test('the differential is worked out anew for a corrected diagnosis, also while it is worked out for the first', async () => {
  const COMPUTE = 'POST /consultations/con-6/ddx/compute';
  const server = await openConsultation('con-6');
  const letGo = server.hold(COMPUTE);
  for (const diagnosis of ['Malaria', 'Typhoid fever']) {
    type('Diagnosis', diagnosis);
    await press('Save Diagnosis');
    await pass(3);
  }
  const asked = server.requests(COMPUTE).filter(({ body }) => !body.trigger);
  await act(async () => letGo());
  expect(new Set(asked.map(({ headers }) => headers['idempotency-key'])).size).toBe(2);
});
