import { fireEvent, screen } from '@testing-library/react-native';

import { Refusal } from '../../../../dev/server/api';
import { type } from '../../../../dev/test/app';
import { bodiesOf, redraw, said, settle, showSheet, tap } from '../../../../dev/test/sheet';
import { LatePrescribeSheet } from './LatePrescribeSheet';
import { parseInterventionToMedication } from './medicationDraft';
import { PrescribeSheet } from './PrescribeSheet';

const PRESCRIBE = 'POST /consultations/:id/prescription';
const owner = () => ({
  visible: true,
  consultationId: 'con-6',
  allergies: [] as string[],
  onClose: jest.fn(),
  onPrescribed: jest.fn(),
});

test('a picked drug is counted, priced and sent once, straight to an eligible pharmacy', async () => {
  const host = owner();
  const server = await showSheet(<PrescribeSheet {...host} patientId="pat-15" />);
  fireEvent(screen.getByLabelText('Drug name'), 'focus');
  type('Drug name', 'amox');
  await tap(/^Amoxicillin/);
  type('Unit Price (₦)', '100');
  await tap('+ Add medication');
  await tap(/Mama Ngozi/, 'radio');
  expect(screen.getByText('Pharmacy: ₦1,387.5')).toBeTruthy();
  await tap(/Direct to Patient's Partner/, 'radio');
  expect(screen.getByText('Quenmara: ₦150')).toBeTruthy();

  fireEvent.press(screen.getByRole('button', { name: 'Send prescription' }));
  fireEvent.press(screen.getByRole('button', { name: 'Send prescription' }));
  await settle();
  expect(host.onPrescribed).toHaveBeenCalledTimes(1);
  expect(bodiesOf(server, PRESCRIBE)).toMatchObject([
    {
      medications: [
        { name: 'Amoxicillin', dosage: '500mg', quantity: 15, drugClass: 'pom', pricing: { totalPrice: 1500 } },
      ],
      pharmacyId: 'fac-3',
      routingChannel: 'direct_to_pharmacy',
      directToPatient: true,
      refillsAllowed: 0,
      isOtc: false,
      platformRevenueShare: { platformFeeAmount: 150 },
    },
  ]);
});

test('a failed send keeps the form, and only an unanswered one that was the same counts as done', async () => {
  const host = owner();
  const server = await showSheet(<PrescribeSheet {...host} />);
  type('Drug name', 'Metformin');
  await tap('Send prescription');
  expect(said()).toBe('Please provide a valid quantity for medication 1 (Metformin)');
  type('Quantity', '1001');
  await tap('Send prescription');
  expect(said()).toMatch('(1001) exceeds maximum');

  type('Quantity', '1000');
  type('Unit Price (₦)', '1.500,50');
  await tap('Send prescription');
  expect(said()).toBe('The price of Metformin must be a number');
  type('Unit Price (₦)', '1,500');
  server.answer(PRESCRIBE, new Refusal(503, 'Try later'));
  type('Dosage', '250mg');
  await tap('Send prescription');
  expect([said(), host.onClose.mock.calls]).toEqual(['Try later', []]);
  server.answer(PRESCRIBE, new Refusal(409, 'Exists'));
  type('Dosage', '250mcg');
  await tap('Send prescription');
  expect([said(), host.onClose.mock.calls]).toEqual(['Exists', []]);
  type('Dosage', '250mg');
  await tap('Send prescription');
  expect(said()).toBe('A prescription already exists for this consult');
  expect(host.onClose).toHaveBeenCalled();
  expect(server.requests(PRESCRIBE)).toHaveLength(3);
});

test("a regimen's example doses are sent only by somebody who has been told of them", async () => {
  const server = await showSheet(<PrescribeSheet {...owner()} />);
  type('Drug name', 'Dexamethasone');
  await tap('Taper dosing');
  type('Quantity', '20');
  await tap('Send prescription');
  expect(said()).toMatch(/^Dexamethasone: these are the example's doses/);
  expect(server.requests(PRESCRIBE)).toEqual([]);
  await tap('Send prescription');
  expect(server.requests(PRESCRIBE)).toHaveLength(1);
});

test('an allergy that was recorded since stops a prescription once, whatever the screen behind has read', async () => {
  const server = await showSheet(<PrescribeSheet {...owner()} consultationId="con-5" />);
  server.answer('GET /consultations/:id/patient-summary', { allergies: ['Sulfa'] });
  type('Drug name', 'Metformin');
  type('Quantity', '60');
  await tap('Send prescription');
  expect([said(), server.requests(PRESCRIBE)]).toEqual([expect.stringMatching(/an allergy by now: Sulfa/), []]);
  await tap('Send prescription');
  expect(server.requests(PRESCRIBE)).toHaveLength(1);
});

test('drafts stay when they are cleared, and nothing of one patient reaches the next', async () => {
  const host = owner();
  const drafts = [parseInterventionToMedication('Paracetamol 1g tds for 3 days')];
  const server = await showSheet(<PrescribeSheet {...host} initialMedications={drafts} />);
  await redraw(<PrescribeSheet {...host} />);
  expect(screen.getByDisplayValue('Paracetamol')).toBeTruthy();

  server.answer(PRESCRIBE, () => new Promise((answer) => setTimeout(answer, 1000)));
  await tap('Send prescription');
  await redraw(<PrescribeSheet {...host} consultationId="con-7" />);
  await settle();
  expect(screen.queryByDisplayValue('Paracetamol')).toBeNull();
  expect([said(), host.onPrescribed.mock.calls]).toEqual([expect.stringMatching(/^Submitted/), []]);
});

test('a tap beside the sheet loses nothing of what was written, and a sent prescription leaves nothing behind', async () => {
  const host = { ...owner(), consultationId: 'con-2' };
  const reopen = async () => {
    await redraw(<PrescribeSheet {...host} visible={false} />);
    await redraw(<PrescribeSheet {...host} />);
  };
  const drafts = [parseInterventionToMedication('Metformin 500mg bd for 30 days')];
  await showSheet(<PrescribeSheet {...host} initialMedications={drafts} />);
  type('Dosage', '1g');
  await redraw(<PrescribeSheet {...host} />);
  await tap(/Open Partner Network/, 'radio');
  await reopen();
  expect(screen.getByLabelText('Drug name')).toHaveDisplayValue('Metformin');
  expect(screen.getByLabelText('Dosage')).toHaveDisplayValue('1g');
  expect(screen.getByRole('radio', { name: /Open Partner Network/, checked: true })).toBeTruthy();
  await tap('Send prescription');
  await reopen();
  expect(screen.getByLabelText('Drug name')).toHaveDisplayValue('');
});

test("a channel that was only looked at is not the next prescription's", async () => {
  const host = { ...owner(), consultationId: 'con-10' };
  await showSheet(<PrescribeSheet {...host} />);
  await tap(/Open Partner Network/, 'radio');
  await tap('Close');
  await redraw(<PrescribeSheet {...host} visible={false} />);
  await redraw(<PrescribeSheet {...host} />);
  expect(screen.getByRole('radio', { name: /Onboard Pharmacist Review First/, checked: true })).toBeTruthy();
});

test('what is proposed joins what was written, once, and a drug that came since takes the over-the-counter mark off', async () => {
  const host = { ...owner(), consultationId: 'con-3', allergies: ['Sulfonamides'] };
  const proposed = [
    'Paracetamol 1g tds for 3 days',
    'Lisinopril 5mg od for 30 days',
    'Tramadol 50mg bd for 3 days',
  ].map((line) => parseInterventionToMedication(line));
  const server = await showSheet(<PrescribeSheet {...host} />);
  type('Drug name', 'Lisinopril');
  type('Quantity', '28');
  await redraw(<PrescribeSheet {...host} initialMedications={proposed.slice(0, 2)} />);
  await tap(/Standard Review/, 'switch');
  await redraw(<PrescribeSheet {...host} initialMedications={proposed} />);
  await tap('Send prescription');
  expect(bodiesOf(server, PRESCRIBE)).toMatchObject([
    {
      medications: [{ name: 'Lisinopril', quantity: 28 }, { name: 'Paracetamol' }, { name: 'Tramadol' }],
      isOtc: false,
    },
  ]);
});

test('a drug that is made prescription-only takes the over-the-counter mark off the whole', async () => {
  const server = await showSheet(<PrescribeSheet {...owner()} consultationId="con-4" />);
  type('Drug name', 'Paracetamol');
  type('Quantity', '18');
  await tap('Over-The-Counter (OTC)', 'switch');
  await tap(/^Entire Prescription/, 'switch');
  await tap(/^Entire Prescription/, 'switch');
  await tap('Over-The-Counter (OTC)', 'switch');
  await tap('Send prescription');
  expect(bodiesOf(server, PRESCRIBE)).toMatchObject([{ isOtc: false }]);
});

test('neither a review is skipped nor a refill endless for one of several drafts', async () => {
  const drafts = ['Ibuprofen 400mg when required', 'Paracetamol 1g tds'].map((line) =>
    parseInterventionToMedication(line),
  );
  const server = await showSheet(<PrescribeSheet {...owner()} initialMedications={drafts} />);
  expect(screen.getByRole('switch', { name: /Entire Prescription is OTC/, checked: true })).toBeTruthy();
  fireEvent.changeText(screen.getAllByLabelText('Drug name')[1]!, 'Tramadol');
  fireEvent.changeText(screen.getAllByLabelText('Quantity')[1]!, '10');
  await tap('Send prescription');
  expect(bodiesOf(server, PRESCRIBE)).toMatchObject([
    { isOtc: false, refillType: 'one_time', continuousRefill: false },
  ]);
});

test('what was written when a colleague ended the visit goes on as a late prescription', async () => {
  const host = { ...owner(), consultationId: 'con-9' };
  const server = await showSheet(<PrescribeSheet {...host} />);
  type('Drug name', 'Metformin');
  type('Quantity', '60');
  const order = { items: [{ name: 'Metformin' }], status: 'active' };
  await redraw(<LatePrescribeSheet {...host} listed={[order]} />);
  expect(screen.getByLabelText('Drug name')).toHaveDisplayValue('');
  await redraw(<LatePrescribeSheet {...host} />);
  type('Reason for late prescription *', 'The visit was ended');
  await tap('Add late prescription');
  expect(bodiesOf(server, 'POST /consultations/con-9/late-prescription')).toMatchObject([
    { medications: [{ name: 'Metformin', quantity: 60 }] },
  ]);
  await redraw(<LatePrescribeSheet {...host} visible={false} />);
  await redraw(<LatePrescribeSheet {...host} />);
  expect(screen.getByLabelText('Drug name')).toHaveDisplayValue('');
});

test('a late prescription needs its reason, and names no pharmacy when it goes to the patient', async () => {
  const server = await showSheet(<LatePrescribeSheet {...owner()} consultationId="con-8" />);
  await tap('Add late prescription');
  expect(said()).toBe('A reason for the late prescription is required');
  type('Reason for late prescription *', ' Worse overnight ');
  type('Drug name', 'Zinc');
  type('Duration', '10 days');
  type('Route to pharmacy (optional ID)', 'fac-3');
  await tap(/Direct to Patient/, 'switch');
  await tap('Add late prescription');
  expect(bodiesOf(server, 'POST /consultations/con-8/late-prescription')).toEqual([
    {
      medications: [{ name: 'Zinc', form: 'Tablet', medicationType: 'Tablet', duration: '10 days', quantity: 10 }],
      reason: 'Worse overnight',
      directToPatient: true,
      destinationHasPharmacist: true,
    },
  ]);
});
