import { act, screen, within } from '@testing-library/react-native';
import { router } from 'expo-router';

import { Refusal } from '../../../../dev/server/api';
import { imagingResultOf } from '../../../../dev/server/records/imagingOrders';
import { patientOf } from '../../../../dev/server/records/patients';
import { addPrescription } from '../../../../dev/server/records/prescriptions';
import { changeVisit, visitOf } from '../../../../dev/server/records/visits';
import { minutesAgo } from '../../../../dev/server/records/when';
import { StandIn } from '../../../../dev/server/standIn';
import { pass, press, type, valueOf } from '../../../../dev/test/app';
import { openConsultation } from '../../../../dev/test/consultation';
import { bodiesOf, said, tap, tapOneOf } from '../../../../dev/test/sheet';

const SAVE = 'PATCH /consultations/:id/diagnosis';
const PRESCRIBE = 'POST /consultations/:id/prescription';
const COMPLETE = 'POST /consultations/:id/complete';
const ACKNOWLEDGE = 'POST /consultations/:id/acknowledge-result';

/** Somebody else writes at the same visit, and nothing on the doctor's screen has told it yet. */
const meanwhile = (server: StandIn, change: object, id = 'con-6') => changeVisit(visitOf(server.world, id), change);

test("a saved note leaves a colleague's diagnosis alone, and what is typed over news is sent only once that was seen", async () => {
  const server = await openConsultation('con-6');
  meanwhile(server, { diagnosis: 'Severe malaria' });
  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Feet examined.');
  await press('Save draft');
  await pass(0.5);
  expect(valueOf('Diagnosis')).toBe('Severe malaria');

  meanwhile(server, { notes: 'Feet examined. Hb 7: transfuse' });
  type('Clinical note', 'Feet examined. No ulcer.');
  await press('Complete consultation');
  await press(/^Complete & /);
  expect(said()).toMatch(/^The clinical note is .*Hb 7: transfuse/);
  screen.getByText(/^Clinical note\. Changed meanwhile: .*Hb 7/);
  await press(/^Complete & /);
  expect(bodiesOf(server, SAVE)).toEqual([{ diagnosis: 'Severe malaria', notes: 'Feet examined.' }]);
  expect(bodiesOf(server, COMPLETE)).toMatchObject([{ diagnosis: 'Severe malaria', note: 'Feet examined. No ulcer.' }]);
});

test('a save whose answer was lost is no news, and what the diagnosis rests on is saved before the visit ends', async () => {
  const server = await openConsultation('con-6');
  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Feet examined.');
  const mend = server.lose(SAVE);
  await press('Save draft');
  await pass(40);
  await act(async () => mend());
  type('Clinical note', 'No ulcer on either foot.');
  type('Clinical Inference / Synthesis (optional)', 'Doppler normal');
  await press('Complete consultation');
  await press(/^Complete & /);
  await pass(0.5);
  const note = 'No ulcer on either foot.';
  expect(bodiesOf(server, SAVE).at(-1)).toMatchObject({ notes: note, clinicalInference: 'Doppler normal' });
  expect(bodiesOf(server, COMPLETE)).toMatchObject([{ note }]);
});

test("the same words are another write once a colleague's stand there, and no failed read keeps them back", async () => {
  const server = await openConsultation('con-6');
  type('Diagnosis', 'Malaria');
  const mend = server.lose(SAVE);
  await press('Save Diagnosis');
  await pass(35);
  await act(async () => mend());
  meanwhile(server, { diagnosis: 'Typhoid' });
  await press('Save Diagnosis');
  await pass(0.5);
  expect(said()).toMatch(/^The diagnosis is “Typhoid” by now/);
  server.answer('GET /consultations/:id', new Refusal(503, 'Down'));
  await press('Save Diagnosis');
  await pass(0.5);
  expect(said()).toMatch(/could not be checked/);
  await press('Save Diagnosis');
  await pass(0.5);
  expect(visitOf(server.world, 'con-6').diagnosis).toBe('Malaria');
});

