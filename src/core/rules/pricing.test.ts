/*
 * Pins down the pricing rules with worked amounts, from reading and rounding one number up to the
 * full money of an order. The order tests run discount sharing, margin, service charge, VAT and
 * the fee for paying later in one call, so a change to one rule can move several expected sums.
 * Small helpers build the input and cut the result down to what a test compares. Many checks use
 * toMatchObject, which ignores fields that are not listed, so an extra field in a result passes
 * unnoticed.
 */
import { normalizeCollectionMode, toLegacyFeeModel } from './commercialTerms';
import { resolveLineUnitPrice, type LinePriceRequest } from './linePrice';
import { finiteNumber, lenientNumber, round2 } from './numbers';
import { calculateCommercialOrderBreakdown } from './orderBreakdown';
import { sanitizePublicCommercialBreakdown } from './orderReceipt';
import { computePayLaterAdjustment, computeUpfrontDiscountAdjustment, normalizePayLaterFeeConfig } from './payLater';
import { evaluateAttendantPriceBounds } from './priceBounds';
import { resolveWholesaleSignalAdjustment } from './wholesalePrice';

test('reading numbers and rounding money', () => {
  // In binary 1.005 lies slightly below its decimal value, so plain multiplying and rounding would
  // give 1 instead of 1.01. Halves go away from zero on both sides, and toEqual tells 0 from -0,
  // so -0.004 must end as a plain 0.
  expect([1.005, -1.005, 2.675, -0.004, '12.345', null, undefined, 'x', Infinity].map(round2)).toEqual([
    ...[1.01, -1.01, 2.68, 0, 12.35, 0, 0, 0, 0],
  ]);
  // The lenient reading takes blank and null as 0 but refuses hexadecimal text, which Number alone
  // would read as 16.
  expect(['', ' 1e3 ', '0x10', true, null, {}].map(lenientNumber)).toEqual([0, 1000, NaN, 1, 0, NaN]);
  // Here blank, null and true give null instead of a number, so a caller can tell a missing value
  // from a real 0.
  expect([' ', '-1.5', '12 kg', true, null, NaN].map(finiteNumber)).toEqual([null, -1.5, null, null, null, null]);
});

// Each row is a raw setting and the fields it must be read as. Mode words are case-sensitive here,
// so "FLAT_KOBO" turns the fee off. Kobo are whole and not negative (50.5 becomes 51, -10 becomes
// 0), and a percentage stops at 100.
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
  // 2.5% of 400 is 10 naira, or 1000 kobo. The setting sits under payLaterFee here, as it does in
  // a credit policy.
  expect(computePayLaterAdjustment({ principalNgn: 400, policy: { payLaterFee: percent } })).toMatchObject({
    ...{ feeNgn: 10, feeKobo: 1000, totalWithFeeNgn: 410, applied: true },
  });
  // The principal is rounded before the fee is added: 12.345 becomes 12.35, and 150 kobo are 1.50,
  // which makes 13.85.
  expect(computePayLaterAdjustment({ principalNgn: 12.345, config: { mode: 'flat_kobo', value: 150 } })).toMatchObject({
    ...{ principalNgn: 12.35, feeNgn: 1.5, totalWithFeeNgn: 13.85 },
  });
  // The policy is the bare fee setting this time, without a payLaterFee around it.
  const waive = (principalNgn: number, allowPerInvoiceWaiver: boolean) => {
    const { feeNgn, waived, waiverDenied } = computePayLaterAdjustment({
      ...{ principalNgn, waiveFee: true, policy: { ...percent, allowPerInvoiceWaiver } },
    });
    return { feeNgn, waived, waiverDenied };
  };
  expect(waive(400, true)).toEqual({ feeNgn: 0, waived: true, waiverDenied: false });
  // A waiver the policy does not allow leaves the fee of 10 in place and is reported as denied.
  expect(waive(400, false)).toEqual({ feeNgn: 10, waived: false, waiverDenied: true });
  // With nothing owed there is no fee to waive, so the request counts neither as waived nor as
  // denied.
  expect(waive(-5, true)).toEqual({ feeNgn: 0, waived: false, waiverDenied: false });
});

