import { compareNames, matchesSearch } from '@/core/rules/words';

import { isDone, type QueueRow } from '../queueRow';

const SEGMENTS = {
  active: (row: QueueRow) => !isDone(row),
  completed: isDone,
  all: () => true,
};

const ORDERS = {
  date: (one, other) => (lastChangeOf(other) ?? 0) - (lastChangeOf(one) ?? 0),
  status: (one, other) => compareNames(one.status, other.status),
  patient: (one, other) => compareNames(one.patientName ?? '', other.patientName ?? ''),
} satisfies Record<string, (one: QueueRow, other: QueueRow) => number>;

export type Segment = keyof typeof SEGMENTS;
export type SortKey = keyof typeof ORDERS;

export const lastChangeOf = (row: QueueRow): number | undefined => row.updatedAt ?? row.createdAt;

export const inSegment = (rows: readonly QueueRow[], segment: Segment): QueueRow[] => rows.filter(SEGMENTS[segment]);

export function findConsults(rows: readonly QueueRow[], search: string, segment: Segment, by: SortKey): QueueRow[] {
  return inSegment(rows, segment)
    .filter(({ patientName }) => matchesSearch(search, patientName))
    .sort(ORDERS[by]);
}
