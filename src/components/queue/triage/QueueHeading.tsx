import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { useNetworkState } from '@/core/data/useNetworkState';
import type { ReadResult } from '@/core/data/useReading';
import { waitedSince } from '@/core/rules/time';
import { OfflineBanner } from '@/ui/OfflineBanner';
import { Stack } from '@/ui/Stack';
import { StaleBadge } from '@/ui/StaleBadge';

import type { QueueRow } from '../queueRow';
import { earliestJoinOf, type QueueLists } from './queueLists';

interface QueueHeadingProps {
  queue: ReadResult<QueueRow[]>;
  lists: QueueLists;
  isOnDuty: boolean;
  now: number;
}

/** How long the line is, and how fresh that news. */
export function QueueHeading({ queue, lists, isOnDuty, now }: QueueHeadingProps) {
  const { online } = useNetworkState();
  const { data, updatedAt, stale, isRevalidating } = queue;
  return (
    <>
      <WorkHeader
        context="Triage queue"
        live={updatedAt !== null && isOnDuty && online && !stale}
        liveLabel="sorted by urgency"
        stats={{
          Unclaimed: data && lists.waiting.length,
          'My consults': data && lists.mine.length,
          'Longest wait': waitedSince(earliestJoinOf(lists), now),
        }}
      />
      <Stack gap="sm" bottom="xs">
        <OfflineBanner
          offline={!online}
          reconnecting={isRevalidating}
          message="You're offline — showing the last synced queue"
        />
        {lists.all.length > 0 && (
          <StaleBadge lastUpdatedAt={updatedAt} stale={stale || isRevalidating} offline={!online} />
        )}
      </Stack>
    </>
  );
}
