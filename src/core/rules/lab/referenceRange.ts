import { readNumber, valueOf } from '../typed';
import { verdictOf } from './resultWords';

/**
 * "3.5 - 5.1 mmol/L", "< 200 mg/dL" or "≥60": one range and nothing else but a unit. A comma may part thousands or a second
 * range, and "(M)" says that there is another one for women.
 */
const NUMBER = '(\\d+(?:\\.\\d+)?)';
const UNIT =
  '(?:\\s*((?!(?:fe)?male|(?:wo)?m[ae]n|[mf]\\b)(?:10(?!\\d)|[^\\d\\s.,;:(])[^\\s,;(]*))?(?:\\s*\\(fasting\\))?';
const SPAN = new RegExp(`^${NUMBER}\\s*(?:-|–|to)\\s*${NUMBER}${UNIT}$`, 'i');
const LIMIT = new RegExp(`^([<>≤≥]=?)\\s*${NUMBER}${UNIT}$`, 'i');

/** The range of a test that should find nothing: "Negative (Widal <1:80)". */
const IS_NEGATIVE = /^(negative|non-?\s?reactive|not detected|nil|absent|none)\b/i;

type Standing = 'low' | 'within' | 'high' | 'found';
type Compared = [result: string | number, range?: string, unit?: string];

/**
 * Whether a result lies in the range that the laboratory states beside it. One that can't be read says nothing, nor does
 * one in another unit: a glucose of 25 mmol/L is not below 70 mg/dL. Without a unit the result is taken to be in the range's.
 */
export const isWithinRange = (...compared: Compared): boolean => standingOf(...compared) === 'within';

export const isOutsideRange = (...compared: Compared): boolean =>
  !['within', undefined].includes(standingOf(...compared));

/** On which side of its range a result lies, if it does. */
export function deviationOf(...compared: Compared): 'low' | 'high' | undefined {
  const standing = standingOf(...compared);
  return standing === 'low' || standing === 'high' ? standing : undefined;
}

function standingOf(result: string | number, range = '', unit?: string): Standing | undefined {
  const [told, stated] = [String(result).trim(), range.trim()];
  const limits = titresIn(stated);
  if (IS_NEGATIVE.test(stated) || limits.length) {
    if (titresIn(told).some((titre) => titre >= Math.max(...limits))) return 'high';
    const verdict = verdictOf(told);
    return verdict === 'ruled out' ? 'within' : verdict;
  }
  return standingOfNumber(told, stated, unit);
}

/** Of "TO 1:160, TH 1:80" how often each was diluted. */
const titresIn = (words: string): number[] => [...words.matchAll(/\b1\s?:\s?(\d+)/g)].map(([, times]) => Number(times));

function standingOfNumber(told: string, stated: string, unit?: string): Standing | undefined {
  // An analyser that measures no further says ">500" or "<0.01".
  const [, beyond = '', digits = ''] = /^([<>]?)\s*(.*)$/.exec(told) ?? [];
  const number = valueOf(readNumber(digits, { signed: true }));
  const [, low, high, unitOfSpan] = SPAN.exec(stated) ?? [];
  const [, sign = '', limit, unitOfLimit] = LIMIT.exec(stated) ?? [];
  if (number === undefined || !(low || limit) || !isSameUnit(unitOfSpan ?? unitOfLimit, unit)) return undefined;

  const value = number + Math.abs(number) * (BEYOND[beyond] ?? 0);
  const isUpper = /[<≤]/.test(sign);
  const ofLimit = () => {
    const isWithin = value === Number(limit) ? /[≤≥=]/.test(sign) : value < Number(limit) === isUpper;
    return isWithin ? 'within' : isUpper ? 'high' : 'low';
  };
  const ofSpan = () => (value < Number(low) ? 'low' : value > Number(high) ? 'high' : 'within');
  const standing = limit ? ofLimit() : ofSpan();
  if (!beyond || standing === (beyond === '>' ? 'high' : 'low')) return standing;
  // However far beyond it lies, only a range without an end on that side holds it.
  return standing === 'within' && limit && isUpper === (beyond === '<') ? 'within' : undefined;
}

const BEYOND: Record<string, number> = { '>': 1e-9, '<': -1e-9 };

const isSameUnit = (ofRange?: string, ofResult?: string): boolean =>
  !ofRange || ofResult === undefined || alike(ofRange) === alike(ofResult);

/** "x10^9/L" is "10*9/l", and a milliequivalent of what is measured so a millimole. */
const alike = (unit: string): string =>
  unit
    .toLowerCase()
    .replace(/[\s×x*^]/g, '')
    .replace(/[µμ]/g, 'u')
    .replace('meq', 'mmol')
    .replace('iu', 'u')
    .replace(/^gm/, 'g');
