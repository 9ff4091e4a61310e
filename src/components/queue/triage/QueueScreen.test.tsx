import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { Refusal } from '../../../../dev/server/api';
import { changeVisit, visitOf } from '../../../../dev/server/records/visits';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press, type } from '../../../../dev/test/app';
import { said, tapOneOf } from '../../../../dev/test/sheet';
import { loseAnswer } from '../../../../dev/test/ward';
import * as card from './TriageCard';

const entry = (id: string, patientName: string, more = {}) => ({
  consultationId: id,
  queueId: `q-${id}`,
  patientName,
  status: 'waiting',
  ...more,
});

async function openQueue(as: string, ...queue: object[]) {
  const server = new StandIn();
  if (queue.length) server.answer('GET /telehealth-queue/queue', { queue });
  return openScreen('/queue', { as, server });
}

const patients = () =>
  screen.getAllByRole('button', { name: /^\w+ \w\., \w+$/ }).map(({ props }) => props.accessibilityLabel);

test('a doctor sees the sickest first, reads the brief, and claims once however often she taps', async () => {
  const server = await openQueue('doctor');

  await screen.findByText('Fatima A.');
  expect(patients().slice(0, 3)).toEqual(['Chinedu O., emergency', 'Segun O., routine', 'Fatima A., urgent']);

  await press('Fatima A., urgent');
  await screen.findByText('Uncomplicated malaria');
  await screen.findByText(/Cervical screening \(every 3 years\)/);
  const claim = screen.getByRole('button', { name: 'Claim & Attend Now' });
  await pass(0.5);
  await act(async () => [fireEvent.press(claim), fireEvent.press(claim)]);
  await waitFor(() => expect(address()).toBe('/consult/con-2'));
  expect(server.requests('POST /consultations/:id/claim')).toHaveLength(1);
});

test('a claim that hangs holds back no other patient, and never opens over one', async () => {
  const server = await openQueue('doctor');
  const letGo = server.hold('POST /consultations/con-1/claim');
  await press('Chinedu O., emergency');
  await press('Claim & Attend Now');
  await press('Close');
  await pass(0.5);
  await press('Fatima A., urgent');
  expect(screen.getByRole('button', { name: 'Claim & Attend Now' })).toBeEnabled();
  await act(async () => letGo());
  await screen.findByText('Chinedu O. is claimed, and waits among your patients');
  expect(address()).toBe('/queue');
  await press('Claim & Attend Now');
  await waitFor(() => expect(address()).toBe('/consult/con-2'));
});

test('a claim that took long interrupts nobody who writes about another patient meanwhile', async () => {
  const server = await openQueue('doctor');
  const letGo = server.hold('POST /consultations/con-1/claim');
  await press('Chinedu O., emergency');
  await press('Claim & Attend Now');
  await press('Close');
  await pass(0.5);
  await press(/Pending Refill Requests/);
  await tapOneOf('View Prior Visit', 1);
  await press('📋 Add Timestamped Addendum');
  await act(async () => letGo());
  await screen.findByText('Chinedu O. is claimed, and waits among your patients');
  expect(address()).toBe('/queue');
});

test('a refused claim says why and leads to its remedy; one that somebody else was quicker with closes the brief', async () => {
  const server = await openQueue('doctor', entry('con-1', 'Ada Obi', { triageBand: 'critical', patientOnline: false }));
  server.answer('POST /consultations/:id/claim', new Refusal(409, 'Dr. Eze has this patient.'));
  await press('Ada O., emergency');
  await press('Claim & Notify Patient (Follow-Up)');
  await screen.findByRole('button', { name: 'Refresh queue' });
  expect(screen.queryByText('Patient brief')).toBeNull();

  server.answer('POST /consultations/:id/claim', new Refusal(400, 'Not at this site.', 'DOCTOR_FACILITY_MISMATCH'));
  await press('Ada O., emergency');
  await press('Claim & Notify Patient (Follow-Up)');
  await screen.findByText('Patient brief');
  await press('Switch facility context →');
  expect(address()).toBe('/staff-identity');
});

