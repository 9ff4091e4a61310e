import { amountFor, counterPayment } from './counterPayment';

const DEBTOR = { customerName: 'Ada Obi', customerPhone: '0803' };

test.each([
  ['cash', '1000', 'Received ₦1,000 is less than the bill ₦1,500'],
  ['cash', '', 'Enter how much the patient paid'],
  ['credit', '1,0', 'Enter how much the patient paid'],
  ['credit', '', 'Debtor name and phone are required for Credit / Pay Later'],
])('%s "%s" is refused', (method, amount, fault) => expect(counterPayment(1500, method, amount, {}).fault).toBe(fault));

test('cash gives change and names no debtor; credit without a deposit is no partial deposit', () => {
  expect(counterPayment(1500, 'cash', '2000', DEBTOR)).toEqual({
    body: { method: 'cash', amountReceived: 2000 },
    said: 'Payment recorded — change due ₦500',
  });
  expect(counterPayment(1500, 'credit', ' ', DEBTOR).body).toEqual({
    method: 'credit',
    amountReceived: 0,
    upfrontAmount: 0,
    deferBalanceToCredit: true,
    ...DEBTOR,
  });
});

test.each([
  ['credit', '1500', '0'],
  ['cash', '0', '1500'],
  ['pay_later', '700', '700'],
  ['pos', '700', '700'],
])('choosing %s turns "%s" into "%s"', (method, amount, then) => expect(amountFor(method, amount, 1500)).toBe(then));
