export type PackagingTier = 'pack' | 'card' | 'unit';

/** Sizes are in base units, amounts in naira. */
export interface CounterPackaging {
  packSize: number;
  cardSize?: number;
  pricing: { packPrice: number; cardPrice?: number; unitPrice: number };
  costPricing?: { packCost?: number; cardCost?: number; unitCost?: number };
}

/** Stock is kept in base units, and sold by the pack, by the card or loose. */
export class PackagingUnitConverter {
  static convertToLooseBaseUnits(tier: PackagingTier, count: number, { packSize, cardSize }: CounterPackaging): number {
    checkCount(count);
    if (tier === 'pack') return count * packSize;
    if (tier === 'unit') return count;
    if (tier !== 'card') throw unsupported(tier);
    if (!cardSize) throw new Error('Packaging does not define cardSize');
    return count * cardSize;
  }

  static calculateTierPrice(tier: PackagingTier, count: number, { cardSize, pricing }: CounterPackaging): number {
    checkCount(count);
    if (tier === 'pack') return count * pricing.packPrice;
    if (tier === 'unit') return count * pricing.unitPrice;
    if (tier !== 'card') throw unsupported(tier);
    if (pricing.cardPrice != null) return count * pricing.cardPrice;
    if (!cardSize) throw new Error('Packaging does not define cardPrice or cardSize');
    return count * cardSize * pricing.unitPrice;
  }

  /** Nothing where the packaging doesn't tell. */
  static calculateTierCost(tier: PackagingTier, count: number, packaging: CounterPackaging): number | undefined {
    const { cardSize, costPricing } = packaging;
    if (!costPricing) return undefined;
    checkCount(count);
    const { packCost, cardCost, unitCost } = costPricing;
    const cost = { pack: packCost, card: cardCost, unit: unitCost }[tier];
    if (typeof cost === 'number') return count * cost;
    return tier === 'card' && cardSize && unitCost != null ? count * cardSize * unitCost : undefined;
  }
}

function checkCount(count: number): void {
  if (!Number.isFinite(count) || count < 0) throw new Error('count must be a non-negative finite number');
}

const unsupported = (tier: string) => new Error(`Unsupported packaging tier: ${tier}`);
