import { fieldsOf, listOf, present, text } from '@/core/base/readers';

import { countOf } from '../answers';
import { round2 } from '../numbers';

const HANDED_OVER = ['dispensed', 'completed', 'exhausted'];
const NOT_WITH_THE_PATIENT = ['ready_for_pickup', 'out_for_delivery', 'cancelled', 'rejected'];

/** Where a prescription stands: one that was dispensed is delivered, unless its workflow knows better. */
export function resolveEffectivePrescriptionWorkflowStatus(prescription: unknown): string {
  const { workflowStatus, status } = fieldsOf(prescription);
  const workflow = text(workflowStatus)?.toLowerCase() ?? '';
  const isHandedOver = HANDED_OVER.includes(text(status)?.toLowerCase() ?? '');
  const isDelivered = workflow === 'delivered' || (isHandedOver && !NOT_WITH_THE_PATIENT.includes(workflow));
  return isDelivered ? 'delivered' : (text(workflowStatus, status) ?? 'pending');
}

/** What the patient pays at the counter: the prescription's own total, else the sum of its lines. */
export function resolvePrescriptionPickupTotal(prescription: unknown): number {
  const { pricing, medications } = fieldsOf(prescription);
  const { totalAmount, totalCost, totalPrice } = fieldsOf(pricing);
  const stated = [totalAmount, totalCost, totalPrice].map(positive).find(Boolean);
  return round2(stated ?? listOf(medications).reduce<number>((sum, line) => sum + priceOf(line), 0));
}

function priceOf(line: unknown): number {
  const { pricing, unitPrice, price, quantity } = fieldsOf(line);
  const own = fieldsOf(pricing);
  return positive(own.totalPrice) || positive(present(own.unitPrice, unitPrice, price)) * positive(quantity ?? 1);
}

const positive = (value: unknown): number => Math.max(0, countOf(value));
