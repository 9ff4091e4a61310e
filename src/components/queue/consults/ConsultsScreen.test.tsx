import { fireEvent, screen } from '@testing-library/react-native';

import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, press } from '../../../../dev/test/app';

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

test('a refill is declined from the list, without a body when no reason is given', async () => {
  const server = new StandIn();
  server.answer('GET /doctors/me/refill-requests', {
    requests: [
      { requestId: 'refill-2', status: 'PENDING', medications: [{ name: ' Salbutamol ', dosage: '100 mcg' }] },
    ],
  });
  await openScreen('/consults', { as: 'doctor', server });
  await press('💊 Pending Refills (1)');
  await press('Decline');
  await screen.findByText('Provide an optional reason for declining Salbutamol 100 mcg.');
  await press('Decline Request');
  await screen.findByText('Refill request declined');
  expect(server.requests('POST /doctors/me/refill-requests/refill-2/decline')).toMatchObject([{ body: {} }]);
});
