import { screen } from '@testing-library/react-native';

import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, pass } from '../../../../dev/test/app';
import { said, tap, tapOneOf } from '../../../../dev/test/sheet';

test("the gravest alert comes first, and leaves the queue and the tab's badge once it is resolved", async () => {
  const server = await openScreen('/alerts', { as: 'care-home-admin' });
  await screen.findByText('CRITICAL');
  expect(screen.getByRole('tab', { name: 'Alerts, 3' })).toBeTruthy();
  await tapOneOf('Resolve', 0);
  // On its card, and in the sheet: a graver one may have taken its place under the finger.
  expect(screen.getAllByText(/^Wale Akintola: blood pressure 186/)).toHaveLength(2);
  await tapOneOf('Resolve', -1);
  expect(said()).toBe('Resolved');
  expect(server.requests('PATCH /rpm/alerts/alert-2/resolve')).toHaveLength(1);
  expect(screen.queryByText('CRITICAL')).toBeNull();
  expect(screen.getByRole('tab', { name: 'Alerts, 2' })).toBeTruthy();
  server.answer('GET /rpm/alerts', new Refusal(500, 'Down'));
  await pass(120);
  expect(screen.getByRole('tab', { name: 'Alerts, 2' })).toBeTruthy();
});

test('a trend leaves out what was not measured, and everything is logged', async () => {
  const server = new StandIn();
  const values = ['120/80', { systolic: 131 }, 0, 'refused'];
  server.answer(
    'GET /rpm/enrollments/enrol-1/readings',
    values.map((value) => ({ value })),
  );
  await openScreen('/alerts', { as: 'care-home-nurse', server });
  await tap(/CRITICAL/);
  for (const [figure, value] of Object.entries({ Latest: '131', Min: '120', Avg: '126' })) {
    expect(await screen.findByText(figure)).toBeTruthy();
    expect(screen.getAllByText(value)).not.toEqual([]);
  }
  expect(screen.getByText('refused')).toBeTruthy();
});

test('a reading on show grows older', async () => {
  await openScreen('/rpm/enrol-1', { as: 'doctor' });
  await screen.findByText(/· 15m ago$/);
  await pass(30 * 60);
  expect(screen.getByText(/· 45m ago$/)).toBeVisible();
});
