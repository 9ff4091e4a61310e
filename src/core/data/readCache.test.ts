/*
 * Checks the cache's rules on age, on keys, and on writes that overlap a clear or each other. Some
 * tests go through asyncStorageCache and touch localStorage directly, while the ordering test
 * brings a store of its own, whose first write hangs until it is told to fail. The guards decide
 * whether a write stands: one always agrees, the other turns false once a clear has begun.
 */
import {
  asyncStorageCache,
  clearReadCache,
  getReadCacheGeneration,
  isEntryStale,
  makeCacheEntry,
  makePatientAdmissionCacheKey,
  writeReadCacheEntry,
  type ReadCacheStore,
} from './readCache';

const always = () => true;

/** The guard of whoever began under the present generation. */
const underThisGeneration = () => {
  const begun = getReadCacheGeneration();
  return () => getReadCacheGeneration() === begun;
};

// An entry is stale only past its lifetime: 1000 - 900 = 100 is still fresh at 100 ms, 1000 - 899
// = 101 is not.
test.each([
  [undefined, 1, true],
  [0, 0, false],
  [900, 100, false],
  [899, 100, true],
])('an entry of %p that lives %i ms is stale at 1000: %p', (savedAt, ttlMs, stale) => {
  expect(isEntryStale(savedAt, ttlMs, 1_000)).toBe(stale);
});

test('an entry is read back under its key; what is no entry, or another release’s, is absent', async () => {
  expect(await writeReadCacheEntry(asyncStorageCache, 'pro.me', makeCacheEntry([1], 5), always)).toBe(true);
  expect(await asyncStorageCache.read('quenmara.cache.pro.me')).toEqual({ v: 1, savedAt: 5, data: [1] });
  // The first has no savedAt and the second names a version other than the running one, so both
  // read as undefined.
  for (const other of ['{"data":1}', '{"v":1,"savedAt":5,"data":[1],"app":"0.9.0"}']) {
    localStorage.setItem('quenmara.cache.pro.me', other);
    expect(await asyncStorageCache.read('pro.me')).toBeUndefined();
  }
});

test('a clear empties the cache of all that began before it, and of nothing that began after', async () => {
  localStorage.setItem('quenmara.profile', 'kept');
  await asyncStorageCache.write('old', makeCacheEntry(1));
  const late = underThisGeneration();

  // Not awaited yet: the clear raises the generation and sets its promise before it first waits,
  // so the read and the writes below already queue behind it.
  const cleared = clearReadCache();
  const read = asyncStorageCache.read('old');
  const former = writeReadCacheEntry(asyncStorageCache, 'former', makeCacheEntry(2), late);
  const fresh = writeReadCacheEntry(asyncStorageCache, 'fresh', makeCacheEntry(3), underThisGeneration());
  await cleared;

  expect([await read, await former, await fresh]).toEqual([undefined, false, true]);
  expect(await asyncStorageCache.read('former')).toBeUndefined();
  expect(await asyncStorageCache.read('fresh')).toMatchObject({ data: 3 });
  expect(localStorage.getItem('quenmara.profile')).toBe('kept');
});

test('the writes of a key keep their order, and one that is out of date when done is taken back', async () => {
  const done: string[] = [];
  let fail = (_failure: Error) => {};
  const store: ReadCacheStore = {
    read: async () => undefined,
    write: async (_key, { data }) => {
      done.push(`write ${data}`);
      if (data === 1) await new Promise((_done, reject) => (fail = reject));
    },
    remove: async () => void done.push('remove'),
  };
  const first = writeReadCacheEntry(store, 'key', makeCacheEntry(1), always);
  let isCurrent = true;
  // True when asked before the write and false when asked after it, which makes the cache remove
  // what it has just written.
  const second = writeReadCacheEntry(store, 'key', makeCacheEntry(2), () => {
    const before = isCurrent;
    isCurrent = false;
    return before;
  });
  await writeReadCacheEntry(store, 'other', makeCacheEntry(3), always);
  expect(done).toEqual(['write 1', 'write 3']);
  // The failure reaches the caller of the first write alone; the second write of the key still
  // gets its turn.
  fail(new Error('full'));
  await expect(first).rejects.toThrow('full');
  expect(await second).toBe(false);
  expect(done).toEqual(['write 1', 'write 3', 'write 2', 'remove']);
});

test('a patient’s key names whom it can', () => {
  // The slash in the scope stays, the one in the patient's id becomes %2F, and the missing
  // admission gets a fixed word.
  expect(makePatientAdmissionCacheKey('a/b', 'p/1')).toBe('patient-admission.a/b.p%2F1.current-admission');
});
