import {
  asyncStorageCache,
  getReadCacheGeneration,
  isEntryStale,
  makeCacheEntry,
  writeReadCacheEntry,
  type ReadCacheStore,
} from './readCache';
import { Reading, type Fetcher } from './Reading';

const REFOCUS_GAP_MS = 400;

/** A reading whose last answer is kept on the device under its key. */
export class CachedReading<Data> extends Reading<Data> {
  private readonly ttlMs: number;
  private readonly store: ReadCacheStore;
  private readonly generation = getReadCacheGeneration();
  private lastByItself = 0;

  constructor(
    readonly key: string,
    fetcher: Fetcher<Data>,
    { ttlMs = 300_000, store = asyncStorageCache }: { ttlMs?: number; store?: ReadCacheStore } = {},
  ) {
    super(fetcher);
    this.ttlMs = ttlMs;
    this.store = store;
  }

  /** Shows what was kept, unless the server was quicker. */
  async hydrate(): Promise<void> {
    const entry = await this.store.read(this.key);
    if (!entry || !this.isCurrent() || this.state.data !== undefined) return;
    const { data, savedAt } = entry;
    const stale = this.state.error !== null || isEntryStale(savedAt, this.ttlMs);
    // Only this query writes under its key.
    this.set({ data: data as Data, updatedAt: savedAt, fromCache: true, stale });
  }

  /** Several uses of one query have a timer each: only the first to fire asks. */
  readByItself(): void {
    if (this.sinceByItself() < REFOCUS_GAP_MS) return;
    this.lastByItself = Date.now();
    void this.read();
  }

  /** How long to wait before the next read on opening or refocus; nothing when the last one was only just now. */
  nextDelay(staggerMs: number, focusDebounceMs: number): number | undefined {
    if (!this.lastByItself) return Math.max(0, staggerMs);
    const isDue = this.sinceByItself() >= Math.max(focusDebounceMs, REFOCUS_GAP_MS);
    return isDue ? Math.max(0, focusDebounceMs) + Math.max(0, staggerMs) : undefined;
  }

  protected override keep(data: Data, at: number): void {
    void writeReadCacheEntry(this.store, this.key, makeCacheEntry(data, at), () => this.isCurrent());
  }

  protected override end(): void {
    super.end();
    this.lastByItself = 0;
  }

  /** Either way, for a clock that was set back. */
  private readonly sinceByItself = () => Math.abs(Date.now() - this.lastByItself);

  private readonly isCurrent = () => getReadCacheGeneration() === this.generation;
}
