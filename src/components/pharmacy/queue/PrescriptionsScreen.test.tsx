import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { address, openScreen, pass, press, type } from '../../../../dev/test/app';

test('a walk-in patient is claimed by code from the queue', async () => {
  await openScreen('/prescriptions', { as: 'pharmacist' });
  await press(/Claim by Code/);
  type('Claim Code (RXC-XXXX-XXXX)', ' rxc-7k2m-94qd ');
  await press('Claim & Open Prescription');
  await screen.findByText('🏷️ Claim Code: RXC-7K2M-94QD');
  expect(address()).toBe('/prescription/rx-6');
});

test('what was dispensed has left the queue on return, and the history tells of deliveries', async () => {
  await openScreen('/prescriptions', { as: 'pharmacist' });
  await press(/Chinedu Okeke/);
  await press('Dispense all');
  await screen.findByText('✓ This prescription is delivered.');
  await act(async () => router.back());
  expect(screen.queryByText('Chinedu Okeke')).toBeNull();
  fireEvent.press(screen.getByText('History'));
  await screen.findByText('🛵 assigned');
});

test('queue and badge ask for the prescriptions once between them', async () => {
  const server = await openScreen('/prescriptions', { as: 'pharmacist' });
  await screen.findByText('Chinedu Okeke');
  const asked = () => server.requests('GET /pharmacies/fac-3/prescriptions').length;
  const before = asked();
  await pass(60);
  expect(asked() - before).toBe(4);
});
