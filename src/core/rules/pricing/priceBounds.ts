/*
 * Measures how far an order's prices were moved from the catalogue's and lists each breach of the
 * attendant's limits. Every line first becomes either a measured change or a message saying why it
 * can't be measured. Measured changes are judged one at a time against the markup or the discount
 * cap, then summed, with the order's own discount added, so that small reductions can't pile up
 * past a cap. The verdict follows from the list alone: prices are within bounds exactly when it is
 * empty.
 */
import { countOf } from '../answers';
import { finiteNumber, round2 } from '../numbers';
import { DEFAULT_VAT_RATE_PERCENT } from './commercialTerms';

/** How far an attendant may move a price from the catalogue's. A cap of 0 is not set. */
export interface PosPricingPolicy {
  allowAttendantDiscount: boolean;
  maxAttendantDiscountPercent: number;
  maxAttendantDiscountAmount: number;
  allowAttendantMarkup: boolean;
  maxAttendantMarkupPercent: number;
  maxAttendantMarkupAmount: number;
  requirePinOutsideBounds: boolean;
  allowManagerOverride: boolean;
  vatRatePercent: number;
}

export const DEFAULT_POS_PRICING_POLICY: Readonly<PosPricingPolicy> = {
  allowAttendantDiscount: false,
  maxAttendantDiscountPercent: 0,
  maxAttendantDiscountAmount: 0,
  allowAttendantMarkup: false,
  maxAttendantMarkupPercent: 0,
  maxAttendantMarkupAmount: 0,
  requirePinOutsideBounds: true,
  allowManagerOverride: true,
  vatRatePercent: DEFAULT_VAT_RATE_PERCENT,
};

/**
 * The policy may be partial: a missing permission counts as refused and a missing cap as not set.
 */
export interface AttendantBoundsRequest {
  policy: Partial<PosPricingPolicy>;
  lines: readonly { qty: unknown; catalogUnitPrice: unknown; adjustedUnitPrice: unknown }[];
  /** A discount on the whole order, in naira. */
  orderDiscount?: unknown;
}

export interface AttendantBoundsVerdict {
  withinBounds: boolean;
  requiresOverridePin: boolean;
  violations: string[];
}

/** Whether an order's prices are the attendant's to give, with everything that speaks against it. */
export function evaluateAttendantPriceBounds(request: AttendantBoundsRequest): AttendantBoundsVerdict {
  const { policy } = request;
  const markupCap: Cap = {
    isAllowed: Boolean(policy.allowAttendantMarkup),
    percent: capOf(policy.maxAttendantMarkupPercent),
    amount: round2(capOf(policy.maxAttendantMarkupAmount)),
  };
  const discountCap: Cap = {
    isAllowed: Boolean(policy.allowAttendantDiscount),
    percent: capOf(policy.maxAttendantDiscountPercent),
    amount: round2(capOf(policy.maxAttendantDiscountAmount)),
  };
  const orderDiscount = amountOf(request.orderDiscount ?? 0);
  const lines = request.lines.map(changeOf);
  // Lines that couldn't be measured are left out of the combined sums, but their message already
  // puts the order out of bounds.
  const changes = lines.filter((line) => typeof line !== 'string');

  const violations = [
    ...(orderDiscount === null ? ['Order discount must be a finite non-negative number'] : []),
    ...lines.flatMap((line, index) => {
      // An unchanged price goes to the discount rule too, which returns nothing for an amount of
      // 0.
      const found =
        typeof line === 'string' ? [line] : line.isMarkup ? onMarkup(line, markupCap) : onDiscount(line, discountCap);
      return found.map((violation) => `Line ${index + 1}: ${violation}`);
    }),
    ...onAllMarkups(changes, markupCap),
    ...onAllDiscounts(changes, round2(orderDiscount), discountCap),
  ];
  const withinBounds = violations.length === 0;
  // Only an explicit false switches the PIN off; a policy that leaves the setting out still asks
  // for it.
  return { withinBounds, requiresOverridePin: !withinBounds && policy.requirePinOutsideBounds !== false, violations };
}

interface Cap {
  isAllowed: boolean;
  percent: number;
  amount: number;
}

/** How far a line's price was moved. */
interface Change {
  isMarkup: boolean;
  /** The line at the catalogue's price. */
  catalogValue: number;
  amount: number;
  percent: number;
}

/** The change, or what makes it impossible to tell. */
function changeOf(line: AttendantBoundsRequest['lines'][number]): Change | string {
  const qty = amountOf(line.qty);
  const catalog = amountOf(line.catalogUnitPrice);
  const adjusted = amountOf(line.adjustedUnitPrice);
  if (qty === null) return 'quantity must be a finite non-negative number';
  if (catalog === null || adjusted === null) return 'prices must be finite non-negative numbers';
  // Prices are rounded to kobo before they are compared, so a difference that vanishes in rounding
  // is no change.
  const listed = round2(catalog);
  // The sign gives the direction, and the amount covers the whole quantity: 3.33 lowered to 3 is
  // -0.33, and over 1.5 units that makes ₦0.50. The percentage is per unit, so quantity doesn't
  // affect it.
  const change = round2(round2(adjusted) - listed);
  return {
    isMarkup: change > 0,
    catalogValue: listed * qty,
    amount: round2(Math.abs(change) * qty),
    percent: listed ? (Math.abs(change) / listed) * 100 : 0,
  };
}

