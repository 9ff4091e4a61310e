import { diagnosticsApi } from '@/core/api/endpoints/diagnostics';
import { stepInList, takenFrom } from '@/ui/step';
import { useAction } from '@/ui/useAction';

import { type DiagnosticOrder, PENDING, readDiagnosticOrders } from './diagnosticOrder';

export type OrderWrites = ReturnType<typeof useOrderWrites>;

type Step = 'accept' | 'pay' | 'results' | 'transfer' | 'cancel';

/** What has been paid for meanwhile isn't cancelled. */
const CANCEL = takenFrom<DiagnosticOrder>(PENDING);

const loadWorklist = async () => readDiagnosticOrders(await diagnosticsApi.worklist());

/** One write at a time to a rapid-test order, however often its sheet is opened. */
export function useOrderWrites(order: DiagnosticOrder, refresh: () => Promise<void>, onDone: () => void) {
  const { run, busy } = useAction({ exclusive: true, thing: `rapid tests ${order.id}` });
  const write = (name: Step, send: () => Promise<unknown>, ok: string, fault?: string | false) => {
    const step =
      name === 'cancel' ? stepInList(order, CANCEL, loadWorklist, 'This order is no longer listed.') : undefined;
    return run(name, send, { about: order.patientName, check: () => fault, ok, refresh, then: onDone, step });
  };
  return { write, busy };
}
