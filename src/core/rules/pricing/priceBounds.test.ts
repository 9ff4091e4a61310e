/*
 * Checks the exact violation messages and their order, since callers receive them as plain text.
 * The cases cover single lines, sums over the order, missing permissions and numbers that can't be
 * used.
 */
import { evaluateAttendantPriceBounds } from './priceBounds';

describe("an attendant's bounds", () => {
  const line = (qty: number, catalogUnitPrice: number, adjustedUnitPrice: number) => ({
    ...{ qty, catalogUnitPrice, adjustedUnitPrice },
  });
  // No markup amount cap is set, so markups here are held to the percentage alone.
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
    const caps = { allowAttendantDiscount: true, maxAttendantDiscountAmount: 100, requirePinOutsideBounds: false };
    // Discounts of 60 and 50 each pass the cap of 100 alone and break it as 110. With no
    // percentage cap set, 12% on the first line raises nothing.
    const lines = [line(1, 500, 440), line(1, 500, 450)];
    expect(evaluateAttendantPriceBounds({ policy: caps, lines })).toEqual({
      ...{ withinBounds: false, requiresOverridePin: false },
      violations: ['Combined discount ₦110 exceeds attendant limit of ₦100'],
    });
  });

  // An empty policy permits nothing, but an empty order still passes because there is no change to
  // object to.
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
    // One and a half units at ₦3.33, twice: each line is ₦5 with ₦0.50 off, as the till rounds them.
    [policy, [line(1.5, 3.33, 3), line(1.5, 3.33, 3)], 0, []],
    [{}, [], undefined, []],
  ])('under %j', (rules, lines, orderDiscount, violations) => {
    expect(evaluateAttendantPriceBounds({ policy: rules, lines, orderDiscount }).violations).toEqual(violations);
  });
});
