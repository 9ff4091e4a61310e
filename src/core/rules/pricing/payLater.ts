import { fieldsOf, isRecord, present, text } from '@/core/base/readers';
import { clampPercent, lenientNumber, round2 } from '../numbers';

export const DEFAULT_PAY_LATER_FEE_LABEL = 'Deferred Billing Admin Fee';
export const DEFAULT_UPFRONT_DISCOUNT_LABEL = 'Upfront Payment Discount';

/** What a facility adds to, or takes off, an amount owed. */
export interface UpfrontDiscountConfig {
  mode: 'flat_kobo' | 'flat_percent' | 'none';
  /** Whole kobo, or a percentage up to 100. */
  value: number;
  label: string;
}

export interface PayLaterFeeConfig extends UpfrontDiscountConfig {
  /** Staff may waive the fee on a single invoice. */
  allowPerInvoiceWaiver: boolean;
}

export function normalizeUpfrontDiscountConfig(setting?: unknown): UpfrontDiscountConfig {
  return normalize(setting, DEFAULT_UPFRONT_DISCOUNT_LABEL);
}

export function normalizePayLaterFeeConfig(setting?: unknown): PayLaterFeeConfig {
  const { mode, value, label } = normalize(setting, DEFAULT_PAY_LATER_FEE_LABEL);
  return { mode, value, allowPerInvoiceWaiver: Boolean(fieldsOf(setting).allowPerInvoiceWaiver), label };
}

function normalize(setting: unknown, defaultLabel: string): UpfrontDiscountConfig {
  const fields = fieldsOf(setting);
  const number = lenientNumber(fields.value ?? 0);
  const value = Number.isFinite(number) ? Math.max(0, number) : 0;
  const label = text(fields.label)?.trim() ?? defaultLabel;
  if (fields.mode === 'flat_kobo') return { mode: 'flat_kobo', value: Math.round(value), label };
  if (fields.mode === 'flat_percent') return { mode: 'flat_percent', value: clampPercent(value), label };
  return { mode: 'none', value: 0, label };
}

export interface PayLaterRequest {
  principalNgn?: unknown;
  /** The fee's setting, or under `policy` the credit policy that holds it. */
  config?: unknown;
  policy?: unknown;
  waived?: unknown;
  /** The older name of `waived`. */
  waiveFee?: unknown;
}

export interface PayLaterAdjustment {
  principalNgn: number;
  feeNgn: number;
  feeKobo: number;
  waived: boolean;
  waiverAllowed: boolean;
  /** A waiver was asked for and isn't allowed: the fee stands. */
  waiverDenied: boolean;
  applied: boolean;
  label: string;
  mode: PayLaterFeeConfig['mode'];
  value: number;
  totalWithFeeNgn: number;
  /** The platform takes no share of the fee. */
  quenmaraCutNgn: 0;
}

export function computePayLaterAdjustment(request: PayLaterRequest): PayLaterAdjustment {
  const setting = normalizePayLaterFeeConfig(settingOf(request, 'payLaterFee'));
  const { allowPerInvoiceWaiver: waiverAllowed, label, mode, value } = setting;
  const principalNgn = Math.max(0, round2(request.principalNgn));
  const due = amountOn(principalNgn, setting);
  // A fee that rounds to nothing is due all the same, and so can be waived.
  const isWaiverAsked = Boolean(request.waived ?? request.waiveFee) && value > 0 && principalNgn > 0;
  const waived = isWaiverAsked && waiverAllowed;
  const feeNgn = waived ? 0 : due;
  return {
    principalNgn,
    feeNgn,
    feeKobo: Math.round(feeNgn * 100),
    waived,
    waiverAllowed,
    waiverDenied: isWaiverAsked && !waiverAllowed,
    applied: feeNgn > 0,
    label,
    mode,
    value,
    totalWithFeeNgn: round2(principalNgn + feeNgn),
    quenmaraCutNgn: 0,
  };
}

export interface UpfrontDiscountRequest {
  principalNgn?: unknown;
  subtotalNgn?: unknown;
  /** The discount's setting, or under `policy` the credit policy that holds it. */
  config?: unknown;
  policy?: unknown;
}

export interface UpfrontDiscountAdjustment {
  principalNgn: number;
  discountNgn: number;
  discountKobo: number;
  applied: boolean;
  label: string;
  mode: UpfrontDiscountConfig['mode'];
  value: number;
  netPayableNgn: number;
  totalAfterDiscountNgn: number;
  quenmaraCutNgn: 0;
}

export function computeUpfrontDiscountAdjustment(request: UpfrontDiscountRequest): UpfrontDiscountAdjustment {
  const setting = normalizeUpfrontDiscountConfig(settingOf(request, 'upfrontDiscount'));
  const principalNgn = Math.max(0, round2(request.principalNgn ?? request.subtotalNgn));
  const discountNgn = Math.min(principalNgn, amountOn(principalNgn, setting));
  const netPayableNgn = round2(principalNgn - discountNgn);
  return {
    principalNgn,
    discountNgn,
    discountKobo: Math.round(discountNgn * 100),
    applied: discountNgn > 0,
    label: setting.label,
    mode: setting.mode,
    value: setting.value,
    netPayableNgn,
    totalAfterDiscountNgn: netPayableNgn,
    quenmaraCutNgn: 0,
  };
}

/** The fee or discount that a setting makes of an amount; nothing on nothing. */
function amountOn(principal: number, { mode, value }: UpfrontDiscountConfig): number {
  if (principal <= 0) return 0;
  return round2(mode === 'flat_kobo' ? value / 100 : (principal * value) / 100);
}

function settingOf({ config, policy }: { config?: unknown; policy?: unknown }, member: string): unknown {
  return present(config, isRecord(policy) && member in policy ? policy[member] : policy);
}
