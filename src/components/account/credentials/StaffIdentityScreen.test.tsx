import { screen } from '@testing-library/react-native';

import { documentPicker } from '@/platform/documentPicker';

import { StandIn } from '../../../../dev/server/standIn';
import { openScreen, press, type } from '../../../../dev/test/app';

it('says that an empty answer tells nothing, and shows at once that it asks again', async () => {
  const server = new StandIn();
  server.answer('GET /practitioners/me', null);
  await openScreen('/staff-identity', { as: 'nurse', server });
  await screen.findByText('Identity unavailable');
  server.answer('GET /practitioners/me', () => new Promise(() => {}));
  await press('Retry');
  expect(screen.queryByText('Identity unavailable')).toBeNull();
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
