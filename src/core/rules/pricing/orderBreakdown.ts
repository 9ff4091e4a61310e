/*
 * Works out an order in one pass, each step on the rounded result of the one before. Rates are
 * settled first, the lines are priced, and the discount is shared over them before margins are
 * summed. Service charge, delivery and VAT then make up the principal, on which the fee for paying
 * later or the discount for paying now is taken. The receipt comes last, from the finished
 * figures. Nothing is stored between calls, and a bad amount throws instead of giving a partial
 * result.
 */
import { present } from '@/core/base/readers';
import {
  DEFAULT_E_PRESCRIPTION_MARGIN_PERCENT,
  DEFAULT_GENERAL_RATE_PERCENT,
  DEFAULT_VAT_RATE_PERCENT,
  normalizeCollectionMode,
  toLegacyFeeModel,
  type FacilityCommercialTerms,
} from './commercialTerms';
import { clampPercent, finiteNumber, lenientNumber, requireAmount, round2, sumOf } from '../numbers';
import {
  CONSULTATION_ORIGIN,
  percentOf,
  priceLine,
  settleLines,
  type CommercialBreakdownLine,
  type CommercialOrderLine,
} from './orderLines';
import { receiptOf, type CommercialOrderBreakdown } from './orderReceipt';
import { computePayLaterAdjustment, computeUpfrontDiscountAdjustment } from './payLater';

type Amount = number | string | null;

export interface CommercialOrderInput {
  lines: readonly CommercialOrderLine[];
  /** "quenmara_consultation", "walk_in" or another word. */
  origin?: string | null;
  isPrescription?: boolean;
  prescriptionId?: string | null;
  commercialTerms?: Partial<FacilityCommercialTerms> | null;
  /** These four win over the terms. */
  ePrescriptionMarginPercent?: Amount;
  generalRatePercent?: Amount;
  vatRatePercent?: Amount;
  collectionMode?: string | null;
  /**
   * In money, not percent, and at most the merchandise subtotal.
   */
  orderDiscount?: Amount;
  /** A fixed charge, which wins over the rule. */
  serviceChargeAmount?: Amount;
  /**
   * When given, it replaces both service charge terms, even where one of its own fields is blank.
   */
  serviceChargePolicy?: { percent?: Amount; minimumNgn?: Amount } | null;
  deliveryFee?: Amount;
  /** Delivery carries VAT only when this is false. */
  deliveryVatExempt?: boolean;
  isPayLaterDeferral?: boolean;
  /** The setting, or the credit policy that holds it; so too the discount. */
  payLaterFee?: unknown;
  waivePayLaterFee?: boolean;
  upfrontDiscount?: unknown;
}

