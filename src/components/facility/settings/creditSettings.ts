/** The credit and pay-later policy as it is edited: money is typed in naira and stored in kobo. */
import type { Loose } from '@/core/base/readers';
import { figureOf } from '@/core/rules/answers';
import { clampPercent, round2 } from '@/core/rules/numbers';
import {
  DEFAULT_PAY_LATER_FEE_LABEL,
  DEFAULT_UPFRONT_DISCOUNT_LABEL,
  normalizePayLaterFeeConfig,
  normalizeUpfrontDiscountConfig,
  type UpfrontDiscountConfig,
} from '@/core/rules/pricing/payLater';

import { typedAmount } from '../money/typedAmount';

export const CREDIT_FIELDS = [
  'creditEnabled',
  'payLaterAllowed',
  'defaultCreditLimitKobo',
  'creditReportReleaseMode',
  'payLaterFee',
  'upfrontDiscount',
];

export interface TypedAdjustment {
  mode: UpfrontDiscountConfig['mode'];
  value: string;
  label: string;
}

export interface CreditSettings {
  creditEnabled: boolean;
  payLaterAllowed: boolean;
  storedLimitKobo: number;
  limit: string;
  releaseMode: 'allow_with_balance_due' | 'require_override_or_settlement';
  fee: TypedAdjustment;
  allowsWaiver: boolean;
  discount: TypedAdjustment;
}

export function readCreditSettings(stored: Loose): CreditSettings {
  const storedLimitKobo = Math.max(0, figureOf(stored.defaultCreditLimitKobo) ?? 0);
  const fee = normalizePayLaterFeeConfig(stored.payLaterFee);
  return {
    creditEnabled: stored.creditEnabled === true,
    payLaterAllowed: stored.payLaterAllowed === true,
    storedLimitKobo,
    limit: limitText(storedLimitKobo),
    releaseMode:
      stored.creditReportReleaseMode === 'allow_with_balance_due'
        ? 'allow_with_balance_due'
        : 'require_override_or_settlement',
    fee: asTyped(fee),
    allowsWaiver: fee.allowPerInvoiceWaiver,
    discount: asTyped(normalizeUpfrontDiscountConfig(stored.upfrontDiscount)),
  };
}

export function creditFault({ limit, fee, discount }: CreditSettings): string | undefined {
  // A blank is no 0: that would be unlimited credit, or no fee at all.
  if (typedAmount(limit) === undefined) return 'Credit limit must be 0 (uncapped) or a positive amount in ₦';
  const isUnreadable = [fee, discount].some(({ mode, value }) => mode !== 'none' && typedAmount(value) === undefined);
  return isUnreadable ? 'Enter the fee or discount as a number' : undefined;
}

export function creditBody(settings: CreditSettings) {
  const { creditEnabled, payLaterAllowed, storedLimitKobo, limit } = settings;
  return {
    creditEnabled,
    payLaterAllowed,
    // The field shows whole naira: a limit that nobody edited keeps its kobo.
    defaultCreditLimitKobo: limit === limitText(storedLimitKobo) ? storedLimitKobo : koboOf(typedAmount(limit) ?? 0),
    creditReportReleaseMode: settings.releaseMode,
    payLaterFee: {
      ...asStored(settings.fee, DEFAULT_PAY_LATER_FEE_LABEL),
      allowPerInvoiceWaiver: settings.allowsWaiver,
    },
    upfrontDiscount: asStored(settings.discount, DEFAULT_UPFRONT_DISCOUNT_LABEL),
  };
}

const limitText = (kobo: number) => String(Math.round(kobo / 100));
const koboOf = (amount: number) => Math.round(round2(amount) * 100);

const asTyped = ({ mode, value, label }: UpfrontDiscountConfig): TypedAdjustment => ({
  mode,
  value: String(mode === 'flat_kobo' ? value / 100 : value),
  label,
});

function asStored({ mode, value, label }: TypedAdjustment, usualLabel: string): UpfrontDiscountConfig {
  const number = typedAmount(value) ?? 0;
  const values = { none: 0, flat_kobo: koboOf(number), flat_percent: clampPercent(number) };
  return { mode, value: values[mode], label: label.trim() || usualLabel };
}