function onMarkup({ amount, percent, catalogValue }: Change, cap: Cap): string[] {
  if (!amount) return [];
  if (!cap.isAllowed) return ['attendant upward price adjustment is not permitted'];
  // A permission without any cap allows nothing. This has to come before the cap checks, because a
  // cap of 0 would never count as exceeded there.
  if (!cap.percent && !cap.amount) return ['attendant upward price adjustment cap is 0'];
  // A catalogue price of 0 yields a change of 0%, which would pass any percentage cap, so such a
  // markup needs an amount cap to be judged at all.
  return those(
    !catalogValue && !cap.amount && 'cannot verify percentage markup on ₦0 catalog price without a fixed amount cap',
    exceeds(percent, cap.percent) && 'retail price markup exceeds attendant limit',
    exceeds(amount, cap.amount) && `markup ₦${amount} exceeds attendant limit of ₦${cap.amount}`,
  );
}

function onDiscount({ amount, percent }: Change, cap: Cap): string[] {
  if (!amount) return [];
  if (!cap.isAllowed) return ['attendant discount is not permitted'];
  if (!cap.percent && !cap.amount) return ['attendant discount cap is 0'];
  return those(
    exceeds(percent, cap.percent) && `discount ${round2(percent)}% exceeds attendant limit of ${cap.percent}%`,
    exceeds(amount, cap.amount) && `discount ₦${amount} exceeds attendant limit of ₦${cap.amount}`,
  );
}

/**
 * Sums are held to the amount cap only; percentages of markups are judged line by line. Nothing is
 * added when markups aren't permitted, as the lines have reported that themselves.
 */
function onAllMarkups(changes: Change[], cap: Cap): string[] {
  const total = totalOf(changes.map(({ isMarkup, amount }) => (isMarkup ? amount : 0)));
  return those(
    cap.isAllowed &&
      exceeds(total, cap.amount) &&
      `Combined markup ₦${total} exceeds attendant limit of ₦${cap.amount}`,
  );
}

function onAllDiscounts(changes: Change[], orderDiscount: number, cap: Cap): string[] {
  // Markups enter as 0, so raising one price can't make room for a deeper discount on another.
  const total = totalOf([orderDiscount, ...changes.map(({ isMarkup, amount }) => (isMarkup ? 0 : amount))]);
  // Takes in every measured line, marked up or not. Rounding matters: two lines of 4.995 come to
  // 10, so ₦1 off is exactly 10%, where the raw 9.99 would give 10.01% and break a 10% cap.
  const catalogValue = totalOf(changes.map((change) => change.catalogValue));
  // Without permission or a cap, each discounted line has its own message already, so only the
  // order's discount is left to report.
  if (!cap.isAllowed) return those(orderDiscount > 0 && 'Order-level attendant discount is not permitted');
  if (!cap.percent && !cap.amount) return those(orderDiscount > 0 && 'Order-level attendant discount cap is 0');
  // A catalogue value of 0 gives 0% here to avoid dividing by zero; the last check below then
  // reports a discount that no amount cap covers.
  const percent = catalogValue ? (total / catalogValue) * 100 : 0;
  return those(
    exceeds(total, cap.amount) && `Combined discount ₦${total} exceeds attendant limit of ₦${cap.amount}`,
    exceeds(percent, cap.percent) && `Combined discount ${round2(percent)}% exceeds attendant limit of ${cap.percent}%`,
    total > 0 &&
      !catalogValue &&
      !cap.amount &&
      'Combined discount cannot be verified against percentage cap when total catalog value is ₦0',
  );
}

/** Rounded after each line, as a till adds them up: halves of a kobo would tip a discount over its cap. */
const totalOf = (amounts: number[]): number => amounts.reduce((total, amount) => round2(total + amount), 0);

/** A cap of 0 is not set. The slack is for what floating-point division leaves behind. */
const exceeds = (value: number, cap: number): boolean => cap > 0 && value > cap + 0.000001;

/**
 * A negative cap becomes 0 and so counts as not set.
 */
const capOf = (value: unknown): number => Math.max(0, countOf(value));

/**
 * Zero is a valid amount and null means unusable, so callers must compare with null and not test
 * for truth.
 */
function amountOf(value: unknown): number | null {
  const number = finiteNumber(value);
  return number === null || number < 0 ? null : number;
}

/**
 * Lets each rule be written as a condition followed by its message; conditions that fail leave
 * false, which is dropped while the order of the messages stays.
 */
const those = (...violations: (string | false)[]): string[] => violations.filter((violation) => violation !== false);