/** The money of a pharmacy order: what the patient pays, and what the facility and the platform receive. */
export function calculateCommercialOrderBreakdown(input: CommercialOrderInput): CommercialOrderBreakdown {
  const terms = input.commercialTerms;
  const fillsPrescription = Boolean(input.isPrescription || input.prescriptionId);
  // An order that fills a prescription counts as a consultation unless it names another origin.
  // The reverse holds too: a consultation is charged as a prescription order even without a
  // prescription.
  const origin = input.origin || (fillsPrescription ? CONSULTATION_ORIGIN : 'walk_in');
  // The order's own word comes first, then the two words in the terms, the newer before the older.
  const collectionMode = normalizeCollectionMode(present(input.collectionMode, terms?.collectionMode, terms?.feeModel));
  const rates = {
    isPrescriptionOrder: fillsPrescription || origin === CONSULTATION_ORIGIN,
    ePrescriptionMarginPercent:
      rateOf(input.ePrescriptionMarginPercent, terms?.ePrescriptionMarginPercent) ??
      DEFAULT_E_PRESCRIPTION_MARGIN_PERCENT,
    generalRatePercent: rateOf(input.generalRatePercent, terms?.generalRatePercent) ?? DEFAULT_GENERAL_RATE_PERCENT,
    vatRatePercent: rateOf(input.vatRatePercent, terms?.vatRatePercent) ?? DEFAULT_VAT_RATE_PERCENT,
    isMarkup: collectionMode === 'markup_on_top',
  };

  // Lines are priced in a first round because sharing the discount needs the subtotal of the whole
  // order.
  const priced = input.lines.map((line) => priceLine(line, rates));
  const merchandiseSubtotal = sumOf(priced.map((line) => line.lineSubtotal));
  const orderDiscount = requireAmount(input.orderDiscount ?? 0, 'orderDiscount');
  // A discount equal to the subtotal is allowed and brings the goods to 0.
  if (orderDiscount > merchandiseSubtotal) throw new Error('orderDiscount cannot exceed merchandiseSubtotal');
  const netMerchandiseSubtotal = round2(merchandiseSubtotal - orderDiscount);

  const lines = settleLines(priced, orderDiscount, rates);
  const merchandiseOf = (some: CommercialBreakdownLine[]) => sumOf(some.map((line) => line.patientLineMerchandise));
  const patientMerchandiseTotal = merchandiseOf(lines);
  const pharmacyMerchandiseProceeds = sumOf(lines.map((line) => line.pharmacyLineProceeds));
  // Summed from the lines and not taken afresh from the subtotal, so the order and its lines
  // cannot differ by a kobo.
  const quenmaraMarginAmount = sumOf(lines.map((line) => line.lineMarginAmount));

  // Charged on the goods after the discount, but before margin and VAT.
  const serviceCharge = serviceChargeOn(netMerchandiseSubtotal, input);
  const deliveryFee = requireAmount(input.deliveryFee ?? 0, 'deliveryFee');

  // The patient's price is taxed, including a margin put on top: 900 of goods with 90 of margin
  // are taxed on 990.
  const taxableSubtotal = merchandiseOf(lines.filter((line) => !line.vatExempt));
  const goodsVatAmount = percentOf(taxableSubtotal, rates.vatRatePercent);
  const serviceChargeVatAmount = percentOf(serviceCharge, rates.vatRatePercent);
  const deliveryVatAmount = input.deliveryVatExempt === false ? percentOf(deliveryFee, rates.vatRatePercent) : 0;
  const vatAmount = sumOf([goodsVatAmount, serviceChargeVatAmount, deliveryVatAmount]);

  // VAT and delivery are part of the base for the fee or discount that follows. With 3800 of
  // goods, 1000 for delivery, a charge of 100 and 307.50 of VAT, a fee of 2.5% is taken on
  // 5207.50.
  const principal = sumOf([patientMerchandiseTotal, deliveryFee, serviceCharge, vatAmount]);
  // The change is kept out of the breakdown, while the other fields are spread into it and exist
  // only when there is something to report.
  const { change, ...adjustment } = adjustmentOn(principal, input);

  // The margin rate is worked back from the money, so an order of mixed lines shows its blend: 300
  // on 3800 is 7.89%. With no net merchandise there is nothing to divide by, and the configured
  // rate is shown.
  const breakdown = {
    currency: 'NGN' as const,
    origin,
    isPrescription: rates.isPrescriptionOrder || lines.some((line) => line.isPrescriptionLine),
    merchandiseSubtotal,
    orderDiscount,
    netMerchandiseSubtotal,
    marginRatePercent: netMerchandiseSubtotal
      ? round2((quenmaraMarginAmount / netMerchandiseSubtotal) * 100)
      : rates[rates.isPrescriptionOrder ? 'ePrescriptionMarginPercent' : 'generalRatePercent'],
    ePrescriptionMarginPercent: rates.ePrescriptionMarginPercent,
    generalRatePercent: rates.generalRatePercent,
    quenmaraMarginAmount,
    collectionMode,
    feeModel: toLegacyFeeModel(collectionMode),
    patientMerchandiseTotal,
    pharmacyMerchandiseProceeds,
    deliveryFee,
    deliveryVatAmount,
    serviceCharge,
    vatRatePercent: rates.vatRatePercent,
    taxableSubtotal,
    exemptSubtotal: merchandiseOf(lines.filter((line) => line.vatExempt)),
    goodsVatAmount,
    serviceChargeVatAmount,
    vatAmount,
    ...adjustment,
    total: Math.max(0, round2(principal + change)),
    // The facility earns the fee for paying later and bears the discount for paying now.
    netFacilityProceeds: Math.max(0, round2(pharmacyMerchandiseProceeds + change)),
    netQuenmaraProceeds: round2(quenmaraMarginAmount + serviceCharge),
    lines,
  };
  return { ...breakdown, receiptLines: receiptOf(breakdown) };
}

