/** From where the steps on an order and its report may be taken: radiographers and radiologists work on them side by side. */
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { isRecord } from '@/core/base/readers';
import { inWords } from '@/core/rules/words';
import { stepOn } from '@/ui/step';

import { isReleased, type RadiologyOrder, readRadiologyOrder } from './radiologyOrder';

export async function loadOrder(orderId: string): Promise<RadiologyOrder> {
  const answer = orderId && (await radiologyStaffApi.order(orderId));
  if (!isRecord(answer)) throw new Error('Order not found');
  return { ...readRadiologyOrder(answer), id: orderId };
}

/** A finished order would be open again, and a released report preliminary. */
const standingOf = ({ status = '', reportStatus }: RadiologyOrder) => ({
  by: status,
  fault:
    (isReleased(reportStatus) && 'The report has been signed off meanwhile. Nothing was sent.') ||
    (['completed', 'cancelled'].includes(status) && `This order is “${inWords(status)}” by now. Nothing was sent.`),
});

/** A step of the examination. */
export const examStep = (order: RadiologyOrder) => stepOn(order, standingOf);

export const cancelStep = (order: RadiologyOrder) => stepOn(order, standingOf, () => loadOrder(order.id));

/** A text for the report: the order may have moved on, as long as nobody has signed. */
export const draftStep = (order: RadiologyOrder) => ({ ...examStep(order), by: 'draft' });
