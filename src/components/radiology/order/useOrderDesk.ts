import { useState } from 'react';

import type { LiveResult } from '@/core/data/useReading';
import { useFacilityId } from '@/core/session/useFacilityId';
import { useAction, type ActionWords } from '@/ui/sending/useAction';

import type { RadiologyOrder } from './radiologyOrder';

export type SheetName =
  'report' | 'signoff' | 'critical' | 'schedule' | 'prep' | 'payment' | 'score' | 'assign' | 'amend';

export type OrderDesk = ReturnType<typeof useOrderDesk>;

/**
 * What the cards and sheets of an order's screen share: one sheet at a time, and each write once, however often its sheet
 * is opened. A sheet's write has the sheet's name, the steps of the examination are one `step` after another.
 */
export function useOrderDesk(order: RadiologyOrder, { refresh, update }: LiveResult<RadiologyOrder>) {
  const facilityId = useFacilityId();
  const { run, busy } = useAction({ thing: `imaging order ${order.id}` });
  const [sheet, setSheet] = useState<SheetName>();

  /** The order is read again afterwards, unless `refresh` says what else is. */
  const write = <Answer>(
    name: SheetName | 'step' | 'cancel' | 'certificate',
    send: () => Promise<Answer>,
    words: ActionWords<Answer>,
  ) => run(name, send, { refresh, ...words });

  return {
    order,
    centerId: order.centerId ?? facilityId,
    refresh,
    update,
    write,
    busy,
    isExamining: busy('step') || busy('cancel'),
    sheet,
    open: setSheet,
    close: () => setSheet(undefined),
  };
}
