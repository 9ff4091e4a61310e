import { lenientNumber, round2 } from './numbers';

// To prepare a language takes a phone far longer than to write with it, and a bill has many amounts: it is kept.
const writers: Partial<Record<string, Intl.NumberFormat>> = {};
let nairaWriter: Intl.NumberFormat | undefined;

/** Money as the device's language writes it. Throws where the code is no currency's. */
export function inCurrency(amount: number, code: string, decimals: number): string {
  // Some number formatters refuse a highest count of digits below the currency's own lowest.
  const digits = { minimumFractionDigits: decimals, maximumFractionDigits: decimals };
  const form = { style: 'currency', currency: code, ...digits } as const;
  return (writers[`${code} ${decimals}`] ??= new Intl.NumberFormat(undefined, form)).format(amount);
}

/** An amount in whole units. */
export function currency(amount: unknown, code = 'NGN'): string {
  const number = readable(amount);
  if (number === null) return '—';
  try {
    return inCurrency(number, code, 0);
  } catch {
    return `${code === 'NGN' ? '₦' : ''}${number.toLocaleString()}`;
  }
}

/** An amount in naira as bills show it, kobo only where there are any: "₦12,500.5". What is no number reads as 0. */
export function naira(amount: unknown): string {
  nairaWriter ??= new Intl.NumberFormat('en-NG');
  return `₦${nairaWriter.format(round2(amount))}`;
}

/** A share as the server sends it: up to 1 it is a fraction, above a percentage already. */
export function percent(value: unknown, digits = 0): string {
  const number = readable(value);
  return number === null ? '—' : `${(number <= 1 ? number * 100 : number).toFixed(digits)}%`;
}

function readable(value: unknown): number | null {
  const number = value === null ? NaN : lenientNumber(value);
  return Number.isNaN(number) ? null : number;
}