test('the discount for paying now is never more than what is owed', () => {
  const discount = (principalNgn: number, mode: string, value: number) =>
    computeUpfrontDiscountAdjustment({ principalNgn, policy: { upfrontDiscount: { mode, value } } });
  // 500 kobo are 5 naira, more than the 3 owed, so the discount stops at 3 and the net amount at
  // 0.
  expect(discount(3, 'flat_kobo', 500)).toMatchObject({ discountNgn: 3, netPayableNgn: 0 });
  // 5% of 234.56 is 11.728, rounded to 11.73 before it is subtracted.
  expect(discount(234.56, 'flat_percent', 5)).toMatchObject({ discountNgn: 11.73, netPayableNgn: 222.83 });
});

test('collection modes under their older words', () => {
  // The arrow function matters: map also passes the index, which normalizeCollectionMode would
  // take as its fallback, so null in third place would come back as 2.
  expect([' AddOn', 'DEDUCTED', null].map((word) => normalizeCollectionMode(word))).toEqual([
    ...['markup_on_top', 'commission_deducted', 'markup_on_top'],
  ]);
  expect(normalizeCollectionMode('other', 'commission_deducted')).toBe('commission_deducted');
  // An empty word is unknown and takes the default mode, hence "add_on".
  expect(['commission_deducted', ''].map(toLegacyFeeModel)).toEqual(['deducted', 'add_on']);
});

// The change is measured from the rounded price and not copied from the request: 19.99 plus 12.5%
// is 22.48875, charged as 22.49, and the difference of 2.50 is 12.51% of 19.99. A reduction of 150
// on 100 stops at a price of 0. From a catalogue price of 0 a percentage cannot be worked out, so
// a rise counts as 100.
test.each<[LinePriceRequest, [price: number, delta: number, percent: number, mode: string, direction: string | null]]>([
  [
    { catalogUnitPrice: 100, adjustmentMode: 'percent', adjustmentValue: 10, adjustmentDirection: 'down' },
    [90, -10, 10, 'percent', 'down'],
  ],
  [{ catalogUnitPrice: 100, adjustmentMode: 'percent', adjustmentValue: -10 }, [90, -10, 10, 'percent', 'down']],
  [
    { catalogUnitPrice: 19.99, adjustmentMode: 'percent', adjustmentValue: 12.5, adjustmentDirection: 'up' },
    [22.49, 2.5, 12.51, 'percent', 'up'],
  ],
  [
    { catalogUnitPrice: 100, adjustmentMode: 'fixed', adjustmentValue: 150, adjustmentDirection: 'down' },
    [0, -100, 100, 'fixed', 'down'],
  ],
  [{ catalogUnitPrice: 0, unitPrice: 50 }, [50, 50, 100, 'custom_price', 'up']],
  [{ catalogUnitPrice: 33.33, unitPrice: '30' }, [30, -3.33, 9.99, 'custom_price', 'down']],
  [{ catalogUnitPrice: 30, unitPrice: 30 }, [30, 0, 0, 'none', null]],
  [{ catalogUnitPrice: '250.005', adjustmentMode: 'custom_price' }, [250.01, 0, 0, 'custom_price', null]],
  [{ catalogUnitPrice: 10, adjustmentMode: 'percent', customUnitPrice: 12 }, [12, 2, 20, 'custom_price', 'up']],
])('the price of %j', (request, [price, delta, percent, mode, direction]) => {
  expect(resolveLineUnitPrice(request)).toMatchObject({
    adjustedUnitPrice: price,
    adjustmentDelta: delta,
    adjustmentPercent: percent,
    adjustmentMode: mode,
    adjustmentDirection: direction,
  });
});

