import type { ReactNode } from 'react';

import type { ReadResult } from '@/core/data/useReading';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { EmptyState, type EmptyStateProps } from '@/ui/EmptyState';
import { ErrorView } from '@/ui/lists/ErrorView';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Text } from '@/ui/Text';

interface RefreshedListProps {
  title: string;
  of: ReadResult<readonly unknown[]>;
  empty: EmptyStateProps;
  filter?: ReactNode;
  /** A first load that failed stays in sight while it is tried again. */
  keepsError?: boolean;
  children: ReactNode;
}

/** A list of the chart that is read on its own, and stays in sight when a refresh fails. */
export function RefreshedList({ title, of, empty, filter, keepsError, children }: RefreshedListProps) {
  const { data, error, loading, refresh } = of;
  // The chart reads itself each minute: that moves no row under a finger.
  const { run, busy } = useAction();
  const isRefreshing = busy();
  const name = title.toLowerCase();
  return (
    <>
      <Row between>
        <Text variant="heading" role="heading" aria-level={2} grow>
          {title}
        </Text>
        <Button
          label="Refresh"
          variant="outline"
          size="sm"
          fullWidth={false}
          disabled={loading}
          loading={isRefreshing}
          onPress={() => run('refresh', refresh)}
        />
      </Row>
      {filter}
      {!data &&
        (error && (keepsError || !loading) ? (
          <ErrorView message={error.message} onRetry={refresh} />
        ) : (
          <LoadingList count={2} />
        ))}
      <Caption text={isRefreshing && `Refreshing ${name}…`} aria-live="polite" />
      {data && error && !isRefreshing && (
        <Notice tone="warning" text={`Could not refresh ${name}. Showing the last loaded data.`} note={error.message} />
      )}
      {data && (data.length ? children : <EmptyState {...empty} fill={false} />)}
    </>
  );
}
