import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router, type Href } from 'expo-router';

import { netStatus } from '@/core/api/netStatus';
import { imagePicker } from '@/platform/imagePicker';
import * as sharing from '@/platform/share';

import { Envelope, Refusal } from '../../../dev/server/api';
import { practices } from '../../../dev/server/records/practices';
import { StandIn } from '../../../dev/server/standIn';
import { address, openScreen, pass, press, type, valueOf } from '../../../dev/test/app';
import { bodiesOf, tap, tapOneOf } from '../../../dev/test/sheet';

const inPractice = (at: Href, server?: StandIn) => openScreen(at, { as: 'practice-doctor', server });

async function fill(fields: Record<string, string>, button: string) {
  for (const [label, text] of Object.entries(fields)) {
    await screen.findByLabelText(label);
    type(label, text);
  }
  await press(button);
}

test('a doctor walks from the email code to a live practice', async () => {
  jest.spyOn(imagePicker, 'mayUseLibrary').mockResolvedValue(true);
  jest
    .spyOn(imagePicker, 'pick')
    .mockResolvedValue({ uri: 'file:x', name: 'mdcn.png', type: 'image/png', base64: 'QQ==' });
  const server = await openScreen('/practice/onboarding', { as: 'doctor' });
  await fill({ '6-digit confirmation code': '123-456 78' }, 'Verify email code');
  await screen.findByText('Email confirmed');
  await press('2. Your practice');
  await fill({ 'Practice name': ' Lagoon Care ', 'Video consultation fee (₦)': '0' }, 'Save and continue');

  await press('Upload image');
  await press('4. Payout');
  await press('3. MDCN');
  await screen.findByText('✓ Attached: mdcn.png');
  const year = 'End of your current practising licence year';
  await fill({ 'MDCN registration number': 'R/1', [year]: '2027-02-31' }, 'Save registration');
  await screen.findByText('Enter the licence end date as YYYY-MM-DD');
  await fill({ [year]: '2027-12-31' }, 'Save registration');
  await fill({ 'Bank code': '044', 'Account number': '0123 456789' }, 'Save account');
  await fill({ 'Type your full name to sign': ' Adaeze Okonkwo ' }, 'I accept and sign');
  // It arrives, and the doctor must see that before pressing again.
  server.lose('POST /practice/onboarding/submit');
  await press('Send for verification');
  await screen.findByText('With Quenmara for verification');
  await pass(61);
  await press('Check approval status');
  await screen.findByText('Practice link: https://quenmara.example/p/lagoon-care');
  await press('Open my workspace');
  await screen.findByRole('tab', { name: /Practice/ });

  expect(bodiesOf(server, 'POST /practice/onboarding')).toMatchObject([
    { name: 'Lagoon Care', specialty: null, feeSchedule: [{ mode: 'video', price: 0 }] },
  ]);
  expect(bodiesOf(server, 'POST /practice/onboarding/credential')).toMatchObject([
    { expiresAt: '2027-12-31T00:00:00.000Z', documentName: 'mdcn.png' },
  ]);
  expect(bodiesOf(server, 'POST /practice/agreement/sign')).toEqual([
    { version: '2026.1', accepted: true, fullName: 'Adaeze Okonkwo' },
  ]);
});

test('a practice that could not be read is no missing one, and a suspended one is not called live', async () => {
  const server = new StandIn();
  server.answer('GET /practice/me', new Refusal(500, 'Try later.'));
  await inPractice('/practice', server);
  await screen.findByText('Try later.');
  server.answer('GET /practice/me', { practice: { practiceId: 'practice-1', status: 'suspended' } });
  await press('Try again');
  await press('Open setup checklist');
  await screen.findByText('Activation checklist');

  await act(async () => router.push('/practice/earnings'));
  await screen.findByText('No practice yet');
  expect(server.requests('GET /practice/practice-1/*')).toEqual([]);
});

test('hours and fees each save their own part of the settings, with what their form does not show', async () => {
  const server = new StandIn();
  const [{ settings } = { settings: {} as Record<string, unknown> }] = practices(server.world);
  settings.operatingHours = { sunday: { start: '15:00' } };
  await inPractice('/practice/availability', server);
  await tap('Toggle Monday', 'switch');
  await press('45m');
  await press('Save availability');
  await screen.findByText('Availability settings saved.');

  const video = { mode: 'video', label: 'Video, half an hour', price: 15_000, currency: 'NGN', serviceCode: 'v1' };
  settings.feeSchedule = [{ mode: 'chat', price: 3000 }, video, { mode: 'group', label: 'Group', price: 900 }];
  await act(async () => router.push('/practice/fees'));
  await tap('Offer Chat consultation', 'switch');
  await fill({ 'Fee (₦)': '18,000' }, 'Save fees');
  await screen.findByDisplayValue('18000');
  const [hours, fees] = bodiesOf(server, 'PUT /practice/:id/settings');
  expect(hours).toMatchObject({
    appointmentDuration: 45,
    operatingHours: { monday: { enabled: false }, sunday: { enabled: true, start: '15:00', end: '17:00' } },
  });
  expect(fees).toEqual({
    billingTiming: 'before_booking',
    feeSchedule: [
      { ...video, price: 18_000, active: true },
      { mode: 'group', label: 'Group', price: 900, active: true },
    ],
  });
});

