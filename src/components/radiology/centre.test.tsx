import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { useAuthStore } from '@/core/session/authStore';
import * as links from '@/platform/links';

import { Refusal } from '../../../dev/server/api';
import { imagingOrders, imagingResultOf, studies } from '../../../dev/server/records/imagingOrders';
import { StandIn } from '../../../dev/server/standIn';
import { address, openApp, openScreen, pass, press, type, valueOf } from '../../../dev/test/app';
import { bodiesOf, tap, tapOneOf } from '../../../dev/test/sheet';

test('a walk-in is claimed with its PIN and opened', async () => {
  await openApp('/', { as: 'rad_technician' });
  await press(/Claim Walk-In/);
  type('Transfer PIN *', '730');
  await press('Claim Order');
  await screen.findByText('No order is waiting under that code and PIN');
  type('Transfer PIN *', '730164');
  await press('Claim Order');
  await waitFor(() => expect(address()).toBe('/imaging/img-6'));
});

test('a catalogue that could not be read is said to be so, and read again', async () => {
  const server = new StandIn();
  server.answer('GET /radiology/:id/studies', new Refusal(500, 'Down'));
  await openScreen('/imaging/new-order', { as: 'rad_admin', server });
  await screen.findByText('Could not load the catalog');
  server.answer('GET /radiology/:id/studies', studies(server.world));
  await press('Retry');
  await screen.findByText(/^CT Brain/);
});

test("a new order lists its studies in the catalogue's order, then the custom one", async () => {
  const server = await openScreen('/imaging/new-order', { as: 'rad_admin' });
  await screen.findByText('New Scan Order');
  type('Patient Name *', 'Ada Obi');
  await press('Create Radiology Order');
  await screen.findByText(/^Select at least one study/);
  await press(/^CT Brain/);
  await press(/^Chest X-Ray/);
  type('Custom Study Name (optional)', 'Doppler');
  type('Custom Price (₦)', 'about 5,000');
  type('Custom Study Name (optional)', '');
  await tap('LMP / Pregnancy Status Checked', 'switch');
  type('LMP Date (YYYY-MM-DD, optional)', '06/07/2026');
  await tap('LMP / Pregnancy Status Checked', 'switch');
  type('Custom Study Name (optional)', 'Doppler');
  type('Custom Price (₦)', '');
  await tap('Contrast Required', 'switch');
  type('eGFR', '5,8');
  await press('Create Radiology Order');
  await screen.findByText('eGFR must be a valid number');
  type('eGFR', '58');
  type('Doctor Name', 'Dr. Bello');
  type('Commission (%)', '5');
  await press('Create Radiology Order');
  await waitFor(() => expect(address()).toBe('/imaging/img-7'));
  expect(server.requests('POST /radiology/fac-6/orders')[0]?.body).toEqual({
    patientName: 'Ada Obi',
    priority: 'routine',
    contrastRequired: true,
    studies: [
      { studyId: 'study-1', name: 'Chest X-Ray', modality: 'xray', bodyPart: 'Chest', price: 8000 },
      { studyId: 'study-3', name: 'CT Brain', modality: 'ct', bodyPart: 'Head', price: 65_000 },
      { name: 'Doppler', modality: 'ultrasound' },
    ],
    clinicalSafety: {
      pregnancyChecked: false,
      lmpDate: '06/07/2026',
      contrastAllergyChecked: false,
      consentObtained: false,
      egfr: 58,
    },
    referringDoctor: { name: 'Dr. Bello', commissionRatePct: 5 },
  });
});

test('a clinic that refers without naming a doctor is owed its commission', async () => {
  const server = await openScreen('/imaging/new-order', { as: 'rad_admin' });
  await screen.findByText('New Scan Order');
  type('Patient Name *', 'Ada Obi');
  await press(/^CT Brain/);
  type('Commission (%)', '10');
  await press('Create Radiology Order');
  await screen.findByText('Enter the name of the referring doctor or clinic');
  type('Referring Clinic / Hospital', 'Hope Clinic');
  await press('Create Radiology Order');
  await waitFor(() => expect(address()).toBe('/imaging/img-7'));
  expect(bodiesOf(server, 'POST /radiology/fac-6/orders')).toMatchObject([
    { referringDoctor: { name: 'Hope Clinic', clinic: 'Hope Clinic', commissionRatePct: 10 } },
  ]);
});

test('an order that is created late opens over nothing else, and its form is not there to be sent again', async () => {
  const server = await openScreen('/imaging/new-order', { as: 'rad_admin' });
  const letGo = server.hold('POST /radiology/fac-6/orders');
  await screen.findByText('New Scan Order');
  type('Patient Name *', 'Ada Obi');
  await press(/^CT Brain/);
  await press('Create Radiology Order');
  await act(async () => router.push('/imaging/img-1'));
  await act(async () => letGo());
  await pass(1);
  expect(address()).toBe('/imaging/img-1');
  await act(async () => router.back());
  await waitFor(() => expect(address()).toBe('/imaging/img-7'));
});

