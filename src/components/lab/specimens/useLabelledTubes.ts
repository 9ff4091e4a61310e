import { useEffect, useEffectEvent } from 'react';

import { isRefusedForGood, type QueuedAction } from '@/core/api/queuedAction';
import { useSyncQueue } from '@/core/data/useSyncQueue';
import { isCollectable, isRedraw, type LabOrder } from '@/core/rules/lab/labOrder';

import { useOrderNotes } from '../orders/useOrderNotes';

interface LabelledTube {
  code: string;
  /** Of a redraw: the specimen that was rejected. */
  replaces?: string;
  /** Its collection waits for a signal; else its sheet was left. */
  isQueued: boolean;
  at: number;
}

export type LabelledTubes = ReturnType<typeof useLabelledTubes>;

/** By then the lease of its code has run out. */
const KEPT_MS = 7 * 86_400_000;

const rejectedOf = (order: LabOrder) => (isRedraw(order) ? order.specimenKey : undefined);

/** The tubes that got a leased code on this device, while the server has yet to hear of them. */
export function useLabelledTubes(labId: string) {
  const [tubes, change] = useOrderNotes<LabelledTube>('labelledTubes', labId);
  const { actions } = useSyncQueue();
  const of = (order: LabOrder) => {
    const tube = tubes[order.id];
    return isCollectable(order) && tube?.replaces === rejectedOf(order) ? tube : undefined;
  };
  /** Why the server doesn't take a tube that has waited for a signal. */
  const refusalOf = (order: LabOrder) => actions.find(isRefusedTube(of(order)?.code))?.lastError;
  // The queue forgets a refused one as soon as its owner signs out, and the next person must not wait for it.
  const refused = Object.keys(tubes).find((id) => tubes[id]?.isQueued && actions.some(isRefusedTube(tubes[id].code)));
  const stopWaiting = useEffectEvent((id: string) =>
    change((all) => ({ ...all, [id]: all[id] && { ...all[id], isQueued: false } })),
  );
  useEffect(() => {
    if (refused) stopWaiting(refused);
  }, [refused]);
  return {
    refusalOf,
    /** The code on a tube that was drawn, though its collection was left or refused. */
    leftFor: (order: LabOrder) => (of(order)?.isQueued ? undefined : of(order)?.code),
    /** The code on a tube whose collection was queued. */
    queuedFor: (order: LabOrder) => (of(order)?.isQueued || refusalOf(order) ? of(order)?.code : undefined),
    set: (order: LabOrder, code: string, isQueued: boolean) =>
      change((all) => {
        const recent = Object.entries(all).filter(([, tube]) => tube && Date.now() - tube.at < KEPT_MS);
        const tube = { code, isQueued, replaces: rejectedOf(order), at: Date.now() };
        return { ...Object.fromEntries(recent), [order.id]: tube };
      }),
  };
}

export const isRefusedTube = (code: string | undefined) => (action: QueuedAction) =>
  !!code && action.meta?.offlineLeasedCode === code && isRefusedForGood(action);
