import { StandIn } from '../../../dev/server/standIn';
import { Refusal } from '../../../dev/server/api';
import { ApiClient } from './client';
import { isAmbiguousApiFailure } from './errors';

let server: StandIn;
let client: ApiClient;
let scope: string;

beforeEach(() => {
  jest.useFakeTimers();
  server = new StandIn();
  server.answer('POST /orders', {});
  server.answer('POST /orders/1/:change', {});
  server.answer('GET /orders', []);
  globalThis.fetch = server.fetch as typeof fetch;
  scope = 'ada';
  client = new ApiClient('https://api.example/api/v1', { getScope: () => scope });
});
afterEach(() => jest.useRealTimers());

const order = { name: 'Morphine' };
const send = (body: object = order, options = {}) => client.post('/orders', body, options).catch((failure) => failure);
const keys = (route = 'POST /orders') => server.requests(route).map(({ headers }) => headers['idempotency-key']);

/** An order whose answer is lost. */
async function lose(body?: object, options?: object): Promise<void> {
  const mend = server.lose('POST /orders');
  expect(isAmbiguousApiFailure(await send(body, options))).toBe(true);
  mend();
}

test('a write that the device sends twice by itself has one key', async () => {
  server.double('POST /orders');
  await send();
  const [first, second] = keys();
  expect(first).toBeTruthy();
  expect(second).toBe(first);
});

test('one without an answer goes out again as it was, and an equal one after its success is new', async () => {
  await lose({ ...order, at: 1 }, { compared: order });
  await send({ ...order, at: 2 }, { compared: order });
  await send({ ...order, at: 3 }, { compared: order });
  const [first, second, third] = keys();
  expect(second).toBe(first);
  expect(third).not.toBe(first);
  expect(server.requests('POST /orders').map(({ body }) => body.at)).toEqual([1, 1, 3]);
});

test.each<[string, () => unknown]>([
  ['another was sent in between', () => send({ name: 'Codeine' })],
  ['the person, the facility or the environment has changed', () => (scope = 'bola')],
  [
    'the server could be reached for two minutes',
    async () => {
      await client.get('/orders');
      jest.advanceTimersByTime(121_000);
    },
  ],
])('an equal one is new once %s', async (_, happens) => {
  await lose();
  await happens();
  await send();
  expect(keys().at(-1)).not.toBe(keys()[0]);
});

test('a reading that is the same an hour later is a new one, though nothing could be reached meanwhile', async () => {
  await lose(order, { recurs: true });
  await lose(order, { recurs: true });
  jest.advanceTimersByTime(3_600_000);
  await send(order, { recurs: true });
  const [first, again, later] = keys();
  expect(again).toBe(first);
  expect(later).not.toBe(first);
});

test('while nothing can be reached, an unanswered one is waited for without end', async () => {
  await lose();
  jest.advanceTimersByTime(3_600_000);
  await send();
  expect(keys()[1]).toBe(keys()[0]);
});

test('what was undone meanwhile is done anew', async () => {
  const change = (word: string) => client.post(`/orders/1/${word}`).catch(() => {});
  const mend = server.lose('POST /orders/1/hold');
  await change('hold');
  mend();
  await change('note');
  await change('hold');
  expect(new Set(keys('POST /orders/1/hold')).size).toBe(1);

  server.lose('POST /orders/1/hold');
  await change('hold');
  await change('reconnect');
  await change('hold');
  expect(new Set(keys('POST /orders/1/hold')).size).toBe(3);

  await lose();
  await change('cancel');
  await send();
  expect(new Set(keys()).size).toBe(2);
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
