import { screen } from '@testing-library/react-native';

import { openScreen, press, type } from '../../../../dev/test/app';
import { tap } from '../../../../dev/test/sheet';

test('a nurse who leaves with unsent vitals on a shared phone is told to tell the next one', async () => {
  const server = await openScreen('/admission/adm-1', { as: 'nurse' });
  await tap(/^Vitals/, 'tab');
  server.isAway = true;
  await press('Record vitals');
  type('Heart rate', '128');
  await press('Save vitals');
  await screen.findByText('Saved — will sync');
  await press('Back');
  await press('Open navigation menu');
  await press('Sign out');
  await screen.findByLabelText('Work email');
  await screen.findByText(/^1 record not sent yet.* Tell whoever takes over.$/);
});
