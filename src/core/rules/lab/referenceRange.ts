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
export const isWithinRange = (result: string | number, range?: string): boolean =>
  standingOf(result, range) === 'within';
export const isOutsideRange = (result: string | number, range?: string): boolean => !!deviationOf(result, range);

/** On which side of its range a result lies, if it does. */
export function deviationOf(result: string | number, range?: string): 'low' | 'high' | undefined {
  const standing = standingOf(result, range);
  return standing === 'within' ? undefined : standing;
}

function standingOf(result: string | number, range = ''): 'low' | 'within' | 'high' | undefined {
  const value = valueOf(readNumber(String(result), { signed: true }));
  if (value === undefined) return undefined;
  const [, low, high] = SPAN.exec(range.trim()) ?? [];
  if (low) return value < Number(low) ? 'low' : value > Number(high) ? 'high' : 'within';
  const [, sign = '', limit] = LIMIT.exec(range.trim()) ?? [];
  if (!limit) return undefined;
  const isUpper = /[<≤]/.test(sign);
  const isWithin = value === Number(limit) ? /[≤≥=]/.test(sign) : value < Number(limit) === isUpper;
  return isWithin ? 'within' : isUpper ? 'high' : 'low';
}
