import { act, fireEvent, screen } from '@testing-library/react-native';

import { localIsoDaysFromNow } from '@/core/rules/days';

import { Refusal } from '../../../../dev/server/api';
import { openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';
import { said, tap } from '../../../../dev/test/sheet';

async function pick(name: string) {
  fireEvent.changeText(await screen.findByLabelText('Find patient by name, phone, email, or MRN'), name);
  await press('Search');
  await press(new RegExp(name));
}

it('creates an account, confirms its phone without losing a half-typed address, and books the revisit', async () => {
  const server = await openScreen('/patient-assist', { as: 'support' });
  await press('+ Onboard Walk-In');
  type('First Name *', 'Kola');
  type('Last Name *', 'Bamidele');
  type('Phone *', '08091112222');
  await press('Create Patient Account');
  await screen.findByText('Phone Unverified');
  expect(server.requests('POST /patient-assistance/onboard')[0]?.body.facilityId).toBe('quenmara_ppmv');

  type('Street Address', '4 Marina');
  await press('Send 6-Digit OTP');
  await screen.findByText('Sandbox OTP hint: 123456');
  type('Mobile Phone', '08091112223');
  expect(screen.queryByLabelText('Code, 6 digits')).toBeNull();
  type('Mobile Phone', '08091112222');
  await press('Save Account Details');
  await screen.findByText('Patient account updated');
  type('Street Address', '5 Marina');
  type('Code, 6 digits', '123456');
  await screen.findByText('Phone Verified');
  expect(screen.queryByLabelText('Code, 6 digits')).toBeNull();
  expect(valueOf('Street Address')).toBe('5 Marina');

  server.answer('POST /scheduling/staff-book', {});
  const mend = server.lose('POST /scheduling/staff-book');
  await tap('2-Wk Visit', 'tab');
  await press('+7d (1 Week)');
  await press('📅 Book 2-Week Revisit (+14d)');
  await pass(200);
  await press('Change');
  mend();
  await pick('Kola');
  await press('📅 Book 2-Week Revisit (+14d)');
  await screen.findByText(`Revisit booked for ${localIsoDaysFromNow(7)} at 10:00`);
  const tries = server.requests('POST /scheduling/staff-book').map(({ headers }) => headers['idempotency-key']);
  expect([tries.length, new Set(tries).size]).toEqual([2, 1]);
  // Closed without saving.
  await tap('Account', 'tab');
  expect(valueOf('Street Address')).toBe('4 Marina');
});

it('sends what was changed alone: nothing that the national register has locked, nor half a cover', async () => {
  const server = await openScreen('/patient-assist', { as: 'receptionist' });
  await pick('Segun');
  expect((await screen.findByLabelText('First Name (NIN Locked)')).props.editable).toBe(false);
  type('Street Address', '4 Marina');
  await press('Save Account Details');
  await screen.findByText('Patient account updated');
  const [update] = server.requests('PATCH /patient-assistance/pat-4/account');
  expect(update?.body).toEqual({ address: { street: '4 Marina', city: 'Yaba', state: 'Lagos' } });

  await tap('Prefs & HMO', 'tab');
  type('HMO / NHIA Provider (optional)', 'Lagoon');
  await press('Save Preferences & HMO');
  await screen.findByText('Preferences & affiliation saved');
  expect(server.requests('PATCH /patient-assistance/pat-4/affiliation')[0]?.body).toEqual({ facilityId: 'fac-2' });
  expect(server.requests('POST /patient-assistance/pat-4/insurance')).toEqual([]);
});

it('says that a change was saved, though the account can’t be read again: that is seen by its age', async () => {
  const server = await openScreen('/patient-assist', { as: 'receptionist' });
  await pick('Segun');
  type('Street Address', '4 Marina');
  server.answer('PATCH /patient-assistance/:id/account', () => {
    server.lose('GET /patient-assistance/:id/overview');
    return {};
  });
  await press('Save Account Details');
  await pass(1);
  expect(said()).toBe('Patient account updated');
  expect(screen.getByText(/^Updated just now/)).toBeOnTheScreen();
});

it('opens a new account only while nobody else has been picked', async () => {
  const server = await openScreen('/patient-assist', { as: 'receptionist' });
  const letGo = server.hold('POST /patient-assistance/onboard');
  await press('+ Onboard Walk-In');
  Object.entries({ 'First Name *': 'Kola', 'Last Name *': 'Ade', 'Phone *': '08091112222' }).forEach((field) =>
    type(...field),
  );
  await press('Create Patient Account');
  await pick('Segun');
  await screen.findByLabelText('First Name (NIN Locked)');
  await act(async () => letGo());
  await screen.findByText('Patient onboarded');
  expect(screen.getByLabelText('First Name (NIN Locked)')).toBeOnTheScreen();
});

it('opens a new account also for who has closed its form, and never over an open one or those who were searched since', async () => {
  const server = await openScreen('/patient-assist', { as: 'receptionist' });
  const onboardAndClose = async (phone: string) => {
    const letGo = server.hold('POST /patient-assistance/onboard');
    await press('+ Onboard Walk-In');
    type('First Name *', 'Kola');
    type('Last Name *', 'Ade');
    type('Phone *', phone);
    await press('Create Patient Account');
    await press('Close');
    return () => act(async () => letGo());
  };
  await (
    await onboardAndClose('08091112222')
  )();
  await screen.findByText('Phone Unverified');

  const late = await onboardAndClose('08091114444');
  type('Street Address', '4 Marina');
  await late();
  await pass(1);
  expect(valueOf('Street Address')).toBe('4 Marina');
  await press('Change');

  const answer = await onboardAndClose('08091113333');
  type('Find patient by name, phone, email, or MRN', 'Segun');
  await press('Search');
  await screen.findByText('1 patient(s) matched');
  await answer();
  await pass(1);
  expect(server.requests('GET /patient-assistance/:id/overview')).toHaveLength(1);
  expect(screen.getByText('1 patient(s) matched')).toBeOnTheScreen();
});

it("offers no form until the next patient's own account has come, and then nothing of the last", async () => {
  const server = await openScreen('/patient-assist', { as: 'receptionist' });
  await pick('Segun');
  await tap('NIN / ID', 'tab');
  type('Physical ID Number (Sighted)', 'A123');
  type('Find patient by name, phone, email, or MRN', 'Blessing');
  await press('Search');
  await screen.findByText('1 patient(s) matched: press "Change" to see them.');
  await press('Change');

  server.answer('GET /patient-assistance/pat-3/overview', new Refusal(500, 'Down'));
  await pick('Blessing');
  await screen.findByText('Could not load patient account');
  expect(screen.queryByText(/Segun|Record Sighted/)).toBeNull();
  server.answer('GET /patient-assistance/pat-3/overview', { patient: { name: 'Blessing Akpan' } });
  await press('Try again');
  expect((await screen.findByLabelText('Physical ID Number (Sighted)')).props.value).toBe('');
});
