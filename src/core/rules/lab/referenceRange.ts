import { readNumber, valueOf } from '../typed';

/**
 * "3.5 - 5.1 mmol/L", "< 200 mg/dL" or "≥60": one range and nothing else but a unit. A comma may part thousands or a second
 * range, and "(M)" says that there is another one for women.
 */
const NUMBER = '(\\d+(?:\\.\\d+)?)';
const UNIT = '(?:\\s*(?!(?:fe)?male|(?:wo)?m[ae]n|[mf]\\b)(?:10(?!\\d)|[^\\d\\s.,;(])[^\\s,;(]*)?';
const SPAN = new RegExp(`^${NUMBER}\\s*(?:-|–|to)\\s*${NUMBER}${UNIT}$`, 'i');
const LIMIT = new RegExp(`^([<>≤≥]=?)\\s*${NUMBER}${UNIT}$`, 'i');

/** Whether a result lies in the range that the laboratory states beside it. One that can't be read says nothing. */
export const isWithinRange = (result: string | number, range?: string): boolean => liesWithin(result, range) === true;
export const isOutsideRange = (result: string | number, range?: string): boolean => liesWithin(result, range) === false;

function liesWithin(result: string | number, range = ''): boolean | undefined {
  const value = valueOf(readNumber(String(result), { signed: true }));
  if (value === undefined) return undefined;
  const [, low, high] = SPAN.exec(range.trim()) ?? [];
  if (low) return value >= Number(low) && value <= Number(high);
  const [, sign = '', limit] = LIMIT.exec(range.trim()) ?? [];
  if (!limit) return undefined;
  if (value === Number(limit)) return /[≤≥=]/.test(sign);
  return /[<≤]/.test(sign) ? value < Number(limit) : value > Number(limit);
}
