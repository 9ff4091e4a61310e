import { ApiError } from '@/core/api/errors';
import { secureStorage } from '@/platform/secureStorage';

import { ON_CREDIT, openTill, rowsOf, saleOf } from '../../../dev/test/till';
import { CounterOfflineDb as Store } from '../store/CounterOfflineDb';
import type { CounterDatabase } from '../store/database';
import { CounterSyncQueueEngine as Engine } from './CounterSyncQueueEngine';

const ADA = { debtorId: 'debt-7', facilityId: 'fac-3', customerName: 'Ada Obi', customerPhone: '08031234567' };

let db: CounterDatabase;
const post = jest.fn();
const listDebtors = jest.fn();
const flush = () => Engine.flushWithDebtorResolution(db, { post, listDebtors });
const sent = () => post.mock.calls.map(([path, , { idempotencyKey }]) => `${path} ${idempotencyKey}`);

beforeEach(async () => {
  jest.useFakeTimers();
  post.mockReset().mockResolvedValue({});
  listDebtors.mockReset();
  db = await openTill();
});

test.each([
  [500, [0, 2, 6, 14, 30], 'failed'],
  [403, [0], 'failed'],
  [0, Array.from({ length: 20 }, (_, turn) => 2 * turn), 'pending'],
  [503, Array.from({ length: 20 }, (_, turn) => 2 * turn), 'pending'],
  [401, Array.from({ length: 20 }, (_, turn) => 2 * turn), 'pending'],
])('a checkout answered with %i is sent at the seconds %j, and ends as %s', async (status, seconds, end) => {
  await Store.recordOfflineSale(db, saleOf('s1', 1));
  const start = Date.now();
  const sentAt: number[] = [];
  post.mockImplementation(() => {
    sentAt.push((Date.now() - start) / 1000);
    return Promise.reject(new ApiError(status, 'No'));
  });
  for (let second = 0; second < 40; second++) {
    await flush();
    jest.advanceTimersByTime(1000);
  }
  expect(sentAt).toEqual(seconds);
  expect(await rowsOf(db, 'transactions')).toMatchObject([{ syncStatus: end }]);
});

test('what a killed app left half sent goes out once more, under its key, however many runs start', async () => {
  await Store.recordOfflineSale(db, saleOf('s1', 1));
  await db.execAsync("UPDATE sync_queue SET status = 'syncing'");
  const runs = await Promise.all([flush(), flush()]);
  expect(runs.map(({ syncedCount }) => syncedCount)).toEqual([1, 0]);
  expect(sent()).toEqual(['/pos/checkout key-s1']);
});

test('a request that is never answered holds up neither a sale nor the queue', async () => {
  await Store.recordOfflineSale(db, saleOf('s1', 1));
  post.mockReturnValueOnce(new Promise(() => {}));
  const run = flush();
  await jest.advanceTimersByTimeAsync(1000);
  await Store.recordOfflineSale(db, saleOf('s2', 1));
  await jest.advanceTimersByTimeAsync(30_000);
  expect(await run).toEqual({ syncedCount: 0, failedCount: 0 });
  expect(await rowsOf(db, 'sync_queue')).toMatchObject([{ status: 'pending', attempts: 0 }, { status: 'pending' }]);
});

test('what a client does on the news of a sale finds the server to have it, and holds up no other for good', async () => {
  await Store.recordOfflineSale(db, saleOf('s1', 10, ON_CREDIT));
  await Store.recordOfflineSale(db, saleOf('s2', 1));
  const account = { ...ADA, totalDebt: 100, outstandingBalance: 100 };
  post.mockResolvedValueOnce({ debtor: account });
  const onPosCheckoutSuccess = async () => {
    await Store.upsertDebtorsFromServer(db, 'fac-3', [account]);
    await new Promise(() => {});
  };
  const run = Engine.flushWithDebtorResolution(db, { post, listDebtors, onPosCheckoutSuccess });
  await jest.advanceTimersByTimeAsync(90_000);
  expect(await run).toEqual({ syncedCount: 2, failedCount: 0 });
  expect(await Store.getDebtors(db, 'fac-3')).toMatchObject([{ outstandingBalance: 100 }]);
});

test('a clock that has been set back holds nothing up', async () => {
  await Store.recordOfflineSale(db, saleOf('s1', 1));
  jest.setSystemTime(Date.now() - 3_600_000);
  expect(await flush()).toEqual({ syncedCount: 1, failedCount: 0 });
});

test("the owner's PIN reaches the server, never the database, and is then forgotten", async () => {
  await Store.recordOfflineSale(db, saleOf('s1', 1, { ownerOverridePin: 'pin-9174' }));
  expect(JSON.stringify([await rowsOf(db, 'sync_queue'), await rowsOf(db, 'transactions')])).not.toContain('pin-9174');
  expect(await secureStorage.get('quenmara.counter.pin.key-s1')).toContain('pin-9174');
  await flush();
  expect(post.mock.calls[0][1]).toMatchObject({ ownerOverridePin: 'pin-9174', overridePin: 'pin-9174' });
  expect(await secureStorage.get('quenmara.counter.pin.key-s1')).toBeNull();
});

