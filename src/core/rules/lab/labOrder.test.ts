import {
  isCollectable,
  isIncoming,
  isPayable,
  isQcReviewable,
  isRedraw,
  readLabOrder,
  type LabOrder,
} from './labOrder';

test.each<[answer: object, read: Partial<LabOrder>]>([
  [{}, { id: '', status: 'pending', testSummary: 'No tests listed', container: '', specimenKey: 'primary' }],
  [{ orderId: null, id: 7 }, { id: '7' }],
  [{ orderId: '', id: 'lab-1' }, { id: '' }],
  [
    { totalCost: '0', totalPrice: 500, entityVersion: '3' },
    { total: 0, entityVersion: undefined },
  ],
  [
    { tests: [{ sampleType: 'Urine culture', testName: 'MCS' }, 'FBC', { code: 'LFT' }] },
    {
      testSummary: 'FBC, LFT',
      testNames: ['Unknown test', 'FBC', 'LFT'],
      billedTests: 'MCS, FBC, LFT',
      container: '',
    },
  ],
  [{ tests: ['Full Blood Count', 'Electrolytes'] }, { container: '' }],
  [{ tests: ['Kidney Function Test', { sampleType: 'Serum' }] }, { container: 'S' }],
  [{ tests: [{ sampleType: 'Blood', name: 'Lipid Panel' }] }, { container: 'S' }],
  [{ sharedBillUrl: 'javascript:alert(1)' }, { sharedBillUrl: undefined }],
  [
    { createdAt: { _seconds: 5 }, updatedAt: 9000 },
    { createdAt: 5000, releasedAt: 9000 },
  ],
  [{ specimens: [{ specimenKey: 'redraw_1' }, { specimenKey: 'primary' }] }, { specimenKey: 'redraw_1' }],
])('%j', (answer, read) => expect(readLabOrder(answer)).toMatchObject(read));

const EMERGENCY = { statOverride: { authorizedBy: 'Funke', reason: 'Bleeding' }, totalCost: 7500, balanceDueNgn: 7500 };

test.each<[order: object, isPayable: boolean]>([
  [EMERGENCY, true],
  [{ ...EMERGENCY, gate1Cleared: true, status: 'released' }, true],
  [{ ...EMERGENCY, status: 'sample_rejected' }, true],
  [{ ...EMERGENCY, balanceDueNgn: 0 }, false],
  [{ ...EMERGENCY, status: 'cancelled' }, false],
  // Somebody else's bill: the ward's, the insurance's, the credit book's.
  [{ ...EMERGENCY, admissionId: 'adm-1' }, false],
  [{ ...EMERGENCY, hmoPreAuthCode: 'PA-1' }, false],
  [{ ...EMERGENCY, paymentStatus: 'credit' }, false],
])('what was drawn before it was paid for can still be paid: %j', (order, expected) =>
  expect(isPayable(readLabOrder(order))).toBe(expected),
);

test('a status counts in any letter case, and an unknown one offers no step', () => {
  expect(isRedraw(readLabOrder({ status: 'SAMPLE_REJECTED' }))).toBe(true);
  expect(isIncoming(readLabOrder({ status: 'Released' }))).toBe(false);
  const unknown = readLabOrder({ status: 'sent_out', resultId: 'r' });
  expect([isIncoming(unknown), isCollectable(unknown), isQcReviewable(unknown)]).toEqual([true, false, false]);
});
