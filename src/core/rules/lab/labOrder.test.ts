import { isCollectable, isIncoming, isQcReviewable, isRedraw, readLabOrder, type LabOrder } from './labOrder';

test.each<[answer: object, read: Partial<LabOrder>]>([
  [{}, { id: '', status: 'pending', testSummary: 'No tests listed', container: 'E', specimenKey: 'primary' }],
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
      container: 'U',
    },
  ],
  [{ sharedBillUrl: 'javascript:alert(1)' }, { sharedBillUrl: undefined }],
  [
    { createdAt: { _seconds: 5 }, updatedAt: 9000 },
    { createdAt: 5000, releasedAt: 9000 },
  ],
])('%j', (answer, read) => expect(readLabOrder(answer)).toMatchObject(read));

test('a status counts in any letter case, and an unknown one offers no step', () => {
  expect(isRedraw(readLabOrder({ status: 'SAMPLE_REJECTED' }))).toBe(true);
  expect(isIncoming(readLabOrder({ status: 'Released' }))).toBe(false);
  const unknown = readLabOrder({ status: 'sent_out', resultId: 'r' });
  expect([isIncoming(unknown), isCollectable(unknown), isQcReviewable(unknown)]).toEqual([true, false, false]);
});
