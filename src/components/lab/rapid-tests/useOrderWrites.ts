import { useAction } from '@/ui/useAction';

import type { DiagnosticOrder } from './diagnosticOrder';

export type OrderWrites = ReturnType<typeof useOrderWrites>;

type Step = 'accept' | 'pay' | 'results' | 'transfer' | 'cancel';

/** One write at a time to a rapid-test order, however often its sheet is opened. */
export function useOrderWrites({ id, patientName }: DiagnosticOrder, refresh: () => Promise<void>, onDone: () => void) {
  const { run, busy } = useAction({ exclusive: true, thing: `rapid tests ${id}` });
  const write = (step: Step, send: () => Promise<unknown>, ok: string, fault?: string | false) =>
    run(step, send, { about: patientName, check: () => fault, ok, refresh, then: onDone });
  return { write, busy };
}
