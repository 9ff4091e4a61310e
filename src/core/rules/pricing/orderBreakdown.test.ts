/*
 * Runs whole orders through the breakdown and compares the sums, the shares of the lines and the
 * receipt. The same result then goes through the version for the patient, which must hide the
 * margin without changing what the rows add up to. Amounts are chosen so that rounding shows,
 * which makes the order of the steps part of what is checked.
 */
import { calculateCommercialOrderBreakdown } from './orderBreakdown';
import { sanitizePublicCommercialBreakdown } from './orderReceipt';

describe('the money of an order', () => {
  const goods = (...prices: number[]) => prices.map((unitPrice) => ({ qty: 1, unitPrice }));
  const receipt = (lines: { label: string; amount: number }[]) => lines.map(({ label, amount }) => [label, amount]);

  test('a discounted prescription, for the house and for its patient', () => {
    // Plain splitting of the discount in three would lose a kobo: 3 × 33.33 is 99.99. The third
    // share is 33.34, which also brings each net line to an even 300.
    const order = calculateCommercialOrderBreakdown({
      ...{ lines: goods(333.33, 333.33, 333.34), isPrescription: true, orderDiscount: 100 },
    });
    expect(order).toMatchObject({
      ...{ goodsVatAmount: 74.25, total: 1064.25, netFacilityProceeds: 900, netQuenmaraProceeds: 90 },
      lines: [33.33, 33.33, 33.34].map((allocatedOrderDiscount) => ({
        ...{ allocatedOrderDiscount, netLineSubtotal: 300, lineMarginAmount: 30, patientLineMerchandise: 330 },
      })),
    });
    expect(receipt(order.receiptLines)).toEqual([
      ['Items Subtotal', 1000],
      ['Discount', -100],
      ['Prescription Fulfilment Margin', 90],
      ['Nigeria VAT on Taxable Goods (7.5%)', 74.25],
      ['Nigeria VAT (7.5%)', 74.25],
      ['Total Payable', 1064.25],
    ]);
    // Only the first row differs from the receipt above: the 90 of margin moves into it and its
    // own row disappears.
    const shown = sanitizePublicCommercialBreakdown(order);
    expect(receipt(shown.receiptLines).slice(0, 3)).toEqual([
      ['Items Subtotal', 1090],
      ['Discount', -100],
      ['Nigeria VAT on Taxable Goods (7.5%)', 74.25],
    ]);
    expect(JSON.stringify(shown)).not.toMatch(/margin|proceeds/i);
  });

  test("margins of single lines add up to the order's", () => {
    // VAT is taken on the goods with their margin: 7.5% of 33.17 is 2.49, and together they make
    // 35.66. The rate shown is the real one after rounding, 3.02 of 30.15, or 10.02%.
    const order = calculateCommercialOrderBreakdown({ lines: goods(10.05, 10.05, 10.05), prescriptionId: 'p1' });
    expect(order.lines.map((line) => line.lineMarginAmount)).toEqual([1.01, 1.01, 1]);
    expect(order).toMatchObject({ patientMerchandiseTotal: 33.17, total: 35.66, marginRatePercent: 10.02 });
  });

  test('a commission, delivery, service charge and a fee for paying later', () => {
    // The second line opts out of both the prescription rate and VAT. The pharmacy keeps 3800 less
    // 300, and gains the fee of 130.19, while the platform gets the margin of 300 and the service
    // charge of 100.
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
    expect(sanitizePublicCommercialBreakdown(order).receiptLines).toEqual(order.receiptLines);
  });

  test('a discount falls on the lines that have a price, and may take all of it', () => {
    // The line priced 0 must get no share, as a discount on it would push it below zero.
    const shares = (orderDiscount: number) =>
      calculateCommercialOrderBreakdown({ lines: goods(60, 0, 40), orderDiscount }).lines.map(
        (line) => line.allocatedOrderDiscount,
      );
    expect([shares(0.05), shares(100.0009)]).toEqual([
      [0.03, 0, 0.02],
      [60, 0, 40],
    ]);
    // One kobo above the subtotal is refused, where the full 100 was accepted.
    expect(() => shares(100.01)).toThrow('orderDiscount cannot exceed merchandiseSubtotal');
  });

  test('service charges by rule are capped, and none falls on an empty order', () => {
    const charge = (lines: ReturnType<typeof goods>, percent: number, minimumNgn: number) =>
      calculateCommercialOrderBreakdown({ lines, serviceChargePolicy: { percent, minimumNgn } }).serviceCharge;
    // The caps hold for the settings and not for the result, so 200,000 is a valid charge. The
    // empty order pays nothing in spite of its minimum.
    expect([charge(goods(1000), 50, 50_000), charge(goods(1_000_000), 50, 0), charge([], 50, 50_000)]).toEqual([
      ...[20_000, 200_000, 0],
    ]);
    expect(calculateCommercialOrderBreakdown({ lines: [], deliveryFee: 5 }).total).toBe(5);
  });

  test('a waived fee stays on the receipt', () => {
    const payLaterFee = { mode: 'flat_kobo', value: 500, allowPerInvoiceWaiver: true };
    const { receiptLines } = calculateCommercialOrderBreakdown({
      ...{ lines: goods(10), isPayLaterDeferral: true, waivePayLaterFee: true, payLaterFee },
    });
    // toContainEqual looks for this row anywhere in the receipt, so its place is not fixed here.
    expect(receipt(receiptLines)).toContainEqual(['Deferred Billing Admin Fee (Waived)', 0]);
  });

  test('bad amounts fail', () => {
    // Quantity 0 is an error and not an empty line.
    expect(() => calculateCommercialOrderBreakdown({ lines: [{ qty: 0 }] })).toThrow('Line qty must be');
    expect(() => calculateCommercialOrderBreakdown({ lines: [], deliveryFee: 'x' })).toThrow('deliveryFee must be');
  });
});
