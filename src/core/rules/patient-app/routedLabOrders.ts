/** For the patients' app: the laboratories that a patient has just chosen, so that lists show them before the server does. */
import { isRecord, text } from '@/core/base/readers';

import { firstStr } from '../words';

const chosen = new Map<string, { laboratoryId: string; laboratoryName?: string }>();

export function recordRoutedLabOrder(orderId: unknown, laboratory: unknown, name?: unknown): void {
  const [id, laboratoryId, laboratoryName] = [orderId, laboratory, name].map((value) => text(value)?.trim());
  if (id && laboratoryId) chosen.set(id, { laboratoryId, laboratoryName });
}

export const clearRoutedLabOrderOverrides = (): void => chosen.clear();

export const applyRoutedLabOverrides = <Order>(orders: readonly Order[]): Order[] =>
  orders.map((order) => {
    if (!isRecord(order)) return order;
    const choice = chosen.get(firstStr(order.orderId, order.id)?.trim() ?? '');
    if (!choice) return order;
    return {
      ...order,
      laboratoryId: order.laboratoryId ?? choice.laboratoryId,
      laboratoryName: order.laboratoryName ?? choice.laboratoryName,
      patientChooseLab: false,
    };
  });
