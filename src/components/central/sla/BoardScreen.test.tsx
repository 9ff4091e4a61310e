import { screen } from '@testing-library/react-native';

import { openScreen, pass } from '../../../../dev/test/app';

test('a queue that nothing answers for any more is not live, and says how old it is', async () => {
  const server = await openScreen('/board', { as: 'hospital-admin' });
  await screen.findByText('Live queue health');
  await screen.findByText('Waited 12m');
  server.hold('GET /telehealth-queue/sla-dashboard');
  await pass(600);
  expect(screen.queryByText('Live queue health')).toBeNull();
  await screen.findByText(/^Updated \d+m ago/);
});
