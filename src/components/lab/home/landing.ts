import {
  isAwaitingValidation,
  isIncoming,
  isOnBench,
  isPayable,
  isReadyForHandout,
  isReleased,
  isUrgent,
  type LabOrder,
} from '@/core/rules/lab/labOrder';
import type { Tile } from '@/ui/Tiles';

import type { LabRole } from '../orders/useLabRole';

type Landing = Pick<LabRole, 'isAdmin' | 'isFrontDesk'>;
type Bucket = (order: LabOrder) => boolean;

const isAny: Bucket = () => true;

/** The orders that matter most to this person, the most pressing kind first. `dueOf` counts what is to be read back. */
export function shortList(
  orders: LabOrder[],
  { isAdmin, isFrontDesk }: Landing,
  limit: number,
  dueOf: (order: LabOrder) => number,
): LabOrder[] {
  const bench = [(order: LabOrder) => dueOf(order) > 0, isAwaitingValidation, isIncoming];
  const buckets = isFrontDesk
    ? [isReadyForHandout, isIncoming, isAny]
    : [...bench, ...(isAdmin ? [isReadyForHandout, isAny] : [])];
  const urgentFirst = [...orders.filter(isUrgent), ...orders];
  const byId = new Map(buckets.flatMap((holds) => urgentFirst.filter(holds)).map((order) => [order.id, order]));
  return [...byId.values()].filter(({ id }) => id).slice(0, limit);
}

/** Nobody knows the figures of orders that could not be read. */
export function tilesOf(orders: LabOrder[] | undefined, { isFrontDesk }: Landing): Tile[] {
  const count = (holds: Bucket) => orders?.filter(holds).length;
  if (isFrontDesk) {
    return [
      { label: 'Unpaid (Gate #1)', value: count(isPayable), tone: 'primary', alarm: 'warning' },
      { label: 'In Bench', value: count(isOnBench), tone: 'neutral' },
      { label: 'Ready Handout', value: count(isReadyForHandout), tone: 'primary' },
      { label: 'Handed Out', value: count(({ isHandedOut }) => isHandedOut), tone: 'secondary' },
    ];
  }
  const turnaround = calcAvgTAT(orders ?? []);
  return [
    { label: 'Pending', value: count(isIncoming), tone: 'primary' },
    { label: 'Processing', value: count(isOnBench), tone: 'neutral' },
    { label: 'Sign-Off Due', value: count(isAwaitingValidation), alarm: 'warning' },
    {
      label: 'Avg TAT',
      value: turnaround && `${turnaround.hours}h ${turnaround.minutes}m`,
      tone: turnaround && turnaround.hours < 24 ? 'primary' : 'warning',
    },
  ];
}

/** How long it takes from an order to its released result, on average. */
export function calcAvgTAT(orders: LabOrder[]): { hours: number; minutes: number } | undefined {
  const spans = orders
    .filter(isReleased)
    .map(({ createdAt, releasedAt }) => (createdAt && releasedAt ? releasedAt - createdAt : 0))
    .filter((span) => span > 0);
  if (!spans.length) return undefined;
  const minutes = Math.round(spans.reduce((sum, span) => sum + span) / spans.length / 60_000);
  return { hours: Math.floor(minutes / 60), minutes: minutes % 60 };
}
