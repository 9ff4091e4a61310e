import { laboratoryApi, type FrontDeskPayment } from '@/core/api/endpoints/laboratory';
import { newIdempotencyKey } from '@/core/api/idempotency';
import type { LabOrder } from '@/core/rules/lab/labOrder';
import { authStore, scopeOf } from '@/core/session/authStore';

import { balanceOf } from './settlement';

export const recordDeskPayment = recorder('lab_fd_pay');
export const recordBenchReceipt = recorder('lab_rcpt');

/**
 * A payment is a second try while its order stands as it did: its answer may be lost, or the list that shows it not read
 * yet. So its key stays, from whichever sheet or screen it is sent, until version or balance have changed.
 */
function recorder(prefix: string) {
  const last = new Map<string, { written: string; idempotencyKey: string }>();
  return (labId: string, order: LabOrder, payment: Omit<FrontDeskPayment, 'idempotencyKey'>) => {
    const { id, entityVersion } = order;
    const written = JSON.stringify([scopeOf(authStore.getState()), labId, entityVersion, balanceOf(order), payment]);
    const former = last.get(id);
    const idempotencyKey = former?.written === written ? former.idempotencyKey : newIdempotencyKey(prefix);
    last.set(id, { written, idempotencyKey });
    return laboratoryApi.recordFrontDeskPayment(labId, id, { ...payment, idempotencyKey });
  };
}
