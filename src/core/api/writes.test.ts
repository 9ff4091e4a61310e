import { StandIn } from '../../../dev/server/standIn';
import { Refusal } from '../../../dev/server/api';
import { ApiClient } from './client';
import { type ApiError, isAmbiguousApiFailure } from './errors';
import type { Attempt } from './unanswered';

let server: StandIn;
let client: ApiClient;
let scope: string;

beforeEach(() => {
  jest.useFakeTimers();
  server = new StandIn();
  server.answer('POST /orders', {});
  server.answer('POST /orders/1/:change', {});
  server.answer('GET /orders', []);
  server.answer('POST /beds', {});
  globalThis.fetch = server.fetch as typeof fetch;
  scope = 'ada';
  client = new ApiClient('https://api.example/api/v1', { getScope: () => scope });
});
afterEach(() => jest.useRealTimers());

const order = { name: 'Morphine' };
const send = (body: object = order, options = {}) => client.post('/orders', body, options).catch((failure) => failure);
const keys = (route = 'POST /orders') => server.requests(route).map(({ headers }) => headers['idempotency-key']);

/** An order whose answer is lost. */
async function lose(body?: object, options?: object): Promise<ApiError> {
  const mend = server.lose('POST /orders');
  const failure = await send(body, options);
  expect(isAmbiguousApiFailure(failure)).toBe(true);
  mend();
  return failure as ApiError;
}

test('a write that the device sends twice by itself has one key', async () => {
  server.double('POST /orders');
  await send();
  const [first, second] = keys();
  expect(first).toBeTruthy();
  expect(second).toBe(first);
});

test('one without an answer goes out again as it was, and an equal one after its success is new', async () => {
  await lose({ ...order, dose: '5mg', at: 1 }, { own: ['at'] });
  await send({ dose: '5mg', ...order, at: 2 }, { own: ['at'] });
  await send({ ...order, dose: '5mg', at: 3 }, { own: ['at'] });
  const [first, second, third] = keys();
  expect(second).toBe(first);
  expect(third).not.toBe(first);
  expect(server.requests('POST /orders').map(({ body }) => body.at)).toEqual([1, 1, 3]);
});

const hours = () => jest.advanceTimersByTime(4 * 3_600_000);

test.each<[string, boolean, (attempt?: Attempt) => unknown]>([
  ['another was sent in between', false, () => send({ name: 'Codeine' })],
  ['the person, the facility or the environment has changed', false, () => (scope = 'bola')],
  ['hours have passed', false, hours],
  [
    'the clock was set back, something was sent elsewhere and minutes have passed',
    false,
    async () => {
      jest.setSystemTime(Date.now() - 3_600_000);
      await client.post('/beds', {});
      jest.advanceTimersByTime(180_000);
    },
  ],
  [
    'hours have passed with it in somebody’s hand',
    true,
    (attempt) => {
      attempt?.keep();
      hours();
    },
  ],
  [
    'a whole shift has passed, with it in somebody’s hand',
    false,
    (attempt) => {
      attempt?.keep();
      hours();
      hours();
    },
  ],
  ['it was seen to arrive', false, (attempt) => attempt?.end()],
])('once %s, an equal one is the same: %s', async (_, isSame, happens) => {
  const failure = await lose();
  await happens(failure.attempt);
  await send();
  expect(keys().at(-1) === keys()[0]).toBe(isSame);
});

test.each([
  [409, false],
  [429, true],
  [504, true],
])('after a %s the same goes out under its former key: %s', async (status, isKept) => {
  server.answer('POST /orders', new Refusal(status, 'No'));
  await send();
  await send();
  expect(keys()[1] === keys()[0]).toBe(isKept);
});

test.each([
  ['a read', 60, () => client.get('/orders')],
  ['a write', 30, () => client.post('/orders', order)],
  [
    'a write that its caller could end',
    30,
    () => client.post('/orders', order, { signal: new AbortController().signal }),
  ],
  ['a write with a photo in it', 180, () => client.post('/orders', { photo: 'x'.repeat(200_000) })],
  ['a call for help', 15, () => client.post('/orders', order, { limit: 15_000 })],
])('without an answer %s ends after %d seconds', async (_, seconds, ask) => {
  server.hold('GET /orders');
  server.hold('POST /orders');
  const ended = jest.fn();
  void ask().catch(ended);
  await jest.advanceTimersByTimeAsync(seconds * 1000 - 1);
  expect(ended).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(ended).toHaveBeenCalledWith(expect.objectContaining({ status: 0, code: 'TIMEOUT' }));
});

test.each([
  ['another step on the same thing', 'POST /orders/1/claim', 'POST /orders/1/release', false],
  ['an entry of its list', 'POST /orders', 'POST /orders/1/cancel', false],
  ['a change of its entry', 'POST /orders', 'DELETE /orders/1', false],
  ['something else', 'POST /orders/1/print', 'POST /beds/2/print', true],
])('what was pressed and lost is another write once %s was answered', async (_, pressed, answered, isSame) => {
  const request = (route: string) => {
    const [method, path = ''] = route.split(' ');
    return client.request(path, { method: method as 'POST', body: {} });
  };
  for (const route of [pressed, answered]) server.answer(route, {});
  const mend = server.lose(pressed);
  await request(pressed).catch(() => {});
  mend();
  await request(answered);
  await request(pressed);
  expect(new Set(keys(pressed)).size === 1).toBe(isSame);
});

test('what does no harm twice is a new write at each press, and an answer about something else is none', async () => {
  await lose(order, { isHarmless: true });
  await send(order, { isHarmless: true });
  await send(order, { faultOf: () => 'Another order' });
  await send(order);
  const [first, second, third, fourth] = keys();
  expect(second).not.toBe(first);
  expect(fourth).toBe(third);
});

test('what sets something is a new write at each press, and a payment is none, whatever its method', async () => {
  server.answer('PATCH /orders/1', {});
  const set = (options = {}) => client.patch('/orders/1', { isUrgent: true }, options).catch(() => {});
  server.lose('PATCH /orders/1');
  await set();
  await set();
  await set({ isHarmless: false });
  await set({ isHarmless: false });
  const [first, second, third, fourth] = keys('PATCH /orders/1');
  expect(second).not.toBe(first);
  expect(fourth).toBe(third);
});
