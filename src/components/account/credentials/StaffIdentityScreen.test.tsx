import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { documentPicker } from '@/platform/documentPicker';

import { accountNamed } from '../../../../dev/server/people';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openScreen, pass, press, type } from '../../../../dev/test/app';

it('says that an empty answer tells nothing, and shows at once that it asks again', async () => {
  const server = new StandIn();
  server.answer('GET /practitioners/me', null);
  await openScreen('/staff-identity', { as: 'nurse', server });
  await screen.findByText('Identity unavailable');
  server.answer('GET /practitioners/me', () => new Promise(() => {}));
  await press('Retry');
  expect(screen.queryByText('Identity unavailable')).toBeNull();
});

it('lets whose appointment has been approved go to work', async () => {
  const server = new StandIn();
  const { user } = accountNamed('nurse', server.world.accounts);
  server.answer('GET /auth/me', { ...user, selectedPractitionerRoleStatus: 'pending' });
  await openScreen('/ward', { as: 'nurse', server });
  await waitFor(() => expect(address()).toBe('/staff-identity'));
  server.answer('GET /auth/me', { ...user, selectedPractitionerRoleStatus: 'active' });
  await act(async () => router.push('/care-connect'));
  await act(async () => router.push('/staff-identity'));
  await screen.findByText('Global provider ID');
  await act(async () => router.replace('/ward'));
  await pass(1);
  expect(address()).toBe('/ward');
});

it('adds a licence once, though the answer to the first press was lost', async () => {
  const server = await openScreen('/staff-identity', { as: 'nurse' });
  let documents = 0;
  server.answer('GET /licence.pdf', {});
  server.answer('POST /practitioners/me/credentials/document', () => ({ documentUrl: `doc-${++documents}` }));
  jest
    .spyOn(documentPicker, 'pick')
    .mockResolvedValue({ uri: '/api/v1/licence.pdf', name: 'licence.pdf', type: 'application/pdf' });
  await press(/^Add/);
  type('Registration number', 'RN-4471');
  type('Expires on (YYYY-MM-DD)', '2099-06-30');
  await press(/^Attach licence document/);
  const mend = server.lose('POST /practitioners/me/credentials');
  await press('Submit licence');
  await screen.findByText(/^No answer came/);
  mend();
  await press('Submit licence');
  await screen.findByText('Licence submitted for verification');
  const [first, second] = server.requests('POST /practitioners/me/credentials');
  expect(second?.headers['idempotency-key']).toBe(first?.headers['idempotency-key']);
});
