import { procurementApi } from '@/core/api/endpoints/procurement';
import { countOf, rowsOf, wordOf } from '@/core/rules/answers';
import { formatCalendarDay } from '@/core/rules/days';

export type InventoryLot = Awaited<ReturnType<typeof loadLots>>[number];

export const loadLots = async () =>
  rowsOf(await procurementApi.lots(), (lot, place) => {
    const quantity = countOf(lot.quantity);
    return {
      id: wordOf(lot.lotId, place),
      name: wordOf(lot.name),
      quantity,
      balance: `${quantity} ${wordOf(lot.unit, 'units')}`,
      batchNumber: wordOf(lot.batchNumber),
      expiry: lot.expiryDate ? formatCalendarDay(lot.expiryDate) : '',
      isArchived: lot.status === 'archived',
    };
  });

/** The whole part of a signed number; 0 for anything else, since "1,000" must not count as 1. */
export const readDelta = (typed: string): number => Number(/^([+-]?\d+)(\.\d*)?$/.exec(typed.trim())?.[1]) || 0;
