import { useEffect } from 'react';

import type { Loose } from '@/core/base/readers';

import { asError, Reading, type Fetcher } from './Reading';
import { useInView } from './useInView';
import { useKeyed, useOnceReached, useReading, type LiveResult } from './useReading';

export interface LoadOptions {
  /**
   * Reads on opening and whenever the person comes back to the screen or the app, or the network to them; on opening
   * alone; or only when told to.
   */
  on?: 'focus' | 'open' | 'reload';
  /** Shows the former key's data until the new answer is in: for a search whose text goes on changing. */
  keep?: boolean;
  /** Said of a failure that has no words of its own. */
  fail?: string;
}

export interface LoadResult<Data> extends LiveResult<Data> {
  /** What a list knows as `refresh`. */
  reload: () => Promise<void>;
}

/**
 * Data that is read on opening or focus, without a timer. The newest answer stands, a new key drops the old data, and
 * without a key nothing is read.
 *
 *     const { data, error, loading, reload } = useLoad(visitId, () => visitsApi.get(visitId));
 */
export const useLoad = <Data>(key: string | null, load: () => Promise<Data>, options?: LoadOptions) =>
  useFetched<Data>(key, () => load(), options);

type Parts<Data> = { [Name in keyof Data]: () => Promise<Data[Name]> };

/** What several reads gave: a part that failed keeps its former self, if any, and its error. */
export type Loaded<Needed, Others> = Needed & Partial<Others> & { failed: { [Name in keyof Others]?: Error } };

/**
 * Several reads at once. Without one that is needed there is nothing to show; each of the others may fail on its own.
 *
 *     const { data } = useLoadParts(id, { facility: () => facilityApi.get(id) }, { wallet: () => walletApi.get(id) });
 *     data?.facility, data?.wallet, data?.failed.wallet
 */
export const useLoadParts = <Needed extends object, Others extends object>(
  key: string | null,
  needed: Parts<Needed>,
  others: Parts<Others>,
  options?: LoadOptions,
) => useFetched<Loaded<Needed, Others>>(key, (_, held) => loadParts(needed, others, held), options);

function useFetched<Data>(key: string | null, fetcher: Fetcher<Data>, options: LoadOptions = {}): LoadResult<Data> {
  const { on = 'focus', keep = false, fail } = options;
  const { focused, appActive } = useInView();
  const isDue = key !== null && (on === 'open' || (on === 'focus' && focused && appActive));

  const reading = useKeyed<Reading<Data>>(
    key,
    (former) => new Reading(fetcher, keep && key !== null ? { data: former?.getState().data } : {}),
  );
  const result = useReading(reading, isDue);

  useEffect(() => reading.setFetcher(fetcher, fail));
  useEffect(() => {
    if (isDue) void reading.read();
  }, [reading, isDue]);
  useOnceReached(isDue ? result.error : null, () => void reading.read());

  const reload = key === null ? async () => {} : result.refresh;
  return { ...result, refresh: reload, reload };
}

async function loadParts<Needed extends object, Others extends object>(
  needed: Parts<Needed>,
  others: Parts<Others>,
  held: () => Loaded<Needed, Others> | undefined,
): Promise<Loaded<Needed, Others>> {
  const parts: Loose = {};
  const failed: Record<string, Error> = {};
  const read = async ([name, part]: [string, () => Promise<unknown>]) => void (parts[name] = await part());
  await Promise.all([
    ...Object.entries<() => Promise<unknown>>(needed).map(read),
    ...Object.entries<() => Promise<unknown>>(others).map((part) =>
      read(part).catch((failure: unknown) => void (failed[part[0]] = asError(failure))),
    ),
  ]);
  // Every part stands under its own name. What failed is as it is held by now: a write may have changed it meanwhile.
  return { ...held(), ...parts, failed } as Loaded<Needed, Others>;
}
