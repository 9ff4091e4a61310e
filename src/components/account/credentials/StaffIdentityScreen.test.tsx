import { screen } from '@testing-library/react-native';

import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, press } from '../../../../dev/test/app';

it('says that an empty answer tells nothing, and shows at once that it asks again', async () => {
  const server = new StandIn();
  server.answer('GET /practitioners/me', null);
  await openScreen('/staff-identity', { as: 'nurse', server });
  await screen.findByText('Identity unavailable');
  server.answer('GET /practitioners/me', () => new Promise(() => {}));
  await press('Retry');
  expect(screen.queryByText('Identity unavailable')).toBeNull();
});
