import { screen } from '@testing-library/react-native';

import { type, valueOf } from '../../../../dev/test/app';
import { bodiesOf, redraw, said, showSheet, tap } from '../../../../dev/test/sheet';
import { NetworkReferralSheet } from './NetworkReferralSheet';
import { QuenmaraRemoteDoctorSheet } from './QuenmaraRemoteDoctorSheet';

const host = { visible: true, facilityId: 'fac-1', onClose: jest.fn() };

test('a walk-in can be reviewed at once, but rounds need a registered patient, tomorrow in Lagos', async () => {
  jest.useFakeTimers({ now: new Date('2027-03-01T23:30:00Z') });
  const server = await showSheet(<QuenmaraRemoteDoctorSheet {...host} patientName="Walk-in" defaultReason="Fever" />);
  type('Patient phone (required for walk-in)', '0803');
  await tap('Request 24/7 Doctor Now');
  expect(bodiesOf(server, 'POST /review-requests')).toEqual([
    { facilityId: 'fac-1', patientName: 'Walk-in', patientPhone: '0803', reason: 'Fever', urgencyHint: 'urgent' },
  ]);

  await tap('Schedule Rounds');
  await tap('Schedule Remote Doctor');
  expect(said()).toBe('Search and select a registered patient for scheduled rounds');
  type('Search registered patient', 'fatima');
  await tap(/Fatima Aliyu/);
  await tap('Schedule Remote Doctor');
  expect(bodiesOf(server, 'POST /scheduling/staff-book')).toEqual([
    {
      patientId: 'pat-2',
      date: '2027-03-03',
      startTime: '09:00',
      type: 'video',
      reason: 'Fever',
      useCentralDoctor: true,
    },
  ]);
});

test("a picked patient's phone goes with no other name, and a typed one stays", async () => {
  const server = await showSheet(<NetworkReferralSheet {...host} />);
  type('Reason for referral', 'Murmur');
  type('Find registered patient', 'fatima');
  await tap(/Fatima Aliyu/);
  type('Patient full name', 'Bola Ige');
  await tap('Send Network Referral');
  expect(said()).toBe('Select a patient or enter patient name and phone');
  type('Patient phone', '0803');
  type('Patient full name', 'Bola A. Ige');
  await tap('Send Network Referral');
  expect(bodiesOf(server, 'POST /referrals')).toMatchObject([{ patientName: 'Bola A. Ige', patientPhone: '0803' }]);
});

test("a referral's partner outlives an opening; what was written of one patient never goes with the next", async () => {
  const referral = (patientId: string, visible = true) => (
    <NetworkReferralSheet {...host} visible={visible} patientId={patientId} />
  );
  const reopen = async (patientId: string) => {
    await redraw(referral(patientId, false));
    await redraw(referral(patientId));
  };
  const server = await showSheet(referral('pat-1'));
  await tap(/Clearwater Laboratory/);
  type('Clinical summary (optional)', 'On warfarin');
  await reopen('pat-1');
  expect(screen.getByDisplayValue('On warfarin')).toBeTruthy();

  await reopen('pat-2');
  type('Reason for referral', 'Lipids');
  await tap('Send Network Referral');
  expect(said()).toBe('Referral sent to Clearwater Laboratory');
  await tap('Specialty Clinic');
  type('Reason for referral', 'Murmur');
  await tap('Send Network Referral');

  const [first, second] = bodiesOf(server, 'POST /referrals');
  expect(first).not.toHaveProperty('clinicalSummary');
  expect(second).toMatchObject({
    patientId: 'pat-2',
    toFacilityId: null,
    toFacilityName: null,
    specialty: 'Cardiology',
  });
});

test('what was written of a patient who was only chosen in the sheet goes with it', async () => {
  const server = await showSheet(<NetworkReferralSheet {...host} />);
  type('Find registered patient', 'fatima');
  await tap(/^Fatima Aliyu/);
  type('Clinical summary (optional)', 'HIV positive');
  await redraw(<NetworkReferralSheet {...host} visible={false} />);
  await redraw(<NetworkReferralSheet {...host} />);
  type('Find registered patient', 'segun');
  await tap(/^Segun Oladipo/);
  type('Reason for referral', 'Lipids');
  await tap('Send Network Referral');
  expect(bodiesOf(server, 'POST /referrals')).toEqual([
    expect.not.objectContaining({ clinicalSummary: expect.anything() }),
  ]);
});

test('what may have arrived for one patient is there again, and does not go along with the next', async () => {
  const server = await showSheet(<NetworkReferralSheet {...host} />);
  type('Find registered patient', 'fatima');
  await tap(/^Fatima Aliyu/);
  type('Reason for referral', 'Viral load');
  type('Clinical summary (optional)', 'HIV positive');
  server.isAway = true;
  await tap('Send Network Referral');
  server.isAway = false;
  await redraw(<NetworkReferralSheet {...host} visible={false} />);
  await redraw(<NetworkReferralSheet {...host} />);
  expect(valueOf('Clinical summary (optional)')).toBe('HIV positive');
  await tap(/^Change/);
  type('Find registered patient', 'segun');
  await tap(/^Segun Oladipo/);
  type('Reason for referral', 'Lipids');
  await tap('Send Network Referral');
  expect(bodiesOf(server, 'POST /referrals')).toEqual([
    expect.not.objectContaining({ clinicalSummary: expect.anything() }),
  ]);
});

test('a phone number that is corrected after a lost answer empties nothing that was written of its patient', async () => {
  const server = await showSheet(<NetworkReferralSheet {...host} />);
  type('Patient full name', 'Bola Ige');
  type('Patient phone', '0803');
  type('Reason for referral', 'Murmur');
  server.isAway = true;
  await tap('Send Network Referral');
  server.isAway = false;
  type('Patient phone', '0804');
  await tap('Send Network Referral');
  expect(bodiesOf(server, 'POST /referrals')).toMatchObject([{ patientPhone: '0804', reason: 'Murmur' }]);
});

test("this morning's findings don't go to the remote doctor as this evening's", async () => {
  const sheet = (visible: boolean) => <QuenmaraRemoteDoctorSheet {...host} visible={visible} patientId="pat-5" />;
  await showSheet(sheet(true));
  type('Bedside vitals / findings (optional)', 'BP 118/76');
  await redraw(sheet(false));
  await redraw(sheet(true));
  expect(valueOf('Bedside vitals / findings (optional)')).toBe('');
});
