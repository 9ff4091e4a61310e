import { laboratoryApi, labQueueApi } from '@/core/api/endpoints/laboratory';
import type { LabOrder } from '@/core/rules/lab/labOrder';
import { useAction } from '@/ui/useAction';

const ONE_TAP_STEPS = {
  receive: {
    send: (_: string, orderId: string) => labQueueApi.updateStatus(orderId, 'processing'),
    ok: 'Order received — status: processing',
    fail: 'Could not update order status',
  },
  print: { send: laboratoryApi.printRelease, ok: 'Print release logged', fail: 'Could not log print release' },
  handOut: { send: laboratoryApi.recordHandout, ok: 'Result handout logged', fail: 'Could not record handout' },
};

export type OneTapStep = keyof typeof ONE_TAP_STEPS;

/** The steps that need no sheet. Each order is busy for itself. */
export function useOneTapSteps(labId: string, refresh: () => Promise<void>) {
  const { run, busy } = useAction();
  const take = (step: OneTapStep, { id }: LabOrder) => {
    const { send, ok, fail } = ONE_TAP_STEPS[step];
    if (id) void run(id, () => send(labId, id), { ok, fail, refresh });
  };
  return { take, busy };
}