test('reception is shown no brief and asks for none; the sheet calls the patient as acute as the card does', async () => {
  const server = await openQueue('hospital-receptionist', entry('con-1', 'Ada Obi', { esiLevel: 2 }));
  await press('Ada O., emergency');
  await screen.findByText(/^Waiting for a clinician/);
  expect(screen.getByText('No AI intake brief available')).toBeTruthy();
  expect(screen.queryByText('ROUTINE')).toBeNull();
  expect(server.requests('GET /ai-intake/:id/brief')).toEqual([]);
});

test('a brief that cannot be read is not called none', async () => {
  const server = await openQueue('doctor', entry('con-1', 'Ada Obi'));
  server.answer('GET /ai-intake/:id/brief', new Refusal(500, 'Down'));
  await press('Ada O., routine');
  await screen.findByText('The intake brief could not be read.');
  server.answer('GET /ai-intake/:id/brief', { brief: { chiefComplaint: 'Chest pain' } });
  await press('Try again');
  await screen.findByText('Chest pain');
});

test('a walk-in without an intake has no brief, and nothing to try again', async () => {
  const server = await openQueue('doctor', entry('con-1', 'Ada Obi'));
  server.answer('GET /ai-intake/:id/brief', new Refusal(404, 'Not found'));
  await press('Ada O., routine');
  await screen.findByText('No AI intake brief available');
});

test('a brief that gives only a severity index does not call an acute patient routine', async () => {
  const server = await openQueue('doctor', entry('con-1', 'Ada Obi', { esiLevel: 2 }));
  server.answer('GET /ai-intake/:id/brief', { brief: { chiefComplaint: 'Chest pain', esiLevel: '2' } });
  await press('Ada O., emergency');
  await screen.findByText('ESI 2');
  expect(screen.queryByText('ROUTINE')).toBeNull();
});

test('a nurse holds by the consultation, re-queues by the entry, and a declined patient stays gone', async () => {
  const server = await openQueue('nurse', entry('con-2', 'Ada Obi'));
  server.answer('POST /telehealth-queue/:id/requeue', {});
  await press('Place on Hold (15m)');
  await press('Connection Dropped');
  await press('Confirm Hold (15m)');
  await screen.findByText('Patient placed on 15m hold');
  await press('↩ Re-queue');

  await press('Decline this patient request');
  await press('Other');
  type('Reason (required)', ' no ');
  await press('Confirm');
  await screen.findByText('Please add a short reason (at least 3 characters)');
  type('Reason (required)', ' Went home ');
  await press('Confirm');
  await screen.findByText('No consults');
  await pass(16);
  expect(screen.queryByText('Ada O.')).toBeNull();

  const writes = server.received.filter(({ method, path }) => method === 'POST' && path.includes('con-2'));
  expect(writes.map(({ path, body }) => [path, body])).toEqual([
    ['/telehealth-queue/con-2/hold', { reason: 'disconnected' }],
    ['/telehealth-queue/q-con-2/requeue', { priority: 'back' }],
    ['/consultations/con-2/decline', { outcome: 'other', reason: 'Went home' }],
  ]);
});

test('what was noted about one patient does not go along with the next hold', async () => {
  await openQueue('nurse', entry('con-1', 'Ada Obi'), entry('con-2', 'Bola Ige'));
  for (const place of [0, 1]) {
    await tapOneOf('Place on Hold (15m)', place);
    expect(screen.getByLabelText('Notes (optional)')).toHaveDisplayValue('');
    type('Notes (optional)', 'Daughter answered');
    await press('Cancel');
  }
});

