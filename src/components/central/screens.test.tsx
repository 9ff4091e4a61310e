import { act, screen, waitFor } from '@testing-library/react-native';

import { type Asked, Envelope, Refusal } from '../../../dev/server/api';
import { ONE_TIME_CODE } from '../../../dev/server/people';
import { StandIn } from '../../../dev/server/standIn';
import { openScreen, pass, press, type, valueOf } from '../../../dev/test/app';
import { bodiesOf, said, settle, tap, tapOneOf } from '../../../dev/test/sheet';
import { loseAnswer } from '../../../dev/test/ward';

const never = () => new Promise(() => {});

test('the board and its badge ask once between them', async () => {
  const server = await openScreen('/board', { as: 'admin' });
  await screen.findByText('Chinedu Okeke');
  server.received.length = 0;
  for (let step = 0; step < 50; step++) await settle();
  expect(server.requests('GET /telehealth-queue/sla-dashboard')).toHaveLength(1);

  server.isAway = true;
  await pass(600);
  await screen.findByText(/^Updated (9|10)m ago/);
});

test('a waiting patient gets one doctor, and a refusal leaves the picker open', async () => {
  const server = new StandIn();
  server.answer(
    'GET /central/staff',
    ['Ada', 'Bola'].map((name) => ({ userId: name, name, role: 'doctor' })),
  );
  server.answer('POST /central/queue/assign', new Refusal(409, 'Already taken'));
  await openScreen('/central-queue', { as: 'central-admin', server });
  await tapOneOf('Assign doctor', 0);
  await tap('Assign Ada');
  expect(said()).toBe('Already taken');

  server.answer('POST /central/queue/assign', never);
  await press('Assign Bola');
  await press('Assign Ada');
  expect(bodiesOf(server, 'POST /central/queue/assign').map(({ doctorId }) => doctorId)).toEqual(['Ada', 'Bola']);
});

test("the next patient needn't wait for the former's doctor on a slow line, nor reads of them without their name", async () => {
  const server = await openScreen('/central-queue', { as: 'central-admin' });
  const letGo = server.hold('POST /central/queue/assign');
  await tapOneOf('Assign doctor', 0);
  await tap('Assign Aisha Mohammed');
  await tap('Close');
  await tapOneOf('Assign doctor', -1);
  await act(async () => letGo());
  await settle();
  expect(said()).toBe('Mercy Tarka: Patient assigned to Central doctor');
  screen.getByText(/^Select an on-duty .* for Wale Akintola:$/);
});

test('the hub never says that nobody is on duty above the name of somebody who is', async () => {
  const server = new StandIn();
  let onDuty = true;
  server.answer('GET /central/staff', () => [{ userId: 'bello', name: 'Dr Bello', role: 'doctor', onDuty }]);
  server.answer('GET /central/overview', () => ({
    queue: { waiting: 2 },
    staff: { doctors: 1, onDutyDoctors: Number(onDuty) },
  }));
  await openScreen('/central', { as: 'central-admin', server });
  await screen.findByText('On duty');
  onDuty = false;
  await pass(30);
  await screen.findByText(/no Central doctor is on duty/);
  expect(screen.queryByText('On duty')).toBeNull();
});

test("the hub's figures don't wait for its team, which stays on show when it can't be read", async () => {
  const server = new StandIn();
  const letGo = server.hold('GET /central/staff');
  await openScreen('/central', { as: 'central-admin', server });
  await screen.findByText('Longest wait');
  await act(async () => letGo());
  await screen.findAllByText(/^O(n|ff) duty$/);
  server.answer('GET /central/staff', new Refusal(500, 'Down'));
  await pass(30);
  expect(screen.queryAllByText(/^O(n|ff) duty$/)).not.toEqual([]);
});

test('the next patient is routed to a doctor, and released again', async () => {
  await openScreen('/central-queue', { as: 'central-admin' });
  await tap('Auto-assign next waiting patient');
  await screen.findByText('With Aisha Mohammed');
  await tap('Release to queue');
  expect(screen.queryByText('With Aisha Mohammed')).toBeNull();
});

test('once a routing whose answer was lost shows, the next press routes the next patient', async () => {
  const server = await openScreen('/central-queue', { as: 'central-admin' });
  await screen.findByText('Auto-assign next waiting patient');
  const routed = () => screen.queryAllByText(/^With /).length;
  const before = routed();
  const mend = server.lose('POST /central/queue/auto-assign');
  await tap('Auto-assign next waiting patient');
  mend();
  await waitFor(() => expect(routed()).toBe(before + 1));
  await tap('Auto-assign next waiting patient');
  await waitFor(() => expect(routed()).toBe(before + 2));
});

