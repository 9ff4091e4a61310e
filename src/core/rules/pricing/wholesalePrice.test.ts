import { resolveWholesaleSignalAdjustment } from './wholesalePrice';

test('wholesale prices: what was typed wins, and none is free', () => {
  const signal = { itemId: 'i1', name: 'Gauze', recommendedPackPrice: 500, recommendedUnitPrice: 0 };
  expect(resolveWholesaleSignalAdjustment(signal, { packPrice: ' ', unitPrice: '12.345' })).toEqual({
    ...{ itemId: 'i1', packPrice: 500, unitPrice: 12.35 },
  });
  expect(() => resolveWholesaleSignalAdjustment(signal)).toThrow('Gauze: unit price must be greater than ₦0');
});
