import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { Refusal } from '../../../dev/server/api';
import { StandIn } from '../../../dev/server/standIn';
import { lookAwayAndBack, openScreen, pass, press, type } from '../../../dev/test/app';
import { tap, tapOneOf } from '../../../dev/test/sheet';
import { readSummaryRecord } from './summary/summaryRecord';

const DOWN = new Refusal(500, 'The record store is down.');

function answering(answers: Record<string, unknown>) {
  const server = new StandIn();
  for (const [route, answer] of Object.entries(answers)) server.answer(route, answer);
  return server;
}

test('a summary takes an addendum to a prior visit, and once seen can be read without a network', async () => {
  const server = await openScreen('/patient-summary/con-1', { as: 'doctor' });
  await press(/Blood pressure and sugar review/);
  await screen.findByText('Raise amlodipine to 10 mg. Review in a month.');
  await press('📋 Add Timestamped Addendum');
  type('Addendum', ' Ankles swell on the higher dose. ');
  await press('Save Addendum');
  await screen.findByText('Ankles swell on the higher dose.');
  await screen.findByText('+1 note', { includeHiddenElements: true });

  await act(async () => router.back());
  server.isAway = true;
  await act(async () => router.push('/patient-summary/con-1'));
  await screen.findByText('• Penicillin');
  await screen.findByText(/^Updated /);
});

test('a summary names what a rapid test has found, and calls nobody stable of whom that is not recorded', () => {
  const record = readSummaryRecord({
    pointOfCareTests: [{ type: 'other', name: 'Syphilis', result: 'Positive' }, 'Urine strip'],
    inpatientDischargeSummaries: [{ primaryDiagnosis: 'Sepsis' }],
  });
  expect(record?.context).toEqual([['Point-of-care tests', 'Syphilis: Positive, Urine strip']]);
  expect(record?.discharges).toMatchObject([{ subtitle: 'Discharged' }]);
});

test("an addendum that is answered late leaves the next visit's record and text alone", async () => {
  let answer = (_: unknown) => {};
  const server = answering({ 'POST /consultations/:id/addendum': () => new Promise((done) => (answer = done)) });
  await openScreen('/patient-summary/con-1', { as: 'doctor', server });
  const [first, second] = await screen.findAllByRole('button', { name: /Dx: / });
  for (const [visit, text] of [
    [first, 'For the first'],
    [second, 'For the second'],
  ] as const) {
    await act(async () => visit && fireEvent.press(visit));
    await press('📋 Add Timestamped Addendum');
    type('Addendum', text);
    if (visit === first) await press('Save Addendum');
  }
  await act(async () => answer({ content: 'For the first' }));
  await screen.findByText('Chinedu Okeke: Timestamped addendum saved');
  expect(screen.queryByText('For the first')).toBeNull();
  expect(screen.getByDisplayValue('For the second')).toBeTruthy();
});

test('a walled record hides no allergy, condition or medicine that the consultation knows', async () => {
  const prescribed = (id: string, ...medications: string[]) => ({ prescriptionId: id, medications });
  const server = answering({
    'GET /ehr/patients/:id/records': {
      patient: { isWalled: true, consentRequestStatus: 'pending', allergies: ['Latex', 'penicillin'] },
      consultations: [],
      prescriptions: [prescribed('rx-1', 'Amlodipine')],
    },
    'GET /consultations/:id/patient-summary': {
      allergies: ['Penicillin'],
      chronicConditions: 'Asthma',
      priorConsultations: [{ chiefComplaint: 'Headaches in the morning' }],
      activePrescriptions: [prescribed('rx-1', 'Amlodipine'), prescribed('rx-2', 'Warfarin')],
    },
  });
  await openScreen('/patient/pat-1?consultationId=con-1', { as: 'nurse', server });
  await screen.findByText(/pending patient consent \(consent status: Pending\)\.$/);
  for (const known of ['Latex, penicillin', 'Asthma', 'Headaches in the morning'])
    expect(screen.getByText(known)).toBeTruthy();
  await tap(/Meds/, 'tab');
  expect(screen.getByText('Warfarin')).toBeTruthy();
  expect(screen.getAllByText('Amlodipine')).toHaveLength(1);
});

test('a chart that could not be read again says how old it is, and no list of it counts as empty', async () => {
  const server = await openScreen('/patient/pat-5', { as: 'doctor' });
  await tap(/Labs/, 'tab');
  await screen.findByText('No lab results');
  await act(async () => router.push('/today'));
  await pass(600);
  server.answer('GET /ehr/patients/:id/records', DOWN);
  server.answer('GET /doctors/me/results', DOWN);
  await act(async () => router.back());
  await screen.findByText('This chart could not be refreshed.');
  expect(screen.getByText('Updated 10m ago')).toBeTruthy();
  await screen.findByText('Labs could not be read');
  await tap(/Imaging/, 'tab');
  await screen.findByText('Imaging could not be read');

  server.answer('GET /doctors/me/results', { radiologyOrders: [] });
  await tapOneOf('Try again', 1);
  await screen.findByText('No imaging records');
});

test('a record that fails is an error only where no summary stands in for it', async () => {
  await openScreen('/patient/pat-1', { as: 'nurse', server: answering({ 'GET /ehr/patients/:id/records': DOWN }) });
  await screen.findByText(DOWN.message);
  await act(async () => router.push('/patient/pat-1?consultationId=con-1'));
  await screen.findByText('Penicillin');
});

test('known allergies do not wait for a slow record, and nothing counts as empty meanwhile', async () => {
  const server = new StandIn();
  const letGo = server.hold('GET /ehr/patients/:id/records');
  await openScreen('/patient/pat-1?consultationId=con-1', { as: 'nurse', server });
  await screen.findByText('Penicillin');
  await tap(/Vitals/, 'tab');
  expect(screen.queryByText('No vitals recorded')).toBeNull();
  await act(async () => letGo());
  expect(screen.queryByText(/on its way/)).toBeNull();
});

