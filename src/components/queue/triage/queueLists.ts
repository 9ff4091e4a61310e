import { isDone, isHeldBy, isWaiting, statusIs, toldApart, waitingSince, type QueueRow } from '../queueRow';
import { compareProQueuePriority, isQueuePatientOnline } from './queueOrder';

export type QueueLists = ReturnType<typeof queueListsOf>;
export type QueueTab = keyof QueueLists;

/** The rows of each tab. They are sorted once, and every list inherits that order. */
export function queueListsOf(rows: readonly QueueRow[], userId: string | undefined) {
  const all = toldApart(rows).sort(compareProQueuePriority);
  return {
    all,
    waiting: all.filter(isWaiting),
    in_progress: all.filter((row) => statusIs(row, 'in_progress')),
    mine: all.filter((row) => isHeldBy(row, userId)),
    completed: all.filter(isDone),
  };
}

/** The sub-filters are about who waits, and so belong to these tabs alone. */
export const isFiltered = (tab: QueueTab): boolean => tab === 'all' || tab === 'waiting';

const FILTERS = {
  all: () => true,
  lab_ready: (row) => row.readiness.bucket === 'lab',
  full_history: (row) => row.readiness.bucket === 'ready',
  history_gaps: (row) => row.readiness.bucket === 'gaps',
  online_now: (row, now) => !!row.doctorId || isQueuePatientOnline(row, now),
  offline_earlier: (row, now) => !row.doctorId && !isQueuePatientOnline(row, now),
} satisfies Record<string, (row: QueueRow, now: number) => boolean>;

export type QueueFilter = keyof typeof FILTERS;

export const filterRows = (rows: readonly QueueRow[], filter: QueueFilter, now: number): QueueRow[] =>
  rows.filter((row) => FILTERS[filter](row, now));

export const nextPatientOf = ({ waiting, mine }: QueueLists): QueueRow | undefined =>
  waiting[0] ?? mine.find((row) => statusIs(row, 'in_progress'));

export function earliestJoinOf({ waiting }: QueueLists): number | undefined {
  const times = waiting.flatMap((row) => waitingSince(row) ?? []);
  return times.length ? Math.min(...times) : undefined;
}

export function countDoneToday({ mine }: QueueLists, now: number): number {
  const dayOf = (time = 0) => new Date(time).toDateString();
  return mine.filter((row) => statusIs(row, 'completed') && dayOf(row.endedAt ?? row.updatedAt) === dayOf(now)).length;
}
