/** From where the steps on an order and its report may be taken: radiographers and radiologists work on them side by side. */
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { isRecord } from '@/core/base/readers';
import { inWords } from '@/core/rules/words';
import { stepOn } from '@/ui/step';

import { loadResult } from '../reports/useReport';
import { isReleased, type RadiologyOrder, readRadiologyOrder } from './radiologyOrder';

export async function loadOrder(orderId: string): Promise<RadiologyOrder> {
  const answer = orderId && (await radiologyStaffApi.order(orderId));
  if (!isRecord(answer)) throw new Error('Order not found');
  return { ...readRadiologyOrder(answer), id: orderId };
}

/** A finished order would be open again, and a released report preliminary. */
const faultOf = ({ status = '', reportStatus }: RadiologyOrder) =>
  (isReleased(reportStatus) && 'The report has been signed off meanwhile. Nothing was sent.') ||
  (['completed', 'cancelled'].includes(status) && `This order is “${inWords(status)}” by now. Nothing was sent.`);

/** The order as it is now, with its report's own word: the order may tell it late. */
async function readNow({ id }: RadiologyOrder): Promise<RadiologyOrder> {
  const order = await loadOrder(id);
  const report = order.resultId ? await loadResult(order.resultId).catch(() => undefined) : undefined;
  return { ...order, reportStatus: report?.status ?? order.reportStatus };
}

/** A step of the examination. */
export const examStep = (order: RadiologyOrder) =>
  stepOn(
    order,
    (now) => ({ by: now.status, fault: faultOf(now) }),
    () => readNow(order),
  );

/** A text for the report: the order may have moved on, as long as nobody has signed. */
export const draftStep = (order: RadiologyOrder) =>
  stepOn(
    order,
    (now) => ({ by: 'draft', fault: faultOf(now) }),
    () => readNow(order),
  );
