import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import type { PollResult } from '@/core/data/usePoll';
import type { LabOrder } from '@/core/rules/lab/labOrder';
import { useAction } from '@/ui/sending/useAction';

const ONE_TAP_STEPS = {
  receive: {
    send: (_labId: string, id: string) => laboratoryApi.updateOrderStatus(id, 'processing'),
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
export function useOneTapSteps(labId: string, { refresh }: PollResult<LabOrder[]>) {
  const { run, busy } = useAction();
  const take = (name: OneTapStep, { id }: LabOrder) => {
    const { send, ok, fail } = ONE_TAP_STEPS[name];
    if (id) void run(id, () => send(labId, id), { ok, fail, refresh });
  };
  return { take, busy };
}