// An empty customUnitPrice fails instead of falling back to the catalogue price, because only null
// and undefined count as not given. A negative value is refused only beside a direction, where the
// two could contradict each other.
test.each<[LinePriceRequest, string]>([
  [{ catalogUnitPrice: null }, 'catalogUnitPrice must be a finite non-negative number'],
  [{ catalogUnitPrice: 1, customUnitPrice: '' }, 'customUnitPrice must be a finite non-negative number'],
  [{ catalogUnitPrice: 1, unitPrice: -1 }, 'unitPrice must be a finite non-negative number'],
  [{ catalogUnitPrice: 1, adjustmentMode: 'fixed', adjustmentValue: 'x' }, 'adjustmentValue must be a finite number'],
  [
    { catalogUnitPrice: 1, adjustmentMode: 'fixed', adjustmentValue: -1, adjustmentDirection: 'up' },
    'adjustmentValue cannot be negative when adjustmentDirection is provided',
  ],
])('the price of %j fails', (request, message) => expect(() => resolveLineUnitPrice(request)).toThrow(message));

describe("an attendant's bounds", () => {
  const line = (qty: number, catalogUnitPrice: number, adjustedUnitPrice: number) => ({
    ...{ qty, catalogUnitPrice, adjustedUnitPrice },
  });
  // There is no cap on the amount of a markup here, only on its percentage, which the row with a
  // catalogue price of 0 below depends on.
  const policy = {
    ...{ allowAttendantDiscount: true, maxAttendantDiscountPercent: 10, maxAttendantDiscountAmount: 500 },
    ...{ allowAttendantMarkup: true, maxAttendantMarkupPercent: 5 },
  };

  test('every violation is listed, line by line and then for the order', () => {
    const lines = [line(2, 1000, 880), line(1, 200, 212)];
    expect(evaluateAttendantPriceBounds({ policy, lines, orderDiscount: 50 })).toEqual({
      withinBounds: false,
      requiresOverridePin: true,
      violations: [
        'Line 1: discount 12% exceeds attendant limit of 10%',
        'Line 2: retail price markup exceeds attendant limit',
        'Combined discount 13.18% exceeds attendant limit of 10%',
      ],
    });
  });

  test('amounts add up over the lines', () => {
    // Discounts of 60 and 50 each stay under the cap of 100, but together they make 110. With
    // requirePinOutsideBounds false the order is still out of bounds, only without asking for a
    // PIN.
    const caps = { allowAttendantDiscount: true, maxAttendantDiscountAmount: 100, requirePinOutsideBounds: false };
    const lines = [line(1, 500, 440), line(1, 500, 450)];
    expect(evaluateAttendantPriceBounds({ policy: caps, lines })).toEqual({
      ...{ withinBounds: false, requiresOverridePin: false },
      violations: ['Combined discount ₦110 exceeds attendant limit of ₦100'],
    });
  });

  // An empty policy permits no change of price, and a markup that is allowed without a cap has a
  // cap of 0. A line with a bad number gets only the message about that number, and its price is
  // not judged further. An order without lines or discount has no violations.
  test.each([
    [
      policy,
      [line(1, 0, 5)],
      0,
      ['Line 1: cannot verify percentage markup on ₦0 catalog price without a fixed amount cap'],
    ],
    [
      {},
      [line(1, 10, 9)],
      1,
      ['Line 1: attendant discount is not permitted', 'Order-level attendant discount is not permitted'],
    ],
    [{ allowAttendantMarkup: true }, [line(1, 10, 11)], 0, ['Line 1: attendant upward price adjustment cap is 0']],
    [
      {},
      [line(-1, 10, 9), line(1, NaN, 9)],
      -1,
      [
        'Order discount must be a finite non-negative number',
        'Line 1: quantity must be a finite non-negative number',
        'Line 2: prices must be finite non-negative numbers',
      ],
    ],
    [{}, [], undefined, []],
  ])('under %j', (rules, lines, orderDiscount, violations) => {
    expect(evaluateAttendantPriceBounds({ policy: rules, lines, orderDiscount }).violations).toEqual(violations);
  });
});

