import { readLine, readPrescription, readPrescriptions } from '@/core/rules/clinical/prescription';

import { faultOf as billFault, importRowsOf, readBill } from './bills/bill';
import { inferWaybillMime } from './bills/upload';
import {
  buildPartialDispensePayload,
  buildProPartialRemLines,
  namesakeOf,
  validateProPartialQty,
} from './dispensing/partial';
import { isFullSelection, selectAll } from './dispensing/selection';
import { sortOut } from './queue/workList';
import { draftsOf } from './routing/PriceSheet';
import { siteOf } from './routing/review';
import { readPackCheck } from './scanner/answers';
import { purposesFor } from './scanner/purposes';
import { effectivePrescriptionStatus, isPrescriptionClosed, isPrescriptionDispensable } from './status';
import { IN_VIEW, readInventoryItem } from './stock/item';

test.each([
  [undefined, undefined, 'pending', 'dispensable'],
  ['DISPENSED', undefined, 'delivered', 'closed'],
  ['exhausted', undefined, 'delivered', 'closed'],
  ['partially_dispensed', undefined, 'partially_dispensed', 'closed'],
  ['partially_dispensed', 'ready_for_pickup', 'ready_for_pickup', 'dispensable'],
  ['dispensed', 'ready_for_pickup', 'delivered', 'closed'],
  ['dispensed', 'out_for_delivery', 'out_for_delivery', ''],
  ['cancelled', 'ready_for_pickup', 'cancelled', 'closed'],
  ['active', 'pending_pharmacist_review', 'pending_pharmacist_review', ''],
])('status %s at step %s stands as %s, %s', (status, workflowStatus, effective, verdict) => {
  const rx = { status, workflowStatus };
  expect(effectivePrescriptionStatus(rx)).toBe(effective);
  expect([isPrescriptionClosed(rx), isPrescriptionDispensable(rx)]).toEqual([
    verdict === 'closed',
    verdict === 'dispensable',
  ]);
});

test('each desk has its own work, and the central one takes what is controlled first', () => {
  const all = readPrescriptions([
    { id: 'plain', workflowStatus: 'pending_pharmacist_review' },
    { id: 'controlled', workflowStatus: 'stock_unavailable', medications: [{ drugClass: 'Controlled' }] },
    { id: 'unpriced', status: 'dispensed', pricingConfirmationStatus: 'awaiting_pharmacy_price_confirmation' },
    { id: 'part', status: 'partially_dispensed' },
    { id: 'bare' },
  ]);
  expect(sortOut(all, 'central').pending.map(({ id }) => id)).toEqual(['controlled', 'plain']);
  expect(sortOut(all, 'site').pending.map(({ id }) => id)).toEqual(['unpriced', 'bare']);
});

test.each([
  ['what is left', [{ quantity: 10, dispensedQty: 4 }, { quantity: 1 }], [6, 1]],
  ['nothing of a line that was given', [{ quantity: 3, dispensedQty: 3 }, { quantity: 5 }], [0, 5]],
  ['a refill when nothing is left', [{ prescribedQty: 3, dispensedQty: 3, remainingQty: 0 }], [3]],
])('offers %s', (_, lines, offered) => {
  const selection = selectAll(lines.map(readLine));
  expect(selection.map(({ qty }) => qty)).toEqual(offered);
  expect(isFullSelection(selection)).toBe(true);
});

test.each([
  ['', 0, undefined],
  ['3.9', 3, undefined],
  ['ten', 0, 'Enter a valid whole number quantity.'],
  ['-2', 0, 'Dispensed quantity cannot be negative.'],
  ['12', 10, 'Cannot exceed remaining prescribed quantity (10).'],
])('of 10, "%s" gives %s', (typed, clamped, error) =>
  expect(validateProPartialQty(typed, 10)).toEqual({ clamped, error }),
);

test('a part is not handed over where its name can mean two strengths', () => {
  const strengths = ['3 mg', '1 mg'].map((dosage) => readLine({ name: 'Warfarin', dosage, quantity: 30 }));
  const partOf = (...quantities: number[]) =>
    buildProPartialRemLines([...strengths, readLine({ name: 'Aspirin', quantity: 9 })], quantities);
  expect(namesakeOf(partOf(0, 10, 9))).toBe('Warfarin');
  expect(namesakeOf(partOf(0, 0, 9))).toBeUndefined();
});

