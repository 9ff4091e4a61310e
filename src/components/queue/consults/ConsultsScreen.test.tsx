import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press } from '../../../../dev/test/app';
import { touch } from '../../../../dev/test/touch';

test("only the doctor's own consults are listed, by segment and name", async () => {
  const server = new StandIn();
  server.answer('GET /doctors/me/consultations', [
    { id: 'a', doctorId: 'user-1', patientName: 'Ada Obi' },
    { id: 'b', doctorId: 'user-1', patientName: 'Bola Ige', status: 'NO_SHOW' },
    { id: 'c', doctorId: 'user-2', patientName: 'Chika Eze' },
  ]);
  await openScreen('/consults', { as: 'doctor', server });
  await screen.findByText('Ada Obi');
  expect(screen.queryByText(/Bola Ige|Chika Eze/)).toBeNull();

  fireEvent.changeText(screen.getByPlaceholderText('Search by patient name…'), ' bola');
  await screen.findByText('No matching consults');
  fireEvent.press(screen.getByRole('tab', { name: /Completed/ }));
  await screen.findByText('Bola Ige');
});

test('a card opens its consultation also beside its upper part, and its button only the chart', async () => {
  const server = new StandIn();
  const createdAt = new Date(Date.now() - 600_000).toISOString();
  server.answer('GET /doctors/me/consultations', [{ id: 'con-6', doctorId: 'user-1', patientId: 'pat-6', createdAt }]);
  await openScreen('/consults', { as: 'doctor', server });
  await press('Patient Chart');
  expect(address()).toMatch(/^\/patient\/pat-6/);
  await act(async () => router.back());
  await touch(await screen.findByText('10m ago'));
  expect(address()).toBe('/consult/con-6');
});

test('a search without a match is no failure, though the line is away', async () => {
  const server = new StandIn();
  server.answer('GET /doctors/me/consultations', [{ id: 'a', doctorId: 'user-1', patientName: 'Ada Obi' }]);
  await openScreen('/consults', { as: 'doctor', server });
  await screen.findByText('Ada Obi');
  server.isAway = true;
  await pass(40);
  fireEvent.changeText(screen.getByPlaceholderText('Search by patient name…'), 'bola');
  await screen.findByText('No matching consults');
});

test('a refill is declined from the list, without a body when no reason is given', async () => {
  const server = new StandIn();
  const medications = [{ name: ' Methotrexate ', dosage: '10 mg', frequency: 'once weekly' }];
  server.answer('GET /doctors/me/refill-requests', {
    requests: [{ requestId: 'refill-2', status: 'PENDING', medicationName: 'Methotrexate', medications }],
  });
  await openScreen('/consults', { as: 'doctor', server });
  await press('💊 Pending Refills (1)');
  await press('Decline');
  await screen.findByText('Provide an optional reason for declining Methotrexate 10 mg once weekly.');
  await press('Decline Request');
  await screen.findByText('Refill request declined');
  expect(server.requests('POST /doctors/me/refill-requests/refill-2/decline')).toMatchObject([{ body: {} }]);
});

test('a refill names all that it renews, and is granted once, however often its sheet is opened', async () => {
  const server = new StandIn();
  const medications = [{ name: 'Amlodipine', dosage: '10 mg' }, { name: 'Losartan' }];
  server.answer('GET /doctors/me/refill-requests', {
    requests: [
      { requestId: 'refill-1', prescriptionId: 'rx-1', status: 'PENDING', medicationName: 'Amlodipine', medications },
    ],
  });
  await openScreen('/consults', { as: 'doctor', server });
  const letGo = server.hold('POST /prescriptions/:id/reauthorize-refill');
  const grant = async () => {
    await press('💊 Pending Refills (1)');
    await press('Reauthorize');
    expect(screen.getAllByText('Amlodipine 10 mg, Losartan')).not.toHaveLength(0);
    await press('Confirm Reauthorize');
    await press('Cancel');
    await pass(0.5);
  };
  await grant();
  await grant();
  await act(async () => letGo());
  expect(server.requests('POST /prescriptions/rx-1/reauthorize-refill')).toHaveLength(1);
});