test('a payout goes only to the confirmed account, and one without a clear answer has the wallet read again', async () => {
  const server = await inPractice('/practice/earnings');
  await press('Request a payout');
  await fill({ 'Amount (NGN)': '5000.50', 'Confirm your account number': '4821' }, 'Request payout');
  await screen.findByText(/^Enter the amount in whole naira/);
  await fill({ 'Amount (NGN)': '20,000' }, 'Request payout');
  await screen.findByText('Type your account number in full to confirm it.');
  await fill({ 'Confirm your account number': '0123456789' }, 'Request payout');
  await screen.findByText(/^That account number does not end in 4821/);

  server.answer('POST /withdrawals', new Refusal(504, 'Gateway timeout'));
  await fill({ 'Confirm your account number': '0123454821' }, 'Request payout');
  await waitFor(() => expect(server.requests('GET /practice/:id/earnings')).toHaveLength(2));
  expect(screen.getByDisplayValue('20,000')).toBeTruthy();
  expect(bodiesOf(server, 'POST /withdrawals')).toEqual([
    {
      facilityId: 'practice-1',
      amount: 20_000,
      bankCode: '044',
      accountName: 'FOLAKE ADELEKE',
      accountNumber: '0123454821',
    },
  ]);

  // On coming back without a network, nobody is told that nothing was submitted.
  await act(async () => router.replace('/practice/panel'));
  await pass(6);
  await act(async () => router.replace('/practice/earnings'));
  await press('Request a payout');
  server.isAway = true;
  await act(async () => netStatus.set(false));
  await fill({ 'Confirm your account number': '0123454821' }, 'Request payout');
  await screen.findByText(/^This may have been recorded/);
  await act(async () => netStatus.set(true));
});

test('the panel pages while there is more, and a search starts from the top', async () => {
  const server = new StandIn();
  server.answer(
    'GET /practice/:id/panel',
    new Envelope({ data: [{ patientName: 'Ada Obi' }], meta: { hasMore: true } }),
  );
  await inPractice('/practice/panel', server);
  await screen.findByText('1–1');
  await press('Next');
  await screen.findByText('26–26');
  fireEvent.changeText(screen.getByPlaceholderText('Search this page by name'), ' ada ');
  await screen.findByText('1–1');
  expect(server.requests('GET /practice/:id/panel').at(-1)?.query).toEqual({
    status: 'active',
    limit: '25',
    offset: '0',
    q: 'ada',
  });
});

test('in a folder a form waits until it is sent, a result is signed off, and removal leads back', async () => {
  const server = await inPractice('/practice/panel');
  await press(/Wale Akintola/);
  await press('+ Vitals');
  await fill({ 'Heart Rate (bpm)': '72.9', 'Temp (°C)': '36,5', 'SpO2 (%)': 'low' }, 'Save Vitals');
  await screen.findByText('SpO2 (%) must be a number.');
  await press('Cancel');
  await press('+ Prescribe');
  await fill({ 'Medication Name': ' Amlodipine ' }, 'Issue Prescription');
  await screen.findByText('Dosage is required');
  await fill({ Dosage: '5mg' }, 'Issue Prescription');
  await screen.findByText('Frequency is required');
  await fill({ Frequency: 'OD' }, 'Issue Prescription');
  await screen.findByText('Prescription created');
  await press('+ Vitals');
  await fill({ 'SpO2 (%)': '' }, 'Save Vitals');
  await screen.findByText('Vitals recorded');
  expect(bodiesOf(server, 'POST /practice/:id/patients/pat-16/*')).toEqual([
    { medications: [{ name: 'Amlodipine', dosage: '5mg', frequency: 'OD', duration: 'As directed' }] },
    { heartRate: 72, temperature: 36.5 },
  ]);

  await press(/^2 results waiting/);
  await tapOneOf('Sign off', -1);
  await tapOneOf('Sign off', -1);
  await screen.findByText('1 result waiting for your sign-off');

  await press('Remove from my panel');
  await press('Remove patient');
  await screen.findByText('Wale Akintola is no longer on your panel');
  expect(address()).toBe('/practice/panel');
});

test('a note is refused offline and kept; it, an order, a referral and an addendum all go to this patient', async () => {
  const server = await inPractice('/practice/patient/pat-16');
  await press('+ Note');
  type('Plan', ' Review in a month. ');
  server.isAway = true;
  await act(async () => netStatus.set(false));
  await press('Save Note');
  await screen.findByText('You are offline. Reconnect to do this — nothing has been saved.');
  server.isAway = false;
  await act(async () => netStatus.set(true));
  await press('Save Note');
  await screen.findByText('Clinical note saved');

  await press('+ Lab Order');
  await fill({ 'Tests (comma-separated)': 'Urinalysis, , Lipids ' }, 'Submit Lab Order');
  await screen.findByText('Lab ordered');
  await press('+ Refer to Network');
  await fill({ 'Reason for referral': 'Echocardiogram' }, 'Send Network Referral');
  await press('+ Add Addendum');
  fireEvent.changeText(screen.getByPlaceholderText(/^Append a timestamped/), ' Phoned with the result. ');
  await press('Save Addendum');
  await screen.findByText('Phoned with the result.');

  expect(bodiesOf(server, 'POST /practice/practice-1/patients/pat-16/*')).toEqual([
    { subjective: '', objective: '', assessment: '', plan: 'Review in a month.' },
    { tests: ['Urinalysis', 'Lipids'] },
    { content: 'Phoned with the result.' },
  ]);
  expect(bodiesOf(server, 'POST /referrals')).toMatchObject([{ fromFacilityId: 'practice-1', patientId: 'pat-16' }]);
});