test('a part never exceeds what is open, and lines at 0 are not sent', () => {
  const medications = [
    { name: 'A', quantity: 10, dispensedQty: 4 },
    { name: 'B', quantity: 10, remainingQty: 0 },
    { name: 'C', quantity: 10 },
  ];
  const lines = buildProPartialRemLines(medications.map(readLine), [50, 5, 2.7]);
  expect(buildPartialDispensePayload(lines, { transferRemainder: false, targetPharmacyId: ' ', reason: '' })).toEqual({
    dispensedItems: [
      { name: 'A', quantity: 6 },
      { name: 'C', quantity: 2 },
    ],
    transferRemainder: false,
    targetPharmacyId: null,
    reason: 'Partial fulfillment at counter',
  });
});

test('what is controlled is not routed to a medicine store, whatever its id', () => {
  const directory = [{ name: 'Store', routingId: 'ph-4', transferId: 'fac-4', place: '', isPpmv: true }];
  const controlled = readPrescription({ isControlled: true });
  expect(['ph-4', 'fac-4', 'a_PPMV', 'fac-3'].map((id) => siteOf(controlled, id, directory))).toEqual([
    '',
    '',
    '',
    'fac-3',
  ]);
  expect(siteOf(readPrescription({}), 'ph-4', directory)).toBe('ph-4');
});

test.each([
  [{}, 'none'],
  [null, 'none'],
  [{ detectedCategory: 'none', drugClass: 'POM' }, 'none'],
  [{ data: { drugClass: 'controlled' } }, 'restricted'],
  [{ drugSchedule: 'OTC', ppmvCounterGate: { allowedAtPpmvCounter: false } }, 'restricted'],
  [{ drugSchedule: 'OTC', productDetails: { drugClass: 'pom' } }, 'restricted'],
  [{ ppmvCounterGate: { allowedAtPpmvCounter: true }, authenticityStatus: 'counterfeit_flagged' }, 'counterfeit'],
  [{ drugSchedule: 'OTC', brandName: 'Paracetamol' }, 'cleared'],
])('the pack check %j: %s', (answer, verdict) => expect(readPackCheck(answer).verdict).toBe(verdict));

test.each([
  ['pharmacist', 'smart_pack patient prescription inventory drug_match'],
  ['medicine_store_attendant', 'smart_pack inventory'],
  ['', 'smart_pack prescription'],
])('%s scans for %s', (role, purposes) => expect(purposesFor(role).join(' ')).toBe(purposes));

const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();

test.each([
  [{ quantity: 10 }, true, false],
  [{ quantity: 11, expiryDate: 'soon' }, false, false],
  [{ quantity: 99, isLowStock: true, daysUntilExpiry: 200, expiryDate: inDays(89) }, true, true],
  [{ quantity: 99, daysUntilExpiry: 90 }, false, true],
])('stock %j is low: %s, expiring: %s', (answer, low, expiring) => {
  const item = readInventoryItem(answer);
  expect([IN_VIEW.low(item), IN_VIEW.expiring(item)]).toEqual([low, expiring]);
});

test('a bill is imported in units, without its empty lines, and not with a cost that is no number', () => {
  const items = [
    { name: ' A ', quantity: 3, packSize: 10, wholesaleCost: 10 },
    { name: 'B', quantity: 2, packSize: 0, sellingPrice: 7 },
    { name: 'C', quantity: 0 },
    { quantity: 4 },
  ];
  expect(importRowsOf(readBill({ invoiceNumber: 'N1', items }))).toEqual([
    { name: 'A', quantity: 30, packSize: 10, costPrice: 10, price: 13, invoiceRef: 'N1' },
    { name: 'B', quantity: 2, packSize: 1, costPrice: 0, price: 7, invoiceRef: 'N1' },
  ]);
  expect(billFault(readBill({ items: [{ name: 'A', quantity: 1, wholesaleCost: '1,200' }] }))).toMatch(/plain numbers/);
});

test.each([
  ['BILL.PDF', 'application/octet-stream', 'application/pdf'],
  ['bill', ' Text/CSV ', 'text/csv'],
  ['scan.heic', undefined, 'image/jpeg'],
])('%s declared as %s is sent as %s', (name, declared, type) => expect(inferWaybillMime(name, declared)).toBe(type));

test('two strengths of one name keep the prices that were confirmed for each', () => {
  const lines = ['Amoxicillin', 'Paracetamol', 'Amoxicillin'].map((name) => readLine({ name }));
  const confirmed = [100, 20, 250].map((unitPrice, place) => ({
    medicationName: lines[place]?.name,
    unitPrice,
    inStock: true,
  }));
  expect(draftsOf(lines, confirmed).map(({ unitPriceNgn }) => unitPriceNgn)).toEqual(['100', '20', '250']);
});
