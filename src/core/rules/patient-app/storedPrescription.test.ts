/*
 * Checks the status shown for a stored prescription and the price at the counter.
 */
import { resolveEffectivePrescriptionWorkflowStatus, resolvePrescriptionPickupTotal } from './storedPrescription';

test.each([
  [{ status: 'dispensed', workflowStatus: 'ready_for_pickup' }, 'ready_for_pickup'],
  [{ status: 'Completed' }, 'delivered'],
  [{ workflowStatus: 'Delivered' }, 'delivered'],
  [null, 'pending'],
])('%j stands at %s', (prescription, status) => {
  expect(resolveEffectivePrescriptionWorkflowStatus(prescription)).toBe(status);
});

// A total of 0 is passed over for the next, 1.005, which rounds to 1.01. The lines add up to 3 ×
// 250 + 0 + 40 = 790, as a line's own total goes before its price.
test.each([
  [{ pricing: { totalAmount: 0, totalCost: 1.005 }, medications: [{ price: 9 }] }, 1.01],
  [
    { medications: [{ unitPrice: 250, quantity: 3 }, { price: 'free' }, { pricing: { totalPrice: 40 }, price: 9 }] },
    790,
  ],
  [undefined, 0],
])('%j costs %s', (prescription, total) => {
  expect(resolvePrescriptionPickupTotal(prescription)).toBe(total);
});
