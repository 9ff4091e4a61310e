import { laboratoryApi, type FrontDeskPayment } from '@/core/api/endpoints/laboratory';
import type { LabOrder } from '@/core/rules/lab/labOrder';
import { authStore, scopeOf } from '@/core/session/authStore';
import { attemptKeys } from '@/ui/useAttemptKey';

import { balanceOf } from './settlement';

export const recordDeskPayment = recorder('lab_fd_pay');
export const recordBenchReceipt = recorder('lab_rcpt');

/**
 * A payment without an answer goes out again under its former key, from whichever sheet or screen it is sent. With the
 * balance in it, an attempt ends once the order shows that it has arrived.
 */
function recorder(prefix: string) {
  const attempts = new Map<string, ReturnType<typeof attemptKeys>>();
  return (labId: string, order: LabOrder, payment: Omit<FrontDeskPayment, 'idempotencyKey'>) => {
    // Another patient may pay in between.
    const attempt = attempts.get(order.id) ?? attemptKeys(prefix, 'any-failure');
    attempts.set(order.id, attempt);
    return attempt([scopeOf(authStore.getState()), labId, balanceOf(order), payment], (idempotencyKey) =>
      laboratoryApi.recordFrontDeskPayment(labId, order.id, { ...payment, idempotencyKey }),
    );
  };
}
