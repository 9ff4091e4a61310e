import { Refusal, signedIn, type Asked } from '../../api';
import { labOrderOf, type LabOrder } from '../../records/labOrders';
import type { World } from '../../world';

/** What every supervisor of the stand-in's laboratory has chosen. */
export const SUPERVISOR_PIN = '2468';

export const change = (order: LabOrder, fields: Partial<LabOrder>): LabOrder =>
  Object.assign(order, fields, { entityVersion: order.entityVersion + 1 });

/** The order that a request names, if it is the asker's laboratory's. */
export function ownOrder(asked: Asked, world: World): LabOrder {
  const order = labOrderOf(world, asked.param('orderId'));
  if (order.labId !== signedIn(asked).user.facilityId)
    throw new Refusal(403, "Another laboratory's order", 'FORBIDDEN');
  return order;
}
