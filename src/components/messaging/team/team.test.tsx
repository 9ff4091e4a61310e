import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { Refusal } from '../../../../dev/server/api';
import { accountNamed } from '../../../../dev/server/people';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press, type } from '../../../../dev/test/app';
import { tap, tapOneOf } from '../../../../dev/test/sheet';
import { apiClient } from '@/core/api/client';

const FIELD = 'Type a team message...';
const showTab = (name: string | RegExp) => tap(name, 'tab');

/** A colleague writes in the doctor's first chat. */
const writeAs = (colleague: string, server: StandIn, content: string) =>
  postAs(colleague, server, 'chat-1/messages', { content });

async function postAs(colleague: string, server: StandIn, to: string, body: object) {
  const { accessToken } = server.world.openSession(accountNamed(colleague, server.world.accounts));
  await server.fetch(`/api/v1/messages/conversations/${to}`, {
    method: 'POST',
    headers: { authorization: `Bearer ${accessToken}`, 'content-type': 'application/json' },
    body: JSON.stringify(body),
  });
}

test('a chat is marked read up to its last message, and keeps a message that could not be sent', async () => {
  const server = await openScreen('/messages', { as: 'doctor' });
  await screen.findByLabelText('2 unread');
  await press(/Bisi Adeyemi/);
  await screen.findByText('168/102 now, pulse 108. He is on oxygen.');
  expect(server.requests('POST /messages/conversations/chat-1/read')[0]?.body).toEqual({ messageSequence: 3 });

  server.isAway = true;
  type(FIELD, 'On my way');
  await press('Send');
  await screen.findByText(/^No answer came/);
  expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('On my way');

  server.isAway = false;
  await press('Send');
  await screen.findByText('On my way');
  expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('');
  expect(server.requests('POST /messages/conversations/chat-1/read')).toHaveLength(1);
});

test('a message that was sent once its writer had left is not there to be sent again', async () => {
  const server = await openScreen('/messages', { as: 'doctor' });
  await press(/Bisi Adeyemi/);
  await screen.findByLabelText(FIELD);
  type(FIELD, 'On my way');
  const letGo = server.hold('POST /messages/conversations/:id/messages');
  await press('Send');
  await press('Back');
  await act(async () => letGo());
  await press(/Bisi Adeyemi/);
  await screen.findByText('On my way');
  expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('');
});

test('a message that a closed gate has held is in its field again once the gate is open', async () => {
  const server = await openScreen('/messages/chat-1', { as: 'doctor' });
  await screen.findByLabelText(FIELD);
  server.answer('POST /messages/conversations/:id/messages', new Refusal(403, 'Confirm first', 'MFA_REQUIRED'));
  type(FIELD, 'On my way');
  await press('Send');
  act(() => apiClient.clearMfaGate());
  expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('On my way');
});

test('two equal answers to two questions both arrive, also when the first got no answer', async () => {
  const server = await openScreen('/messages/chat-1', { as: 'doctor' });
  await screen.findByLabelText(FIELD);
  const say = async (text: string) => {
    type(FIELD, text);
    await press('Send');
  };
  const mend = server.lose('POST /messages/conversations/:id/messages');
  await say('Yes');
  mend();
  await pass(30);
  expect(screen.getByLabelText(FIELD)).toHaveDisplayValue('');
  await say('Yes');
  expect(await screen.findAllByText('Yes')).toHaveLength(2);
});

test("the next message needn't wait until the thread has been read again", async () => {
  const server = await openScreen('/messages/chat-1', { as: 'doctor' });
  await screen.findByLabelText(FIELD);
  server.hold('GET /messages/conversations/:id');
  for (const text of ['On my way', 'Two minutes']) {
    type(FIELD, text);
    await press('Send');
    await screen.findByText(text);
  }
});

test('a chat can be written in before its thread is there', async () => {
  const server = new StandIn();
  const letGo = server.hold('GET /messages/conversations/:id');
  await openScreen('/messages/chat-1', { as: 'doctor', server });
  await screen.findByText('Loading conversation...');
  type(FIELD, 'On my way');
  await press('Send');
  await waitFor(() => expect(screen.getByLabelText(FIELD)).toHaveDisplayValue(''));
  await act(async () => letGo());
  await screen.findByText('On my way');
});

test('a message that comes behind another screen is marked read once somebody sees it', async () => {
  const READ = 'POST /messages/conversations/chat-1/read';
  const server = await openScreen('/messages/chat-1', { as: 'doctor' });
  await screen.findByLabelText(FIELD);
  await act(async () => router.push('/notifications'));
  await pass(1);
  server.received.length = 0;
  await writeAs('nurse', server, 'He is worse');
  await pass(60);
  expect(server.requests('GET /messages/conversations/chat-1').length).toBeGreaterThan(0);
  expect(server.requests(READ)).toEqual([]);

  await act(async () => router.back());
  await screen.findByText('He is worse');
  await pass(60);
  expect(server.requests(READ).map(({ body }) => body)).toEqual([{ messageSequence: 4 }]);
});

test('a colleague whose presence could not be read is not called offline', async () => {
  const server = new StandIn();
  server.answer('GET /staff-directory/facility/:id/staff', new Refusal(503, 'Busy'));
  await openScreen('/messages/chat-1', { as: 'doctor', server });
  await screen.findByLabelText(FIELD);
  await pass(1);
  expect(screen.queryByText('Offline')).toBeNull();
});

test('a conversation that could not be loaded is not called empty', async () => {
  await openScreen('/messages/chat-2', { as: 'nurse' });
  await screen.findByText('Conversation not found');
  expect(screen.queryByText('No messages yet')).toBeNull();
});

