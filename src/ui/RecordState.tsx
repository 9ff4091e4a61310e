import type { ReactNode } from 'react';

import { hasStatus } from '@/core/api/errors';
import type { ReadResult } from '@/core/data/useReading';

import { EmptyState, type EmptyStateProps } from './EmptyState';
import { type ListStateOptions, listStateOf } from './ListState';
import { Stack } from './Stack';

interface RecordStateProps<Data> extends Omit<ListStateOptions, 'of' | 'empty'> {
  /** A read that gives null has found no record. */
  of: ReadResult<Data | null>;
  /** Said when there is no such record. Given, it also stands for a 404. */
  missing?: EmptyStateProps;
  children: (record: Data) => ReactNode;
}

/** `ListState` for one record: its children are drawn only once there is one. */
export function RecordState<Data>({ of: read, missing, children, ...options }: RecordStateProps<Data>) {
  const { data, error, loading } = read;
  const isGone = !data && !loading && hasStatus(error, 404);
  if (missing && isGone) return <EmptyState {...missing} />;
  const { above, instead } = listStateOf({ ...options, of: read, empty: missing ?? NOT_FOUND }, data === null);
  return (
    <>
      {above && <Stack bottom="md">{above}</Stack>}
      {instead ?? (data != null && children(data))}
    </>
  );
}

const NOT_FOUND = { emoji: '🔍', title: 'Not found' };
