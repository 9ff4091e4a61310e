import { fieldsOf } from '@/core/base/readers';
import { countOf } from '@/core/rules/answers';
import { formatCalendarDay } from '@/core/rules/days';
import { finiteNumber } from '@/core/rules/numbers';
import { readMoment } from '@/core/rules/time';
import { readDay, UNREADABLE } from '@/core/rules/typed';
import { firstStr, matchesSearch } from '@/core/rules/words';

export interface InventoryItem {
  id: string;
  name: string;
  sku?: string;
  quantity: number;
  unit?: string;
  reorderLevel?: number;
  price?: number;
  costPrice?: number;
  batchNumber?: string;
  supplier?: string;
  /** As the server writes it. */
  expiryDate?: string;
  daysUntilExpiry?: number;
  isFlaggedLow: boolean;
  isFlaggedExpiring: boolean;
}

export function readInventoryItem(answer: unknown): InventoryItem {
  const item = fieldsOf(answer);
  return {
    id: firstStr(item.itemId, item.id) ?? '',
    name: firstStr(item.name) ?? 'Unnamed item',
    sku: firstStr(item.sku),
    quantity: countOf(item.quantity),
    unit: firstStr(item.unit),
    reorderLevel: finiteNumber(item.reorderLevel) ?? undefined,
    price: finiteNumber(item.price) ?? undefined,
    costPrice: finiteNumber(item.costPrice) ?? undefined,
    batchNumber: firstStr(item.batchNumber),
    supplier: firstStr(item.supplier),
    expiryDate: typeof item.expiryDate === 'string' ? firstStr(item.expiryDate) : undefined,
    daysUntilExpiry: finiteNumber(item.daysUntilExpiry) ?? undefined,
    isFlaggedLow: item.isLowStock === true,
    isFlaggedExpiring: [item.isExpiring, item.isShortDated, item.isExpired].includes(true),
  };
}

export type StockView = 'all' | 'low' | 'expiring';

export const isLow = ({ quantity, reorderLevel = 10 }: InventoryItem): boolean => quantity <= reorderLevel;

const SHORT_DATED_DAYS = 90;

function isExpiring({ isFlaggedExpiring, daysUntilExpiry = Infinity, expiryDate }: InventoryItem): boolean {
  const expiresAt = readMoment(expiryDate)?.getTime() ?? Infinity;
  return (
    isFlaggedExpiring || daysUntilExpiry <= SHORT_DATED_DAYS || expiresAt <= Date.now() + SHORT_DATED_DAYS * 86_400_000
  );
}

export const IN_VIEW: Record<StockView, (item: InventoryItem) => boolean> = {
  all: () => true,
  low: (item) => item.isFlaggedLow || isLow(item),
  expiring: isExpiring,
};

export const searchItems = (items: InventoryItem[], search: string): InventoryItem[] =>
  items.filter(({ name, sku }) => matchesSearch(search, name, sku));

export const amountOf = ({ quantity, unit = '' }: InventoryItem): string => `${quantity} ${unit}`.trim();

export const expiryOf = ({ expiryDate }: InventoryItem): string => (expiryDate ? formatCalendarDay(expiryDate) : '');

/** A date that nobody can read keeps its stock out of the list of what expires. */
export const faultOfExpiry = (typed: string): string | false =>
  readDay(typed) === UNREADABLE && 'Enter the expiry date as YYYY-MM-DD, such as 2028-12-31';
