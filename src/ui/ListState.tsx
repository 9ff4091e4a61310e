import { router, type Href } from 'expo-router';
import type { ReactNode } from 'react';
import { View } from 'react-native';

import type { ReadResult } from '@/core/data/useReading';

import { AccessErrorState } from './AccessErrorState';
import { Button } from './Button';
import { EmptyState, type EmptyStateProps } from './EmptyState';
import { ErrorView } from './ErrorView';
import { LoadingList } from './LoadingList';
import { StaleBadge } from './StaleBadge';
import { Text } from './Text';

export interface ListStateOptions {
  /** The read that the rows come from. */
  of: ReadResult<unknown>;
  empty: EmptyStateProps;
  /** What to do when the list belongs to a facility and the account has none; nothing when it has one. */
  noFacility?: string | false;
  skeletons?: number;
  /** What a failure is called that has nothing to show behind it; its own words unless given. */
  fail?: string;
  /** A refresh that failed over rows: a badge says how old they are, or an error takes their place. */
  whenStale?: 'badge' | 'nothing' | 'replace';
  /** Said beside the badge, with a way to try again. */
  staleNotice?: string;
  /** A lasting refusal over rows that are still held: a banner above them, or a block in their place. */
  whenRefused?: 'replace' | 'banner';
}

interface ListStateProps extends ListStateOptions {
  isEmpty: boolean;
  /** The rows. */
  children?: ReactNode;
}

/**
 * What stands in for a list, the same everywhere. The first that holds: access refused, no facility, first load, an
 * error with nothing to show, empty, rows. A long list says it with the `state` of its `ListScreen`.
 */
export function ListState({ isEmpty, children, ...options }: ListStateProps) {
  const { above, instead } = listStateOf(options, isEmpty);
  return (
    <>
      {above}
      {instead ?? children}
    </>
  );
}

/** What is said above the rows, and what takes their place. */
export function listStateOf(options: ListStateOptions, isEmpty: boolean): { above?: ReactNode; instead?: ReactNode } {
  const { of: read, empty, noFacility, skeletons, fail, whenStale = 'badge', whenRefused = 'replace' } = options;
  const { error, accessError, refresh } = read;
  const isHeld = read.data !== undefined;
  const isBanner = isHeld && whenRefused === 'banner';
  const retry = () => void refresh();

  const refusal = accessError && !accessError.silent && (
    <AccessErrorState
      error={accessError}
      inline={isBanner}
      // The server's refusal names the place where it can be put right.
      onAction={(href) => router.push(href as Href)}
      onRetry={retry}
    />
  );
  if (refusal && !isBanner) return { instead: refusal };
  if (noFacility) {
    return { instead: <EmptyState emoji="🏥" title="No facility on your account" description={noFacility} /> };
  }
  // Nobody may read "empty" of what has not been asked for yet.
  if (read.loading || (!isHeld && !error)) return { instead: <LoadingList count={skeletons} /> };
  if (error && (!isHeld || whenStale === 'replace')) {
    return { instead: <ErrorView message={fail ?? error.message} onRetry={retry} /> };
  }
  const isOld = read.stale && whenStale === 'badge';
  const above = (refusal || isOld) && (
    <>
      {refusal}
      {isOld && <Stale updatedAt={read.updatedAt} notice={options.staleNotice} onRetry={retry} />}
    </>
  );
  return { above, instead: isEmpty ? <EmptyState {...empty} /> : undefined };
}

function Stale({ updatedAt, notice, onRetry }: { updatedAt: number | null; notice?: string; onRetry: () => void }) {
  return (
    <View role="status" style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 }}>
      <StaleBadge lastUpdatedAt={updatedAt} stale />
      {!!notice && (
        <>
          <Text variant="caption" muted style={{ flexShrink: 1 }}>
            {notice}
          </Text>
          <Button label="Retry" size="sm" variant="ghost" fullWidth={false} onPress={onRetry} />
        </>
      )}
    </View>
  );
}
