import { useEffect, useRef } from 'react';

import { isRefusal } from '@/core/api/errors';
import { useLoad } from '@/core/data/useLoad';
import { usePoll } from '@/core/data/usePoll';
import type { ReadResult } from '@/core/data/useReading';

/** A plan that lies open shows what colleagues have done meanwhile: care is not given twice. */
export function usePlan<Plan extends object>(id: string, load: () => Promise<Plan>) {
  const read = useLoad(id, load, { fail: 'Could not load this care plan' });
  const latest = useRef(read);
  useEffect(() => void (latest.current = read));
  // Nobody asked for this look: the server's no takes the plan away, its silence takes no button, nor notes that are there.
  const look = async () => {
    const plan = await load().catch((failure: unknown) => {
      if (!isRefusal(failure)) throw failure;
    });
    const { data, error, isRevalidating, update, refresh } = latest.current;
    if (!plan || error) return refresh();
    // What was written or asked for since is newer.
    if (data === read.data && !isRevalidating) update((held) => ({ ...held, ...plan }));
  };
  usePoll(look, { interval: 60_000, pollKey: id, immediate: false });
  return read;
}

/** The last failure, until somebody tries again. */
export const failureOf = ({ error, loading, isRefreshing }: ReadResult<unknown>): string | undefined =>
  loading || isRefreshing ? undefined : error?.message;
