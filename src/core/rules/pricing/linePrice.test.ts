/*
 * Checks the price of a single line from request to result, then the messages of requests that
 * must fail. The rows cover percentage, fixed and custom prices, including those where two of them
 * compete.
 */
import { resolveLineUnitPrice, type LinePriceRequest } from './linePrice';

// The expected values stand in the order price, difference, percentage, mode and direction. A
// percentage of -10 without a direction must match 10 with "down". A unit price equal to the
// catalogue price is no change, so its mode is "none" and its direction null.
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
  // The catalogUnitPrice in the result is not compared here.
  expect(resolveLineUnitPrice(request)).toMatchObject({
    adjustedUnitPrice: price,
    adjustmentDelta: delta,
    adjustmentPercent: percent,
    adjustmentMode: mode,
    adjustmentDirection: direction,
  });
});

// toThrow with a text looks for it within the message. The last row has a readable number, so it
// gets past the check for finite numbers and fails on its sign.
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
