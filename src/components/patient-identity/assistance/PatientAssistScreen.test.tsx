import { fireEvent, screen } from '@testing-library/react-native';

import { localIsoDaysFromNow } from '@/core/rules/days';

import { Refusal } from '../../../../dev/server/api';
import { openScreen, press, type, valueOf } from '../../../../dev/test/app';
import { tap } from '../../../../dev/test/sheet';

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
  type('Code, 6 digits', '123456');
  await screen.findByText('Phone Verified');
  expect(screen.queryByLabelText('Code, 6 digits')).toBeNull();
  expect(valueOf('Street Address')).toBe('4 Marina');

  server.answer('POST /scheduling/staff-book', {});
  await tap('2-Wk Visit', 'tab');
  await press('+7d (1 Week)');
  await press('📅 Book 2-Week Revisit (+14d)');
  await screen.findByText(`Revisit booked for ${localIsoDaysFromNow(7)} at 10:00`);
});

it('sends nothing that the national register has locked, nor half a cover', async () => {
  const server = await openScreen('/patient-assist', { as: 'receptionist' });
  await pick('Segun');
  expect((await screen.findByLabelText('First Name (NIN Locked)')).props.editable).toBe(false);
  await press('Save Account Details');
  await screen.findByText('Patient account updated');
  const [update] = server.requests('PATCH /patient-assistance/pat-4/account');
  expect(Object.keys(update?.body ?? {})).toEqual(['address', 'emergencyContact', 'email']);

  await tap('Prefs & HMO', 'tab');
  type('HMO / NHIA Provider (optional)', 'Lagoon');
  await press('Save Preferences & HMO');
  await screen.findByText('Preferences & affiliation saved');
  expect(server.requests('PATCH /patient-assistance/pat-4/affiliation')[0]?.body).toEqual({ facilityId: 'fac-2' });
  expect(server.requests('POST /patient-assistance/pat-4/insurance')).toEqual([]);
});

it("offers no form until the next patient's own account has come, and then nothing of the last", async () => {
  const server = await openScreen('/patient-assist', { as: 'receptionist' });
  await pick('Segun');
  await tap('NIN / ID', 'tab');
  type('Physical ID Number (Sighted)', 'A123');
  await press('Change');

  server.answer('GET /patient-assistance/pat-3/overview', new Refusal(500, 'Down'));
  await pick('Blessing');
  await screen.findByText('Could not load patient account');
  expect(screen.queryByText(/Segun|Record Sighted/)).toBeNull();
  server.answer('GET /patient-assistance/pat-3/overview', { patient: { name: 'Blessing Akpan' } });
  await press('Try again');
  expect((await screen.findByLabelText('Physical ID Number (Sighted)')).props.value).toBe('');
});
