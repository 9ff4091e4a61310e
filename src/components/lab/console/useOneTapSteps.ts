import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import type { PollResult } from '@/core/data/usePoll';
import { type LabOrder, patientNameOf } from '@/core/rules/lab/labOrder';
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
  const take = (name: OneTapStep, order: LabOrder) => {
    const { id } = order;
    const { send, ...words } = ONE_TAP_STEPS[name];
    if (id && !isBusy(id))
      void run(keyOf(name, id), () => send(labId, id), { ...words, refresh, about: patientNameOf(order) });
  };
  const isBusy = (id: string) => Object.keys(ONE_TAP_STEPS).some((name) => busy(keyOf(name, id)));
  return { take, busy: isBusy };
}

/** One for each step, or one without an answer would count as a first try of the next. */
const keyOf = (name: string, id: string) => `${name} ${id}`;
