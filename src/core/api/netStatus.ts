import { within } from '@/core/base/within';
import { onForegroundChange } from '@/platform/foreground';
import { followReachability } from '@/platform/reachability';
import { Emitter } from './emitters';
import { getApiUrl } from './settings';

export interface NetStatusState {
  online: boolean;
  /** In epoch milliseconds; nothing until the server was first reached. */
  lastOnlineAt: number | null;
}

const PROBE_LIMIT_MS = 8_000;
const FRESH_MS = 5_000;
/** Somebody who walks into a dead spot has read a list a few seconds ago. */
const JUST_NOW_MS = 1_000;
/** A person waits for it. */
const ANSWER_LIMIT_MS = 3_000;

/**
 * Whether the platform can be reached. The device's own word counts for going offline where it gives one; else a look
 * at the server and the outcome of real traffic decide.
 */
export class NetStatusEngine {
  private state: NetStatusState = { online: true, lastOnlineAt: null };
  private readonly changes = new Emitter<[NetStatusState]>();
  private onOnlineChange?: (online: boolean) => void;
  private unfollow?: () => void;
  private deviceTells = false;
  private awaited: (() => void)[] = [];

  get hasEventSource(): boolean {
    return this.deviceTells;
  }

  getState = (): NetStatusState => ({ ...this.state });

  subscribe(listener: (state: NetStatusState) => void): () => void {
    const remove = this.changes.on(listener);
    listener(this.getState());
    return remove;
  }

  emit = (): void => this.changes.emit(this.getState());

  /** There is one such callback: a later one takes its place. */
  bindOnlineChange(callback: (online: boolean) => void): void {
    this.onOnlineChange = callback;
  }

  /** Calls back once the server can be reached again, unless it was since that moment; `Infinity`: whenever it was. */
  onceReached(since: number, callback: () => void): void {
    if ((this.state.lastOnlineAt ?? 0) < since) this.awaited.push(callback);
  }

  set(online: boolean): void {
    const isChange = online !== this.state.online;
    this.state = { online, lastOnlineAt: online ? Date.now() : this.state.lastOnlineAt };
    if (online) for (const callback of this.awaited.splice(0)) callback();
    if (!isChange) return;
    this.emit();
    this.onOnlineChange?.(online);
  }

  /** What real traffic saw. */
  report(reachable: boolean): void {
    if (reachable || !this.deviceTells) this.set(reachable);
  }

  start(): void {
    if (this.unfollow) return;
    const stopReachability = followReachability((reachable) => this.set(reachable));
    this.deviceTells = stopReachability !== undefined;
    const stopForeground = onForegroundChange((inForeground) => {
      if (inForeground) void this.checkNow();
    });
    this.unfollow = () => {
      stopReachability?.();
      stopForeground();
    };
    void this.checkNow();
  }

  stop(): void {
    this.unfollow?.();
    this.unfollow = undefined;
  }

  /** Whether the server answers at this moment. One that has just done so isn't asked again, nor one known to be away. */
  async answersNow(): Promise<boolean> {
    const { online, lastOnlineAt } = this.state;
    if (!online || Date.now() - (lastOnlineAt ?? 0) < JUST_NOW_MS) return online;
    return within(ANSWER_LIMIT_MS, probe(), () => new Error('No answer came in time.')).catch(() => false);
  }

  async checkNow(): Promise<void> {
    if (this.deviceTells) return;
    const reachable = await probe();
    const { lastOnlineAt } = this.state;
    // One lost probe right after an answer says little.
    const isFresh = lastOnlineAt !== null && Date.now() - lastOnlineAt < FRESH_MS;
    if (reachable || !isFresh) this.set(reachable);
  }
}

/** Asks past the API client: no token goes along, and no gate holds it. */
async function probe(): Promise<boolean> {
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(), PROBE_LIMIT_MS);
  try {
    const origin = getApiUrl().replace(/\/api\/v1\/?$/, '');
    const { status } = await fetch(`${origin}/api/v1/health`, { signal: limit.signal });
    return status < 500;
  } catch {
    return false;
  } finally {
    clearTimeout(timer);
  }
}

export const netStatus = new NetStatusEngine();
