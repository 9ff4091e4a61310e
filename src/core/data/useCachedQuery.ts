import { useEffect, useSyncExternalStore } from 'react';

import { CachedReading } from './CachedReading';
import { getReadCacheGeneration, onReadCacheCleared, type ReadCacheStore } from './readCache';
import { useInView } from './useInView';
import { shouldPoll } from './usePoll';
import { useKeyed, useOnceReached, useReading, type LiveResult } from './useReading';

export interface CachedQueryState<Data> extends LiveResult<Data> {
  /** What is shown was kept on the device, and the server hasn't answered yet. */
  fromCache: boolean;
  lastUpdatedAt: number | null;
}

export interface CachedQueryOptions {
  /** In milliseconds; 0: read on opening and focus alone. */
  interval?: number;
  enabled?: boolean;
  /** As the screen is, unless given: true goes on behind another screen. */
  focused?: boolean;
  immediate?: boolean;
  /** The age from which kept data counts as stale. */
  ttlMs?: number;
  focusDebounceMs?: number;
  /** The delay of the first read, by which the queries of one screen don't all start at once. */
  staggerMs?: number;
  store?: ReadCacheStore;
}

/** Data that is shown at once as it was last time, also after a restart, and then fresh from the server. */
export function useCachedQuery<Data>(
  key: string,
  fetcher: (signal: AbortSignal) => Promise<Data>,
  options: CachedQueryOptions = {},
): CachedQueryState<Data> {
  const { interval = 0, enabled = true, immediate = true, focusDebounceMs = 200 } = options;
  const { ttlMs, store, staggerMs = staggerFromKey(key) } = options;
  const view = useInView();
  const focused = options.focused ?? view.focused;
  const { appActive } = view;

  // Once the cache is cleared, what is held belongs to someone else or to the other environment.
  const generation = useSyncExternalStore(onReadCacheCleared, getReadCacheGeneration);
  const read = (signal: AbortSignal) => fetcher(signal);
  const name = `${generation} ${key}`;
  const engine = useKeyed(name, () => sharedEngine(name, () => new CachedReading<Data>(key, read, { ttlMs, store })));
  const result = useReading(engine, enabled && focused && immediate);
  const runs = shouldPoll({ enabled, focused, appActive, blocked: result.accessError !== null });

  useEffect(() => engine.setFetcher(read));
  useEffect(() => void engine.hydrate(), [engine]);
  useEffect(() => {
    if (!runs) return;
    if (interval > 0) engine.expectEvery(interval);
    const delay = immediate ? engine.nextDelay(staggerMs, focusDebounceMs) : undefined;
    const first = delay === undefined ? undefined : setTimeout(() => engine.readByItself(), delay);
    const timer = interval > 0 ? setInterval(() => engine.readByItself(), interval) : undefined;
    return () => {
      clearTimeout(first);
      clearInterval(timer);
    };
  }, [engine, runs, immediate, interval, staggerMs, focusDebounceMs]);

  useOnceReached(runs && !interval ? result.error : null, () => void engine.read());

  return { ...result, lastUpdatedAt: result.updatedAt };
}

/** One for each key, whoever uses it. Each stays for good, but holds nothing while nobody does. */
const engines = new Map<string, CachedReading<unknown>>();

function sharedEngine<Data>(name: string, create: () => CachedReading<Data>): CachedReading<Data> {
  // Whoever shares a key reads the same thing.
  const engine = (engines.get(name) as CachedReading<Data> | undefined) ?? create();
  engines.set(name, engine as CachedReading<unknown>);
  return engine;
}

/** The same delay for the same key, spread over the keys. */
export function staggerFromKey(key: string, maxMs = 180): number {
  if (maxMs <= 0) return 0;
  let hash = 0;
  for (let place = 0; place < key.length; place += 1) hash = (Math.imul(31, hash) + key.charCodeAt(place)) | 0;
  return Math.abs(hash) % (maxMs + 1);
}
