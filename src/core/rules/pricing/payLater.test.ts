/*
 * Pins down how loosely typed fee and discount settings are read, and what they make of an amount
 * owed. Flat values are in kobo while amounts are in naira, so many of the expected numbers differ
 * by a factor of 100.
 */
import { computePayLaterAdjustment, computeUpfrontDiscountAdjustment, normalizePayLaterFeeConfig } from './payLater';

// Only the listed fields are compared. Modes match by exact case, so FLAT_KOBO falls back to none
// and loses its value; half a kobo rounds up, and a percentage stops at 100.
test.each([
  [
    { mode: 'FLAT_KOBO', value: 5 },
    { mode: 'none', value: 0 },
  ],
  [
    { mode: 'flat_kobo', value: 50.5 },
    { mode: 'flat_kobo', value: 51 },
  ],
  [
    { mode: 'flat_kobo', value: -10 },
    { mode: 'flat_kobo', value: 0 },
  ],
  [
    { mode: 'flat_percent', value: '2.5', label: ' Fee ' },
    { mode: 'flat_percent', value: 2.5, label: 'Fee' },
  ],
  [
    { mode: 'flat_percent', value: 150, allowPerInvoiceWaiver: 1 },
    { value: 100, allowPerInvoiceWaiver: true },
  ],
  [undefined, { mode: 'none', value: 0, allowPerInvoiceWaiver: false, label: 'Deferred Billing Admin Fee' }],
])('the fee setting %j', (setting, read) => expect(normalizePayLaterFeeConfig(setting)).toMatchObject(read));

test('the fee for paying later', () => {
  const percent = { mode: 'flat_percent', value: 2.5 };
  expect(computePayLaterAdjustment({ principalNgn: 400, policy: { payLaterFee: percent } })).toMatchObject({
    ...{ feeNgn: 10, feeKobo: 1000, totalWithFeeNgn: 410, applied: true },
  });
  // The principal is rounded before the fee is added: 12.35 plus 150 kobo gives 13.85.
  expect(computePayLaterAdjustment({ principalNgn: 12.345, config: { mode: 'flat_kobo', value: 150 } })).toMatchObject({
    ...{ principalNgn: 12.35, feeNgn: 1.5, totalWithFeeNgn: 13.85 },
  });
  // Here the policy has no payLaterFee member, so it is read as the fee setting itself.
  const waive = (principalNgn: number, allowPerInvoiceWaiver: boolean) => {
    const { feeNgn, waived, waiverDenied } = computePayLaterAdjustment({
      ...{ principalNgn, waiveFee: true, policy: { ...percent, allowPerInvoiceWaiver } },
    });
    return { feeNgn, waived, waiverDenied };
  };
  expect(waive(400, true)).toEqual({ feeNgn: 0, waived: true, waiverDenied: false });
  expect(waive(400, false)).toEqual({ feeNgn: 10, waived: false, waiverDenied: true });
  // A negative principal counts as 0, leaving no fee to waive or to refuse a waiver for.
  expect(waive(-5, true)).toEqual({ feeNgn: 0, waived: false, waiverDenied: false });
});

test('the discount for paying now is never more than what is owed', () => {
  const discount = (principalNgn: number, mode: string, value: number) =>
    computeUpfrontDiscountAdjustment({ principalNgn, policy: { upfrontDiscount: { mode, value } } });
  // 500 kobo is ₦5, cut to the ₦3 owed.
  expect(discount(3, 'flat_kobo', 500)).toMatchObject({ discountNgn: 3, netPayableNgn: 0 });
  expect(discount(234.56, 'flat_percent', 5)).toMatchObject({ discountNgn: 11.73, netPayableNgn: 222.83 });
});
