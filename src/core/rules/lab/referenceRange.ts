import { readNumber, valueOf } from '../typed';

/** "3.5 - 5.1 mmol/L", "< 200 mg/dL" or "≥60": one range and nothing else but a unit. */
const SPAN = /^(\d+(?:\.\d+)?)\s*(?:-|–|to)\s*(\d+(?:\.\d+)?)(?:\s+\S+|[^\d\s.]\S*)?$/i;
const LIMIT = /^([<>≤≥]=?)\s*(\d+(?:\.\d+)?)(?:\s+\S+|[^\d\s.]\S*)?$/;

/** Whether a result lies in the range that the laboratory states beside it. One that can't be read says nothing. */
export function isWithinRange(result: string | number, range = ''): boolean {
  const value = valueOf(readNumber(String(result), { signed: true }));
  if (value === undefined) return false;
  const [, low, high] = SPAN.exec(range.trim()) ?? [];
  if (low) return value >= Number(low) && value <= Number(high);
  const [, sign = '', limit] = LIMIT.exec(range.trim()) ?? [];
  if (!limit) return false;
  if (value === Number(limit)) return /[≤≥=]/.test(sign);
  return /[<≤]/.test(sign) ? value < Number(limit) : value > Number(limit);
}
