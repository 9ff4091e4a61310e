import { lenientNumber, round2 } from './numbers';

/** An amount in whole units, as the device's language writes money. */
export function currency(amount: unknown, code = 'NGN'): string {
  const number = readable(amount);
  if (number === null) return '—';
  try {
    // Some number formatters refuse a highest count of digits below the currency's own lowest.
    const whole = { minimumFractionDigits: 0, maximumFractionDigits: 0 };
    return number.toLocaleString(undefined, { style: 'currency', currency: code, ...whole });
  } catch {
    return `${code === 'NGN' ? '₦' : ''}${number.toLocaleString()}`;
  }
}

/** An amount in naira as bills show it, kobo only where there are any: "₦12,500.5". What is no number reads as 0. */
export const naira = (amount: unknown): string => `₦${round2(amount).toLocaleString('en-NG')}`;

/** A share as the server sends it: up to 1 it is a fraction, above a percentage already. */
export function percent(value: unknown, digits = 0): string {
  const number = readable(value);
  return number === null ? '—' : `${(number <= 1 ? number * 100 : number).toFixed(digits)}%`;
}

function readable(value: unknown): number | null {
  const number = value === null ? NaN : lenientNumber(value);
  return Number.isNaN(number) ? null : number;
}
