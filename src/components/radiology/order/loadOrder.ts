import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { isRecord } from '@/core/base/readers';

import { type RadiologyOrder, readRadiologyOrder } from './radiologyOrder';

export async function loadOrder(orderId: string): Promise<RadiologyOrder> {
  const answer = orderId && (await radiologyStaffApi.order(orderId));
  if (!isRecord(answer)) throw new Error('Order not found');
  return { ...readRadiologyOrder(answer), id: orderId };
}
