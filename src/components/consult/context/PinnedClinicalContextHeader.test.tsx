import { screen } from '@testing-library/react-native';

import { openScreen, pass } from '../../../../dev/test/app';

test('vitals grow older in a consultation that stays open', async () => {
  await openScreen('/consult/con-1', { as: 'doctor' });
  await screen.findByText('BP 168/102 · 12m ago');
  await pass(30 * 60);
  expect(screen.getByText('BP 168/102 · 42m ago')).toBeVisible();
  expect(screen.queryByText(/12m ago/)).toBeNull();
});
