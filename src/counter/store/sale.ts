import { round2 } from '@/core/rules/numbers';

import type { PackagingTier } from '../PackagingUnitConverter';
import { bookCredit } from './credit';
import type { CounterDatabase } from './database';
import { readLease } from './lease';
import { enqueue } from './queue';
import { insert } from './schema';
import { takeStock } from './shelf';
import { bitOf } from './values';

/** Whatever else the client adds, here or to a line, travels to the server as it is. */
export interface OfflineSale {
  id: string;
  facilityId: string;
  cashierId: string;
  subtotal: number;
  discount: number;
  total: number;
  /** "credit" and "pay_later" put the total on the credit book. */
  paymentMethod: string;
  items: OfflineSaleLine[];
  idempotencyKey: string;
  offlineCreatedAt: string;
  principalSubtotal?: number;
  payLaterFeeAmount?: number;
  payLaterFeeLabel?: string;
  feeWaived?: boolean;
  waivePayLaterFee?: boolean;
  upfrontDiscountAmount?: number;
  ownerOverridePin?: string;
  receiptPreference?: string;
  customerName?: string;
  customerPhone?: string;
  creditLimitKobo?: number;
  isSandbox?: boolean;
  [more: string]: unknown;
}

/** Its prices are for one of its tier. */
export interface OfflineSaleLine {
  itemId: string;
  name: string;
  tier: PackagingTier;
  count: number;
  baseUnitsPerTier: number;
  totalBaseUnits: number;
  unitPrice: number;
  catalogUnitPrice?: number;
  adjustedUnitPrice?: number;
  customUnitPrice?: number;
  vatExempt?: boolean;
  isPrescription?: boolean;
  prescriptionId?: string;
  category?: string;
  isDeferredBillingFee?: boolean;
  [more: string]: unknown;
}

/** Stock, sale, debt and the queued checkout. It may fail at any step: for a transaction. */
export async function sell(db: CounterDatabase, sale: OfflineSale): Promise<{ success: true; saleId: string }> {
  const { id, facilityId, items, idempotencyKey } = sale;
  if ((await readLease(db, facilityId))?.isExpired) {
    throw new Error(
      '403 OFFLINE_LEASE_EXPIRED: 72-hour offline lease has expired. Please connect to internet for a 5-second sync check-in.',
    );
  }
  for (const { itemId, name, totalBaseUnits } of items) await takeStock(db, itemId, name, totalBaseUnits);
  await insert(db, 'transactions', {
    ...sale,
    itemsJson: JSON.stringify(items),
    syncStatus: 'pending',
    syncedAt: null,
    feeWaived: bitOf(sale.feeWaived),
  });
  if (isOnCredit(sale)) {
    await bookCredit(db, facilityId, sale.customerName ?? '', sale.customerPhone ?? '', items, sale.total, id, {
      principalSubtotal: sale.principalSubtotal,
      payLaterFeeNgn: sale.payLaterFeeAmount,
      payLaterFeeLabel: sale.payLaterFeeLabel,
      payLaterFeeWaived: sale.feeWaived,
      upfrontDiscountNgn: sale.upfrontDiscountAmount,
      creditLimitKobo: sale.creditLimitKobo,
      isSandbox: sale.isSandbox,
    });
  }
  await enqueue(db, {
    id,
    actionType: 'pos_checkout',
    endpoint: '/pos/checkout',
    body: checkoutOf(sale),
    idempotencyKey,
    createdAt: sale.offlineCreatedAt,
  });
  return { success: true, saleId: id };
}

export const isOnCredit = ({ paymentMethod }: Pick<OfflineSale, 'paymentMethod'>): boolean =>
  paymentMethod === 'credit' || paymentMethod === 'pay_later';

/** The sale under the server's names too. */
function checkoutOf(sale: OfflineSale) {
  const { ownerOverridePin, payLaterFeeAmount, upfrontDiscountAmount } = sale;
  return {
    ...sale,
    saleId: sale.id,
    discountNgn: sale.discount,
    ...(ownerOverridePin && { overridePin: ownerOverridePin }),
    ...((sale.waivePayLaterFee || sale.feeWaived) && { waivePayLaterFee: true }),
    ...(payLaterFeeAmount != null && { payLaterFeeNgn: payLaterFeeAmount }),
    ...(upfrontDiscountAmount != null && { upfrontDiscountNgn: upfrontDiscountAmount }),
    receiptPreference: sale.receiptPreference || 'none',
    items: sale.items.map(inBaseUnits),
  };
}

/** The server knows neither packs nor cards. */
function inBaseUnits(line: OfflineSaleLine) {
  const perUnit = (price: number) => (line.baseUnitsPerTier > 1 ? round2(price / line.baseUnitsPerTier) : price);
  const unitPrice = perUnit(line.adjustedUnitPrice ?? line.unitPrice);
  return {
    ...line,
    inventoryItemId: line.itemId,
    description: line.name,
    qty: line.totalBaseUnits,
    baseUnitsPerTier: 1,
    tier: 'unit',
    originalTier: line.tier,
    tierCount: line.count,
    catalogUnitPrice: perUnit(line.catalogUnitPrice ?? line.unitPrice),
    adjustedUnitPrice: unitPrice,
    unitPrice,
    ...(line.customUnitPrice != null && { customUnitPrice: perUnit(line.customUnitPrice) }),
    vatExempt: Boolean(line.vatExempt),
    isPrescription: Boolean(line.isPrescription || line.prescriptionId),
  };
}
