import { useAction } from '@/ui/useAction';

export type OrderWrites = ReturnType<typeof useOrderWrites>;

type Step = 'accept' | 'pay' | 'results' | 'transfer' | 'cancel';

/** One write at a time to a rapid-test order. None has a key, so the list is read again whenever one may have arrived. */
export function useOrderWrites(refresh: () => Promise<void>, onDone: () => void) {
  const { run, busy } = useAction({ exclusive: true });
  const write = (step: Step, send: () => Promise<unknown>, ok: string, fault?: string | false) =>
    run(step, send, { check: () => fault, ok, refresh, then: onDone });
  return { write, busy };
}
