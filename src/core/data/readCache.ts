import { Emitter } from '@/core/api/emitters';
import { fieldsOf } from '@/core/base/readers';
import { removeStored, storedRecord } from '@/core/base/stored';
import { appVersion } from '@/platform/appVersion';

export interface ReadCacheEntry<Data = unknown> {
  v: 1;
  /** When the data was fetched, in epoch milliseconds. */
  savedAt: number;
  data: Data;
  /** The version of the app that kept it. */
  app?: string;
}

export interface ReadCacheStore {
  read: (key: string) => Promise<ReadCacheEntry | undefined>;
  write: (key: string, entry: ReadCacheEntry) => Promise<void>;
  remove: (key: string) => Promise<void>;
}

const PREFIX = 'quenmara.cache.';

interface PendingWrite {
  store: ReadCacheStore;
  key: string;
  settled: Promise<unknown>;
}

let generation = 0;
let clearing: Promise<unknown> = Promise.resolve();
const writes = new Set<PendingWrite>();

const entryOf = (key: string) => storedRecord(key.startsWith(PREFIX) ? key : PREFIX + key, readEntry);

/** Another release may read other fields, or give them another meaning. */
const readEntry = (stored: unknown): ReadCacheEntry | undefined => {
  const { savedAt, data, app } = fieldsOf(stored);
  return typeof savedAt === 'number' && app === appVersion ? { v: 1, savedAt, data } : undefined;
};

/** The last good answer of each query, kept on the device so that a screen has something to show at once. */
export const asyncStorageCache: ReadCacheStore = {
  read: async (key) => {
    // What is being cleared belongs to someone else by now, or to the other environment.
    await clearing;
    return entryOf(key).get();
  },
  write: (key, entry) => entryOf(key).set({ ...entry, app: appVersion }),
  remove: (key) => entryOf(key).remove(),
};

export const makeCacheEntry = <Data>(data: Data, savedAt = Date.now()): ReadCacheEntry<Data> => ({
  v: 1,
  savedAt,
  data,
});

/** A lifetime of 0 never ends. */
export function isEntryStale(savedAt: number | null | undefined, ttlMs: number, now = Date.now()): boolean {
  if (savedAt == null) return true;
  return ttlMs > 0 && now - savedAt > ttlMs;
}

/** Grows with each clear, at once: whoever began under a former one has nothing to write any more. */
export const getReadCacheGeneration = (): number => generation;

const cleared = new Emitter<[]>();

/** Tells at once, before anything has been removed. */
export const onReadCacheCleared = (listener: () => void): (() => void) => cleared.on(listener);

/** Writes the entry unless it is out of date by then; yields whether it stands. The writes of a key keep their order. */
export function writeReadCacheEntry(
  store: ReadCacheStore,
  key: string,
  entry: ReadCacheEntry,
  isCurrent: () => boolean,
): Promise<boolean> {
  const before = [...writes].filter((write) => write.store === store && write.key === key);
  const written = Promise.all([clearing, ...before.map(({ settled }) => settled)]).then(async () => {
    if (!isCurrent()) return false;
    await store.write(key, entry);
    if (isCurrent()) return true;
    await store.remove(key);
    return false;
  });
  const write: PendingWrite = { store, key, settled: written.catch(() => {}) };
  writes.add(write);
  void write.settled.then(() => writes.delete(write));
  return written;
}

/** Empties the cache, once the writes under way have ended. */
export async function clearReadCache(): Promise<void> {
  generation += 1;
  clearing = Promise.all([clearing, ...[...writes].map(({ settled }) => settled)]).then(() => removeStored(PREFIX));
  cleared.emit();
  await clearing;
}

/** The scope is taken as it stands, the identifiers are encoded. */
export const makePatientAdmissionCacheKey = (scope: string, patientId?: string, admissionId?: string): string =>
  [
    'patient-admission',
    scope,
    encodeURIComponent(patientId || 'unknown-patient'),
    encodeURIComponent(admissionId || 'current-admission'),
  ].join('.');
