import { deviceStorage } from '@/platform/storage';
import { apiClient } from './client';
import { ApiError } from './errors';
import { defaultSender, MAX_ATTEMPTS, SyncQueueEngine, TerminalError, type QueuedAction } from './syncQueue';

const vitals = (label: string, more = {}) => ({
  type: 'admission_vitals',
  method: 'POST' as const,
  endpoint: '/vitals',
  payload: { pulse: 80 },
  label,
  prefix: 'vitals',
  ...more,
});

const lost = new ApiError(0, 'No connection', 'NETWORK_ERROR');
const answers = (status: number, body: object) => new Response(JSON.stringify(body), { status });
const settle = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

let sender: jest.Mock<Promise<void>, [QueuedAction]>;
let queue: SyncQueueEngine;
const sent = () => sender.mock.calls.map(([{ label }]) => label);
const labels = () => queue.getState().actions.map(({ label }) => label);

/** The app starts anew over what the device has kept. */
const restart = async (owner?: string | null) => {
  queue.stop();
  queue = new SyncQueueEngine(undefined, sender);
  if (owner !== undefined) void queue.setOwner(owner);
  await queue.start();
  await settle();
};

beforeEach(async () => {
  jest.useFakeTimers();
  sender = jest.fn().mockResolvedValue(undefined);
  queue = new SyncQueueEngine(undefined, sender);
  await queue.setOwner('u1');
});

afterEach(() => {
  queue.stop();
  jest.restoreAllMocks();
});

test('writes made offline survive a restart and go out once, in order', async () => {
  queue.setOnline(false);
  await queue.enqueue(vitals('first'));
  await queue.enqueue(vitals('second'));
  expect(sender).not.toHaveBeenCalled();

  await restart('u1');
  expect(sent()).toEqual(['first', 'second']);
  await restart('u1');
  expect(sender).toHaveBeenCalledTimes(2);
});

test('a write queued before the device was read takes nothing from what was there', async () => {
  queue.setOnline(false);
  await queue.enqueue(vitals('old'));
  queue = new SyncQueueEngine(undefined, sender);
  queue.setOnline(false);
  void queue.setOwner('u1');
  await queue.enqueue(vitals('new'));
  expect(labels()).toEqual(['old', 'new']);
});

test('a key that is queued is not queued again', async () => {
  queue.setOnline(false);
  const first = await queue.enqueue(vitals('read', { idempotencyKey: 'notification-read:1' }));
  expect(await queue.enqueue(vitals('again', { idempotencyKey: 'notification-read:1' }))).toBe(first);
  expect(labels()).toEqual(['read']);
});

describe('whose writes', () => {
  test('a sign-out loses none; they are neither shown nor sent until their owner is back', async () => {
    await queue.start();
    queue.setOnline(false);
    await queue.enqueue(vitals('of u1'));
    queue.stop();
    await queue.setOwner(null);
    queue.setOnline(true);
    await queue.start();
    await settle(60_000);
    expect([labels(), sent()]).toEqual([[], []]);

    await queue.setOwner('u2');
    await queue.enqueue(vitals('of u2'));
    await settle(60_000);
    expect(sent()).toEqual(['of u2']);

    await restart('u1');
    expect(sent()).toEqual(['of u2', 'of u1']);
  });

  test('the owner is checked before each write, and one under way at a sign-out waits again', async () => {
    let fail = (_failure: Error) => {};
    sender.mockImplementationOnce(() => new Promise((_done, reject) => (fail = reject)));
    queue.setOnline(false);
    await queue.enqueue(vitals('first'));
    await queue.enqueue(vitals('second'));
    queue.setOnline(true);
    await settle();
    expect(queue.getState()).toMatchObject({ pending: 2, syncing: true });

    await queue.setOwner('u2');
    fail(new TerminalError('Signed out'));
    await settle();
    expect(sent()).toEqual(['first']);

    await restart('u1');
    expect(sent()).toEqual(['first', 'first', 'second']);
  });

  test('a write that arrived after the sign-out is not sent again', async () => {
    let arrive = () => {};
    sender.mockImplementationOnce(() => new Promise((done) => (arrive = done)));
    await queue.enqueue(vitals('late'));
    await settle();
    await queue.setOwner(null);
    arrive();
    await settle();
    await restart('u1');
    expect(sender).toHaveBeenCalledTimes(1);
  });

  test('made before the session had a name, they take that name, but never the next session’s', async () => {
    queue = new SyncQueueEngine(undefined, sender);
    await queue.enqueue(vitals('named later'));
    await settle();
    expect(sender).not.toHaveBeenCalled();
    await restart();
    await queue.setOwner('u1');
    await settle();
    expect(sent()).toEqual(['named later']);

    queue = new SyncQueueEngine(undefined, sender);
    await queue.enqueue(vitals('never named'));
    await queue.setOwner(null);
    await restart('u2');
    expect(sent()).toEqual(['named later']);
  });

  test('clearing the device of one person leaves a colleague’s', async () => {
    queue.setOnline(false);
    await queue.enqueue(vitals('of u1'));
    await queue.setOwner('u2');
    await queue.enqueue(vitals('of u2'));
    await queue.removeOwned('u1');
    await restart('u1');
    await restart('u2');
    expect(sent()).toEqual(['of u2']);
  });
});

