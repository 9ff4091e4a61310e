import { screen } from '@testing-library/react-native';

import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass, press } from '../../../../dev/test/app';

test('a patient who is read about for long waits on, and may have gone by then', async () => {
  const server = new StandIn();
  const joinedAt = new Date(Date.now() - 40 * 60_000).toISOString();
  server.answer('GET /telehealth-queue/queue', {
    queue: [{ consultationId: 'con-9', queueId: 'q-9', patientName: 'Ada Obi', status: 'waiting', joinedAt }],
  });
  await openScreen('/queue', { as: 'doctor', server });
  await press('Ada O., routine');
  await screen.findByText(/^Waited 40m · .* Online/);
  screen.getByRole('button', { name: 'Claim & Attend Now' });

  await pass(10 * 60);
  screen.getByText(/^Waited 50m · .* Joined earlier today/);
  screen.getByRole('button', { name: 'Claim & Notify Patient (Follow-Up)' });
});
