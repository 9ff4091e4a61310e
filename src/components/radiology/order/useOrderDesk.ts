import { useRef, useState } from 'react';

import { useFacilityId } from '@/core/session/useFacilityId';
import { useAction, type ActionWords } from '@/ui/useAction';

import type { RadiologyOrder } from './radiologyOrder';

export type SheetName =
  'report' | 'signoff' | 'critical' | 'schedule' | 'prep' | 'payment' | 'score' | 'assign' | 'amend';

/** Short asides on the report, which leave a write that is under way as it is. */
const ASIDES: (SheetName | undefined)[] = ['score', 'assign', 'amend'];

export type OrderDesk = ReturnType<typeof useOrderDesk>;

/**
 * What the cards and sheets of an order's screen share: one sheet and one write at a time. Whoever opens or leaves any
 * other sheet than an aside has turned to something else: a write still under way no longer holds the buttons, and is
 * not told of.
 */
export function useOrderDesk(order: RadiologyOrder, refresh: () => Promise<void>) {
  const facilityId = useFacilityId();
  const { run, busy } = useAction();
  const [{ sheet, turn }, setShown] = useState<{ sheet?: SheetName; turn: number }>({ turn: 0 });
  const latestTurn = useRef(0);
  const show = (name?: SheetName) => {
    if (!ASIDES.includes(name ?? sheet)) latestTurn.current += 1;
    setShown({ sheet: name, turn: latestTurn.current });
  };

  /** The order is read again afterwards, unless `refresh` says what else is. */
  const write = <Answer>(send: () => Promise<Answer>, words: ActionWords<Answer>) =>
    run(turn, send, { refresh, ...words, isCurrent: () => latestTurn.current === turn });

  return {
    order,
    centerId: order.centerId ?? facilityId,
    refresh,
    write,
    isBusy: busy(turn),
    sheet,
    open: (name: SheetName) => show(name),
    close: () => show(),
  };
}
