import { apiClient } from '@/core/api/client';
import { getErrorMessage, isAmbiguousApiFailure, isRefusal } from '@/core/api/errors';

import { classifyAccessError, type AccessErrorInfo } from './accessErrors';
import { keepSame } from './keepSame';

export interface ReadingState<Data> {
  data: Data | undefined;
  error: Error | null;
  accessError: AccessErrorInfo | null;
  updatedAt: number | null;
  stale: boolean;
  fromCache: boolean;
  /** What is under way: nothing yet, a read by itself, one that the person asked for, or nothing any more. */
  phase: 'new' | 'automatic' | 'manual' | 'idle';
}

/** Reads once; `held` gives what is held whenever it is asked. */
export type Fetcher<Data> = (signal: AbortSignal, held: () => Data | undefined) => Promise<Data>;

/** An answer that is on its way for no longer than this calls nothing old: it may be there in a moment. */
const PATIENCE_MS = 3_000;

/**
 * One thing that is read again and again, and what is known of it. Reads may overlap: the newest answer stands, and one
 * that was asked for earlier changes nothing any more. It lives while somebody subscribes and keeps nothing afterwards.
 */
export class Reading<Data> {
  protected state: ReadingState<Data>;
  private readonly atFirst: ReadingState<Data>;
  private readonly listeners = new Set<() => void>();
  private readonly waiting = new Map<number, () => void>();
  private started = 0;
  private answered = 0;
  private life = new AbortController();
  private leaveGate?: () => void;
  private patience?: ReturnType<typeof setTimeout>;
  /** What was changed while nothing was held yet, and after which read was asked for. */
  private early: { asked: number; change: (data: Data) => Data }[] = [];
  /** In milliseconds: older data is stale as soon as an answer keeps people waiting. */
  private freshFor = Infinity;
  private fail?: string;

  constructor(
    private fetcher: Fetcher<Data>,
    held: Partial<ReadingState<Data>> = {},
  ) {
    this.atFirst = {
      data: undefined,
      error: null,
      accessError: null,
      updatedAt: null,
      stale: false,
      fromCache: false,
      phase: 'new',
      ...held,
    };
    this.state = this.atFirst;
  }

  /** `fail` is said of a failure that has no words of its own. */
  setFetcher(fetcher: Fetcher<Data>, fail?: string): void {
    this.fetcher = fetcher;
    this.fail = fail;
  }

  getState = (): ReadingState<Data> => this.state;

  subscribe = (listener: () => void): (() => void) => {
    // A read that a closed gate held never comes back: it is made anew.
    this.leaveGate ??= apiClient.onGateCleared(() => this.waiting.size > 0 && void this.read());
    this.listeners.add(listener);
    return () => {
      this.listeners.delete(listener);
      if (!this.listeners.size) this.end();
    };
  };

  refresh = (): Promise<void> => this.read('manual');

  /** What a write has made known stands at once, and outranks the reads that were asked for before it. */
  update = (change: (data: Data) => Data): void => {
    if (this.state.data === undefined) return void this.early.push({ asked: this.started, change });
    const data = keepSame(this.state.data, change(this.state.data));
    this.answered = ++this.started;
    this.set({ data, phase: 'idle' });
    this.keep(data, this.state.updatedAt ?? Date.now());
    this.release(this.started);
  };

  /** Done once an answer is in that was asked for now or later; never fails. */
  read(kind: 'automatic' | 'manual' = 'automatic'): Promise<void> {
    const turn = ++this.started;
    this.set({ phase: this.state.phase === 'manual' ? 'manual' : kind });
    this.patience ??= setTimeout(this.judge, PATIENCE_MS);
    void this.ask().then((outcome) => this.settle(turn, outcome));
    return new Promise((done) => this.waiting.set(turn, done));
  }

  /** What is read every so often is old once it has missed three turns. */
  expectEvery(intervalMs: number): void {
    this.freshFor = 3 * intervalMs;
  }

  protected set(change: Partial<ReadingState<Data>>): void {
    this.state = { ...this.state, ...change };
    for (const listener of this.listeners) listener();
  }

  /** For who keeps answers elsewhere too. */
  protected keep(_data: Data, _at: number): void {}

  private async ask(): Promise<{ data: Data } | { failure: unknown }> {
    try {
      return { data: await this.fetcher(this.life.signal, () => this.state.data) };
    } catch (failure) {
      return { failure };
    }
  }

  /** Nothing has failed, but nothing has answered either. */
  private judge = (): void => {
    this.patience = undefined;
    const { data, updatedAt, stale } = this.state;
    const isOld = updatedAt !== null && Date.now() - updatedAt > this.freshFor;
    if (this.waiting.size && data !== undefined && isOld && !stale) this.set({ stale: true });
  };

  private settle(turn: number, outcome: { data: Data } | { failure: unknown }): void {
    if (turn < this.answered) return;
    const accessError = 'failure' in outcome ? classifyAccessError(outcome.failure) : null;
    // Who got no answer knows no better than one that is still on its way.
    const isUnanswered = 'failure' in outcome && !accessError && isAmbiguousApiFailure(outcome.failure);
    if (!isUnanswered) this.answered = turn;
    clearTimeout(this.patience);
    this.patience = undefined;
    if ('data' in outcome) {
      const updatedAt = Date.now();
      const changes = this.early.splice(0).filter(({ asked }) => asked >= turn);
      const data = changes.reduce((now, { change }) => change(now), keepSame(this.state.data, outcome.data));
      this.set({ data, updatedAt, error: null, accessError: null, stale: false, fromCache: false, phase: 'idle' });
      this.keep(data, updatedAt);
    } else {
      const stale = this.state.data !== undefined;
      // What the server has closed doesn't open again because nobody answers.
      const isStillClosed = isUnanswered && isRefusal(this.state.error);
      const error = asError(outcome.failure, this.fail);
      this.set(isStillClosed ? { phase: 'idle' } : { error, accessError, stale, phase: 'idle' });
    }
    this.release(turn);
  }

  private release(turn: number): void {
    for (const [asked, done] of this.waiting) {
      if (asked > turn) continue;
      this.waiting.delete(asked);
      done();
    }
  }

  protected end(): void {
    this.leaveGate?.();
    this.leaveGate = undefined;
    clearTimeout(this.patience);
    this.patience = undefined;
    this.early = [];
    this.life.abort();
    this.life = new AbortController();
    this.answered = ++this.started;
    this.release(this.started);
    this.state = this.atFirst;
  }
}

/** The failure itself, with the fallback where the server had no words of its own. */
export function asError(failure: unknown, fallback?: string): Error {
  const message = getErrorMessage(failure, fallback);
  return failure instanceof Error ? Object.assign(failure, { message }) : new Error(message);
}
