import { compareQueuePriority, computeQueuePriorityWeight } from '@/core/rules/queue/queuePriority';
import { triageBandOf } from '@/core/rules/queue/triageBand';

import { joinTimeOf, type QueueRow } from '../queueRow';

export const isEmergencyOrRedFlagRow = (row: QueueRow): boolean =>
  row.urgencyLevel?.toLowerCase() === 'emergency' ||
  triageBandOf(row.triageCategory) === 'emergency' ||
  (row.esiLevel ?? Infinity) <= 2 ||
  row.isFlagged ||
  row.priorityWeight === 0;

/** The order in which a doctor should take them: emergencies and red flags, then by weight, then the longest wait. */
export function compareProQueuePriority(one: QueueRow, other: QueueRow): number {
  const isEmergency = isEmergencyOrRedFlagRow(one);
  if (isEmergency !== isEmergencyOrRedFlagRow(other)) return isEmergency ? -1 : 1;
  const byWeight = isEmergency ? 0 : computeQueuePriorityWeight(one) - computeQueuePriorityWeight(other);
  return byWeight || (joinTimeOf(one) ?? 0) - (joinTimeOf(other) ?? 0) || compareQueuePriority(one, other);
}

const STAYS_ONLINE_MS = 45 * 60_000;

/** Whether the patient can be reached now; claiming one who can't makes the server notify them. */
export function isQueuePatientOnline(row: QueueRow, now: number): boolean {
  if (row.patientOnline !== undefined) return row.patientOnline;
  // Whoever sits in the waiting room is there, however long they have waited.
  if (row.walkInCode || ['in_person', 'walk_in'].includes(row.queueType ?? '')) return true;
  const joined = joinTimeOf(row);
  return joined !== undefined && now - joined <= STAYS_ONLINE_MS;
}
