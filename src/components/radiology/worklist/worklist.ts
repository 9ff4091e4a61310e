import { labelOf } from '@/core/rules/words';

import type { RadiologyOrder } from '../order/radiologyOrder';

export const withStatus = (orders: RadiologyOrder[], ...statuses: string[]) =>
  orders.filter(({ status = '' }) => statuses.includes(status));

/** The most urgent first; of equals, the exam that has begun. */
const rankOf = ({ priority, status }: RadiologyOrder) =>
  labelOf({ stat: 0, urgent: 1 }, priority, 2) + (status === 'in_progress' ? 0 : 0.5);

export const listsOf = (orders: RadiologyOrder[]) => ({
  worklist: withStatus(orders, 'pending', 'in_progress').sort((one, other) => rankOf(one) - rankOf(other)),
  scheduled: withStatus(orders, 'scheduled'),
  done: withStatus(orders, 'completed', 'cancelled'),
});

export const isOpenStat = ({ priority, status }: RadiologyOrder) =>
  priority === 'stat' && status !== 'completed' && status !== 'cancelled';
