import type { ReadResult } from '@/core/data/useReading';

export const NO_PLAN = 'Could not load this care plan';

/** The last failure, until the next load begins. */
export const failureOf = ({ error, loading, isRevalidating }: ReadResult<unknown>): string | undefined =>
  loading || isRevalidating ? undefined : error?.message;
