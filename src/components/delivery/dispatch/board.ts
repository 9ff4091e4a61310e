import { fieldsOf, listOf } from '@/core/base/readers';
import { countOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

import { type Delivery, DISPATCH_ACTIVE_STATUSES, FINISHED_STATUSES, readDeliveries } from '../delivery';

export interface DeliveryAgent {
  id: string;
  name: string;
  online: boolean;
  activeLoad: number;
}

export function readDispatchQueue(answer: unknown): { requests: Delivery[]; agents: DeliveryAgent[] } {
  const { requests, agents } = fieldsOf(answer);
  return {
    requests: readDeliveries(requests),
    agents: listOf(agents)
      .map(fieldsOf)
      .map(({ agentId, name, online, activeLoad }) => ({
        id: firstStr(agentId) ?? '',
        name: firstStr(name) ?? 'Rider',
        online: online === true,
        activeLoad: countOf(activeLoad),
      }))
      .filter(({ id }) => id),
  };
}

export type DeliveryAnalytics = ReturnType<typeof readAnalytics>;

export function readAnalytics(answer: unknown) {
  const { total, delivered, successRate, avgDeliveryMinutes } = fieldsOf(answer);
  return {
    total: finiteNumber(total),
    delivered: finiteNumber(delivered),
    successRate: finiteNumber(successRate),
    minutes: finiteNumber(avgDeliveryMinutes),
  };
}

/** The live list's order, then what only the facility's knows; where both know a job, the facility's word counts. */
export function activeOf(live: Delivery[], facility: Delivery[]): Delivery[] {
  const byId = new Map(live.map((delivery) => [delivery.id, delivery]));
  for (const delivery of facility.filter(inAnyCaseAmong(DISPATCH_ACTIVE_STATUSES))) {
    const known = Object.entries(delivery).filter(([, value]) => value !== undefined);
    byId.set(delivery.id, { ...delivery, ...byId.get(delivery.id), ...Object.fromEntries(known) });
  }
  return [...byId.values()].filter(({ id }) => id);
}

export const completedOf = (facility: Delivery[]): Delivery[] => facility.filter(inAnyCaseAmong(FINISHED_STATUSES));

const inAnyCaseAmong =
  (statuses: string[]) =>
  ({ status = '' }: Delivery) =>
    statuses.includes(status.toLowerCase());