test('a write goes out only in the environment it was made in', async () => {
  await queue.start();
  await queue.setOwner('u1', 'sandbox');
  queue.setOnline(false);
  await queue.enqueue(vitals('training'));
  await queue.setOwner('u1', 'live');
  queue.setOnline(true);
  await settle(60_000);
  expect([labels(), sent()]).toEqual([[], []]);
  await queue.setOwner('u1', 'sandbox');
  await settle();
  expect(sent()).toEqual(['training']);
});

test('a write goes out only in the role it was made in, and one from before an update in any', async () => {
  await queue.start();
  await queue.setOwner('u1', 'live', 'fac-1');
  queue.setOnline(false);
  await queue.enqueue(vitals('old'));
  await queue.setOwner('u1', 'live', 'fac-1', 'nurse');
  await queue.enqueue(vitals('charted'));
  await queue.setOwner('u1', 'live', 'fac-1', 'receptionist');
  queue.setOnline(true);
  await settle();
  expect([queue.getState().elsewhere, sent()]).toEqual([1, ['old']]);
  await queue.setOwner('u1', 'live', 'fac-1', 'nurse');
  await settle();
  expect(sent()).toEqual(['old', 'charted']);
});

test('what was written in a role that the person has lost since goes out under the one they have', async () => {
  await queue.start();
  await queue.setOwner('u1', 'live', 'fac-1', 'nurse');
  queue.setOnline(false);
  await queue.enqueue(vitals('charted'));
  await queue.setOwner('u1', 'live', 'fac-1', 'matron');
  queue.setOnline(true);
  queue.setRoles(['matron', 'nurse']);
  await settle();
  expect(sent()).toEqual([]);
  queue.setRoles(['matron']);
  await settle();
  expect(sent()).toEqual(['charted']);

  // Which ones they have is told once for a facility, and holds after a look at the other environment.
  await queue.setOwner('u1', 'live', 'fac-1', 'nurse');
  queue.setOnline(false);
  await queue.enqueue(vitals('later'));
  await queue.setOwner('u1', 'sandbox', 'fac-1', 'matron');
  await queue.setOwner('u1', 'live', 'fac-1', 'matron');
  queue.setOnline(true);
  await settle();
  expect(sent()).toEqual(['charted', 'later']);
});

test('a passing failure is tried again after 2, 4, 8 … seconds, eight times in all, and then on demand', async () => {
  await queue.start();
  sender.mockRejectedValue(lost);
  await queue.enqueue(vitals('unlucky'));
  await settle();
  for (let attempt = 1; attempt < MAX_ATTEMPTS; attempt += 1) {
    expect(sender).toHaveBeenCalledTimes(attempt);
    await settle(2_000 * 2 ** (attempt - 1) - 1);
    expect(sender).toHaveBeenCalledTimes(attempt);
    await settle(1);
  }
  expect(queue.getState()).toMatchObject({ pending: 0, failed: 1 });
  expect(queue.getState().actions[0]).toMatchObject({ attempts: 8, lastError: 'No connection' });
  expect(queue.getState().actions[0]?.permanent).toBeUndefined();

  sender.mockResolvedValue(undefined);
  await queue.retryFailed();
  await settle();
  expect(queue.getState().actions).toEqual([]);
});

