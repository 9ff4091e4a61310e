import { getErrorMessage } from '@/core/api/errors';

import { classifyAccessError, type AccessErrorInfo } from './accessErrors';
import {
  asyncStorageCache,
  getReadCacheGeneration,
  isEntryStale,
  makeCacheEntry,
  writeReadCacheEntry,
  type ReadCacheStore,
} from './readCache';

export interface CachedQueryEngineState<Data> {
  data?: Data;
  /** No fetch has succeeded since it came from the cache. */
  fromCache: boolean;
  stale: boolean;
  loading: boolean;
  isRefreshing: boolean;
  isRevalidating: boolean;
  error: Error | null;
  lastUpdatedAt: number | null;
  accessError: AccessErrorInfo | null;
}

interface EngineOptions {
  ttlMs?: number;
  store?: ReadCacheStore;
  now?: () => number;
  /** Told of each outcome that counts. */
  onResult?: (isReached: boolean, failure?: unknown) => void;
}

/** A cached query that its owner drives by hand, for the sibling apps' work without a screen. Screens `useCachedQuery`. */
export class CachedQueryEngine<Data> {
  private state: CachedQueryEngineState<Data> = {
    fromCache: false,
    stale: false,
    loading: false,
    isRefreshing: false,
    isRevalidating: false,
    error: null,
    lastUpdatedAt: null,
    accessError: null,
  };
  private readonly listeners = new Set<(state: CachedQueryEngineState<Data>) => void>();
  private hydrated = false;
  private destroyed = false;
  private inFlight?: Promise<void>;
  private abortController?: AbortController;
  private lifecycleGeneration = 0;
  private operationGeneration = 0;

  constructor(
    readonly key: string,
    private fetcher: (signal: AbortSignal) => Promise<Data>,
    private readonly options: EngineOptions = {},
  ) {}

  private get store() {
    return this.options.store ?? asyncStorageCache;
  }
  private now = () => (this.options.now ?? Date.now)();

  setFetcher(fetcher: (signal: AbortSignal) => Promise<Data>): void {
    if (!this.destroyed) this.fetcher = fetcher;
  }

  getState = (): CachedQueryEngineState<Data> => ({ ...this.state });

  subscribe(listener: (state: CachedQueryEngineState<Data>) => void): () => void {
    if (this.destroyed) return () => {};
    this.listeners.add(listener);
    listener(this.getState());
    return () => void this.listeners.delete(listener);
  }

  set(patch: Partial<CachedQueryEngineState<Data>>): void {
    if (this.destroyed) return;
    this.state = { ...this.state, ...patch };
    for (const listener of this.listeners) listener(this.getState());
  }

  /** Shows what was kept, unless the server was quicker. */
  async hydrate(): Promise<void> {
    if (this.hydrated || this.destroyed) return;
    this.hydrated = true;
    const since = [this.lifecycleGeneration, getReadCacheGeneration()] as const;
    const entry = await this.store.read(this.key);
    if (!entry || !this.canCommitLifecycle(...since) || this.state.data !== undefined) return;
    const isOld = isEntryStale(entry.savedAt, this.options.ttlMs ?? 300_000, this.now());
    // Only this query writes under its key.
    const data = entry.data as Data;
    this.set({ data, fromCache: true, lastUpdatedAt: entry.savedAt, stale: this.state.error !== null || isOld });
  }

  /** Done once an answer is in, or none came. Whoever asks meanwhile shares it. */
  refresh({ reason = 'auto' }: { reason?: 'auto' | 'manual' } = {}): Promise<void> {
    if (this.destroyed) return Promise.resolve();
    if (this.inFlight) return this.inFlight;
    let end = () => {};
    // Under way before the listeners hear of it: one of them may ask, too.
    const asked = (this.inFlight = new Promise<void>((done) => (end = done)));
    void this.fetchOnce(reason === 'manual').finally(() => {
      this.inFlight = undefined;
      end();
    });
    return asked;
  }

  destroy(): void {
    if (this.destroyed) return;
    this.destroyed = true;
    this.lifecycleGeneration += 1;
    this.operationGeneration += 1;
    this.abortController?.abort();
    this.abortController = undefined;
    this.listeners.clear();
  }

  canCommitLifecycle = (lifecycle: number, readCache: number): boolean =>
    !this.destroyed && lifecycle === this.lifecycleGeneration && readCache === getReadCacheGeneration();

  canCommitOperation = (operation: number, lifecycle: number, readCache: number): boolean =>
    operation === this.operationGeneration && this.canCommitLifecycle(lifecycle, readCache);

  private async fetchOnce(isManual: boolean): Promise<void> {
    const since = [++this.operationGeneration, this.lifecycleGeneration, getReadCacheGeneration()] as const;
    const isCurrent = () => this.canCommitOperation(...since);
    const abort = (this.abortController = new AbortController());
    const isHeld = this.state.data !== undefined;
    const settled = { loading: false, isRefreshing: false, isRevalidating: false };
    this.set({ loading: !isHeld, isRefreshing: isHeld && isManual, isRevalidating: isHeld });
    try {
      const data = await this.fetcher(abort.signal);
      const lastUpdatedAt = this.now();
      const entry = makeCacheEntry(data, lastUpdatedAt);
      if (!isCurrent() || !(await writeKept(this.store, this.key, entry, isCurrent)) || !isCurrent()) return;
      this.set({ ...settled, data, fromCache: false, stale: false, error: null, accessError: null, lastUpdatedAt });
      this.options.onResult?.(true);
    } catch (failure) {
      if (!isCurrent()) return;
      const error = failure instanceof Error ? failure : new Error(getErrorMessage(failure));
      const stale = this.state.stale || this.state.data !== undefined;
      this.set({ ...settled, error, accessError: classifyAccessError(failure), stale });
      this.options.onResult?.(false, failure);
    } finally {
      if (this.abortController === abort) this.abortController = undefined;
    }
  }
}

/** A device that can't keep it costs nobody the answer. */
const writeKept: typeof writeReadCacheEntry = (store, key, entry, isCurrent) =>
  writeReadCacheEntry(store, key, entry, isCurrent).catch(isCurrent);
