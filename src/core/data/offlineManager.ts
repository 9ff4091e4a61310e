/*
 * Merges the state of the network and of the sync queue into one OfflineState and adds up how long
 * the device was offline. Starting loads the stored record, then subscribes to both sources.
 * Network changes go through follow, which has the record stored when an offline period opens or
 * closes, and then emits; a queue change is just taken over and emitted. Whoever subscribes gets
 * the present state first and the emitted ones after it.
 */
import { Emitter } from '@/core/api/emitters';
import { netStatus, type NetStatusState } from '@/core/api/netStatus';
import { syncQueue, type SyncQueueState } from '@/core/api/syncQueue';
import { splitDuration } from '@/core/rules/time';
import { storedRecord } from '@/core/base/stored';

import { fieldsOf } from '@/core/base/readers';

/** Times are in epoch milliseconds. */
export interface OfflineMeta {
  lastOnlineAt: number | null;
  /** Over all periods that have ended. */
  totalOfflineMs: number;
  /**
   * Null while no period is being timed.
   */
  offlineSince: number | null;
}

export interface OfflineState {
  online: boolean;
  hasPendingActions: boolean;
  pendingCount: number;
  failedCount: number;
  syncing: boolean;
  lastOnlineAt: number | null;
  lastOnlineLabel: string | null;
  showBanner: boolean;
  meta: OfflineMeta;
}

/** Network and queue in one summary, with a record of the time spent offline. It does nothing until it is started. */
class OfflineManager {
  private readonly changes = new Emitter<[OfflineState]>();
  private meta: OfflineMeta = { lastOnlineAt: null, totalOfflineMs: 0, offlineSince: null };
  private network: NetStatusState = { online: true, lastOnlineAt: null };
  private queue: SyncQueueState = syncQueue.getState();
  private run?: { stop?: () => void };

  async start(): Promise<void> {
    if (this.run) return;
    // This object marks this very start. A stop during the read, with or without a new start after
    // it, leaves another value in run, and the check after the read then ends this one before it
    // subscribes to anything.
    const run: { stop?: () => void } = {};
    this.run = run;
    // Read first: a period that begins now would be written over.
    const stored = await storedMeta.get();
    if (this.run !== run) return;
    if (stored) this.meta = stored;
    const stopNetwork = netStatus.subscribe((network) => this.follow(network));
    const stopQueue = syncQueue.subscribe((queue) => {
      this.queue = queue;
      this.tell();
    });
    netStatus.bindOnlineChange((online) => syncQueue.setOnline(online));
    run.stop = () => {
      stopNetwork();
      stopQueue();
    };
  }

  stop(): void {
    // While the record is still being read there is no inner stop yet; clearing run is then what
    // calls the start off.
    this.run?.stop?.();
    this.run = undefined;
  }

  /**
   * Each call builds a new object and works out the label afresh, so two results differ by
   * reference even when nothing has changed.
   */
  getState = (): OfflineState => {
    const { meta, network, queue } = this;
    // The network's own time comes first; the stored one serves as long as the network has none.
    const lastOnlineAt = network.lastOnlineAt ?? meta.lastOnlineAt;
    return {
      online: network.online,
      hasPendingActions: queue.pending > 0,
      pendingCount: queue.pending,
      failedCount: queue.failed,
      syncing: queue.syncing,
      lastOnlineAt,
      lastOnlineLabel: lastOnlineAt === null ? null : formatAge(Date.now() - lastOnlineAt),
      showBanner: !network.online,
      meta: { ...meta },
    };
  };

  subscribe(listener: (state: OfflineState) => void): () => void {
    const remove = this.changes.on(listener);
    listener(this.getState());
    return remove;
  }

  checkConnectivity = (): Promise<void> => netStatus.checkNow();
  retryFailed = (): Promise<void> => syncQueue.retryFailed();
  clearQueue = (): Promise<void> => syncQueue.clear();
  getQueueState = (): SyncQueueState => syncQueue.getState();

  private follow(network: NetStatusState): void {
    const now = Date.now();
    const { offlineSince, totalOfflineMs } = this.meta;
    if (network.online && !this.network.online) {
      // There is no beginning to count from when the manager was stopped and started again while
      // offline: the record is read back without offlineSince, yet this.network still says
      // offline. Such a period adds 0.
      const offlineMs = offlineSince === null ? 0 : now - offlineSince;
      this.keep({
        lastOnlineAt: network.lastOnlineAt ?? now,
        totalOfflineMs: totalOfflineMs + offlineMs,
        offlineSince: null,
      });
    } else if (!network.online && this.network.online) {
      this.keep({ ...this.meta, offlineSince: now });
    }
    // Replaced only after the comparisons above, which need the former state, and before tell,
    // which reads the new one.
    this.network = network;
    this.tell();
  }

  private keep(meta: OfflineMeta): void {
    // Memory comes first, so that the next getState has the new record; the write to storage isn't
    // waited for.
    this.meta = meta;
    void storedMeta.set(meta);
  }

  private tell(): void {
    this.changes.emit(this.getState());
  }
}

/** A period in which the app ended isn't carried on: nobody knows how it went. */
const storedMeta = storedRecord('quenmara.offline.meta', (stored): OfflineMeta => {
  const { lastOnlineAt, totalOfflineMs } = fieldsOf(stored);
  return {
    lastOnlineAt: typeof lastOnlineAt === 'number' ? lastOnlineAt : null,
    totalOfflineMs: typeof totalOfflineMs === 'number' ? totalOfflineMs : 0,
    offlineSince: null,
  };
});

function formatAge(ms: number): string {
  const { days, hours, minutes } = splitDuration(ms);
  // The largest unit that isn't zero stands alone: 3 days and 5 hours read "3d ago", and less than
  // a minute reads "just now".
  if (days) return `${days}d ago`;
  if (hours) return `${hours}h ago`;
  return minutes ? `${minutes}m ago` : 'just now';
}

export const offlineManager = new OfflineManager();

export const subscribeOfflineState = (listener: (state: OfflineState) => void) => offlineManager.subscribe(listener);
