import { laboratoryApi, type FrontDeskPayment } from '@/core/api/endpoints/laboratory';
import { newIdempotencyKey } from '@/core/api/idempotency';
import type { LabOrder } from '@/core/rules/lab/labOrder';
import { authStore, scopeOf } from '@/core/session/authStore';

import { balanceOf } from './settlement';

export const recordDeskPayment = recorder('lab_fd_pay');
export const recordBenchReceipt = recorder('lab_rcpt');

/**
 * A payment is a second try while its order stands as it did: its answer may be lost, or the list that shows it not read
 * yet. So its key stays, from whichever sheet or screen it is sent, until what is still due has changed.
 */
export function paymentKeys(prefix: string) {
  const last = new Map<string, { written: string; key: string }>();
  return (orderId: string, ...order: unknown[]): string => {
    const written = JSON.stringify([scopeOf(authStore.getState()), ...order]);
    const former = last.get(orderId);
    const key = former?.written === written ? former.key : newIdempotencyKey(prefix);
    last.set(orderId, { written, key });
    return key;
  };
}

function recorder(prefix: string) {
  const keyOf = paymentKeys(prefix);
  return (labId: string, order: LabOrder, payment: Omit<FrontDeskPayment, 'idempotencyKey'>) => {
    const idempotencyKey = keyOf(order.id, labId, order.entityVersion, balanceOf(order), payment);
    return laboratoryApi.recordFrontDeskPayment(labId, order.id, { ...payment, idempotencyKey });
  };
}
