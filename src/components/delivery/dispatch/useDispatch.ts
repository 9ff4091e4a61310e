import { deliveryAdminApi, deliveryApi } from '@/core/api/endpoints/deliveries';
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { haptic } from '@/ui/haptic';
import { useAction } from '@/ui/sending/useAction';

import { type Delivery, jobName } from '../delivery';
import type { DeliveryAgent } from './board';

export type Dispatch = ReturnType<typeof useDispatch>;

/** Gives a job to a rider or to the outside courier, never to both at once. */
export function useDispatch(refresh: () => unknown) {
  const { run, busy } = useAction();
  const isAssigning = (id: string) => busy(`assign ${id}`);
  const isHandingOff = (id: string) => busy(`courier ${id}`);

  const assign = (job: Delivery, agent: DeliveryAgent) => {
    const { id } = job;
    haptic.light();
    void run(`assign ${id}`, () => deliveryAdminApi.assign(id, agent.id), {
      about: jobName(job),
      ok: `Assigned to ${agent.name}`,
      fail: 'Could not assign delivery',
      refresh,
    });
  };
  const handOff = (job: Delivery) => {
    const { id } = job;
    haptic.light();
    void run(`courier ${id}`, () => deliveryApi.dispatchFez(id), {
      about: jobName(job),
      // A courier is paid for each order; one who has given the job back gets another.
      on: [job.status, job.agentId, job.reached],
      ok: (answer) => {
        const orderNo = firstStr(fieldsOf(answer).fezOrderNo);
        return orderNo ? `Dispatched via Fez (${orderNo})` : 'Dispatched via Fez Delivery';
      },
      fail: 'Could not dispatch via Fez Delivery',
      refresh,
    });
  };
  return { assign, handOff, isAssigning, isHandingOff, isBusy: (id: string) => isAssigning(id) || isHandingOff(id) };
}