test('a care desk ticket is taken and resolved', async () => {
  const server = await openScreen('/care-desk', { as: 'central-customer-service' });
  await tapOneOf('Take', 0);
  await screen.findByText(/With Lara Bassey/);
  await tapOneOf('Resolve', 0);
  await tap('Confirm');
  expect(bodiesOf(server, 'PATCH /central/tickets/desk-1')).toEqual([{ assignedTo: 'me' }, { status: 'resolved' }]);
  expect(screen.queryByText('Prescription has not arrived')).toBeNull();
});

test('a ticket whose change arrives late is found in the tab that is on show by then', async () => {
  const server = new StandIn();
  const ticket = { ticketId: 'desk-1', subject: 'Late parcel', status: 'open' };
  let arrive = () => {};
  server.answer('GET /central/tickets', ({ query }: Asked) => (query.status === ticket.status ? [{ ...ticket }] : []));
  server.answer('PATCH /central/tickets/desk-1', ({ body }: Asked) =>
    new Promise<void>((done) => (arrive = done)).then(() => Object.assign(ticket, body)),
  );
  await openScreen('/care-desk', { as: 'central-customer-service', server });
  await tap('Start');
  await tap('In progress', 'tab');
  await screen.findByText('No tickets here');
  await act(async () => arrive());
  await screen.findByText('Late parcel');
});

test('a further page of tickets repeats none', async () => {
  const server = new StandIn();
  const page = (...ids: string[]) => ids.map((ticketId) => ({ ticketId, subject: `About ${ticketId}` }));
  server.answer('GET /central/tickets', ({ query }: { query: Record<string, string> }) =>
    query.cursor ? page('b', 'c') : new Envelope({ data: page('a', 'b'), nextCursor: '2' }),
  );
  await openScreen('/care-desk', { as: 'central-customer-service', server });
  await tap('Load more');
  expect(screen.getAllByText(/^About/)).toHaveLength(3);
  expect(screen.queryByText('Load more')).toBeNull();
});

test("a ticket's next step needn't wait until the list has been read again", async () => {
  const server = await openScreen('/care-desk', { as: 'central-customer-service' });
  await screen.findAllByText('Take');
  const letGo = server.hold('PATCH /central/tickets/:id');
  await tapOneOf('Take', 0);
  server.hold('GET /central/tickets');
  await act(async () => letGo());
  await screen.findByText(/With Lara Bassey/);
  await tapOneOf('Add note', 0);
  type('Note', 'She was called');
  await tap('Save note');
  await waitFor(() => expect(server.requests('PATCH /central/tickets/:id')).toHaveLength(2));
});

test('an escalation goes on ageing, and is resolved only with words', async () => {
  const server = await openScreen('/escalations', { as: 'midwife' });
  await screen.findByText('Raised 48m ago');
  await pass(120);
  expect(screen.getByText('Raised 50m ago')).toBeOnTheScreen();
  await tapOneOf('Resolve', 0);
  await tapOneOf('Resolve', -1);
  expect(said()).toBe('Say how this escalation was resolved.');
  type('Resolution', ' Doctor came ');
  await tapOneOf('Resolve', -1);
  expect(bodiesOf(server, 'POST /escalations/fac-1/instances/escalation-1/resolve')).toEqual([
    { reason: 'Doctor came' },
  ]);
  expect(screen.queryByText('Hadiza Usman')).toBeNull();
  expect(said()).toBe('Resolved');
});

test('who types about an escalation that a colleague resolves meanwhile reads why the form closes', async () => {
  const server = await openScreen('/escalations', { as: 'midwife' });
  await tapOneOf('Resolve', 0);
  type('Resolution', 'Doctor');
  server.answer('GET /escalations/:id/open', []);
  await pass(20);
  expect(screen.queryByLabelText('Resolution')).toBeNull();
  expect(said()).toBe('This escalation is not open any more.');
});

test('a refund that got no answer is looked up before it can be pressed again', async () => {
  const server = new StandIn();
  const consult = { consultationId: 'c1', patientName: 'Ada Obi', paymentStatus: 'paid' };
  server.answer('GET /admin-ops/consultations/attention', () => [consult]);
  server.answer('POST /admin-ops/consultations/c1/refund', () => {
    consult.paymentStatus = 'refunded';
    return new Refusal(504, 'Gateway timeout');
  });
  await openScreen('/admin/attention', { as: 'admin', server });
  await tap(/Ada Obi/);
  await tap('Refund only');
  expect(said()).toBe('A reason is required');
  type('Reason (required)', 'No doctor came');
  await tap('Refund only');
  await waitFor(() => expect(screen.queryByText('Refund only')).toBeNull());
});

