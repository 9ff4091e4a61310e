import { lenientNumber, round2 } from '../numbers';

/** The prices recommended for one stock item. */
export interface WholesalePriceSignal {
  itemId: string;
  name: string;
  recommendedPackPrice: number;
  recommendedUnitPrice: number;
  recommendedCardPrice?: number;
}

/** What was typed over them. */
export interface WholesalePriceEdits {
  packPrice?: string;
  unitPrice?: string;
  cardPrice?: string;
}

export interface WholesalePriceAdjustment {
  itemId: string;
  packPrice: number;
  cardPrice?: number;
  unitPrice: number;
}

/** The item's new prices; one that isn't above 0 fails and names itself. */
export function resolveWholesaleSignalAdjustment(
  signal: WholesalePriceSignal,
  edits: WholesalePriceEdits = {},
): WholesalePriceAdjustment {
  const priceOf = (word: string, edit: string | undefined, recommended?: number) => {
    const price = edit?.trim() ? lenientNumber(edit) : (recommended ?? NaN);
    if (!Number.isFinite(price) || price <= 0) {
      throw new Error(`${signal.name || signal.itemId}: ${word} must be greater than ₦0`);
    }
    return round2(price);
  };
  const packPrice = priceOf('pack price', edits.packPrice, signal.recommendedPackPrice);
  const unitPrice = priceOf('unit price', edits.unitPrice, signal.recommendedUnitPrice);
  const hasCardPrice = edits.cardPrice?.trim() || (signal.recommendedCardPrice ?? 0) > 0;
  return {
    itemId: signal.itemId,
    packPrice,
    ...(hasCardPrice && { cardPrice: priceOf('card price', edits.cardPrice, signal.recommendedCardPrice) }),
    unitPrice,
  };
}