test("a colleague's diagnosis isn't emptied along with the one that it replaced", async () => {
  const server = new StandIn();
  meanwhile(server, { diagnosis: 'Malaria', notes: 'Fever.' });
  await openConsultation('con-6', { server });
  type('Diagnosis', '');
  meanwhile(server, { diagnosis: 'Severe malaria' });
  await press('Save Diagnosis');
  await pass(0.5);
  expect(said()).toMatch(/^The diagnosis is “Severe malaria” by now/);
  expect(valueOf('Diagnosis')).toBe('Severe malaria');
  expect(server.requests(SAVE)).toHaveLength(0);
});

test("a note that is a document of its own doesn't take the place of what the laboratory review has added", async () => {
  const server = await openConsultation('con-6');
  await press('✨ SOAP note');
  await pass(0.5);
  await press('Save draft');
  await pass(0.5);
  meanwhile(server, { notes: 'Hb 7: transfuse' });
  await press('Complete consultation');
  await press(/^Complete & /);
  await pass(0.5);
  expect(visitOf(server.world, 'con-6')).toMatchObject({ status: 'completed', notes: 'Hb 7: transfuse' });
});

test('a visit that a colleague has cancelled is not told as wrapped up, and keeps what was not saved', async () => {
  const server = await openConsultation('con-6');
  await press(/Visit Wrap-Up/);
  type('Clinical / SOAP Note', 'Feet examined.');
  meanwhile(server, { status: 'cancelled' });
  await press(/Complete Visit/);
  await pass(1);
  expect(screen.queryByText(/Wrapped Up & Completed/)).toBeNull();
  screen.getByText('This visit is cancelled.');
  screen.getByText('• Feet examined.');
  expect(server.requests(COMPLETE)).toHaveLength(0);
});

test('what was not sent when a colleague ended the visit is named', async () => {
  const server = await openConsultation('con-6');
  await press('✨ Accept Plan & Pre-fill Rx');
  await pass(0.5);
  await press('Close');
  meanwhile(server, { status: 'completed' });
  await press('Save Diagnosis');
  await screen.findByText(/Metformin.*: not prescribed yet/);
  await press('💊 Add Late Prescription');
  expect(valueOf('Drug name')).toMatch(/Metformin/);
});

test('a visit that lies open learns what the nurse has measured and the laboratory has released since', async () => {
  const server = await openConsultation('con-6');
  meanwhile(server, { vitals: { bloodPressure: '80/40' }, labResultReady: true });
  await pass(62);
  expect(screen.getAllByText('BP 80/40')).toBeTruthy();
  screen.getByText('🔬 Laboratory Results Ready');
});

test('a prescription that the pharmacist has sent back is no longer called active, at the visit and in the chart', async () => {
  const server = await openConsultation('con-6');
  const medications = [{ name: 'Warfarin 5 mg' }];
  const sentBack = { consultationId: 'con-6', patientId: 'pat-15', medications, workflowStatus: 'rejected' };
  addPrescription(server.world, sentBack);
  await tap('Orders', 'tab');
  await screen.findByText('Rejected');
  await act(async () => router.push('/patient/pat-15'));
  await tap(/^Meds/, 'tab');
  within(await screen.findByRole('button', { name: /Warfarin/ })).getByText('Rejected');
  await tap(/Warfarin/);
  await screen.findByText('✓ This prescription is rejected.');
  expect(screen.queryByText('🔄 Re-authorize Refill')).toBeNull();
});

test('an imaging order that a completion without an answer took along is not called unsent', async () => {
  const server = await openConsultation('con-6');
  await tap('Orders', 'tab');
  await press('🩻 Order Radiology');
  await press('Harmattan Imaging');
  await press(/^Chest X-Ray/);
  type('Clinical Indication / Rule Out', 'Cough');
  await press(/^Stage Radiology/);
  server.lose(COMPLETE);
  await press(/^Complete & /);
  await pass(1);
  await tap('Brief & Note', 'tab');
  await press('Send or drop it');
  await screen.findByText(/may have been sent already/);
});