test('a cancellation that got no answer and went through cannot be sent again', async () => {
  const server = await openScreen('/admin/attention', { as: 'admin' });
  await tap(/Blessing Akpan/);
  type('Reason (required)', 'No doctor came');
  loseAnswer(server, 'POST /admin-ops/consultations/:id/cancel');
  await tap('Cancel consultation');
  await waitFor(() => expect(screen.queryByText('Blessing Akpan')).toBeNull());
  expect(screen.queryByText('Cancel consultation')).toBeNull();
});

test('a visit that a doctor has begun meanwhile is not cancelled as unattended', async () => {
  const server = await openScreen('/admin/attention', { as: 'admin' });
  await tap(/Blessing Akpan/);
  type('Reason (required)', 'No doctor came');
  server.answer('GET /admin-ops/consultations/attention', new Envelope({ data: [] }));
  await tap('Cancel consultation');
  expect(said()).toBe('This consultation needs no attention any more. Nothing was sent.');
  expect(bodiesOf(server, 'POST /admin-ops/consultations/:id/cancel')).toEqual([]);
});

test('a super admin is suspended with a code, and a temporary password ends with its sheet', async () => {
  const server = new StandIn();
  server.answer('POST /admin/users/:id/reset-password', { temporaryPassword: 'Secret-1' });
  await openScreen('/admin/users', { as: 'super_admin', server });
  await screen.findByText('Find a user');
  type('Search by name, email or facility', 'nnamdi');
  await tap('Search');
  await tap(/David Nnamdi/);
  await tap('Suspend user');
  type('OTP code', ONE_TIME_CODE);
  await tap('Suspend user');
  await screen.findByText('Reactivate user');

  await tap('Reset password');
  await screen.findByText('Secret-1');
  expect(said()).toBe('Temporary password generated');
  await tapOneOf(/^Close/, -1);
  await tap(/David Nnamdi/);
  expect(screen.queryByText('Secret-1')).toBeNull();
});

test('a broadcast goes to its audience after a second look', async () => {
  const server = await openScreen('/admin/broadcast', { as: 'admin' });
  await tap('Riders');
  type('Title', ' Rain ');
  type('Message', 'Ride slowly');
  await tap('Review & send');
  expect(server.requests('POST /admin/broadcast')).toHaveLength(0);
  await tap('Send broadcast');
  expect(bodiesOf(server, 'POST /admin/broadcast')).toEqual([
    { title: 'Rain', body: 'Ride slowly', targetRole: 'delivery_agent' },
  ]);
});

test('a suggested referral is confirmed without what was left blank', async () => {
  const server = await openScreen('/admin/follow-ups', { as: 'hospital_admin' });
  await screen.findByText('Hadiza Usman');
  await tap(/Echocardiogram/);
  type('Date (optional, e.g. 2026-08-01)', '2001-08-01');
  await tap('Confirm & book');
  expect(said()).toMatch(/^That day is over/);
  await tap('Confirm & refer');
  expect(bodiesOf(server, 'PATCH /follow-up-suggestions/suggestion-2/confirm')).toEqual([
    { action: 'referral', specialty: 'Cardiology' },
  ]);
  await screen.findByText('1 awaiting review');
});

test("a suggestion that was booked isn't there to be booked again while the queue can't be read", async () => {
  const server = await openScreen('/admin/follow-ups', { as: 'hospital_admin' });
  await tap(/Echocardiogram/);
  const letGo = server.hold('PATCH /follow-up-suggestions/:id/confirm');
  await tap('Confirm & book');
  server.answer('GET /follow-up-suggestions', new Refusal(503, 'Busy'));
  await act(async () => letGo());
  await screen.findByText('1 awaiting review');
  expect(screen.queryByText(/Echocardiogram/)).toBeNull();
});

test('who is typed while a delegation is under way stays', async () => {
  const server = await openScreen('/admin/delegations', { as: 'hospital_admin' });
  await screen.findByLabelText('User ID');
  const letGo = server.hold('POST /admin/delegate');
  type('User ID', 'user-2');
  await tap('Delegate');
  type('User ID', 'user-3');
  await act(async () => letGo());
  await screen.findByText('Assistant Admin delegated');
  expect(valueOf('User ID')).toBe('user-3');
});

test("an approved action isn't there to be approved again while the list can't be read", async () => {
  const server = await openScreen('/admin/delegations', { as: 'hospital_admin' });
  await screen.findAllByText('Approve');
  server.answer('GET /admin/pending-approvals', new Refusal(500, 'Down'));
  await tapOneOf('Approve', 0);
  await screen.findByText('Down');
  expect(screen.queryByText('Approve')).toBeNull();
});

