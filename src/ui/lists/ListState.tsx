import { router, type Href } from 'expo-router';
import type { ReactNode } from 'react';

import { GENERIC_ERROR_MESSAGE } from '@/core/api/errors';
import type { ReadResult } from '@/core/data/useReading';

import { AccessErrorState } from '../AccessErrorState';
import { Button } from '../Button';
import { EmptyState, type EmptyStateProps } from '../EmptyState';
import { Notice } from '../Notice';
import { Row } from '../Row';
import { Stack } from '../Stack';
import { StaleBadge } from '../StaleBadge';
import { Text } from '../Text';
import { ErrorView } from './ErrorView';
import { LoadingList } from './LoadingList';
import { Waiting } from './Waiting';

export interface ListStateOptions {
  /** The read that the rows come from. */
  of: ReadResult<unknown>;
  empty: EmptyStateProps;
  /** What to do when the list belongs to a facility and the account has none; nothing when it has one. */
  noFacility?: string | false;
  skeletons?: number;
  /** Said under a spinner, in place of the skeletons. */
  waiting?: string;
  /** Stands there while nothing is being read: a search without a text, a read that isn't enabled. */
  idle?: EmptyStateProps | false;
  /** Said of a failure that has no words of its own. */
  fail?: string;
  /** Said of every failure, in place of its own words. */
  failAlways?: string;
  /** Stands in place of the usual error, for a list that has words of its own; its action tries again. */
  failed?: Pick<EmptyStateProps, 'title' | 'description' | 'actionLabel'>;
  /** A refresh that failed over rows: a badge says how old they are, or the error stands above or in place of them. */
  whenStale?: 'badge' | 'nothing' | 'error' | 'replace';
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
  const { of: read, empty, noFacility, skeletons, idle, whenStale = 'badge', whenRefused = 'replace' } = options;
  const { error, accessError, refresh } = read;
  const isHeld = read.data !== undefined;
  // An empty list says nothing about now: only the failure does.
  const hasRows = isHeld && !isEmpty;
  const isBanner = hasRows && whenRefused === 'banner';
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
  if (idle) return { instead: <EmptyState {...idle} /> };
  // Nobody may read "empty" of what has not been asked for yet.
  if (read.loading || (!isHeld && !error)) {
    return { instead: options.waiting ? <Waiting text={options.waiting} /> : <LoadingList count={skeletons} /> };
  }
  if (error && (!hasRows || whenStale === 'replace')) {
    if (options.failed) return { instead: <EmptyState variant="error" {...options.failed} onAction={retry} /> };
    return { instead: <ErrorView message={wordsOf(error, options)} onRetry={retry} /> };
  }
  const isOld = read.stale && whenStale === 'badge';
  const failure = !refusal && whenStale === 'error' && error;
  const above = (refusal || isOld || failure) && (
    <Stack gap="sm">
      {refusal}
      {failure && (
        <Notice tone="danger" text={wordsOf(failure, options)} button={{ label: 'Try again', onPress: retry }} />
      )}
      {isOld && <Stale updatedAt={read.updatedAt} notice={options.staleNotice} onRetry={retry} />}
    </Stack>
  );
  return { above, instead: isEmpty ? <EmptyState {...empty} /> : undefined };
}

const wordsOf = ({ message }: Error, { fail, failAlways }: ListStateOptions) =>
  failAlways ?? (message === GENERIC_ERROR_MESSAGE ? (fail ?? message) : message);

function Stale({ updatedAt, notice, onRetry }: { updatedAt: number | null; notice?: string; onRetry: () => void }) {
  return (
    <Row role="status" wrap>
      <StaleBadge lastUpdatedAt={updatedAt} stale />
      {!!notice && (
        <>
          <Text variant="caption" muted style={{ flexShrink: 1 }}>
            {notice}
          </Text>
          <Button label="Retry" size="sm" variant="ghost" fullWidth={false} onPress={onRetry} />
        </>
      )}
    </Row>
  );
}