test('an account that comes with the answer to a second try is read as it is by now', async () => {
  const account = { ...ADA, totalDebt: 100, outstandingBalance: 100 };
  await Store.recordOfflineSale(db, saleOf('s1', 10, ON_CREDIT));
  post.mockRejectedValueOnce(new ApiError(0, 'Lost'));
  await flush();
  await Store.recordOfflineSale(db, saleOf('s2', 5, ON_CREDIT));
  const now = { ...ADA, totalDebt: 150, outstandingBalance: 150 };
  post.mockResolvedValueOnce({ debtor: now });
  await flush();
  jest.advanceTimersByTime(2000);
  post.mockResolvedValueOnce({ debtor: account });
  listDebtors.mockResolvedValueOnce([now]);
  expect(await flush()).toEqual({ syncedCount: 1, failedCount: 0 });
  expect(await Store.getDebtors(db, 'fac-3')).toMatchObject([{ debtorId: 'debt-7', outstandingBalance: 150 }]);
});

test('a till that is killed between an answer and its entry in the book still learns of the account', async () => {
  await Store.recordOfflineSale(db, saleOf('s1', 10, ON_CREDIT));
  const account = { ...ADA, totalDebt: 600, outstandingBalance: 600 };
  post.mockResolvedValue({ debtor: account });
  const killed = jest.spyOn(Store, 'upsertDebtorsFromServer').mockReturnValueOnce(new Promise(() => {}));
  void flush();
  await jest.advanceTimersByTimeAsync(1000);
  expect(killed).toHaveBeenCalled();
  listDebtors.mockRejectedValue(new ApiError(403, 'Not for attendants'));
  // The same file, opened anew.
  db = { ...db };
  expect(await flush()).toEqual({ syncedCount: 1, failedCount: 0 });
  expect(await Store.getDebtors(db, 'fac-3')).toMatchObject([{ debtorId: 'debt-7', outstandingBalance: 600 }]);
});

describe('a repayment of an account that was opened offline', () => {
  beforeEach(async () => {
    await Store.recordOfflineSale(db, saleOf('s1', 10, ON_CREDIT));
    const [account] = await Store.getDebtors(db, 'fac-3');
    await Store.recordDebtorRepaymentQueued(db, account?.debtorId ?? '', 40, 'cash');
  });

  test('goes to the debtor that the checkout names, who takes its place in the book', async () => {
    post.mockResolvedValueOnce({ debtor: ADA }).mockResolvedValueOnce({ ...ADA, outstandingBalance: 60 });
    expect(await flush()).toEqual({ syncedCount: 2, failedCount: 0 });
    expect(post.mock.calls[1].slice(0, 2)).toEqual([
      '/pos/debtors/debt-7/payments',
      { amount: 40, paymentMethod: 'cash' },
    ]);
    expect(listDebtors).not.toHaveBeenCalled();
    expect(await Store.getDebtors(db, 'fac-3')).toMatchObject([{ debtorId: 'debt-7', outstandingBalance: 60 }]);
  });

  test.each([
    ['the server names no account', () => post.mockResolvedValueOnce({})],
    [
      'its account has moved',
      () => post.mockResolvedValueOnce({ debtor: ADA }).mockRejectedValueOnce(new ApiError(404, 'Gone')),
    ],
  ])('is not failed for good by a refused list when %s', async (_, answer) => {
    answer();
    listDebtors.mockRejectedValue(new ApiError(403, 'Not for attendants'));
    expect(await flush()).toEqual({ syncedCount: 1, failedCount: 0 });
  });

  test('goes out again after a lost answer, though its sender may not read the list', async () => {
    post.mockResolvedValueOnce({ debtor: ADA }).mockRejectedValueOnce(new ApiError(0, 'Lost'));
    listDebtors.mockRejectedValue(new ApiError(403, 'Not for attendants'));
    await flush();
    jest.advanceTimersByTime(2000);
    expect(await flush()).toEqual({ syncedCount: 1, failedCount: 0 });
    const [, first, second] = sent();
    expect(second).toBe(first);
  });

  test('waits as long as the sale does that opens the account', async () => {
    post.mockRejectedValue(new ApiError(429, 'Slow down'));
    listDebtors.mockResolvedValue([]);
    for (let second = 0; second < 60; second += 2) {
      await flush();
      jest.advanceTimersByTime(2000);
    }
    expect(await rowsOf(db, 'sync_queue')).toMatchObject([{ status: 'pending' }, { status: 'pending' }]);
  });

  test('waits until the server knows the phone, and follows an account that has moved', async () => {
    listDebtors.mockResolvedValueOnce([]);
    expect(await flush()).toEqual({ syncedCount: 1, failedCount: 0 });
    jest.advanceTimersByTime(2000);
    listDebtors.mockResolvedValueOnce([ADA]).mockResolvedValueOnce([{ ...ADA, debtorId: 'debt-8' }]);
    post.mockRejectedValueOnce(new ApiError(404, 'Gone'));
    expect(await flush()).toEqual({ syncedCount: 1, failedCount: 0 });
    const [, first = '', second] = sent();
    expect(second).toBe(first.replace('debt-7', 'debt-8'));
  });
});