test("the next patient's order, begun while the former is on its way, is not emptied by its answer", async () => {
  const server = await openScreen('/imaging/new-order', { as: 'rad_admin' });
  const letGo = server.hold('POST /radiology/fac-6/orders');
  await screen.findByText('New Scan Order');
  type('Patient Name *', 'Ada Obi');
  await press(/^CT Brain/);
  await press('Create Radiology Order');
  await act(async () => router.back());
  await act(async () => router.push('/imaging/new-order'));
  await press('Start another order');
  type('Patient Name *', 'Bola Ade');
  await press(/^Chest X-Ray/);
  await act(async () => letGo());
  await press('Create Radiology Order');
  await pass(1);
  expect(bodiesOf(server, 'POST /radiology/fac-6/orders')).toMatchObject([
    { patientName: 'Ada Obi', studies: [{ name: 'CT Brain' }] },
    { patientName: 'Bola Ade', studies: [{ name: 'Chest X-Ray' }] },
  ]);
});

test('a form that was left is not there for the next patient', async () => {
  await openScreen('/imaging/new-order', { as: 'rad_admin' });
  await screen.findByText('New Scan Order');
  type('Patient Name *', 'Ada Obi');
  await tap('Contrast Required', 'switch');
  type('eGFR', '18');
  await act(async () => router.back());
  await act(async () => router.push('/imaging/new-order'));
  await tap('Contrast Required', 'switch');
  expect([valueOf('Patient Name *'), valueOf('eGFR')]).toEqual(['', '']);
});

test('an order that was being typed when the session ended is there again', async () => {
  await openScreen('/imaging/new-order', { as: 'rad_admin' });
  await screen.findByText('New Scan Order');
  type('Patient Name *', 'Ada Obi');
  const session = useAuthStore.getState();
  await act(() => session.logout());
  await act(async () => useAuthStore.setState(session));
  await act(async () => router.push('/imaging/new-order'));
  await screen.findByDisplayValue('Ada Obi');
});

test('an order without an answer is the same one, however late it is sent again', async () => {
  const server = await openScreen('/imaging/new-order', { as: 'rad_admin' });
  const mend = server.lose('POST /radiology/fac-6/orders');
  await screen.findByText('New Scan Order');
  type('Patient Name *', 'Ada Obi');
  await press(/^CT Brain/);
  await press('Create Radiology Order');
  await screen.findByText(/No answer came/);
  await act(async () => router.back());
  await pass(600);
  mend();
  await act(async () => router.push('/imaging/new-order'));
  await screen.findByText('An order for Ada Obi was begun here');
  await press('Create Radiology Order');
  await waitFor(() => expect(address()).toBe('/imaging/img-7'));
  expect(imagingOrders(server.world)).toHaveLength(7);
});

test('an order that is sent again before the catalogue is there does not lose the studies that were chosen from it', async () => {
  const server = await openScreen('/imaging/new-order', { as: 'rad_admin' });
  const mend = server.lose('POST /radiology/fac-6/orders');
  await screen.findByText('New Scan Order');
  type('Patient Name *', 'Ada Obi');
  await press(/^CT Brain/);
  type('Custom Study Name (optional)', 'Doppler');
  await press('Create Radiology Order');
  await screen.findByText(/No answer came/);
  await act(async () => router.back());
  mend();
  const letGo = server.hold('GET /radiology/:id/studies');
  await act(async () => router.push('/imaging/new-order'));
  await press('Create Radiology Order');
  await screen.findByText(/^The chosen studies are not there yet/);
  await act(async () => letGo());
  await press('Create Radiology Order');
  await waitFor(() => expect(address()).toBe('/imaging/img-7'));
  expect(imagingOrders(server.world)).toHaveLength(7);
});

test('the ledger tells what has accrued from what stands on paid orders', async () => {
  const server = new StandIn();
  const line = (paymentStatus: string, commissionAmountNgn: unknown) => ({ paymentStatus, commissionAmountNgn });
  server.answer('GET /radiology/referrals/commissions', [
    line('paid', 100),
    line('completed', '200'),
    line('PAID', 400),
  ]);
  await openScreen('/imaging/commissions', { as: 'rad_admin', server });
  await screen.findByText('₦700');
  screen.getByText('₦300');
});

