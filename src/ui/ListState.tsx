import { router, type Href } from 'expo-router';
import type { ReactNode } from 'react';
import { View } from 'react-native';

import type { ReadResult } from '@/core/data/useReading';

import { AccessErrorState } from './AccessErrorState';
import { EmptyState, type EmptyStateProps } from './EmptyState';
import { ErrorView } from './ErrorView';
import { LoadingList } from './LoadingList';
import { StaleBadge } from './StaleBadge';

export interface ListStateProps {
  /** The read that the rows come from. */
  of: Pick<ReadResult<unknown>, 'loading' | 'error' | 'accessError' | 'stale' | 'updatedAt' | 'refresh'> & {
    data?: unknown;
  };
  isEmpty: boolean;
  empty: EmptyStateProps;
  /** What to do when the list belongs to a facility and the account has none; nothing when it has one. */
  noFacility?: string | false;
  skeletons?: number;
  /** What a failure is called that has nothing to show behind it; its own words unless given. */
  fail?: string;
  /** A refresh that failed over rows: a badge says how old they are, a notice says why, an error takes their place. */
  whenStale?: 'badge' | 'nothing' | 'replace';
  /** A lasting refusal over rows that are still held: a banner above them, or a block in their place. */
  whenRefused?: 'replace' | 'banner';
  /** The rows. */
  children?: ReactNode;
}

/**
 * What stands in for a list, the same everywhere. The first that holds: access refused, no facility, first load, an
 * error with nothing to show, empty, rows.
 */
export function ListState(props: ListStateProps) {
  const { of: read, isEmpty, empty, noFacility, skeletons, fail, children } = props;
  const { whenStale = 'badge', whenRefused = 'replace' } = props;
  const { error, accessError, refresh } = read;
  const isHeld = read.data !== undefined;
  const retry = () => void refresh();

  const refusal = accessError && !accessError.silent && (
    <AccessErrorState
      error={accessError}
      inline={isHeld && whenRefused === 'banner'}
      // The server's refusal names the place where it can be put right.
      onAction={(href) => router.push(href as Href)}
      onRetry={retry}
    />
  );
  if (refusal && !(isHeld && whenRefused === 'banner')) return refusal;
  if (noFacility) return <EmptyState emoji="🏥" title="No facility on your account" description={noFacility} />;
  if (read.loading) return <LoadingList count={skeletons} />;
  if (error && (!isHeld || whenStale === 'replace'))
    return <ErrorView message={fail ?? error.message} onRetry={retry} />;
  const isOld = read.stale && whenStale === 'badge';
  return (
    <>
      {refusal}
      {isOld && (
        <View role="status">
          <StaleBadge lastUpdatedAt={read.updatedAt} stale />
        </View>
      )}
      {isEmpty ? <EmptyState {...empty} /> : children}
    </>
  );
}
