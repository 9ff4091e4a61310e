import { readLabOrders } from '@/core/rules/lab/labOrder';

import { calcAvgTAT, shortList } from './landing';

const ORDERS = readLabOrders([
  { id: 'gone', status: 'completed', handoutStatus: 'handed_out' },
  { id: 'new' },
  { id: 'stat', priority: 'STAT' },
  { id: 'ready', status: 'released' },
  { id: 'due', status: 'awaiting_validation' },
  { status: 'pending' },
]);

test.each([
  [{ isAdmin: false, isFrontDesk: false }, 10, ['gone', 'due', 'stat', 'new']],
  [{ isAdmin: true, isFrontDesk: false }, 10, ['gone', 'due', 'stat', 'new', 'ready']],
  [{ isAdmin: false, isFrontDesk: true }, 3, ['ready', 'stat', 'new']],
])('%j sees what waits for them first, each order once', (role, limit, ids) =>
  expect(shortList(ORDERS, role, limit, ({ id }) => Number(id === 'gone')).map(({ id }) => id)).toEqual(ids),
);

test('the turnaround counts released orders that end after they began, and never reads 60 minutes', () => {
  const minutes = (count: number) => 1000 + count * 60_000;
  const orders = readLabOrders([
    { status: 'released', createdAt: 1000, validatedAt: minutes(60) },
    { status: 'completed', createdAt: 1000, updatedAt: minutes(179.5) },
    { status: 'released', createdAt: minutes(5), validatedAt: 1000 },
    { status: 'processing', createdAt: 1000, updatedAt: minutes(900) },
  ]);
  expect(calcAvgTAT(orders)).toEqual({ hours: 2, minutes: 0 });
  expect(calcAvgTAT(ORDERS)).toBeUndefined();
});
