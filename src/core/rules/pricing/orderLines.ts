import { resolveLineUnitPrice, type LinePriceRequest, type ResolvedLineUnitPrice } from './linePrice';
import { finiteNumber, round2, sumOf } from '../numbers';

/** An order that fills the prescription of a consultation on the platform. */
export const CONSULTATION_ORIGIN = 'quenmara_consultation';

export interface CommercialOrderLine extends LinePriceRequest {
  qty: number | string | null;
  itemId?: string;
  name?: string;
  /** A line that doesn't say follows the order. */
  isPrescription?: boolean;
  prescriptionId?: string | null;
  origin?: string | null;
  vatExempt?: boolean;
}

interface PricedLine extends ResolvedLineUnitPrice {
  itemId?: string;
  name?: string;
  qty: number;
  catalogLineSubtotal: number;
  lineSubtotal: number;
  isPrescriptionLine: boolean;
  /** The platform's share of the line's price. */
  marginRatePercent: number;
  vatExempt: boolean;
}

export interface CommercialBreakdownLine extends PricedLine {
  allocatedOrderDiscount: number;
  netLineSubtotal: number;
  lineMarginAmount: number;
  /** What the patient pays for the goods, and what the facility keeps of it. */
  patientLineMerchandise: number;
  pharmacyLineProceeds: number;
  lineVatAmount: number;
}

export interface OrderRates {
  isPrescriptionOrder: boolean;
  ePrescriptionMarginPercent: number;
  generalRatePercent: number;
  vatRatePercent: number;
  /** The margin goes on top of the price; else it comes out of the facility's proceeds. */
  isMarkup: boolean;
}

export const percentOf = (amount: number, percent: number): number => round2((amount * percent) / 100);

export function priceLine(line: CommercialOrderLine, rates: OrderRates): PricedLine {
  const qty = finiteNumber(line.qty);
  if (qty === null || qty <= 0) throw new Error('Line qty must be a finite positive number');
  const price = resolveLineUnitPrice({ ...line, catalogUnitPrice: line.catalogUnitPrice ?? line.unitPrice ?? 0 });
  const isPrescriptionLine =
    Boolean(line.prescriptionId) ||
    line.origin === CONSULTATION_ORIGIN ||
    (line.isPrescription !== false && (Boolean(line.isPrescription) || rates.isPrescriptionOrder));
  return {
    ...price,
    itemId: line.itemId,
    name: line.name,
    qty,
    catalogLineSubtotal: round2(price.catalogUnitPrice * qty),
    lineSubtotal: round2(price.adjustedUnitPrice * qty),
    isPrescriptionLine,
    marginRatePercent: isPrescriptionLine ? rates.ePrescriptionMarginPercent : rates.generalRatePercent,
    vatExempt: Boolean(line.vatExempt),
  };
}

/** Every line with its part of the order's discount, the platform's margin, and who pays and keeps what. */
export function settleLines(lines: PricedLine[], orderDiscount: number, rates: OrderRates): CommercialBreakdownLine[] {
  const nets = withDiscount(lines, orderDiscount);
  return withMargins(nets, rates.isMarkup).map((line) => {
    const { netLineSubtotal: net, lineMarginAmount: margin } = line;
    const patientLineMerchandise = rates.isMarkup ? round2(net + margin) : net;
    return {
      ...line,
      patientLineMerchandise,
      pharmacyLineProceeds: rates.isMarkup ? net : round2(net - margin),
      lineVatAmount: line.vatExempt ? 0 : percentOf(patientLineMerchandise, rates.vatRatePercent),
    };
  });
}

/** Shares the discount out by the lines' worth; what rounding leaves over goes where there is room for it. */
function withDiscount(lines: PricedLine[], discount: number) {
  const worth = sumOf(lines.map((line) => line.lineSubtotal));
  const last = lines.findLast((line) => line.lineSubtotal > 0);
  let left = discount;
  const take = (most: number) => {
    const taken = Math.min(most, left);
    left = round2(left - taken);
    return taken;
  };
  return lines
    .map((line) => {
      const fair = line === last ? left : round2((discount * line.lineSubtotal) / worth);
      return { line, share: take(Math.min(line.lineSubtotal, fair)) };
    })
    .map(({ line, share }) => {
      const allocatedOrderDiscount = round2(share + take(round2(line.lineSubtotal - share)));
      return { ...line, allocatedOrderDiscount, netLineSubtotal: round2(line.lineSubtotal - allocatedOrderDiscount) };
    });
}

/**
 * Margins line by line. Under one rate they add up to the margin on the whole order: the kobo that rounding each
 * line won or lost are put right from the last line on, one a line.
 */
function withMargins<Line extends PricedLine & { netLineSubtotal: number }>(lines: Line[], isMarkup: boolean) {
  const settled = lines.map((line) => ({
    ...line,
    lineMarginAmount: percentOf(line.netLineSubtotal, line.marginRatePercent),
  }));
  const [rate, ...otherRates] = new Set(lines.map((line) => line.marginRatePercent));
  if (rate === undefined || otherRates.length) return settled;

  const due = percentOf(sumOf(lines.map((line) => line.netLineSubtotal)), rate);
  let kobo = Math.round((due - sumOf(settled.map((line) => line.lineMarginAmount))) * 100);
  const step = Math.sign(kobo);
  for (let before = 0; kobo !== 0 && kobo !== before;) {
    before = kobo;
    for (const line of settled.filter((each) => each.netLineSubtotal > 0).reverse()) {
      const margin = round2(line.lineMarginAmount + step / 100);
      if (kobo === 0 || margin < 0 || (!isMarkup && margin > line.netLineSubtotal)) continue;
      line.lineMarginAmount = margin;
      kobo -= step;
    }
  }
  return settled;
}