test("an invite's address is shown once, and its link can be revoked", async () => {
  const server = new StandIn();
  await inPractice('/practice/invite', server);
  await press('Revoke this link');
  await press('Revoke link');
  await screen.findByText('Invite link revoked');

  await press('QR code');
  await fill({ 'Max uses': '0a' }, 'Create invite link');
  await screen.findByLabelText('QR code of the invite link');
  expect(screen.getByRole('button', { name: 'QR code' })).toBeSelected();
  // A browser can't open the messenger, so the share sheet takes its place.
  const shared = jest.spyOn(sharing, 'shareText').mockResolvedValue('shared');
  await press('Send on WhatsApp');
  expect(shared.mock.lastCall?.[0].message).toMatch(/^Adeleke Family Practice: Join my practice .*\/practice\/join\//);
  await press('Done');
  expect(screen.queryByText(/practice\/join/)).toBeNull();
  expect(bodiesOf(server, 'POST /practice/:id/invites')).toEqual([{ channelHint: 'qr', maxUses: 0 }]);
});

test('once a link whose address was lost is revoked, the next one that is made works', async () => {
  const server = await inPractice('/practice/invite');
  const { length: before } = await screen.findAllByText('Usable');
  const mend = server.lose('POST /practice/:id/invites');
  await press('Create invite link');
  mend();
  await tapOneOf('Revoke this link', 0);
  await press('Revoke link');
  await press('Create invite link');
  await screen.findByText('Share this link now');
  expect(screen.getAllByText('Usable')).toHaveLength(before + 1);
});

test('older links that are not listed are not passed over in silence', async () => {
  const server = new StandIn();
  server.answer('GET /practice/:id/invites/analytics', { sent: 60 });
  await inPractice('/practice/invite', server);
  await screen.findByText('2 of 60 links are listed here.');
});

test("instructions that were given up don't go out with another day's medicine", async () => {
  await inPractice('/practice/patient/pat-16');
  await press('+ Prescribe');
  type('Special Instructions (optional)', 'Stop lisinopril');
  await press('Cancel');
  await act(async () => router.back());
  jest.setSystemTime(Date.now() + 86_400_000);
  await act(async () => router.push('/practice/patient/pat-16'));
  await press('+ Prescribe');
  expect(valueOf('Special Instructions (optional)')).toBe('');
});

test('a folder closes after a removal whose answer was lost', async () => {
  const server = await inPractice('/practice/patient/pat-16');
  server.lose('POST /practice/:id/panel/:patientId/archive');
  await press('Remove from my panel');
  await press('Remove patient');
  await screen.findByText('This patient is not on your panel.');
  expect(screen.queryByText('+ Prescribe')).toBeNull();
});

test('an amount or a limit that was typed and not sent does not wait for the next payout or link', async () => {
  await inPractice('/practice/earnings');
  await press('Request a payout');
  type('Amount (NGN)', '20000');
  await press('Close');
  await press('Request a payout');
  expect(valueOf('Amount (NGN)')).toBe('');

  for (const left of ['1', '']) {
    await act(async () => router.replace('/practice/invite'));
    await screen.findByLabelText('Max uses');
    if (left) type('Max uses', left);
    else expect(valueOf('Max uses')).toBe('');
    await act(async () => router.replace('/practice/panel'));
  }
});

test("the folder of a patient who has left the panel closes, and can't be read offline either", async () => {
  const server = await inPractice('/practice/patient/pat-16');
  await screen.findByText('+ Prescribe');
  server.answer('GET /practice/:id/panel/:patientId', new Refusal(404, 'This patient is not on your panel.'));
  await press('+ Note');
  await press('Save Note');
  await screen.findByText('This patient is not on your panel.');
  expect(screen.getByRole('button', { name: 'Try again' })).toBeTruthy();
  expect(screen.queryByText('+ Prescribe')).toBeNull();

  for (const isAway of [false, true]) {
    server.answer('GET /practice/:id/panel/:patientId', new Refusal(504, 'Gateway timeout'));
    server.isAway = isAway;
    await press('Try again');
    await pass(1);
    expect(screen.queryByText('+ Prescribe')).toBeNull();
  }
  await act(async () => router.back());
  await act(async () => router.push('/practice/patient/pat-16'));
  await pass(61);
  expect(screen.queryByText(/Akintola/)).toBeNull();
});
