import { screen } from '@testing-library/react-native';

import { openScreen, pass, press, type } from '../../../../dev/test/app';
import { said } from '../../../../dev/test/sheet';

it('says that a reply went out, though the ticket can’t be read again: its age is seen on the thread', async () => {
  const server = await openScreen('/support-tickets', { as: 'support' });
  await press(/My delivery is late/);
  await pass(1);
  type('Support Reply (Never ask for health records in support chat)', 'On its way');
  server.lose('GET /support/tickets/:id');
  await press('Send Reply');
  await pass(1);
  expect(said()).toBe('Reply delivered and synced.');
  expect(screen.getByText('Updated just now')).toBeOnTheScreen();
});
