import { useState } from 'react';

import type { LiveResult } from '@/core/data/useReading';
import { useFacilityId } from '@/core/session/useFacilityId';
import { useAction, type ActionWords } from '@/ui/useAction';

import type { RadiologyOrder } from './radiologyOrder';

export type SheetName =
  'report' | 'signoff' | 'critical' | 'schedule' | 'prep' | 'payment' | 'score' | 'assign' | 'amend';

export type OrderDesk = ReturnType<typeof useOrderDesk>;

/** A step of the examination, such as `step check-in`. */
type StepName = 'step' | `step ${string}`;

const isStep = (name: string): name is StepName => name.startsWith('step');

/**
 * What the cards and sheets of an order's screen share: one sheet at a time, and each write once, however often its sheet
 * is opened. A sheet's write has the sheet's name. The steps of the examination are taken one after another, each under its
 * own name: that the worklist gave no answer says nothing about the check-in.
 */
export function useOrderDesk(order: RadiologyOrder, { refresh, update }: LiveResult<RadiologyOrder>) {
  const facilityId = useFacilityId();
  const sheets = useAction({ thing: `imaging order ${order.id}` });
  const steps = useAction({ thing: `examination ${order.id}`, exclusive: true });
  const [sheet, setSheet] = useState<SheetName>();

  /** The order is read again afterwards, unless `refresh` says what else is. */
  const write = <Answer>(
    name: SheetName | StepName | 'certificate',
    send: () => Promise<Answer>,
    words: ActionWords<Answer>,
  ) => (isStep(name) ? steps : sheets).run(name, send, { refresh, ...words });

  return {
    order,
    centerId: order.centerId ?? facilityId,
    refresh,
    update,
    write,
    busy: (name: SheetName | 'step' | 'certificate') => (isStep(name) ? steps.busy() : sheets.busy(name)),
    sheet,
    open: setSheet,
    close: () => setSheet(undefined),
  };
}
