import { diagnosticsApi } from '@/core/api/endpoints/diagnostics';
import { type Step as StepOnRecord, stepInList, takenFrom } from '@/ui/sending/step';
import { useAction } from '@/ui/sending/useAction';

import { type DiagnosticOrder, IN_PROGRESS, PENDING, readDiagnosticOrders } from './diagnosticOrder';

export type OrderWrites = ReturnType<typeof useOrderWrites>;

type Step = 'accept' | 'pay' | 'results' | 'transfer' | 'cancel';

/** What has been paid for meanwhile isn't cancelled. */
const CANCEL = takenFrom<DiagnosticOrder>(PENDING);

/** Credit may leave the balance as it was. */
const asBilled = ({ due, mayDefer }: DiagnosticOrder) => ({ by: [due, mayDefer] });

/** A colleague's result goes to the doctor, and none takes its place. That the bench has moved the order on is no matter. */
const TEST = takenFrom<DiagnosticOrder>(IN_PROGRESS);
const asTested = (order: DiagnosticOrder) => ({ ...TEST(order), by: 'results' });

const GONE = 'This order is no longer listed.';

const loadWorklist = async () => readDiagnosticOrders(await diagnosticsApi.worklist());

/** One write at a time to a rapid-test order, however often its sheet is opened. */
export function useOrderWrites(order: DiagnosticOrder, refresh: () => Promise<void>, onDone: () => void) {
  const { run, busy } = useAction({ exclusive: true, thing: `rapid tests ${order.id}` });
  const write = (name: Step, send: () => Promise<unknown>, ok: string, fault?: string | false) => {
    const steps: Partial<Record<Step, StepOnRecord>> = {
      cancel: stepInList(order, CANCEL, loadWorklist, GONE),
      results: stepInList(order, asTested, loadWorklist, GONE),
      // Another desk may just have taken the money.
      pay: stepInList(order, asBilled, loadWorklist, GONE),
    };
    return run(name, send, {
      about: order.patientName,
      check: () => fault,
      ok,
      refresh,
      then: onDone,
      step: steps[name],
    });
  };
  return { write, busy };
}
