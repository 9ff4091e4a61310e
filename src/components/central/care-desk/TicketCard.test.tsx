import { screen } from '@testing-library/react-native';

import { openApp, pass } from '../../../../dev/test/app';

test('a ticket grows older at a desk that stays open', async () => {
  await openApp('/', { as: 'central-customer-service' });
  await screen.findByText(/^Opened 40m ago/);
  await pass(30 * 60);
  expect(screen.queryByText(/^Opened 40m ago/)).toBeNull();
  expect(screen.getByText(/^Opened 1h ago/)).toBeVisible();
});