test('an allergy that the nurse records while the doctor prescribes stops the prescription until it was seen', async () => {
  const server = await openConsultation('con-6');
  await tap('Orders', 'tab');
  await press('e-Prescribe');
  type('Drug name', 'Amoxicillin');
  type('Quantity', '21');
  patientOf(server.world, 'pat-15').allergies.push('Penicillin');
  await tap('Send prescription');
  expect(said()).toMatch(/^The record names an allergy by now: Penicillin/);
  await screen.findByText('⚠️ Allergies: Penicillin');
  expect(server.requests(PRESCRIBE)).toHaveLength(0);
  await tap('Send prescription');
  expect(server.requests(PRESCRIBE)).toHaveLength(1);
});

test('a prescription whose route is not loaded yet stays where it was sent', async () => {
  const server = new StandIn();
  meanwhile(server, { prescriptionId: 'rx-9' });
  server.hold('GET /consultations/:id/patient-summary');
  await openConsultation('con-6', { server });
  await press('Complete consultation');
  await press(/^Complete & /);
  await pass(1);
  expect(bodiesOf(server, COMPLETE)).toMatchObject([{ handoff: { endOnly: true } }]);
});

test("somebody else's prescription is neither routed again nor called this visit's", async () => {
  const server = new StandIn();
  const { doctorId } = visitOf(server.world, 'con-6');
  meanwhile(server, { doctorId, status: 'in_progress', startedAt: minutesAgo(5) }, 'con-2');
  addPrescription(server.world, { patientId: 'pat-2', medications: [{ name: 'Coartem' }] });
  await openConsultation('con-2', { server });
  await press('Complete consultation');
  await press(/^Complete & /);
  await pass(1);
  expect(bodiesOf(server, COMPLETE)).toMatchObject([{ handoff: { endOnly: true } }]);
  expect(screen.queryByText(/Late prescription added/)).toBeNull();
});

test('an accepted plan whose prescription was not sent is asked about before the visit ends', async () => {
  const server = await openConsultation('con-6');
  await press('✨ Accept Plan & Pre-fill Rx');
  await pass(0.5);
  await press('Close');
  await press('Complete consultation');
  await screen.findByText(/Metformin.*: not prescribed yet/);
  expect(screen.queryByRole('button', { name: /^Complete & / })).toBeNull();
  await press('Drop prescription');
  await press(/^Complete & /);
  expect(server.requests(COMPLETE)).toHaveLength(1);
});

test("a report is acknowledged without a note that would replace a colleague's unseen interpretation", async () => {
  const server = await openConsultation('con-6');
  await tap('Orders', 'tab');
  await press('Review Images & Acknowledge');
  await press('Acknowledge Radiology Result');
  await pass(1);
  const acknowledged = { resultId: 'rad-result-5', resultType: 'radiology' };
  expect(bodiesOf(server, ACKNOWLEDGE)).toEqual([acknowledged]);

  await press('Review Images & Acknowledge');
  type('Provider Clinical Interpretation / Note', 'Reviewed');
  imagingResultOf(server.world, 'rad-result-5').providerComment = 'Pneumothorax: drain in';
  await press(/^Update Clinical Note/);
  await screen.findByText('Changed meanwhile: Pneumothorax: drain in');
  await press(/^Update Clinical Note/);
  await pass(1);
  expect(bodiesOf(server, ACKNOWLEDGE)).toEqual([acknowledged, { ...acknowledged, note: 'Reviewed' }]);
});