test("a doctor's own imaging orders of this patient come with each report once, and one that failed can be asked for", async () => {
  const order = (patientId: string, resultId: string) => ({ patientId, resultId, modality: `CT of ${patientId}` });
  const server = answering({
    'GET /doctors/me/results': { radiologyOrders: [order('pat-1', 'A'), order('pat-1', 'A'), order('pat-2', 'B')] },
    'GET /radiology/results/:id': DOWN,
  });
  await openScreen('/patient/pat-1', { as: 'doctor', server });
  fireEvent.press(await screen.findByRole('tab', { name: /Imaging/ }));
  const [inspect] = await screen.findAllByRole('button', { name: 'Inspect Report & Images' });
  expect(screen.queryByText(/pat-2/)).toBeNull();
  expect(server.requests('GET /radiology/results/:id')).toHaveLength(1);

  server.answer('GET /radiology/results/:id', { resultId: 'A', impression: 'No bleed' });
  await act(async () => inspect && fireEvent.press(inspect));
  await screen.findByText('Impression: No bleed');
  expect(screen.queryByText('Inspect Report & Images')).toBeNull();
});

test('imaging orders do not wait for a report that hangs', async () => {
  const server = answering({
    'GET /doctors/me/results': { radiologyOrders: [{ patientId: 'pat-1', resultId: 'A', modality: 'CT' }] },
    'GET /radiology/results/:id': { resultId: 'A', impression: 'No bleed' },
  });
  const letGo = server.hold('GET /radiology/results/:id');
  await openScreen('/patient/pat-1', { as: 'doctor', server });
  await tap(/Imaging/, 'tab');
  screen.getByText('Order: CT');
  await act(async () => letGo());
  await screen.findByText('Impression: No bleed');

  const radiologyOrders = ['A', 'B'].map((resultId) => ({ patientId: 'pat-1', resultId, modality: `CT ${resultId}` }));
  server.answer('GET /doctors/me/results', { radiologyOrders });
  server.hold('GET /radiology/results/:id');
  await lookAwayAndBack();
  screen.getByText('Order: CT B');
  screen.getByText('Impression: No bleed');
});

test('the chart says that there is no imaging only once it knows', async () => {
  let answer = (_: unknown) => {};
  const server = answering({ 'GET /doctors/me/results': () => new Promise((done) => (answer = done)) });
  await openScreen('/patient/pat-1', { as: 'doctor', server });
  fireEvent.press(await screen.findByRole('tab', { name: /Imaging/ }));
  expect(screen.queryByText('No imaging records')).toBeNull();
  await act(async () => answer({ radiologyOrders: [] }));
  await screen.findByText('No imaging records');
});

test('a reauthorized refill leaves the chart', async () => {
  const server = await openScreen('/patient/pat-1', { as: 'doctor' });
  await press('Reauthorize');
  await press('3 refills');
  type('Clinical Reason / Notes', ' ');
  await press('Confirm Reauthorize');
  await screen.findByText('Refill reauthorized');
  expect(screen.queryByText('Pending Refill Requests')).toBeNull();
  expect(server.requests('POST /prescriptions/rx-1/reauthorize-refill').map(({ body }) => body)).toEqual([
    { additionalRefills: 3, refillRequestId: 'refill-1' },
  ]);
});

test("today lists today's appointments whatever else fails, and the panel each patient once", async () => {
  const at = (patientName: string, days: number) => ({ patientName, scheduledAt: Date.now() + days * 86_400_000 });
  const server = answering({
    'GET /scheduling/appointments': () => ({ data: [at('Due today', 0), at('Due tomorrow', 1)] }),
    'GET /doctors/me/profile': () => new Promise(() => {}),
  });
  await openScreen('/today', { as: 'doctor', server });
  await pass(8);
  await screen.findByText('Due today');
  expect(screen.queryByText('Due tomorrow')).toBeNull();
  expect(screen.getByText('Status not reported')).toBeTruthy();
  jest.setSystemTime(Date.now() + 86_400_000);
  await pass(60);
  expect(screen.queryByText('Due today')).toBeNull();

  await act(async () => router.push('/patients'));
  await screen.findByText('Your care panel');
  expect(await screen.findAllByText('Chinedu Okeke')).toHaveLength(1);
});

test("where every answer is slow, a doctor's day still shows who waits", async () => {
  const server = new StandIn();
  const slow = ['/scheduling/appointments', '/doctors/me/consultations', '/doctors/me/refill-requests'];
  const letGo = slow.map((path) => server.hold(`GET ${path}`));
  await openScreen('/today', { as: 'doctor', server });
  await pass(10);
  await act(async () => letGo.forEach((go) => go()));
  await screen.findByText('Appointments today');
  screen.getByText('Active Walk-In & Unscheduled Consults');
  screen.getByText('Pending Refill Requests');
});

test('performance reads each figure under any of its names, and stands without the earnings', async () => {
  const server = answering({
    'GET /analytics/doctors/me': {
      volume: { total: null },
      totalConsultations: '42',
      completionRate: 0.875,
      rating: 4.5,
    },
    'GET /doctors/me/earnings': DOWN,
  });
  const letGo = server.hold('GET /doctors/me/earnings');
  await openScreen('/performance', { as: 'doctor', server });
  await screen.findByText('42');
  for (const figure of ['88%', '4.5']) expect(screen.getByText(figure)).toBeTruthy();
  expect(screen.queryByText('Earnings unavailable')).toBeNull();
  await act(async () => letGo());
  await screen.findByText('Earnings unavailable');
});
