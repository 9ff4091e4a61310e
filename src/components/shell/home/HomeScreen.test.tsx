import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { Refusal } from '../../../../dev/server/api';
import { accountNamed } from '../../../../dev/server/people';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press } from '../../../../dev/test/app';

test('a banner leads to its place, and one that was closed makes room for the next, for good', async () => {
  await openScreen('/home', { as: 'cs_admin' });
  await screen.findByText('Malaria season has begun');
  expect(screen.queryByText(/^Maintenance/)).toBeNull();

  const [close] = screen.getAllByRole('button', { name: 'Dismiss banner' });
  if (close) fireEvent.press(close);
  await screen.findByText(/^Maintenance/);
  expect(screen.queryByText('Malaria season has begun')).toBeNull();

  fireEvent.press(screen.getByText('Choose what reaches your phone'));
  await waitFor(() => expect(address()).toBe('/notification-settings'));

  screen.unmount();
  await openScreen('/home', { as: 'caregiver' });
  await screen.findByText(/^Maintenance/);
  expect(screen.queryByText('Malaria season has begun')).toBeNull();
});

test('what the administrators cannot be told is never zero, and the queue is cleared on purpose only', async () => {
  const server = new StandIn();
  server.answer('GET /telehealth-queue/sla-dashboard', new Refusal(500, 'Down'));
  await openScreen('/home', { as: 'admin', server });
  await screen.findByText('Backlog unavailable');
  expect(screen.getByRole('button', { name: 'Clear Backlogs' })).toBeDisabled();

  const queue = ['Ada', 'Bola', 'Chidi', 'Dayo'].map((patientName) => ({ patientName, status: 'waiting' }));
  server.answer('GET /telehealth-queue/sla-dashboard', { queue });
  await press('Retry');
  await screen.findByText('4 waiting');
  expect(screen.queryByText('Dayo')).toBeNull();

  await press('Clear Backlogs');
  expect(server.requests('DELETE /telehealth-queue/clear')).toHaveLength(0);
  server.answer('DELETE /telehealth-queue/clear', { cleared: 1 });
  await press('Clear all facilities');
  await screen.findByText(/1 patient were removed from the queue\.$/);
  expect(server.requests('DELETE /telehealth-queue/clear')[0]?.query).toEqual({ scope: 'platform' });
});

test("a group's administrator can't cancel the patients of the whole platform", async () => {
  const server = new StandIn();
  Object.assign(accountNamed('admin', server.world.accounts).user, { adminLevel: 'group', facilityId: 'fac-1' });
  await openScreen('/home', { as: 'admin', server });
  await screen.findByText('Live Backlog');
  expect(screen.queryByRole('button', { name: 'Clear Backlogs' })).toBeNull();
});

test('without a network, the home screen goes on telling how old it is', async () => {
  const server = await openScreen('/home', { as: 'caregiver' });
  await screen.findByText('Updated just now');
  server.isAway = true;
  await pass(600);
  screen.getByText(/^Updated (9|10)m ago$/);
});