test.each(['Quick Acknowledge', 'Acknowledge Radiology Result'])(
  '“%s” confirms no finding that came with a correction since',
  async (button) => {
    const server = await openConsultation('con-6');
    await tap('Orders', 'tab');
    if (button !== 'Quick Acknowledge') await press('Review Images & Acknowledge');
    imagingResultOf(server.world, 'rad-result-5').impression = 'Suspicious mass';
    await press(button);
    await screen.findByText(/^This has changed meanwhile, and nothing was sent/);
    await screen.findAllByText(/Suspicious mass/);
    expect(server.requests(ACKNOWLEDGE)).toEqual([]);
    await press(button);
    expect(server.requests(ACKNOWLEDGE)).toHaveLength(1);
  },
);

test('a doctor whose patient was given to a colleague reads so, and does not end their visit', async () => {
  const server = await openConsultation('con-6');
  type('Clinical Inference / Synthesis (optional)', 'Doppler normal');
  meanwhile(server, { doctorId: 'user-9', doctorName: 'Ngozi Eze' });
  await press('Complete consultation');
  await press(/^Complete & /);
  await screen.findByText('Dr. Ngozi Eze has this patient by now. The visit was not ended.');
  await screen.findByText('Dr. Ngozi Eze has this patient now.');
  expect([...server.requests(SAVE), ...server.requests(COMPLETE)]).toEqual([]);
});

test("a nurse's update sends back all that is recorded, and a colleague's newer history with it", async () => {
  const server = new StandIn();
  const history = {
    severity: 'severe',
    symptomDuration: '2 days',
    redFlags: ['Coughing blood'],
    familyHistory: 'Asthma',
  };
  const nurse = { nurseIntakeComplete: true, hxIntakeComplete: true };
  const brief = { ...history, hpi: 'Coughs at night.', anythingElseForDoctor: 'Nothing else reported' };
  server.answer('GET /ai-intake/:id/brief', { brief });
  meanwhile(server, nurse, 'con-9');
  await openConsultation('con-9', { as: 'nurse', server });
  await press('Update Walk-In Nurse Hx Intake');
  type('Drug allergies', 'Latex');
  server.answer('GET /ai-intake/:id/brief', {
    brief: { ...brief, redFlags: ['Coughing blood', 'Fainted'], allergies: ['Sulfa'] },
  });
  await press('Complete Hx Intake');
  await pass(0.5);
  expect(bodiesOf(server, 'POST /ai-intake/con-9/nurse-complete')).toMatchObject([
    {
      ...history,
      historyOfPresentIllness: 'Coughs at night. Duration: 2 days. Severity: severe',
      allergies: ['Sulfa', 'Latex'],
      redFlags: ['Coughing blood', 'Fainted'],
      triagePriority: 'urgent',
    },
  ]);
});

test("a nurse's history takes the place of one that nobody could read only once she has been told", async () => {
  const server = new StandIn();
  server.answer('GET /ai-intake/:id/brief', new Refusal(503, 'Down'));
  await openConsultation('con-9', { as: 'nurse', server });
  await press(/Walk-In Nurse Hx Intake$/);
  type('Drug allergies', 'Latex');
  await press('Confirm: No red flags reported');
  await press('Confirm: Nothing else reported');
  await press('Complete Hx Intake');
  await screen.findByText(/^What is recorded of their history could not be read/);
  expect(bodiesOf(server, 'POST /ai-intake/con-9/nurse-complete')).toEqual([]);
  await press('Complete Hx Intake');
  await screen.findByText('Walk-in Nurse Hx Intake completed');
});

test('a history that the nurse is typing stays on show when a colleague ends the visit', async () => {
  const server = await openConsultation('con-9', { as: 'nurse' });
  await press('Complete Walk-In Nurse Hx Intake');
  type('Drug allergies', 'Latex');
  meanwhile(server, { status: 'completed' }, 'con-9');
  await pass(65);
  expect(screen.queryByText('Nurse Triage AI Co-Pilot')).toBeNull();
  expect(valueOf('Drug allergies')).toBe('Latex');
});

