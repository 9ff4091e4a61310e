import { CachedQueryEngine } from './CachedQueryEngine';
import { clearReadCache, makeCacheEntry, type ReadCacheEntry } from './readCache';

const kept = new Map<string, ReadCacheEntry>();
const store = {
  read: async (key: string) => kept.get(key),
  write: async (key: string, entry: ReadCacheEntry) => void kept.set(key, entry),
  remove: async (key: string) => void kept.delete(key),
};

const query = (fetcher: () => Promise<string>) => new CachedQueryEngine('beds', fetcher, { store, now: () => 9_000 });

test('shows what was kept, then the answer, which is asked for once and kept in its place', async () => {
  kept.set('beds', makeCacheEntry('3 free', 1_000));
  const fetcher = jest.fn(async () => '2 free');
  const engine = query(fetcher);
  await engine.hydrate();
  expect(engine.getState()).toMatchObject({ data: '3 free', fromCache: true, stale: false, lastUpdatedAt: 1_000 });
  const asked = Promise.all([engine.refresh({ reason: 'manual' }), engine.refresh()]);
  expect(engine.getState()).toMatchObject({ isRefreshing: true, loading: false });
  await asked;
  expect(fetcher).toHaveBeenCalledTimes(1);
  expect(engine.getState()).toMatchObject({ data: '2 free', fromCache: false, isRefreshing: false });
  expect(kept.get('beds')).toMatchObject({ data: '2 free', savedAt: 9_000 });
});

test('who asks for fresh data whenever it is old asks once', async () => {
  kept.set('beds', makeCacheEntry('3 free', 0));
  const fetcher = jest.fn(async () => '2 free');
  const engine = new CachedQueryEngine('beds', fetcher, { store, now: () => 9_000, ttlMs: 1_000 });
  engine.subscribe(({ stale }) => stale && void engine.refresh());
  await engine.hydrate();
  await engine.refresh();
  expect([fetcher.mock.calls.length, engine.getState().data]).toEqual([1, '2 free']);
});

test('a failure leaves what is held, and says that it is old', async () => {
  const engine = query(async () => '2 free');
  await engine.refresh();
  engine.setFetcher(() => Promise.reject(new Error('No signal')));
  await engine.refresh();
  expect(engine.getState()).toMatchObject({ data: '2 free', stale: true, error: { message: 'No signal' } });
});

test.each<[string, (engine: CachedQueryEngine<string>) => unknown]>([
  ['the cache was cleared', () => clearReadCache()],
  ['the query has ended', (engine) => engine.destroy()],
])('an answer that comes after %s is neither kept nor shown', async (_, happens) => {
  kept.clear();
  let answer = (_data: string) => {};
  const engine = query(() => new Promise((done) => (answer = done)));
  const asked = engine.refresh();
  await happens(engine);
  answer('2 free');
  await asked;
  expect([engine.getState().data, kept.size]).toEqual([undefined, 0]);
});