test('an outage that outlasts every attempt costs nobody a tap: the writes go out with the network, or within five minutes, whatever the clock says', async () => {
  await queue.start();
  sender.mockRejectedValue(lost);
  await queue.enqueue(vitals('ward without signal'));
  await settle(600_000);
  expect(queue.getState()).toMatchObject({ pending: 0, failed: 1 });
  queue.setOnline(true);
  await settle();
  expect(queue.getState()).toMatchObject({ pending: 1, failed: 0 });
  await settle(600_000);

  sender.mockReset().mockResolvedValue(undefined);
  jest.setSystemTime(Date.now() - 86_400_000);
  await settle(300_000);
  expect(sent()).toEqual(['ward without signal']);
});

test('a refusal ends the write at once; those behind it still go out', async () => {
  queue.setOnline(false);
  sender.mockRejectedValueOnce(new TerminalError('No such admission', 'NOT_FOUND'));
  await queue.enqueue(vitals('refused'));
  await queue.enqueue(vitals('good'));
  queue.setOnline(true);
  await settle();
  expect(sent()).toEqual(['refused', 'good']);
  const refused = { label: 'refused', status: 'failed', permanent: true, lastErrorCode: 'NOT_FOUND' };
  queue.setOnline(true);
  await settle();
  expect(queue.getState().actions).toEqual([expect.objectContaining(refused)]);
});

test('a write at which the server fails time after time holds up no later one, and waits for its owner', async () => {
  sender.mockImplementation(async ({ label }) => {
    if (label === 'weight of 0') throw new ApiError(500, 'Division by zero');
  });
  await queue.start();
  await queue.enqueue(vitals('weight of 0'));
  await queue.enqueue(vitals('an hour later'));
  await settle(3_600_000);
  expect(labels()).toEqual(['weight of 0']);
  sender.mockResolvedValue(undefined);
  await queue.retryFailed();
  await settle();
  expect(labels()).toEqual([]);
});

test('a write that waits for a licence keeps its place in line, and the next one gives it another try', async () => {
  sender.mockRejectedValueOnce(new TerminalError('No licence', 'CREDENTIAL_REQUIRED'));
  await queue.enqueue(vitals('first'));
  await settle();
  await queue.enqueue(vitals('second'));
  await settle();
  expect(sent()).toEqual(['first', 'first', 'second']);
});

describe('two browser tabs', () => {
  const openTab = async () => {
    const tab = new SyncQueueEngine(undefined, sender);
    tab.setOnline(false);
    await tab.setOwner('u1');
    return tab;
  };

  test('what one has sent or given up, the other neither sends nor brings back', async () => {
    sender.mockRejectedValueOnce(new TerminalError('No such admission'));
    await queue.enqueue(vitals('refused'));
    await settle();
    queue.setOnline(false);
    await queue.enqueue(vitals('sent'));
    const tab = await openTab();
    queue.setOnline(true);
    await settle();
    tab.setOnline(true);
    await settle();
    await tab.clear();
    await queue.enqueue(vitals('next'));
    await settle();
    expect([sent(), labels(), tab.getState().actions]).toEqual([['refused', 'sent', 'next'], [], []]);
  });

  test('one sends what the other was closed with; a write that they overwrote by saving at once is not lost', async () => {
    const tab = await openTab();
    await tab.enqueue(vitals('of the closed tab'));
    await queue.flush();
    queue.setOnline(false);
    await queue.enqueue(vitals('overwritten'));
    localStorage.setItem('quenmara.syncQueue', '[]');
    queue.setOnline(true);
    await settle();
    expect(sent()).toEqual(['of the closed tab', 'overwritten']);
  });
});

describe('a device that fails', () => {
  test('a failed read wipes nothing, and neither does a second browser tab', async () => {
    queue.setOnline(false);
    await queue.enqueue(vitals('old'));
    const tab = new SyncQueueEngine(undefined, sender);
    tab.setOnline(false);
    jest.spyOn(deviceStorage, 'get').mockRejectedValueOnce(new Error('busy'));
    await tab.setOwner('u1');
    await tab.enqueue(vitals('of the second tab'));
    await queue.enqueue(vitals('of the first'));
    await restart('u1');
    expect(sent()).toEqual(['old', 'of the second tab', 'of the first']);
  });

  test('what it cannot store is called saved only when the server has it, and is sent once all the same', async () => {
    await queue.start();
    jest.spyOn(deviceStorage, 'set').mockRejectedValue(new Error('full'));
    await queue.enqueue(vitals('arrives'));
    sender.mockRejectedValueOnce(lost);
    await expect(queue.enqueue(vitals('waits'))).rejects.toThrow('Not saved yet');
    await expect(queue.enqueue(vitals('pressed again'))).rejects.toThrow('Not saved yet');
    await settle(2_000);
    expect([sent(), labels()]).toEqual([['arrives', 'waits', 'waits'], []]);
  });
});

