import { isCollectable, isRedraw, type LabOrder } from '@/core/rules/lab/labOrder';

import { useOrderNotes } from '../orders/useOrderNotes';

interface LabelledTube {
  code: string;
  isRedraw: boolean;
  /** Its collection waits for a signal; else its sheet was left. */
  isQueued: boolean;
  at: number;
}

export type LabelledTubes = ReturnType<typeof useLabelledTubes>;

/** By then the lease of its code has run out. */
const KEPT_MS = 7 * 86_400_000;

/** The tubes that got a leased code on this device, while the server has yet to hear of them. */
export function useLabelledTubes(labId: string) {
  const [tubes, change] = useOrderNotes<LabelledTube>('labelledTubes', labId);
  const of = (order: LabOrder) => {
    const tube = tubes[order.id];
    return isCollectable(order) && tube?.isRedraw === isRedraw(order) ? tube : undefined;
  };
  return {
    /** The code that was written on a tube whose collection was left. */
    leftFor: (order: LabOrder) => (of(order)?.isQueued ? undefined : of(order)?.code),
    waitingFor: (order: LabOrder) => (of(order)?.isQueued ? of(order)?.code : undefined),
    set: (order: LabOrder, code: string, isQueued: boolean) =>
      change((all) => {
        const recent = Object.entries(all).filter(([, tube]) => tube && Date.now() - tube.at < KEPT_MS);
        const tube = { code, isQueued, isRedraw: isRedraw(order), at: Date.now() };
        return { ...Object.fromEntries(recent), [order.id]: tube };
      }),
  };
}
