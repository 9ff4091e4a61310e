import { currency, naira, percent } from './money';

test('money and shares', () => {
  expect(currency(12.6)).toBe(
    (13).toLocaleString(undefined, { style: 'currency', currency: 'NGN', maximumFractionDigits: 0 }),
  );
  expect(currency('')).toContain('0');
  expect([null, undefined, 'abc', NaN].map((amount) => currency(amount))).toEqual(['—', '—', '—', '—']);
  expect(currency(1234.5, 'no code')).toBe((1234.5).toLocaleString());
  expect([0.256, 45, 1, -0.5, 'x'].map((share) => percent(share))).toEqual(['26%', '45%', '100%', '-50%', '—']);
  expect(percent('0.256', 1)).toBe('25.6%');
  expect([12500.505, '900', null].map(naira)).toEqual(['₦12,500.51', '₦900', '₦0']);
});