test('a held patient is restored, a claimed one who stays away is a no-show, and a lost claim has the queue read again', async () => {
  const server = new StandIn();
  // To open a visit begins it, whether the patient comes or not.
  visitOf(server.world, 'con-7').status = 'in_progress';
  await openScreen('/queue', { as: 'doctor', server });
  await press(/^🕒 Earlier Today/);
  await press('Restore Patient to Waiting Line');
  await screen.findByText('Patient restored to active waiting line');
  expect(screen.queryByText('⏸ On Hold')).toBeNull();

  await press(/^All Waiting/);
  await press('Mark patient as no-show');
  await press('Confirm no-show');
  await screen.findByText('Marked as no-show — the patient has been notified');
  expect(screen.queryByText('Efosa I.')).toBeNull();

  loseAnswer(server, 'POST /consultations/:id/claim');
  await press('Chinedu O., emergency');
  await press('Claim & Attend Now');
  await screen.findByRole('button', { name: 'Refresh queue' });
  await screen.findByText('All (4)', { includeHiddenElements: true });
  expect(address()).toBe('/queue');
});

test("whoever sees the patient back restores them, also a doctor's own", async () => {
  const held = { doctorId: 'user-1', status: 'holding' };
  const server = await openQueue('receptionist', entry('con-2', 'Ada Obi', held));
  await press('Restore Patient to Waiting Line');
  await screen.findByText('Patient restored to active waiting line');
  expect(server.requests('POST /telehealth-queue/con-2/reconnect')).toHaveLength(1);
});

test('a patient whom a colleague has called in meanwhile is not closed', async () => {
  const server = await openQueue('doctor');
  await press('Fatima A., urgent');
  await tapOneOf("Can't see this patient", -1);
  await press("Can't reach the patient");
  changeVisit(visitOf(server.world, 'con-2'), { doctorId: 'user-99', status: 'in_progress' });
  await press('Confirm');
  await pass(0.5);
  expect(said()).toBe('A colleague has this patient by now. Nothing was sent.');
  expect(server.requests('POST /consultations/:id/decline')).toEqual([]);
});

test('that a patient was declined is said with the name once another one is on show', async () => {
  const server = await openQueue('doctor');
  const letGo = server.hold('POST /consultations/:id/decline');
  await press('Mark patient as no-show');
  await press('Confirm no-show');
  await act(async () => router.push('/consult/con-6'));
  await act(async () => letGo());
  expect(said()).toBe('Efosa I.: Marked as no-show — the patient has been notified');
});

test('of a thousand who wait a change draws one again, and without a network they stay', async () => {
  const drawn = jest.spyOn(card, 'TriageCard');
  const crowd = Array.from({ length: 1000 }, (_, place) => entry(`c${place}`, `P${place} Obi`));
  const server = await openQueue('nurse', ...crowd);
  await screen.findByText('All (1000)');
  await pass(2);

  drawn.mockClear();
  await pass(15);
  expect(drawn).not.toHaveBeenCalled();

  server.answer('GET /telehealth-queue/queue', { queue: crowd.with(1, entry('c1', 'Ada Obi')) });
  await pass(15);
  expect(new Set(drawn.mock.calls.map(([{ consultation }]) => consultation.id))).toEqual(new Set(['c1']));

  server.isAway = true;
  await pass(50);
  expect(screen.getByText(/^Updated .* · offline$/)).toBeTruthy();
  expect(screen.getByText('Ada O.')).toBeTruthy();
});

test('a patient whom a colleague has put back into the line is held again, though the first try had no answer', async () => {
  const HOLD = 'POST /telehealth-queue/:id/hold';
  const server = await openScreen('/queue', { as: 'doctor' });
  const hold = async () => {
    await tapOneOf('Place on Hold (15m)', 0);
    await press('Confirm Hold (15m)');
  };
  loseAnswer(server, HOLD);
  await hold();
  await press('Cancel');
  const visit = visitOf(server.world, server.requests(HOLD)[0]?.path.split('/')[2]);
  changeVisit(visit, { status: 'waiting' });
  await pass(30);
  await hold();
  expect(visit.status).toBe('holding');
});
