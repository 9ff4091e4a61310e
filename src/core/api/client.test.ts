import { ApiClient, type ApiClientHooks, type EnvironmentMode } from './client';

type Answer = [status: number, body?: object, headers?: Record<string, string>];

const settle = () => jest.advanceTimersByTimeAsync(0);
const sign = { message: 'Sign the agreement', code: 'CONTRACT_REQUIRED' };

/** A session as the client sees it; its token is what the server tells people apart by. */
let session: { access: string | null; refresh: string | null; mode?: EnvironmentMode };
let hooks: jest.Mocked<Pick<ApiClientHooks, 'onAuthFailure' | 'onEnvironmentChange'>>;
let answer: jest.Mock<Answer | Promise<Answer>, [call: string]>;
let client: ApiClient;
const calls = () => answer.mock.calls.map(([call]) => call);

/** The server takes its time: the call is answered when the test says so. */
const late = () => {
  let tell = (_answer: Answer) => {};
  answer.mockImplementationOnce(() => new Promise((done) => (tell = done)));
  return (...said: Answer) => (tell(said), settle());
};

beforeEach(() => {
  jest.useFakeTimers();
  session = { access: 'a1', refresh: 'r1' };
  hooks = { onAuthFailure: jest.fn(), onEnvironmentChange: jest.fn((mode) => void (session.mode = mode)) };
  answer = jest.fn<Answer, [string]>(() => [200, { data: 'fresh' }]);
  globalThis.fetch = jest.fn(async (url, { method, headers } = {}) => {
    const token = new Headers(headers).get('Authorization')?.replace('Bearer ', '') ?? '-';
    const [status, body, said] = await answer(`${method} ${String(url).split('/api/v1')[1]} ${token}`);
    return new Response(body && JSON.stringify(body), { status, headers: said });
  });
  client = new ApiClient('https://api.example/api/v1/', {
    ...hooks,
    getAccessToken: () => session.access,
    getRefreshToken: () => session.refresh,
    getEnvironmentMode: () => session.mode,
    onTokensRefreshed: ({ accessToken, refreshToken }) =>
      void (session = { ...session, access: accessToken, refresh: refreshToken }),
  });
});

describe('an expired token', () => {
  const renewed: Answer = [200, { data: { tokens: { accessToken: 'a2', refreshToken: 'r2' } } }];

  test('is renewed once for all who meet it, and each call is made once more', async () => {
    answer.mockImplementation((call) =>
      call.includes('/auth/refresh') ? renewed : call.endsWith('a2') ? [200, { data: 'fresh' }] : [401],
    );
    const all = Promise.all([client.get('/queue'), client.post('/vitals', {}), client.get('/beds')]);
    expect(await all).toEqual(['fresh', 'fresh', 'fresh']);
    expect(calls().filter((call) => call.includes('refresh'))).toEqual(['POST /auth/refresh -']);
    expect(calls()).toHaveLength(7);
  });

  test.each<[string, Answer | 'no answer', string | undefined]>([
    ['the server has a bad moment', [503], undefined],
    ['nothing answers', 'no answer', undefined],
    ['the server refuses', [401, { code: 'SESSION_REVOKED', message: 'Gone' }], 'SESSION_REVOKED'],
    ['no tokens come', [200, {}], 'refresh-no-tokens'],
  ])('that can not be renewed since %s', async (_name, outcome, ended) => {
    answer.mockImplementation((call) => {
      if (!call.includes('/auth/refresh')) return [401, { message: 'Token expired' }];
      if (outcome === 'no answer') throw new Error('No connection');
      return outcome;
    });
    const passing = ended === undefined;
    await expect(client.get('/queue')).rejects.toMatchObject({ status: 401 });
    expect(hooks.onAuthFailure.mock.calls).toEqual(passing ? [] : [[ended]]);
  });
});