test('what could not be read again says so, with its age, and the packet is read with the record', async () => {
  const server = await openConsultation('con-6');
  const packets = server.requests('GET /consultations/:id/packet').length;
  server.answer('GET /consultations/:id/patient-summary', new Refusal(500, 'Down'));
  server.answer('GET /consultations/:id/packet', new Refusal(500, 'Down'));
  await act(async () => router.push('/notification-settings'));
  await act(async () => router.back());
  await pass(1);
  screen.getByText('This consultation could not be refreshed.');
  screen.getByText('The doctor-ready packet could not be refreshed.');
  expect(server.requests('GET /consultations/:id/packet')).toHaveLength(packets + 1);
});

test('a packet that got no answer is worked out from what has been recorded since', async () => {
  const server = await openConsultation('con-9', { as: 'nurse' });
  const mend = server.lose('POST /consultations/:id/packet/recompute');
  await press('↻ Recompute');
  await pass(1);
  mend();
  meanwhile(server, { nurseIntakeComplete: true }, 'con-9');
  await press('↻ Recompute');
  await screen.findByText('READY');
});

test('a visit without an interview has no brief and no packet, and each further look for them stays quiet', async () => {
  const server = new StandIn();
  server.answer('GET /ai-intake/:id/brief', new Refusal(404, 'No intake'));
  server.answer('GET /consultations/:id/packet', new Refusal(404, 'No packet'));
  await openConsultation('con-7', { server });
  screen.getByText('None reported');
  screen.getByText('No AI intake brief available');
  server.hold('GET /consultations/:id/packet');
  await pass(61);
  expect(server.requests('GET /consultations/:id/packet')).toHaveLength(2);
  expect(screen.queryByText('Loading packet…')).toBeNull();
});

test('an addendum that arrived without an answer is not there to be added again', async () => {
  const server = new StandIn();
  meanwhile(server, { locked: true });
  await openConsultation('con-6', { server });
  await tapOneOf(/Add Timestamped Addendum/, 0);
  type('Enter addendum note…', 'Called her back.');
  server.lose('POST /consultations/:id/addendum');
  const letGo = server.hold('GET /consultations/:id');
  await press('Save Addendum');
  await pass(10);
  type('Enter addendum note…', 'Called her back. She is well.');
  await act(async () => letGo());
  await pass(1);
  expect(valueOf('Enter addendum note…')).toBe('She is well.');
});

test('a laboratory review that arrived without an answer is not offered for the next results', async () => {
  const server = new StandIn();
  meanwhile(server, { labResultReady: true });
  await openConsultation('con-6', { server });
  await press('Review Results');
  type('Doctor Assessment & Plan Update *', 'Hb 7:\ntransfuse');
  const mend = server.lose('POST /consultations/:id/lab-review-complete');
  await press(/^Recall to/);
  await pass(40);
  await act(async () => mend());
  meanwhile(server, { notes: 'Hb 7:\ntransfuse' });
  await act(async () => router.push('/notification-settings'));
  await act(async () => router.back());
  await pass(1);
  expect(valueOf('Doctor Assessment & Plan Update *')).toBe('');
});

test("a laboratory review that never arrived isn't taken for the visit's own note, saved with it", async () => {
  const server = await openConsultation('con-4');
  await press('✍️ Write Clinical Note');
  type('Clinical note', 'Malaria confirmed. Start ACT.');
  await press('Review Results');
  type('Doctor Assessment & Plan Update *', 'Start ACT');
  await tap(/Complete Remotely/, 'radio');
  server.answer('POST /consultations/:id/lab-review-complete', () => void (server.isAway = true));
  await press('Complete Remotely');
  await pass(1);
  server.isAway = false;
  await pass(70);
  expect(visitOf(server.world, 'con-4').notes).toMatch(/Start ACT/);
  expect(valueOf('Doctor Assessment & Plan Update *')).toBe('Start ACT');
});