test("the receiving facility's administrator opens a request for messages", async () => {
  const server = await openScreen('/messages', { as: 'hospital_admin' });
  await showTab('🏢 Cross-Facility (3 • ⚠️ 2)');
  screen.getByText('⚠️ 2 Requests Awaiting Admin Review');
  await press(/^Bed for a child/);
  await screen.findByText(/Inbound review pending/);
  await press('Approve');

  await screen.findByLabelText('Type a cross-facility message...');
  expect(screen.queryByText('Inbound Review Gate')).toBeNull();
  expect(server.requests('POST /messages/conversations/:id/moderate')[0]?.body).toEqual({ action: 'approve_inbound' });
});

test("a second tap on the sending facility's approval doesn't approve for the receiving one", async () => {
  const server = new StandIn();
  Object.assign(accountNamed('hospital_admin', server.world.accounts).user, { adminLevel: 'platform' });
  await openScreen('/messages', { as: 'hospital_admin', server });
  await showTab(/^🏢 Cross-Facility/);
  await press(/Outbound Review/);
  await press('Approve');
  await screen.findByText('Inbound Review Gate');
  fireEvent.press(screen.getByRole('button', { name: 'Approve' }));
  await pass(1);
  expect(server.requests('POST /messages/conversations/:id/moderate')).toHaveLength(1);
});

test.each([
  ['Approve', { action: 'approve_outbound' }, /Inbound review pending/],
  ['Decline', { action: 'reject', reason: 'Administrative review decision' }, /This request was declined/],
])('after "%s" at the sending facility nobody can write yet', async (verb, body, barred) => {
  const server = await openScreen('/messages', { as: 'hospital_admin' });
  await showTab(/^🏢 Cross-Facility/);
  await press(/Outbound Review/);
  await press(verb);

  await screen.findByText(barred);
  expect(screen.queryByText(/Review Gate/)).toBeNull();
  expect(server.requests('POST /messages/conversations/:id/moderate')[0]?.body).toEqual(body);
});

test('a colleague who is found in the directory gets a chat', async () => {
  const server = await openScreen('/messages', { as: 'nurse' });
  await press('+ New Chat');
  await press('Midwives');
  await press(/Hauwa Bello/);

  await screen.findByText('Send a message below to start collaborating with Hauwa Bello.');
  expect(server.requests('POST /messages/conversations')[0]?.body).toEqual({
    type: 'team',
    participantIds: ['user-4'],
    facilityId: 'fac-1',
  });
  expect(server.requests('GET /staff-directory/roles')).toHaveLength(1);
});

test("only the colleague who was tapped last gets the person's screen", async () => {
  const server = await openScreen('/messages', { as: 'nurse' });
  await press('+ New Chat');
  const letGo = server.hold('POST /messages/conversations');
  await press(/Hauwa Bello/);
  await pass(1);
  await tapOneOf(/Adaeze Okonkwo/, -1);
  await act(async () => letGo());
  await screen.findByText('168/102 now, pulse 108. He is on oxygen.');
  expect(address()).toBe('/messages/chat-1');
});

test('a request whose first message is refused says so, and keeps the message for itself alone', async () => {
  const server = new StandIn();
  server.answer('POST /messages/conversations/:id/messages', new Refusal(409, 'Under review'));
  await openScreen('/messages', { as: 'nurse', server });
  await press('+ New Chat');
  await showTab('🏢 Cross-Site');
  type('Target Partner Facility ID', ' FAC-3 ');
  type('Subject', 'Oxytocin');
  type('Initial Message / Clinical Context', 'Twenty ampoules, today');
  await press('Send Cross-Facility Request');

  await screen.findByText('Request created, but its first message was not sent: it waits in the conversation');
  await screen.findByText(/Outbound review pending/);
  expect(address()).toMatch(/^\/messages\/chat-/);
  expect(server.requests('POST /messages/conversations')[0]?.body).toEqual({
    type: 'inter_facility',
    targetFacilityId: 'fac-3',
    requestType: 'clinical_coordination',
    subject: 'Oxytocin',
  });

  screen.getByText('Twenty ampoules, today');
  await press('Send again');
  expect(server.requests('POST /messages/conversations/:id/messages')).toHaveLength(2);

  const id = address()?.split('/').at(-1);
  for (const action of ['approve_outbound', 'approve_inbound'])
    await postAs('admin', server, `${id}/moderate`, { action });
  await pass(60);
  expect(screen.getByLabelText('Type a cross-facility message...')).toHaveDisplayValue('Twenty ampoules, today');

  await press('Back');
  await showTab(/^🏢 Cross-Facility/);
  await press('+ Request');
  expect(screen.getByLabelText('Subject')).toHaveDisplayValue('');
  expect(screen.getByLabelText('Initial Message / Clinical Context')).toHaveDisplayValue('');
});

test('a thread that can not be read says how old it is: nobody takes that for silence', async () => {
  const server = await openScreen('/messages/chat-1', { as: 'doctor' });
  await screen.findByLabelText(FIELD);
  server.isAway = true;
  await pass(300);
  await screen.findByText(/^Updated \dm ago$/);
});

test('a message grows older while nothing else happens in its chat', async () => {
  await openScreen('/messages/chat-1', { as: 'doctor' });
  await screen.findByLabelText(FIELD);
  type(FIELD, 'On my way');
  await press('Send');
  await screen.findByText('now');
  await pass(125);
  await waitFor(() => expect(screen.queryByText('now')).toBeNull());
});