describe('through the API client', () => {
  const fetched = jest.fn();
  beforeEach(() => {
    globalThis.fetch = fetched.mockReset();
    sender.mockImplementation(defaultSender);
  });

  test.each([
    ['done', 200, { success: true }, undefined],
    ['already held by the server', 409, { message: 'Duplicate' }, undefined],
    ['held, by its code too', 409, { message: 'Seen', code: 'IDEMPOTENCY_CONFLICT' }, undefined],
    ['outdated', 409, { message: 'Changed', code: 'VERSION_CONFLICT' }, { status: 'failed', permanent: true }],
    ['refused', 422, { message: 'Bad pulse', code: 'INVALID' }, { status: 'failed', permanent: true }],
    ['tried later', 503, {}, { status: 'pending', attempts: 1 }],
    ['tried later, without success', 200, { success: false }, { status: 'pending', attempts: 1 }],
    ['tried later, when too many', 429, {}, { status: 'pending', attempts: 1 }],
  ])('%s: %i', async (_name, status, body, left) => {
    fetched.mockResolvedValue(answers(status, body));
    const { idempotencyKey } = await queue.enqueue(vitals('one'));
    await settle();
    expect(queue.getState().actions).toEqual(left ? [expect.objectContaining(left)] : []);
    const [, request] = fetched.mock.lastCall ?? [];
    expect(request.headers['Idempotency-Key']).toBe(idempotencyKey);
    expect(JSON.parse(request.body)).toEqual({ pulse: 80, idempotencyKey });
  });

  test('what a colleague may have done meanwhile is told once before it counts as held', async () => {
    fetched.mockImplementation(async () => answers(409, { message: 'Already dispensed' }));
    await queue.enqueue(vitals('ten tablets', { clash: 'Compare the record' }));
    await settle();
    expect(queue.getState().actions).toMatchObject([{ permanent: true, lastError: 'Compare the record' }]);
    await queue.retryFailed();
    await settle();
    expect(labels()).toEqual([]);
  });

  test('one that nobody answers holds the others up for half a minute, and each names its environment', async () => {
    await queue.start();
    await queue.setOwner('u1', 'sandbox');
    fetched.mockImplementation(async () => answers(200, {}));
    fetched.mockImplementationOnce(
      (_url, { signal }) => new Promise((_done, fail) => signal.addEventListener('abort', fail)),
    );
    queue.setOnline(false);
    await queue.enqueue(vitals('lost on the way'));
    await queue.enqueue(vitals('behind it', { endpoint: '/other' }));
    queue.setOnline(true);
    await settle(29_999);
    expect(fetched).toHaveBeenCalledTimes(1);
    await settle(1);
    expect(labels()).toEqual(['lost on the way']);
    await settle(2_000);
    expect(labels()).toEqual([]);
    expect(fetched.mock.lastCall?.[1].headers['X-Environment-Mode']).toBe('sandbox');
  });

  test('a closing gate ends the pass, and the writes go out once it is open', async () => {
    await queue.start();
    fetched.mockResolvedValueOnce(answers(403, { message: 'Sign the agreement', code: 'CONTRACT_REQUIRED' }));
    await queue.enqueue(vitals('held'));
    await settle(60_000);
    expect(fetched).toHaveBeenCalledTimes(1);
    expect(queue.getState()).toMatchObject({ pending: 1, syncing: false, actions: [{ attempts: 0 }] });

    fetched.mockResolvedValue(answers(200, {}));
    apiClient.clearContractGate();
    await settle();
    expect(queue.getState().actions).toEqual([]);
  });

  test('a supervisor’s PIN is sent, also after a restart, but never kept in the list', async () => {
    queue.setOnline(false);
    await queue.enqueue(vitals('urgent draw', { payload: { tube: 'T1', statOverridePin: '4711' } }));
    expect(localStorage.getItem('quenmara.syncQueue')).toContain('urgent draw');
    expect(localStorage.getItem('quenmara.syncQueue')).not.toContain('4711');

    fetched.mockResolvedValue(answers(200, {}));
    await restart('u1');
    expect(JSON.parse(fetched.mock.lastCall?.[1].body)).toMatchObject({ tube: 'T1', statOverridePin: '4711' });
    expect(localStorage.length).toBe(1);
  });
});