test('delegations that are switched off are no error', async () => {
  const server = new StandIn();
  server.answer('GET /admin/delegations', new Refusal(503, 'Off'));
  await openScreen('/admin/delegations', { as: 'hospital_admin', server });
  await screen.findByText('Not available here');
});

test('referrals are accepted and declined, and support finds where one stands', async () => {
  const server = await openScreen('/referral-marketplace', { as: 'hospital_admin' });
  await tapOneOf('Accept Referral', 0);
  await tap('Decline');
  await tap('Confirm Decline');
  expect(bodiesOf(server, 'POST /referrals/ref-2/decline')).toEqual([{ reason: '' }]);
  await screen.findByText('No referrals found');

  screen.unmount();
  await openScreen('/referrals', { as: 'support', server });
  await screen.findByText('Referral status');
  type('Referral reference', 'QNM-REF-2026-0001');
  await tap('Look up');
  await screen.findByText('Accepted');
  expect(screen.queryByText(/Hadiza|Breathless/)).toBeNull();
});

test('a referral that arrived at the second try is not there again for the next patient', async () => {
  const server = await openScreen('/referral-marketplace', { as: 'hospital_admin' });
  await tap('+ Refer to Network');
  type('Patient full name', 'Ada Obi');
  type('Patient phone', '08035551234');
  type('Reason for referral', 'Murmur');
  const mend = server.lose('POST /referrals');
  await tap('Send Network Referral');
  mend();
  await tap('Send Network Referral');
  await pass(1);
  expect(said()).toBe('Network referral sent');
  await tap('+ Refer to Network');
  expect(valueOf('Reason for referral')).toBe('');
});

test('the referral desk says how referrals are accepted only once it knows', async () => {
  const server = new StandIn();
  server.answer('GET /referrals/preferences', new Refusal(500, 'Down'));
  await openScreen('/referral-marketplace', { as: 'hospital_admin', server });
  await screen.findByText(/could not be read\.$/);
  expect(screen.queryByRole('switch')).toBeNull();
  server.answer('GET /referrals/preferences', { autoAccept: true });
  await tap('Try again');
  await screen.findByRole('switch', { name: 'Auto-accept', checked: true });
});

test('a refusal of a referral that got no answer and went through cannot be sent again', async () => {
  const server = await openScreen('/referral-marketplace', { as: 'hospital_admin' });
  await tapOneOf('Decline', 0);
  loseAnswer(server, 'POST /referrals/:id/decline');
  await tap('Confirm Decline');
  await waitFor(() => expect(screen.queryByText('Confirm Decline')).toBeNull());
});