describe('the money of an order', () => {
  // One line of quantity 1 for each price.
  const goods = (...prices: number[]) => prices.map((unitPrice) => ({ qty: 1, unitPrice }));
  const receipt = (lines: { label: string; amount: number }[]) => lines.map(({ label, amount }) => [label, amount]);

  // 1000 less 100 leaves 900, the 10% margin adds 90, and 7.5% VAT on 990 is 74.25, which makes
  // 1064.25. The discount is shared so that its parts add up to exactly 100, with the odd kobo on
  // the dearest line.
  test('a discounted prescription, for the house and for its patient', () => {
    const order = calculateCommercialOrderBreakdown({
      ...{ lines: goods(333.33, 333.33, 333.34), isPrescription: true, orderDiscount: 100 },
    });
    expect(order).toMatchObject({
      ...{ goodsVatAmount: 74.25, total: 1064.25, netFacilityProceeds: 900, netQuenmaraProceeds: 90 },
      lines: [33.33, 33.33, 33.34].map((allocatedOrderDiscount) => ({
        ...{ allocatedOrderDiscount, netLineSubtotal: 300, lineMarginAmount: 30, patientLineMerchandise: 330 },
      })),
    });
    // The last VAT row is the sum of the VAT rows before it, so adding up the whole receipt would
    // count 74.25 twice.
    expect(receipt(order.receiptLines)).toEqual([
      ['Items Subtotal', 1000],
      ['Discount', -100],
      ['Prescription Fulfilment Margin', 90],
      ['Nigeria VAT on Taxable Goods (7.5%)', 74.25],
      ['Nigeria VAT (7.5%)', 74.25],
      ['Total Payable', 1064.25],
    ]);
    // The patient's copy folds the margin into the items, 1000 + 90 = 1090, so its rows still lead
    // to the same total.
    const shown = sanitizePublicCommercialBreakdown(order);
    expect(receipt(shown.receiptLines).slice(0, 3)).toEqual([
      ['Items Subtotal', 1090],
      ['Discount', -100],
      ['Nigeria VAT on Taxable Goods (7.5%)', 74.25],
    ]);
    // Searching the serialized text covers field names and labels at any depth, so a new field
    // with such a name fails here.
    expect(JSON.stringify(shown)).not.toMatch(/margin|proceeds/i);
  });

  test("margins of single lines add up to the order's", () => {
    // 10% of 30.15 is 3.02 after rounding, but three margins of 1.005 rounded singly would make
    // 3.03, so the last line takes 1.00. A prescriptionId alone is enough to charge the
    // prescription rate.
    const order = calculateCommercialOrderBreakdown({ lines: goods(10.05, 10.05, 10.05), prescriptionId: 'p1' });
    expect(order.lines.map((line) => line.lineMarginAmount)).toEqual([1.01, 1.01, 1]);
    expect(order).toMatchObject({ patientMerchandiseTotal: 33.17, total: 35.66, marginRatePercent: 10.02 });
  });

  // The margin is 10% of the 3000 of prescription goods only. The service charge would be 76, so
  // the minimum of 100 applies. VAT is 225 + 7.50 + 75 = 307.50, and the fee is 2.5% of 5207.50,
  // or 130.19.
  test('a commission, delivery, service charge and a fee for paying later', () => {
    const order = calculateCommercialOrderBreakdown({
      lines: [
        { qty: 2, unitPrice: 1500 },
        { qty: 1, unitPrice: 800, isPrescription: false, vatExempt: true },
      ],
      isPrescription: true,
      collectionMode: 'deducted',
      deliveryFee: 1000,
      deliveryVatExempt: false,
      commercialTerms: { serviceChargePercent: 2, serviceChargeMinNgn: 100 },
      isPayLaterDeferral: true,
      payLaterFee: { mode: 'flat_percent', value: 2.5 },
    });
    expect(order).toMatchObject({
      ...{ quenmaraMarginAmount: 300, pharmacyMerchandiseProceeds: 3500, serviceCharge: 100, vatAmount: 307.5 },
      ...{ payLaterFeeNgn: 130.19, total: 5337.69, netFacilityProceeds: 3630.19, netQuenmaraProceeds: 400 },
      marginRatePercent: 7.89,
    });
    expect(receipt(order.receiptLines).slice(-2)).toEqual([
      ['Deferred Billing Admin Fee', 130.19],
      ['Total Payable', 5337.69],
    ]);
    // A commission comes out of the pharmacy's proceeds and never stood on the receipt, so there
    // is nothing to fold away.
    expect(sanitizePublicCommercialBreakdown(order).receiptLines).toEqual(order.receiptLines);
  });

  test('a discount falls on the lines that have a price, and may take all of it', () => {
    const shares = (orderDiscount: number) =>
      calculateCommercialOrderBreakdown({ lines: goods(60, 0, 40), orderDiscount }).lines.map(
        (line) => line.allocatedOrderDiscount,
      );
    // 0.05 splits 60 to 40 into 0.03 and 0.02. 100.0009 passes because it is rounded to 100 before
    // it is compared with the subtotal.
    expect([shares(0.05), shares(100.0009)]).toEqual([
      [0.03, 0, 0.02],
      [60, 0, 40],
    ]);
    expect(() => shares(100.01)).toThrow('orderDiscount cannot exceed merchandiseSubtotal');
  });

  test('service charges by rule are capped, and none falls on an empty order', () => {
    const charge = (lines: ReturnType<typeof goods>, percent: number, minimumNgn: number) =>
      calculateCommercialOrderBreakdown({ lines, serviceChargePolicy: { percent, minimumNgn } }).serviceCharge;
    // The percentage is cut to 20 and the minimum to 20,000. For 1000 the minimum beats 20% (200),
    // while for 1,000,000 the 20% gives 200,000.
    expect([charge(goods(1000), 50, 50_000), charge(goods(1_000_000), 50, 0), charge([], 50, 50_000)]).toEqual([
      ...[20_000, 200_000, 0],
    ]);
    // Delivery carries no VAT unless asked for, so the total is the bare 5.
    expect(calculateCommercialOrderBreakdown({ lines: [], deliveryFee: 5 }).total).toBe(5);
  });

  test('a waived fee stays on the receipt', () => {
    const payLaterFee = { mode: 'flat_kobo', value: 500, allowPerInvoiceWaiver: true };
    const { receiptLines } = calculateCommercialOrderBreakdown({
      ...{ lines: goods(10), isPayLaterDeferral: true, waivePayLaterFee: true, payLaterFee },
    });
    // The row stays with an amount of 0, so the patient can see what was let go.
    expect(receipt(receiptLines)).toContainEqual(['Deferred Billing Admin Fee (Waived)', 0]);
  });

  test('bad amounts fail', () => {
    expect(() => calculateCommercialOrderBreakdown({ lines: [{ qty: 0 }] })).toThrow('Line qty must be');
    expect(() => calculateCommercialOrderBreakdown({ lines: [], deliveryFee: 'x' })).toThrow('deliveryFee must be');
  });
});

test('wholesale prices: what was typed wins, and none is free', () => {
  const signal = { itemId: 'i1', name: 'Gauze', recommendedPackPrice: 500, recommendedUnitPrice: 0 };
  // A blank field counts as not typed, so the recommended 500 is used, while the typed 12.345
  // replaces a recommended 0.
  expect(resolveWholesaleSignalAdjustment(signal, { packPrice: ' ', unitPrice: '12.345' })).toEqual({
    ...{ itemId: 'i1', packPrice: 500, unitPrice: 12.35 },
  });
  // With nothing typed the recommended unit price of 0 would apply, and a price of 0 is refused.
  expect(() => resolveWholesaleSignalAdjustment(signal)).toThrow('Gauze: unit price must be greater than ₦0');
});