test('an administrator adds, changes and removes a study', async () => {
  const server = new StandIn();
  studies(server.world).length = 0;
  await openScreen('/imaging/catalog', { as: 'rad_admin', server });
  await press('+ Add Study / Tariff');
  type('Study Name', 'Pelvic Ultrasound');
  type('Body Part (optional)', 'Pelvis');
  type('Tariff Price (₦)', 'about 12000');
  await press('Save Study');
  await screen.findByText('Study name and positive price (₦) are required');
  type('Tariff Price (₦)', '12000');
  await press('Save Study');

  await press('Edit');
  type('Body Part (optional)', ' ');
  await press('Non-Contrast Only');
  // A colleague's new tariff.
  Object.assign(studies(server.world)[0] ?? {}, { price: 15_000 });
  await pass(60);
  await press('Save Study');
  await screen.findByText('Contrast');
  expect(bodiesOf(server, 'PUT /radiology/fac-6/studies/:id')).toEqual([
    { name: 'Pelvic Ultrasound', modality: 'ultrasound', price: 15_000, duration: 30, contrastCapable: true },
  ]);
  await press('Delete');
  await screen.findByText('No studies in catalog');
});

test('a study that has arrived without an answer does not stay in its form', async () => {
  const server = await openScreen('/imaging/catalog', { as: 'rad_admin' });
  await press('+ Add Study / Tariff');
  type('Study Name', 'Pelvic Ultrasound');
  type('Tariff Price (₦)', '12000');
  server.lose('POST /radiology/:id/studies');
  await press('Save Study');
  await pass(2);
  expect(screen.queryByText('Save Study')).toBeNull();
});

test('a study that a colleague removes while it is being changed does not take its form along unsaid', async () => {
  const server = await openScreen('/imaging/catalog', { as: 'rad_admin' });
  await tapOneOf('Edit', 0);
  type('Prep Instructions (optional)', 'Nothing to eat for six hours');
  studies(server.world).shift();
  await screen.findByText('This study is no longer in the catalogue.', {}, { timeout: 61_000 });
  expect(screen.queryByText('Edit Study')).toBeNull();
});

test('a radiologist releases from the queue what she has seen of the report, with blank texts sent as blanks', async () => {
  const server = await openScreen('/imaging/signoff', { as: 'imaging-doctor' });
  await screen.findByText(/^Impression: Cardiomegaly/);
  imagingResultOf(server.world, 'rad-result-4').impression = 'Corrected';
  await press('Review & Finalize');
  type('Technique', ' ');
  await press('Sign Off & Release Report');
  await screen.findByText(/^This has changed meanwhile/);
  await screen.findByDisplayValue('Corrected');
  await press('Sign Off & Release Report');
  await screen.findByText('Sign-off queue clear');
  const [{ body } = { body: {} }] = server.requests('POST /radiology/results/rad-result-4/finalize');
  expect(body).toMatchObject({ technique: '', impression: 'Corrected', criticality: 'critical' });
  expect(body).not.toHaveProperty('signoffNote');
});

test('a radiologist whose colleague was first is told so, and keeps her corrections', async () => {
  const server = await openScreen('/imaging/signoff', { as: 'imaging-doctor' });
  await press('Review & Finalize');
  type('Findings *', 'Small left pneumothorax');
  imagingResultOf(server.world, 'rad-result-4').reportStatus = 'final';
  await pass(21);
  await press('Sign Off & Release Report');
  await screen.findByText(/^This report has been signed off already/);
  expect(valueOf('Findings *')).toBe('Small left pneumothorax');
});

test('an administrator only reads a draft, and nothing typed there goes along from elsewhere', async () => {
  await openScreen('/imaging/signoff', { as: 'rad_admin' });
  await press('View Draft');
  screen.getByText('Waiting for designated radiologist sign-off.');
  expect(screen.queryByRole('button', { name: 'Sign Off & Release Report' })).toBeNull();
  type('Findings *', 'Tried out');
  await act(async () => router.push('/imaging/img-4'));
  await screen.findByText(/^Impression: Cardiomegaly/);
  expect(screen.queryByText(/text that is not saved yet/)).toBeNull();
});

test('what a radiologist gave up by closing the sheet is not released later', async () => {
  await openScreen('/imaging/signoff', { as: 'imaging-doctor' });
  await press('Review & Finalize');
  await pass(1);
  type('Findings *', "Another patient's fracture");
  await press('Close');
  await press('Review & Finalize');
  await screen.findByDisplayValue(/^Enlarged/);
});

test('a doctor without the privilege is not told that the queue is clear', async () => {
  await openScreen('/imaging/signoff', { as: 'doctor' });
  await screen.findByText('Designated radiologist privilege required');
});

test('the Scan Desk opens in the counter app with a hand-off token, where that app is there', async () => {
  const server = await openApp('/', { as: 'rad_admin' });
  server.answer('POST /auth/app-handoff', { handoffToken: 'a&b' });
  await press(/Scan Desk/);
  await screen.findByText('Install Quenmara Counter to open Scan Desk directly.');
  jest.spyOn(links, 'canOpenLink').mockResolvedValueOnce(true);
  const openLink = jest.spyOn(links, 'openLink').mockResolvedValueOnce(true);
  await press(/Scan Desk/);
  await waitFor(() => expect(openLink).toHaveBeenCalledWith('quenmara-counter://continue?handoffToken=a%26b'));
});
