import { CommandHeader } from '@/components/shell/header/CommandHeader';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { useNetworkState } from '@/core/data/useNetworkState';
import type { ReadResult } from '@/core/data/useReading';
import { currency } from '@/core/rules/money';
import { privacyName } from '@/core/rules/names';
import { formatTime, waitedSince } from '@/core/rules/time';
import { OfflineBanner } from '@/ui/OfflineBanner';
import { Stack } from '@/ui/Stack';
import { StaleBadge } from '@/ui/StaleBadge';
import { Tiles } from '@/ui/Tiles';

import { loadDoctorEarnings } from '../earnings';
import type { QueueRow } from '../queueRow';
import { countDoneToday, earliestJoinOf, nextPatientOf, type QueueLists } from './queueLists';
import type { QueueViewer } from './queueViewer';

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
      <CommandHeader
        context="Triage queue"
        live={updatedAt !== null && isOnDuty}
        liveLabel="sorted by urgency"
        right={<HeaderActions />}
        stats={[
          { label: 'Unclaimed', value: data ? lists.waiting.length : '—' },
          { label: 'My consults', value: data ? lists.mine.length : '—' },
          { label: 'Longest wait', value: waitedSince(earliestJoinOf(lists), now) },
        ]}
      />
      <Stack gap="sm" bottom="sm">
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

interface QueueMetricsProps {
  /** None before the first answer. */
  lists?: QueueLists;
  viewer: QueueViewer;
  now: number;
  onOpen: (row: QueueRow) => void;
}

export function QueueMetrics({ lists, viewer: { isSpecialist }, now, onOpen }: QueueMetricsProps) {
  const { data: earnings } = useCachedQuery('pro.queue.earnings', loadDoctorEarnings, {
    interval: 300_000,
    enabled: isSpecialist,
  });
  const next = lists && nextPatientOf(lists);
  return (
    <Tiles
      tiles={[
        { label: 'Done today', value: lists && countDoneToday(lists, now), tone: 'primary' },
        isSpecialist && {
          label: typeof earnings?.today === 'number' ? 'Earned today' : 'Earnings',
          value: earnings && currency(earnings.today ?? earnings.total, earnings.currency),
          tone: 'secondary',
        },
        {
          label: 'Next patient',
          value: next && (privacyName(next.patientName) ?? 'Next patient'),
          hint: formatTime(next?.scheduledAt ?? next?.createdAt) || undefined,
          tone: 'accent',
          onPress: next && (() => onOpen(next)),
        },
      ]}
    />
  );
}