describe('support', () => {
  const REPLY = 'Support Reply (Never ask for health records in support chat)';

  test('a reply typed for one ticket never goes to another', async () => {
    const server = await openScreen('/support-tickets', { as: 'support' });
    await tap(/My delivery is late/);
    type(REPLY, 'Your rider is near');
    await tap('← Back to Ticket Queue');
    await tap(/Receipt for my insurer/);
    expect(screen.getByRole('button', { name: 'Send Reply' })).toBeDisabled();

    await tap('← Back to Ticket Queue');
    await tap(/My delivery is late/);
    await tap('Send Reply');
    expect(bodiesOf(server, 'POST /support/tickets/ticket-1/messages')).toEqual([
      { content: 'Your rider is near', syncWhatsApp: true, syncEmail: false },
    ]);
    await screen.findByText('Your rider is near');

    server.answer('GET /support/tickets/ticket-1', new Refusal(503, 'Down'));
    type(REPLY, 'He is at the gate');
    await tap('Send Reply');
    await screen.findByText('He is at the gate');

    type(REPLY, 'He has called');
    const letGo = server.hold('POST /support/tickets/:id/messages');
    await tap('Send Reply');
    await tap('← Back to Ticket Queue');
    await tap(/Receipt for my insurer/);
    await act(async () => letGo());
    expect(said()).toBe('My delivery is late: Reply delivered and synced.');
  });

  test('a reply without an answer has not arrived because the requester writes the same words', async () => {
    const server = await openScreen('/support-tickets', { as: 'support' });
    await tap(/My delivery is late/);
    type(REPLY, 'Thank you');
    loseAnswer(server, 'POST /support/tickets/:id/messages');
    server.answer('GET /support/tickets/ticket-1', {
      ticketId: 'ticket-1',
      requesterId: 'ada',
      messages: [{ senderId: 'ada', content: 'Thank you' }],
    });
    await tap('Send Reply');
    await screen.findByText('Thank you');
    expect(screen.getByLabelText(REPLY)).toHaveDisplayValue('Thank you');
  });

  test('a detail that comes late does not undo what was done meanwhile', async () => {
    const server = await openScreen('/support-tickets', { as: 'support' });
    const late: ((ticket: unknown) => void)[] = [];
    const ticket = { ticketId: 'ticket-1', subject: 'My delivery is late' };
    server.answer('GET /support/tickets/ticket-1', () =>
      late.length ? { ...ticket, status: 'resolved' } : new Promise((answer) => late.push(answer)),
    );
    await tap(/My delivery is late/);
    await tap('Mark Resolved');
    late[0]?.({ ...ticket, status: 'open' });
    await settle();
    expect(screen.queryByText('Mark Resolved')).toBeNull();
    expect(screen.getByText('Resolved')).toBeTruthy();
  });

  test("a ticket forwarded to another site doesn't name the former site's recipient", async () => {
    const server = await openScreen('/support-tickets', { as: 'support' });
    await tap(/My delivery is late/);
    await tap('🏥 Forward to Facility');
    await screen.findByText('Uche Okafor (pharmacy_admin)');
    server.answer('GET /support/tickets/:id/routing-options', never);
    await tap('Hope Clinic');
    await tap('Forward Ticket to Facility');
    expect(bodiesOf(server, 'POST /support/tickets/ticket-1/forward-to-facility')).toEqual([
      { facilityId: 'fac-2', note: expect.stringMatching(/^Forwarded from Central/), notifyPatient: true },
    ]);
  });

  test('a ticket is forwarded only to a facility that is on show', async () => {
    const server = new StandIn();
    server.answer('GET /support/tickets/:id/routing-options', { facilities: [{ facilityId: 'fac-2', name: 'Hope' }] });
    await openScreen('/support-tickets', { as: 'support', server });
    await tap(/My delivery is late/);
    await tap('🏥 Forward to Facility');
    expect(screen.getByRole('button', { name: 'Forward Ticket to Facility' })).toBeDisabled();
    await tap('Hope');
    expect(screen.getByRole('button', { name: 'Forward Ticket to Facility' })).toBeEnabled();
  });

  test('a clinical question for governance names no doctor', async () => {
    const server = await openScreen('/support-tickets', { as: 'support' });
    await tap(/My delivery is late/);
    await tap('🩺 Escalate Medical');
    await tap('CMO / Platform Pharmacist');
    await tap('Confirm Clinical Escalation');
    const [sent] = bodiesOf(server, 'POST /support/tickets/ticket-1/escalate-clinical');
    expect([sent?.targetRole, sent?.targetDoctorId]).toEqual(['cmo', undefined]);
    await screen.findByText(/Clinical Governance Record · cmo governance/);
  });
});

test('leadership is asked with details, and access is revoked with a reason', async () => {
  const server = await openScreen('/support-tickets', { as: 'super_admin' });
  await tap(/My delivery is late/);
  await tap('⬆️ Escalate Leadership');
  await tap('Submit Escalation');
  type('Escalation Details', 'Third time this week');
  const mend = server.lose('POST /support/task-assignments');
  await tap('Submit Escalation');
  mend();
  await tap('Submit Escalation');
  const [lost, again] = server.requests('POST /support/task-assignments');
  expect(lost?.body).toMatchObject({ ticketId: 'ticket-1', targetRole: 'cs_admin', details: 'Third time this week' });
  expect(again?.headers['idempotency-key']).toBe(lost?.headers['idempotency-key']);

  await tap('← Back to Ticket Queue');
  await tap(/^Staff MFA/, 'tab');
  await tapOneOf('Revoke Remote Access', 0);
  for (const reason of [' Left ', 'Has left']) {
    type('Mandatory Audit Reason', reason);
    await tap('Revoke All Access Immediately');
  }
  expect(bodiesOf(server, 'POST /it/users/:id/revoke-remote-access')).toEqual([{ reason: 'Has left' }]);
});

test('with nobody online the pulse calls the doctors on duty', async () => {
  const server = new StandIn();
  server.answer('GET /telehealth-queue/coverage-status', { summary: { waitingPatientsCount: 3 } });
  await openScreen('/pulse', { as: 'admin', server });
  await tap('Notify On-Duty Doctors');
  expect(bodiesOf(server, 'POST /telehealth-queue/notify-on-duty')).toEqual([
    { message: expect.stringMatching(/^Urgent: 3 patient/) },
  ]);
});
