import { useEffect, useEffectEvent } from 'react';

import { type LoadResult, useLoad } from '@/core/data/useLoad';

/** A list that a sheet offers: read at every opening, with the former answer on show meanwhile, until the key changes. */
export function useLoadOnShow<Data>(key: string, isShown: boolean, load: () => Promise<Data>): LoadResult<Data> {
  const read = useLoad(key, load, { on: 'reload' });
  const reload = useEffectEvent(read.reload);
  useEffect(() => {
    if (isShown) void reload();
  }, [key, isShown]);
  return read;
}
