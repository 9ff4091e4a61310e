import { asError } from '@/core/data/Reading';
import { usePoll } from '@/core/data/usePoll';
import type { ReadResult } from '@/core/data/useReading';

/** A plan that lies open shows what colleagues have done meanwhile: care is not given twice. */
export const usePlan = <Plan>(id: string, load: () => Promise<Plan>) =>
  usePoll(
    () =>
      load().catch((failure: unknown) => {
        throw asError(failure, 'Could not load this care plan');
      }),
    { interval: 60_000, pollKey: id },
  );

/** The last failure, until somebody tries again. */
export const failureOf = ({ error, loading, isRefreshing }: ReadResult<unknown>): string | undefined =>
  loading || isRefreshing ? undefined : error?.message;
