import { act, screen } from '@testing-library/react-native';
import { Dimensions } from 'react-native';

import * as hardwareBack from '@/platform/hardwareBack';

import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { said } from '../../../../dev/test/sheet';

const REPLY = 'Support Reply (Never ask for health records in support chat)';

it('says that a reply went out, though the ticket can’t be read again: its age is seen on the thread', async () => {
  const server = await openScreen('/support-tickets', { as: 'support' });
  await press(/My delivery is late/);
  await pass(1);
  type(REPLY, 'On its way');
  server.lose('GET /support/tickets/:id');
  await press('Send Reply');
  await pass(1);
  expect(said()).toBe('Reply delivered and synced.');
  expect(screen.getByText('Updated just now')).toBeOnTheScreen();
});

it('shows a reply also when the ticket itself has come while that was sent, and leaves the field free for the next', async () => {
  const server = new StandIn();
  const ticket = { ticketId: 't1', subject: 'My delivery is late', messages: [] };
  server.answer('GET /support/tickets', [ticket]);
  server.answer('GET /support/tickets/:id', ticket);
  server.answer('POST /support/tickets/:id/messages', {});
  await openScreen('/support-tickets', { as: 'support', server });
  const bringTicket = server.hold('GET /support/tickets/:id');
  await press(/My delivery is late/);
  const answer = server.hold('POST /support/tickets/:id/messages');
  type(REPLY, 'On its way');
  await press('Send Reply');
  await act(async () => bringTicket());
  server.hold('GET /support/tickets/:id');
  await act(async () => answer());
  await screen.findByText('On its way');
  type(REPLY, 'Call me');
  await press('Send Reply');
  await screen.findByText('Call me');
});

it('takes no equal reply of another agent for the one that got no answer', async () => {
  const server = new StandIn();
  const ticket = { ticketId: 't1', subject: 'My delivery is late', messages: [] as object[] };
  server.answer('GET /support/tickets', [ticket]);
  server.answer('GET /support/tickets/:id', ticket);
  server.answer('POST /support/tickets/:id/messages', {});
  await openScreen('/support-tickets', { as: 'support', server });
  await press(/My delivery is late/);
  await pass(1);
  type(REPLY, 'On its way');
  server.lose('POST /support/tickets/:id/messages');
  ticket.messages.push({ senderId: 'another-agent', content: 'On its way' });
  await press('Send Reply');
  await screen.findByText('On its way');
  expect(valueOf(REPLY)).toBe('On its way');
});

it('resolves no ticket over words that nobody has read', async () => {
  const server = new StandIn();
  const ticket = { ticketId: 't1', subject: 'My delivery is late', messages: [] as object[] };
  server.answer('GET /support/tickets', [ticket]);
  server.answer('GET /support/tickets/:id', ticket);
  server.answer('PATCH /support/tickets/:id', {});
  await openScreen('/support-tickets', { as: 'support', server });
  await press(/My delivery is late/);
  await pass(300);
  ticket.messages.push({ senderId: 'patient', content: 'My chest hurts' });
  await press('Mark Resolved');
  await screen.findByText('My chest hurts');
  expect(server.requests('PATCH /support/tickets/:id')).toHaveLength(0);
  await press('Mark Resolved');
  await pass(1);
  expect(server.requests('PATCH /support/tickets/:id')).toHaveLength(1);
});

it('resolves a ticket right after it was taken on, though neither it nor the queue has been read again yet', async () => {
  const window = Dimensions.get('window');
  Dimensions.set({ window: { ...window, width: 1200 } });
  const server = await openScreen('/support-tickets', { as: 'support' });
  await screen.findByLabelText(REPLY);
  const bringQueue = server.hold('GET /support/tickets');
  const bringTicket = server.hold('GET /support/tickets/:id');
  await press('Mark In Progress');
  await pass(1);
  expect(screen.queryByText('Mark In Progress')).toBeNull();
  await act(async () => bringTicket());
  await press('Mark Resolved');
  await pass(1);
  expect(said()).toBe('Ticket marked resolved.');
  await act(async () => bringQueue());
  act(() => Dimensions.set({ window }));
});

it("leads from a ticket back to the queue by the device's back button, and leaves that as ever", async () => {
  const release = jest.fn();
  const onBack = jest.spyOn(hardwareBack, 'onHardwareBack').mockReturnValue(release);
  await openScreen('/support-tickets', { as: 'support' });
  expect(onBack).not.toHaveBeenCalled();
  await press(/My delivery is late/);
  await screen.findByLabelText(REPLY);
  act(() => void expect(onBack.mock.lastCall?.[0]()).toBe(true));
  expect(screen.queryByLabelText(REPLY)).toBeNull();
  expect(release).toHaveBeenCalledTimes(onBack.mock.calls.length);
  onBack.mockRestore();
});

test('category and priority for the leadership stay as they were chosen for the last ticket', async () => {
  await openScreen('/support-tickets', { as: 'support' });
  await press(/My delivery is late/);
  await press('⬆️ Escalate Leadership');
  await press('Site Ops');
  type('Escalation Details', 'Call the rider');
  await press('Cancel');
  await press('← Back to Ticket Queue');
  await press(/Receipt for my insurer/);
  await press('⬆️ Escalate Leadership');
  screen.getByRole('button', { name: 'Site Ops', selected: true });
  expect(valueOf('Escalation Details')).toBe('');
});
