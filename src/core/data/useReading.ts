import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';

import { hasStatus } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';

import type { AccessErrorInfo } from './accessErrors';
import type { Reading } from './Reading';

/** What a screen knows of something it reads, whichever hook reads it. */
export interface ReadResult<Data> {
  data: Data | undefined;
  /** There is nothing to show yet, and an answer is on its way. */
  loading: boolean;
  /** The person asked for fresh data, while the former is shown. */
  isRefreshing: boolean;
  /** Fresh data is on its way, asked for or not, while the former is shown. */
  isRevalidating: boolean;
  /** The last failure, until an answer comes; its message is meant for the person. */
  error: Error | null;
  /** The last failure, when it is a lasting refusal. */
  accessError: AccessErrorInfo | null;
  /** What is shown may be out of date: reading it again has failed, or nothing answers. */
  stale: boolean;
  /** In epoch milliseconds. */
  updatedAt: number | null;
  /** Reads at once. Done when an answer is in that is no older than this call; never fails. */
  refresh: () => Promise<void>;
}

export interface LiveResult<Data> extends ReadResult<Data> {
  /**
   * Changes what is held by what a write has made known: reads under way no longer count. While nothing is held, it
   * changes the first answer.
   */
  update: (change: (data: Data) => Data) => void;
}

/** `isDue`: a first read is about to start, so that no list says "empty" before it has asked. */
export function useReading<Data>(reading: Reading<Data>, isDue: boolean): LiveResult<Data> & { fromCache: boolean } {
  const state = useSyncExternalStore(reading.subscribe, reading.getState);
  const { phase, ...known } = state;
  const isHeld = known.data !== undefined;
  const isManual = phase === 'manual';
  // Behind an error, the next try by itself stays quiet: the error would flicker.
  const isAwaited = isManual || (!known.error && (phase === 'automatic' || (phase === 'new' && isDue)));
  return {
    ...known,
    loading: !isHeld && isAwaited,
    isRefreshing: isHeld && isManual,
    isRevalidating: isHeld && (isManual || phase === 'automatic'),
    refresh: reading.refresh,
    update: reading.update,
  };
}

/** A read that fails again while others are answered has no bad signal: twice as long before each further try. */
const FIRST_PAUSE_MS = 2_000;
const LONGEST_PAUSE_MS = 60_000;

/** After an error for want of an answer: whoever waits for the signal on a screen needn't leave it and come back. */
export function useOnceReached(error: Error | null, read: () => void): void {
  const readAgain = useEffectEvent(read);
  const failures = useRef(0);
  useEffect(() => {
    if (!hasStatus(error, 0)) {
      failures.current = 0;
      return;
    }
    const pause = failures.current ? Math.min(FIRST_PAUSE_MS * 2 ** (failures.current - 1), LONGEST_PAUSE_MS) : 0;
    const notBefore = Date.now() + pause;
    failures.current += 1;
    let isHere = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    netStatus.onceReached(Infinity, () => {
      // Never longer than the pause, for a clock that was set back.
      if (isHere) timer = setTimeout(readAgain, Math.min(pause, notBefore - Date.now()));
    });
    return () => {
      isHere = false;
      clearTimeout(timer);
    };
  }, [error]);
}

/** What belongs to a key: with a new key, the former one's is gone in the same draw, and its late answers with it. */
export function useKeyed<Value>(key: string | null, open: (former?: Value) => Value): Value {
  const [held, hold] = useState(() => ({ key, value: open() }));
  if (held.key === key) return held.value;
  const next = { key, value: open(held.value) };
  hold(next);
  return next.value;
}
