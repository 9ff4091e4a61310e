import { useEffect } from 'react';

import type { ReadResult } from '@/core/data/useReading';

import { toast } from './toast';

/**
 * Tells that a read has brought nothing, where what is on show has no place for it. One that fails over what is held is
 * seen by its age, which the screen shows: told after a write, it would read like that write's failure. So would one that
 * is tried again by itself, for which each answered write is an occasion: nothing is loading then, and nothing is told.
 */
export function useErrorToast({ data, loading, error }: ReadResult<unknown>): void {
  const failure = data === undefined && !loading ? error?.message : undefined;
  useEffect(() => {
    if (failure) toast.error(failure);
  }, [failure]);
}
