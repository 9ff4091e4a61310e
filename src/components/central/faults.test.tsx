import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { Refusal, type Asked } from '../../../dev/server/api';
import { StandIn } from '../../../dev/server/standIn';
import { openScreen, pass, press, type } from '../../../dev/test/app';
import { bodiesOf, said, settle, tap, tapOneOf } from '../../../dev/test/sheet';

test('a sent referral that the filter hides is not denied', async () => {
  const server = new StandIn();
  const sent = { fromFacilityName: 'Lagoon View Hospital', toFacilityName: 'Hope Clinic', reason: 'Chest pain' };
  server.answer('GET /referrals', [{ referralId: 'r1', patientName: 'Ada Obi', status: 'declined', ...sent }]);
  await openScreen('/referral-marketplace', { as: 'hospital_admin', server });
  await tap('View Sent Referrals');
  await screen.findByText('No referrals match the selected filter.');
  await tap('All', 'tab');
  await screen.findByText('Ada Obi');
});

test('an accepted referral is not offered again while the list can’t be read', async () => {
  const server = await openScreen('/referral-marketplace', { as: 'hospital_admin' });
  await screen.findByText('Hadiza Usman');
  server.lose('GET /referrals/marketplace');
  await tapOneOf('Accept Referral', 0);
  await pass(3);
  expect(said()).toBe('Referral accepted! Patient record shared.');
  expect(screen.queryByText('Hadiza Usman')).toBeNull();
  await tap('Accepted', 'tab');
  screen.getByText('Hadiza Usman');
  expect(screen.queryByText('Accept Referral')).toBeNull();
});

test('a job that failed is not called completed', async () => {
  const server = new StandIn();
  const run = { job: 'settle_wallets', ranAt: Date.now(), ok: false, status: 'failed', error: 'Gateway refused' };
  server.answer('GET /it/jobs', { jobs: [run.job], recentRuns: [run] });
  await openScreen('/it-ops', { as: 'it_admin', server });
  await tap(/^Jobs/, 'tab');
  await screen.findByText('Settle Wallets');
  expect(screen.queryByText('Completed')).toBeNull();
});

test('doctors are told that nobody is online only while nobody is', async () => {
  const server = new StandIn();
  server.answer('GET /telehealth-queue/coverage-status', {
    summary: { onlineAvailableDoctors: 2, waitingPatientsCount: 3 },
    doctors: [{ id: 'd1', name: 'Ada', isOnline: true, isAcceptingConsultations: true }],
  });
  await openScreen('/pulse', { as: 'admin', server });
  await tap('Notify On-Duty Doctors');
  const [asked] = bodiesOf(server, 'POST /telehealth-queue/notify-on-duty');
  expect(asked?.message).not.toMatch(/no doctor online/);
});

test('the former caller’s referral does not stand under the next caller’s number', async () => {
  const server = new StandIn();
  server.answer('POST /referrals/status-lookup', ({ body }: Asked) =>
    body.phone === '0803 555 0100' ? [{ referralId: 'r1', reference: 'QNM-REF-1', status: 'completed' }] : [],
  );
  await openScreen('/referrals', { as: 'customer_service', server });
  await tap('Phone', 'tab');
  type('Phone number', '0803 555 0100');
  await tap('Look up');
  type('Phone number', '0805 1');
  await tap('Look up');
  expect(screen.queryByText('QNM-REF-1')).toBeNull();
});

test('without its figures the pulse still says that patients wait and nobody is online', async () => {
  const server = new StandIn();
  server.answer('GET /admin/analytics/platform', new Refusal(500, 'Timeout'));
  server.answer('GET /telehealth-queue/coverage-status', {
    summary: { onlineAvailableDoctors: 0, waitingPatientsCount: 3 },
  });
  await openScreen('/pulse', { as: 'admin', server });
  await settle();
  expect(screen.queryByText(/NO DOCTOR ONLINE/)).toBeOnTheScreen();
});

test('whoever gives a patient to a doctor sees that another one has begun with them', async () => {
  const server = new StandIn();
  const entry = { queueId: 'q1', patientName: 'Ada Obi', status: 'waiting', assignedDoctorName: '' };
  server.answer('GET /central/queue', () => [{ ...entry }]);
  await openScreen('/central-queue', { as: 'central-admin', server });
  await tap('Assign doctor');
  Object.assign(entry, { status: 'in_consultation', assignedDoctorName: 'Dr. Bello' });
  await pass(15);
  screen.getByText('With Dr. Bello now');
});

test('a search that goes on failing by itself is told once a press, not after each write that works', async () => {
  const server = await openScreen('/admin/users', { as: 'super_admin' });
  server.lose('GET /admin/users');
  const search = async () => {
    await tap('Search');
    expect(said()).toMatch(/^Network request failed/);
    await pass(10);
  };
  type('Search by name, email or facility', 'yakubu');
  await search();
  await act(async () => router.push('/support-tickets'));
  await press(/My delivery is late/);
  await press('Mark In Progress');
  await pass(3);
  expect(said()).toBe('Ticket marked in progress.');
  await act(async () => router.back());
  await pass(5);
  await search();
});

test('an intruder is suspended and signed out, and nobody waits for the search in between', async () => {
  const server = await openScreen('/admin/users', { as: 'super_admin' });
  type('Search by name, email or facility', 'yakubu');
  await tap('Search');
  await tap(/Yakubu/);
  server.hold('GET /admin/users');
  await tap('Suspend user');
  await tap('Force logout');
  expect(said()).toBe('All sessions terminated');
});
