/*
 * Checks that a pasted link becomes a bill link on the platform's own host, or null. A usable
 * token given separately wins even over a foreign link, while one too short, like 'short', leaves
 * the link to decide.
 */
import { normalizeSharedBillUrl } from './sharedBill';

const BILL = 'https://quenmara.example/pay-bill/Ab3_x-9';

test.each([
  ['/pay-bill/Ab3_x-9', undefined, BILL],
  [' HTTPS://www.quenmara.example/pay-bill/Ab3_x-9/?from=sms', undefined, BILL],
  ['http://localhost:8081/pay-bill/Ab3_x-9', undefined, BILL],
  ['https://elsewhere.example/pay-bill/other-token', 'Ab3_x-9', BILL],
  ['https://quenmara.example.elsewhere.example/pay-bill/Ab3_x-9', undefined, null],
  ['http://quenmara.example/pay-bill/Ab3_x-9', undefined, null],
  ['/pay-bill/Ab3_x-9?next=hosted-apps.example', undefined, null],
  ['/pay-bill/INV_12345', 'short', null],
  ['/pay-bill/undefined', '123e4567-e89b-12d3-a456-426614174000', null],
])('%s with the token %s gives %s', (link, token, url) => expect(normalizeSharedBillUrl(link, token)).toBe(url));
