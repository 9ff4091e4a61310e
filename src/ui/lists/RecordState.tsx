import type { ReactNode } from 'react';

import { hasStatus } from '@/core/api/errors';
import type { ReadResult } from '@/core/data/useReading';

import { EmptyState, type EmptyStateProps } from '../EmptyState';
import { Stack } from '../Stack';
import { type ListStateOptions, listStateOf } from './ListState';

interface RecordStateProps<Data> extends Omit<ListStateOptions, 'of' | 'empty'> {
  /** A read that gives null has found no record. */
  of: ReadResult<Data | null>;
  /** Said when there is no such record. Given, it also stands for a 404. */
  missing?: EmptyStateProps;
  /** Its children are drawn still when it is no longer there, and told so: something is yet to be had of it. */
  drawsGone?: boolean;
  children: (record: Data, isGone: boolean) => ReactNode;
}

/** `ListState` for one record: its children are drawn only once there is one. */
export function RecordState<Data>({ of: read, missing, drawsGone, children, ...options }: RecordStateProps<Data>) {
  const { data, error, loading } = read;
  const isGone = !loading && hasStatus(error, 404);
  if (isGone && data && drawsGone) return children(data, true);
  if (isGone && missing) return <EmptyState {...missing} />;
  // What is no longer there offers no step, though it is still held.
  const whenStale = isGone ? 'replace' : options.whenStale;
  const { above, instead } = listStateOf(
    { ...options, whenStale, of: read, empty: missing ?? NOT_FOUND },
    data === null,
  );
  return (
    <>
      {above && <Stack bottom="md">{above}</Stack>}
      {instead ?? (data != null && children(data, false))}
    </>
  );
}

const NOT_FOUND = { emoji: '🔍', title: 'Not found' };
