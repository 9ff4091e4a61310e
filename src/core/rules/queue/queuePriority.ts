import { fieldsOf, given, isRecord, text } from '@/core/base/readers';

import { readMoment } from '../time';

/** The lower, the sooner: emergencies, then who is back with results, then the urgent, those in person first. */
export function computeQueuePriorityWeight(entry: unknown): number {
  const { urgencyLevel, triageCategory, priorityWeight, queueType, walkInCode, ...lab } = fieldsOf(entry);
  if (urgencyLevel === 'emergency' || triageCategory === 'emergency' || triageCategory === 'critical') return 0;
  if (lab.labResultReady === true || lab.returnedFromDiagnostics === true) return 1;
  if (typeof priorityWeight === 'number') return priorityWeight;

  const isInPerson = queueType === 'in_person' || queueType === 'walk_in' || !!text(walkInCode);
  const isUrgent = urgencyLevel === 'high' || urgencyLevel === 'urgent' || triageCategory === 'urgent';
  if (isUrgent) return isInPerson ? 2 : 3;
  return isInPerson ? 4 : 5;
}

/** By weight, then by who joined first. */
export const compareQueuePriority = (one: unknown, other: unknown): number =>
  computeQueuePriorityWeight(one) - computeQueuePriorityWeight(other) || joinedAt(one) - joinedAt(other) || 0;

function joinedAt(entry: unknown): number {
  const { queueJoinedAt, createdAt } = fieldsOf(entry);
  const time = given(queueJoinedAt, createdAt) ?? 0;
  return (isRecord(time) ? null : readMoment(time))?.getTime() ?? NaN;
}
