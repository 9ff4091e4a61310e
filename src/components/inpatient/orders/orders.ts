import { inpatientOrdersApi } from '@/core/api/endpoints/wardOrders';
import { fieldsOf, text, type Loose } from '@/core/base/readers';
import { recordsOf, timeOf } from '@/core/rules/answers';
import type { AdmissionIds } from '@/core/rules/ward/inpatientAdmission';
import {
  inpatientOrderBelongsToScope,
  inpatientOrderDetailText,
  inpatientOrderListKey,
  type InpatientOrderPayload,
} from '@/core/rules/ward/inpatientOrders';
import { titleCase } from '@/core/rules/words';

import { readLabWork } from './labWork';

export type InpatientOrder = ReturnType<typeof readOrder>;

export async function loadOrders(admission: AdmissionIds): Promise<InpatientOrder[]> {
  const { orders } = fieldsOf(await inpatientOrdersApi.list(admission.admissionId));
  if (!Array.isArray(orders)) throw new Error('The order list response was invalid');
  return recordsOf(orders)
    .filter((order) => inpatientOrderBelongsToScope(order, admission))
    .map(readOrder);
}

/** An order counts as placed only once the server has shown it under this admission. */
export async function placeOrder(admission: AdmissionIds, payload: InpatientOrderPayload) {
  const faultOf = (answer: unknown) => {
    const { order, idempotent } = fieldsOf(answer);
    const isConfirmed = typeof idempotent === 'boolean' && inpatientOrderBelongsToScope(fieldsOf(order), admission);
    return !isConfirmed && 'The server did not confirm a persisted order for this admission';
  };
  const { order } = fieldsOf(await inpatientOrdersApi.create(admission.admissionId, payload, undefined, { faultOf }));
  return readOrder(fieldsOf(order));
}

const readOrder = (order: Loose) => ({
  id: inpatientOrderListKey(order) ?? '',
  type: text(order.type),
  description: text(order.description),
  detail: inpatientOrderDetailText(order),
  priority: text(order.priority),
  status: text(order.status),
  at: timeOf(order.orderedAt),
  authorRole: titleCase(order.orderedByRole),
  lab: order.type === 'lab' ? readLabWork(order) : undefined,
});
