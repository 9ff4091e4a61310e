import { apiClient } from '@/core/api/client';
import { onForegroundChange } from '@/platform/foreground';
import { devicePush } from '@/platform/push';
import { ensureAndRegisterPush, getPushRegistrationState, registerForPush, unregisterPush } from './push';

jest.mock('@/platform/foreground', () => ({ onForegroundChange: jest.fn(() => jest.fn()) }));

const options = { bundleId: 'com.quenmara.pro' };
const fetched = jest.fn();
const answers = (status: number, body = {}) => new Response(JSON.stringify(body), { status });
const settle = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
const sent = () =>
  fetched.mock.calls.map(([, { method, headers }]) => [method, headers.Authorization?.replace('Bearer ', '')]);

let accessToken: string | null;
const returnToApp = jest.fn((inForeground: boolean) =>
  jest.mocked(onForegroundChange).mock.calls.forEach(([tell]) => tell(inForeground)),
);

beforeEach(async () => {
  jest.useFakeTimers();
  globalThis.fetch = fetched.mockReset().mockImplementation(async () => answers(200));
  jest.spyOn(devicePush, 'getToken').mockResolvedValue('phone');
  jest.spyOn(devicePush, 'getPermission').mockResolvedValue({ granted: true, canAskAgain: true });
  accessToken = 'a1';
  apiClient.configure({ getAccessToken: () => accessToken });
  await unregisterPush();
  fetched.mockClear();
});

test('callers share one registration, which is tried three times and again on return to the app', async () => {
  fetched.mockImplementation(async () => answers(500));
  const both = Promise.all([registerForPush(options), registerForPush(options)]);
  await settle(999);
  expect(sent()).toHaveLength(1);
  await settle(1 + 3_999);
  expect(sent()).toHaveLength(2);
  await settle(1);
  expect(await both).toEqual([null, null]);
  expect(getPushRegistrationState()).toMatchObject({ status: 'failed', attempts: 3 });

  fetched.mockImplementation(async () => answers(200));
  returnToApp(true);
  await settle();
  expect(getPushRegistrationState()).toEqual({ status: 'registered', token: 'phone', lastError: null, attempts: 4 });
  const body = { token: 'phone', platform: 'android', bundleId: 'com.quenmara.pro' };
  expect(JSON.parse(fetched.mock.lastCall?.[1].body)).toEqual(body);
});

test('who signs in again after a registration without an answer is registered anew', async () => {
  const keys = () => fetched.mock.calls.map(([, { headers }]) => headers['Idempotency-Key']);
  fetched.mockRejectedValue(new TypeError('Failed to fetch'));
  void registerForPush(options);
  await settle(5_000);
  const former = keys();
  expect(former).toHaveLength(3);

  fetched.mockReset().mockImplementation(async () => answers(200));
  await unregisterPush('a1');
  expect(await registerForPush(options)).toBe('phone');
  expect(former).not.toContain(keys().at(-1));
});

test('without permission nothing is registered', async () => {
  jest.mocked(devicePush.getPermission).mockResolvedValue({ granted: false, canAskAgain: false });
  expect(await ensureAndRegisterPush(options)).toBe(false);
  expect(await registerForPush(options)).toBeNull();
  expect(getPushRegistrationState().status).toBe('denied');
  expect(fetched).not.toHaveBeenCalled();
});

test('a closing gate ends the registration; an open one starts it again', async () => {
  fetched.mockResolvedValueOnce(answers(403, { message: 'Sign', code: 'CONTRACT_REQUIRED' }));
  expect(await registerForPush(options)).toBeNull();
  expect(await registerForPush(options)).toBeNull();
  expect(getPushRegistrationState().status).toBe('gated');
  expect(fetched).toHaveBeenCalledTimes(1);
  apiClient.clearContractGate();
  await settle();
  expect(getPushRegistrationState().status).toBe('registered');
});

test('a registration that ends after its session is taken back in that session’s name', async () => {
  let answer = (_response: Response) => {};
  fetched.mockReturnValueOnce(new Promise((done) => (answer = done)));
  void registerForPush(options);
  await settle();
  void unregisterPush('a1');
  accessToken = 'a2';
  answer(answers(200));
  await settle();
  // At once, and again: the server may have heard of the two in either order.
  const requests = [
    ['POST', 'a1'],
    ['DELETE', 'a1'],
    ['DELETE', 'a1'],
  ];
  expect(sent()).toEqual(requests);
  expect(getPushRegistrationState().status).toBe('idle');
  returnToApp(true);
  await settle();
  expect(sent()).toEqual(requests);
});

test('a token that is taken back late is registered again for who has signed in since', async () => {
  let answer = (_response: Response) => {};
  fetched.mockReturnValueOnce(new Promise((done) => (answer = done)));
  void registerForPush(options);
  await settle();
  await unregisterPush('a1');
  accessToken = 'a2';
  await registerForPush(options);
  answer(answers(200));
  await settle();
  expect(sent().slice(-2)).toEqual([
    ['DELETE', 'a1'],
    ['POST', 'a2'],
  ]);
});

test('a sign-out right after the start ends the alerts that were registered before it', async () => {
  let tellToken = (_token: string) => {};
  jest.mocked(devicePush.getToken).mockReturnValueOnce(new Promise((done) => (tellToken = done)));
  void registerForPush(options);
  await settle();
  await unregisterPush('a1');
  tellToken('phone');
  await settle();
  expect(sent()).toEqual([['DELETE', 'a1']]);
});
