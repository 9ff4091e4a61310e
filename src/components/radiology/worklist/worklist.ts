import { statusIn } from '@/core/rules/statusIn';
import { labelOf } from '@/core/rules/words';

import type { RadiologyOrder } from '../order/radiologyOrder';

const isScheduled = statusIn('scheduled');
const isDone = statusIn('completed', 'cancelled');

export const isOpenStat = (order: RadiologyOrder) => order.priority === 'stat' && !isDone(order);

export const listsOf = (orders: RadiologyOrder[]) => ({
  // Whatever its status is called: one that stands in no list is examined by nobody.
  worklist: orders
    .filter((order) => !isScheduled(order) && !isDone(order))
    .sort((one, other) => rankOf(one) - rankOf(other)),
  scheduled: orders.filter(isScheduled),
  done: orders.filter(isDone),
});

/** The most urgent first; of equals, the exam that has begun. */
const rankOf = ({ priority, status }: RadiologyOrder) =>
  labelOf({ stat: 0, urgent: 1 }, priority, 2) + (status === 'in_progress' ? 0 : 0.5);
