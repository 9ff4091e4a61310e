import { act, screen } from '@testing-library/react-native';

import * as hardwareBack from '@/platform/hardwareBack';

import { Refusal } from '../../../../dev/server/api';
import { openScreen, pass, press, type } from '../../../../dev/test/app';
import { readThread, timelineOf } from './careTeamThread';

const FIELD = 'Type your reply…';

test("a doctor's reply answers the thread; one that failed stays, but not for the next patient", async () => {
  const server = await openScreen('/care-team-inbox', { as: 'doctor' });
  await screen.findByText('1 pending');
  await press(/Dizziness/);
  await screen.findByText(/Read by you/);
  expect(screen.queryByRole('button', { name: 'Assign to staff' })).toBeNull();
  type(FIELD, ' Take half a tablet. ');
  await press('Reply');
  await screen.findByText('Take half a tablet.');
  screen.getByText('Responded');

  const answerReads = server.hold('GET /staff/care-team/messages');
  type(FIELD, 'Drink more water.');
  await press('Reply');
  await screen.findByText('Drink more water.');
  await act(async () => answerReads());

  server.answer('POST /staff/care-team/messages/:id/reply', new Refusal(500, 'Try later'));
  type(FIELD, 'And come in on Monday.');
  await press('Reply');
  await screen.findByText('Try later');
  expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('And come in on Monday.');

  await press('Back');
  await press(/Fasting/);
  expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('');
  expect(server.requests('GET /staff/care-team/assignable-staff')).toHaveLength(0);

  await press('Back');
  await press(/Dizziness/);
  expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('And come in on Monday.');
  const letGo = server.hold('POST /staff/care-team/messages/:id/reply');
  await press('Reply');
  await press('Back');
  await press(/Fasting/);
  await act(async () => letGo());
  await screen.findByText('Wale Akintola: Try later');
});

test('a refused refresh leaves the threads that the banner says are shown', async () => {
  const server = await openScreen('/care-team-inbox', { as: 'doctor' });
  await screen.findByText('1 pending');
  server.answer('GET /staff/care-team/messages', new Refusal(403, 'Not for you'));
  await pass(60);
  await screen.findByText(/Showing the last messages loaded/);
  screen.getByText(/Dizziness/);
});

test('a thread that leaves the inbox while it is open goes on showing what is replied', async () => {
  const server = await openScreen('/care-team-inbox', { as: 'doctor' });
  await press(/Dizziness/);
  type(FIELD, 'Take half a tablet.');
  await press('Reply');
  await screen.findByText('Responded');

  server.answer('GET /staff/care-team/messages', []);
  type(FIELD, 'And come in on Monday.');
  await press('Reply');
  await screen.findByText('And come in on Monday.');
  screen.getByText('Take half a tablet.');
});

test('a nurse hands a thread to a colleague', async () => {
  await openScreen('/care-team-inbox', { as: 'nurse' });
  await press(/Dizziness/);
  await press('Assign to staff');
  type('Search active staff', ' DOCTOR');
  expect(screen.queryByText('Hauwa Bello')).toBeNull();
  await press(/Adaeze Okonkwo/);

  await screen.findByText('Message assigned');
  await screen.findByText('Assigned to Adaeze Okonkwo');
  screen.getByText('Care Team Inbox');
});

test("the device's back button closes a thread, not the inbox", async () => {
  const onBack = jest.spyOn(hardwareBack, 'onHardwareBack');
  await openScreen('/care-team-inbox', { as: 'doctor' });
  await press(/Dizziness/);
  act(() => void expect(onBack.mock.lastCall?.[0]()).toBe(true));
  await screen.findByText('Care Team Inbox');
  onBack.mockRestore();
});

test('only what the patient wrote up to the reading, or has a mark of its own, is read', () => {
  const at = (hour: number) => `2026-03-01T0${hour}:00:00Z`;
  const thread = readThread({
    id: 't',
    createdAt: at(1),
    readAtForViewer: at(2),
    replies: [
      { authorType: 'staff', createdAt: at(1) },
      { authorType: 'patient', createdAt: at(2) },
      { authorType: 'patient', createdAt: at(3) },
      { authorType: 'patient', createdAt: at(4), readAtForViewer: at(5) },
    ],
  });
  expect(timelineOf(thread).map(({ timestamp }) => timestamp?.endsWith('Read by you'))).toEqual([
    true,
    false,
    true,
    false,
    true,
  ]);
});