describe('a renewal', () => {
  const expired = (call: string): Answer => (call.endsWith('a1') ? [401] : [200, { data: 'fresh' }]);
  const renewed: Answer = [200, { data: { tokens: { accessToken: 'a1', refreshToken: 'r1' } } }];
  beforeEach(() => void answer.mockImplementation(expired));

  test('that a hotspot answers ends no session', async () => {
    const platform = fetch;
    globalThis.fetch = async (url, request) =>
      String(url).includes('refresh') ? new Response('<p>Buy data</p>', { status: 403 }) : platform(url, request);
    await expect(client.get('/queue')).rejects.toMatchObject({ status: 401, passing: true });
    expect(hooks.onAuthFailure).not.toHaveBeenCalled();
  });

  test('that ends just as another refusal is read is the only one', async () => {
    const isLate = (call: string) => call.startsWith('GET /beds') && call.endsWith('a1');
    for (let moments = 0; moments < 30; moments += 1) {
      session = { access: 'a1', refresh: 'r1' };
      answer.mockClear();
      let [renew, refuse] = [(_: Answer) => {}, (_: Answer) => {}];
      answer.mockImplementation((call) => {
        if (call.includes('refresh')) return new Promise((done) => (renew = done));
        return isLate(call) ? new Promise((done) => (refuse = done)) : expired(call);
      });
      const both = Promise.all([client.get('/queue'), client.get('/beds')]);
      await settle();
      renew([200, { data: { tokens: { accessToken: `a2 ${moments}`, refreshToken: 'r2' } } }]);
      for (let moment = 0; moment < moments; moment += 1) await Promise.resolve();
      refuse([401]);
      await settle();
      expect(calls().filter((call) => call.includes('refresh'))).toHaveLength(1);
      await both;
    }
  });

  test('that is slow holds nobody, and its late pair counts: the former token is used up', async () => {
    let renew = (_answer: Answer) => {};
    answer.mockImplementation((call) =>
      call.includes('refresh') ? new Promise((done) => (renew = done)) : expired(call),
    );
    const asked = client.get('/queue').catch((failure: unknown) => failure);
    await jest.advanceTimersByTimeAsync(15_000);
    expect(await asked).toMatchObject({ status: 401, passing: true });
    renew([200, { data: { tokens: { accessToken: 'a2', refreshToken: 'r2' } } }]);
    await settle();
    expect(session).toMatchObject({ access: 'a2', refresh: 'r2' });
    expect(await client.get('/queue')).toBe('fresh');
    expect(calls().filter((call) => call.includes('refresh'))).toHaveLength(1);
  });

  test('whose answer was lost goes out again under its former key, and the next one under its own', async () => {
    // A platform may leave the refresh token as it is.
    const another: Answer = [200, { data: { tokens: { accessToken: 'another-a1', refreshToken: 'r1' } } }];
    const outcomes: (Answer | undefined)[] = [undefined, another, renewed];
    answer.mockImplementation((call) => {
      const outcome = call.includes('refresh') ? outcomes.shift() : expired(call);
      if (!outcome) throw new Error('No connection');
      return outcome;
    });
    for (let time = 0; time < 3; time += 1) await client.get('/queue').catch(() => {});
    const keys = jest
      .mocked(fetch)
      .mock.calls.filter(([url]) => String(url).includes('refresh'))
      .map(([, request]) => new Headers(request?.headers).get('Idempotency-Key'));
    expect(keys).toHaveLength(3);
    expect(keys[1]).toBe(keys[0]);
    expect(keys[2]).not.toBe(keys[0]);
  });
});

describe('a late answer to somebody who has left', () => {
  const change = () => (session = { access: 'b1', refresh: 's1' });

  test('closes no gate for who is there now', async () => {
    const tell = late();
    const asked = client.get('/queue').catch(() => {});
    change();
    await tell(403, sign);
    expect(client.isGateLatched()).toBe(false);
    await asked;
  });

  test('moves nobody to the other environment', async () => {
    const tell = late();
    void client.get('/queue');
    change();
    await tell(200, {}, { 'X-Effective-Environment': 'sandbox' });
    expect(hooks.onEnvironmentChange).not.toHaveBeenCalled();
  });
});

test('what is said to a token of the caller’s own says nothing about the session’s environment', async () => {
  answer.mockReturnValue([200, {}, { 'X-Effective-Environment': 'sandbox' }]);
  await client.post('/presence/offline', {}, { bearerToken: 'former' });
  expect(hooks.onEnvironmentChange).not.toHaveBeenCalled();
  await client.get('/queue');
  expect(hooks.onEnvironmentChange).toHaveBeenCalledWith('sandbox');
});

test('a closed gate holds all but what leads through it, until it is opened', async () => {
  answer.mockReturnValueOnce([403, sign]);
  const settled = jest.fn();
  void client.get('/queue').then(settled, settled);
  await settle();
  void client.get('/beds').then(settled, settled);
  await client.get('/contracts/mine');
  expect(calls()).toEqual(['GET /queue a1', 'GET /contracts/mine a1']);
  client.clearContractGate();
  await client.get('/beds');
  expect(settled).not.toHaveBeenCalled();
});

test('what the server refuses has had its answer, whatever the status: an equal write later on is a new one', async () => {
  for (const status of [200, 422]) answer.mockReturnValueOnce([status, { success: false, message: 'Not paid yet' }]);
  for (let press = 0; press < 3; press += 1) await client.post('/dispense', { tablets: 10 }).catch(() => {});
  const keys = jest.mocked(fetch).mock.calls.map(([, request]) => new Headers(request?.headers).get('Idempotency-Key'));
  expect(new Set(keys).size).toBe(3);
});

test('another host learns neither token nor environment', async () => {
  session.mode = 'live';
  await client.get('https://api.example.evil.test/api/v1/x');
  const [, request] = jest.mocked(fetch).mock.lastCall ?? [];
  expect(request?.headers).toEqual({ Accept: 'application/json' });
});

test.each([200, 403])("a gateway's own page is no answer, whatever its status says: %d", async (status) => {
  globalThis.fetch = async () => new Response('\n<!doctype html><title>Buy data</title>', { status });
  await expect(client.post('/vitals', {})).rejects.toMatchObject({ status: 0, code: 'NETWORK_ERROR' });
});