test('what was typed is saved before a laboratory review ends the visit', async () => {
  const server = new StandIn();
  meanwhile(server, { labResultReady: true });
  await openConsultation('con-6', { server });
  type('Diagnosis', 'Severe malaria');
  await press('Review Results');
  type('Doctor Assessment & Plan Update *', 'Treated');
  await tap(/Complete Remotely/, 'radio');
  await press('Complete Remotely');
  await pass(1);
  expect(visitOf(server.world, 'con-6')).toMatchObject({ status: 'completed', diagnosis: 'Severe malaria' });
});

test("a laboratory review doesn't end the visit of whom a colleague has by now", async () => {
  const server = new StandIn();
  meanwhile(server, { labResultReady: true });
  await openConsultation('con-6', { server });
  await press('Review Results');
  type('Doctor Assessment & Plan Update *', 'Treated');
  await tap(/Complete Remotely/, 'radio');
  meanwhile(server, { doctorId: 'user-9', doctorName: 'Ngozi Eze' });
  await press('Complete Remotely');
  await screen.findByText('Dr. Ngozi Eze has this patient by now. The visit was not ended.');
  expect(server.requests('POST /consultations/:id/lab-review-complete')).toEqual([]);
});

test('a laboratory review ends no visit over a value that was corrected since the doctor read it', async () => {
  const server = new StandIn();
  const potassium = { testName: 'Potassium', value: 4.1, unit: 'mmol/L', flag: 'normal' };
  meanwhile(server, { labResultReady: true, results: [potassium] });
  await openConsultation('con-6', { server });
  await press('Review Results');
  type('Doctor Assessment & Plan Update *', 'All well');
  await tap(/Complete Remotely/, 'radio');
  meanwhile(server, { results: [{ ...potassium, value: 2.1, flag: 'critical' }] });
  await press('Complete Remotely');
  await screen.findByText('Potassium: 2.1 mmol/L');
  await screen.findByText(/^The results have changed meanwhile/);
  expect(server.requests('POST /consultations/:id/lab-review-complete')).toEqual([]);
  await press('Complete Remotely');
  await pass(1);
  expect(visitOf(server.world, 'con-6').status).toBe('completed');
});

test.each([
  ["to look at tomorrow's patient begins no visit", { joinedAt: undefined, scheduledAt: minutesAgo(-26 * 60) }, 0],
  ['who came long before the appointment is begun with', { scheduledAt: minutesAgo(-90) }, 1],
])('%s', async (_, visit, begun) => {
  const server = new StandIn();
  meanwhile(server, visit, 'con-7');
  await openConsultation('con-7', { server });
  expect(server.requests('PATCH /consultations/:id/status')).toHaveLength(begun);
});

test('a line that was just begun is not taken away when the record is read again', async () => {
  const server = new StandIn();
  meanwhile(server, { notes: 'Fever.' });
  await openConsultation('con-6', { server });
  type('Clinical note', 'Fever.\n');
  await pass(65);
  expect(valueOf('Clinical note')).toBe('Fever.\n');
});

test('a test that was typed in a laboratory order closed unsent goes along with no later one', async () => {
  const server = await openConsultation('con-6');
  await tap('Orders', 'tab');
  await press('Order labs');
  type('Test 1', 'Lipid profile');
  await press('Close');
  await pass(0.5);
  await press('Order labs');
  type('Test 1', 'Malaria');
  await press('Create lab order');
  await pass(0.5);
  expect(bodiesOf(server, 'POST /consultations/:id/lab-order')).toMatchObject([{ tests: [{ name: 'Malaria' }] }]);
});

test('a patient who waits for everybody is claimed before they are called', async () => {
  const server = await openConsultation('con-2');
  expect(screen.queryByRole('button', { name: 'Video' })).toBeNull();
  server.answer('GET /consultations/:id', new Refusal(503, 'Down'));
  await press('🩺 Claim & Start Consultation');
  await screen.findByRole('button', { name: 'Video' });
});

test('a patient can still be called after the visit has ended', async () => {
  await openConsultation('con-8');
  screen.getByRole('button', { name: 'Audio' });
});
