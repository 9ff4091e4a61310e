/*
 * Turns an attendant's request into the price to charge and a record of the change. The catalogue
 * price is checked first, then one way of pricing is chosen: a custom price, an adjustment or a
 * plain unit price, in that order. Difference, percentage and direction are then worked out from
 * the resulting price, so they describe what is charged and not what was asked.
 */
import { finiteNumber, requireAmount, round2 } from '../numbers';

type Amount = number | string | null;

/** What an attendant made of a line's price. */
export interface LinePriceRequest {
  catalogUnitPrice?: Amount;
  /** A new price, which wins over any adjustment. */
  customUnitPrice?: Amount;
  /**
   * Ignored in the modes "percent" and "fixed".
   */
  unitPrice?: Amount;
  /** "none", "custom_price", "percent" or "fixed". */
  adjustmentMode?: string | null;
  adjustmentValue?: Amount;
  adjustmentDirection?: string | null;
}

export interface ResolvedLineUnitPrice {
  catalogUnitPrice: number;
  adjustedUnitPrice: number;
  /** Negative for a discount. */
  adjustmentDelta: number;
  /** The size of the change, up or down. */
  adjustmentPercent: number;
  adjustmentMode: string;
  adjustmentDirection: 'up' | 'down' | null;
}

/** The unit price to charge. A bad number fails with its message. */
export function resolveLineUnitPrice(request: LinePriceRequest): ResolvedLineUnitPrice {
  const catalog = requireAmount(request.catalogUnitPrice, 'catalogUnitPrice');
  const { price: adjusted, mode } = adjust(catalog, request);
  // Rounded again, since subtracting two rounded prices can leave a binary remainder.
  const delta = round2(adjusted - catalog);
  return {
    catalogUnitPrice: catalog,
    adjustedUnitPrice: adjusted,
    adjustmentDelta: delta,
    adjustmentPercent: catalog ? round2((Math.abs(delta) / catalog) * 100) : adjusted ? 100 : 0,
    adjustmentMode: mode,
    adjustmentDirection: delta > 0 ? 'up' : delta < 0 ? 'down' : null,
  };
}

function adjust(catalog: number, request: LinePriceRequest): { price: number; mode: string } {
  const { customUnitPrice, unitPrice, adjustmentValue } = request;
  const mode = request.adjustmentMode ?? 'none';
  if (customUnitPrice != null || mode === 'custom_price') {
    // In the mode "custom_price" the price may stand in any of these fields, and the catalogue
    // price is kept when none is given. A bad one is reported as customUnitPrice whichever field
    // it came from.
    const price = requireAmount(customUnitPrice ?? unitPrice ?? adjustmentValue ?? catalog, 'customUnitPrice');
    return { price, mode: 'custom_price' };
  }
  if (mode === 'percent' || mode === 'fixed') {
    const change = signedChange(request);
    const price = mode === 'fixed' ? catalog + change : catalog * (1 + change / 100);
    // A reduction larger than the price ends at 0: 100 less 150 is charged as 0.
    return { price: Math.max(0, round2(price)), mode };
  }
  // The mode goes back as it came, even a word that is not known here.
  if (unitPrice == null) return { price: catalog, mode };
  const price = requireAmount(unitPrice, 'unitPrice');
  return { price, mode: price === catalog ? 'none' : 'custom_price' };
}

function signedChange({ adjustmentValue, adjustmentDirection }: LinePriceRequest): number {
  const value = finiteNumber(adjustmentValue ?? 0);
  if (value === null) throw new Error('adjustmentValue must be a finite number');
  if (adjustmentDirection && value < 0) {
    throw new Error('adjustmentValue cannot be negative when adjustmentDirection is provided');
  }
  // Without a direction the sign of the value decides, so -10 lowers the price.
  return adjustmentDirection === 'down' ? -value : value;
}
