import { laboratoryApi, labQueueApi } from '@/core/api/endpoints/laboratory';
import type { PollResult } from '@/core/data/usePoll';
import { isReceivable, type LabOrder, readLabOrders } from '@/core/rules/lab/labOrder';
import { useAction } from '@/ui/useAction';

const MOVED_ON = 'This order has moved on since the list was read: it was not put back on the bench.';

const ONE_TAP_STEPS = {
  receive: {
    send: async (labId: string, orderId: string, isStale: boolean) => {
      // A finished order must not go back on the bench because the list is old.
      const listed = isStale ? readLabOrders(await laboratoryApi.getOrders(labId)) : undefined;
      if (listed && !listed.some((one) => one.id === orderId && isReceivable(one))) throw new Error(MOVED_ON);
      return labQueueApi.updateStatus(orderId, 'processing');
    },
    ok: 'Order received — status: processing',
    fail: 'Could not update order status',
  },
  print: {
    send: (labId: string, id: string) => laboratoryApi.printRelease(labId, id),
    ok: 'Print release logged',
    fail: 'Could not log print release',
  },
  handOut: {
    send: (labId: string, id: string) => laboratoryApi.recordHandout(labId, id),
    ok: 'Result handout logged',
    fail: 'Could not record handout',
  },
};

export type OneTapStep = keyof typeof ONE_TAP_STEPS;

/** The steps that need no sheet. Each order is busy for itself. */
export function useOneTapSteps(labId: string, { stale, refresh }: PollResult<LabOrder[]>) {
  const { run, busy } = useAction();
  const take = (step: OneTapStep, { id }: LabOrder) => {
    const { send, ok, fail } = ONE_TAP_STEPS[step];
    if (id) void run(id, () => send(labId, id, stale), { ok, fail, refresh });
  };
  return { take, busy };
}