/** The first that reads as a number, as a percentage. */
function rateOf(...rates: unknown[]): number | undefined {
  // Text such as "12 kg" reads as null and gives way to the next candidate, and to the caller's
  // default when none is left.
  const rate = present(...rates.map(finiteNumber));
  return rate === undefined ? undefined : clampPercent(rate);
}

function serviceChargeOn(merchandise: number, input: CommercialOrderInput): number {
  const { serviceChargeAmount, serviceChargePolicy: rule, commercialTerms: terms } = input;
  // A fixed charge of 0 counts as given and switches the rule off. The caps and the exception for
  // empty orders belong to the rule and do not touch a fixed charge.
  if (serviceChargeAmount != null) return requireAmount(serviceChargeAmount, 'serviceChargeAmount');
  return rule
    ? inlineServiceFee(merchandise, rule.percent, rule.minimumNgn)
    : inlineServiceFee(merchandise, terms?.serviceChargePercent, terms?.serviceChargeMinNgn);
}

/**
 * These limit the configured percentage and minimum, not the resulting charge, which grows with
 * the order.
 */
const MAX_SERVICE_CHARGE_PERCENT = 20;
const MAX_SERVICE_CHARGE_MINIMUM_NGN = 20_000;

/** A service charge by rule: whole naira, and none on an empty order. */
function inlineServiceFee(base: number, percent: unknown, minimum: unknown): number {
  if (base <= 0) return 0;
  // The "|| 0" catches NaN, which would otherwise pass through both Math.max and Math.min and
  // spoil the total.
  const within = (value: unknown, most: number) => Math.min(Math.max(lenientNumber(value) || 0, 0), most);
  const least = Math.round(within(minimum, MAX_SERVICE_CHARGE_MINIMUM_NGN));
  // The larger of the two is charged: 2% of 3800 is 76, so a minimum of 100 wins.
  return Math.max(least, Math.round((base * within(percent, MAX_SERVICE_CHARGE_PERCENT)) / 100));
}

/** The fee for paying later, else the discount for paying now; `change` is what it adds to the total. */
function adjustmentOn(principalNgn: number, input: CommercialOrderInput) {
  // The two exclude each other: an order that is paid later does not get the discount for paying
  // now.
  if (input.isPayLaterDeferral) {
    const { payLaterFee: policy, waivePayLaterFee: waived } = input;
    const fee = computePayLaterAdjustment({ principalNgn, policy, waived });
    // A waived fee goes on with its label although it adds nothing, so that the receipt can still
    // name it.
    if (!fee.applied && !fee.waived) return { change: 0 };
    return {
      change: fee.feeNgn,
      payLaterFeeNgn: fee.feeNgn,
      payLaterFeeLabel: fee.label,
      payLaterFeeWaived: fee.waived,
    };
  }
  const discount = computeUpfrontDiscountAdjustment({ principalNgn, policy: input.upfrontDiscount });
  // Without a discount the label is left out too, so the breakdown has no empty discount fields.
  if (!discount.applied) return { change: 0 };
  return {
    change: -discount.discountNgn,
    upfrontDiscountNgn: discount.discountNgn,
    upfrontDiscountLabel: discount.label,
  };
}
