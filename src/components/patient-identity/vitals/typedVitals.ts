import { readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';
import { overallLevel, vitalLevel, type VitalLevel } from '@/core/rules/clinical/vitalLevels';

/** One field of a vitals form. */
export interface VitalField<Name extends string = string> {
  key: Name;
  label: string;
  unit?: string;
  keyboard?: 'numeric' | 'decimal-pad';
  placeholder?: string;
  /** The key by which it is graded, where that is not its own. */
  gradedAs?: string;
  /** Two numbers in one field, sent as they were typed. */
  isPressure?: boolean;
}

/** Many keypads offer a comma for the decimal point. */
const read = (text = '') => readNumber(text, { comma: 'decimal' });

/** Nothing for a blank, or for what is no number. */
export const typedVital = (text: string | undefined): number | undefined => valueOf(read(text));

/** As it was typed, unless it can't be a blood pressure. */
export const typedPressure = (text = ''): string | undefined =>
  isPressureText(text) && /\d/.test(text) ? text.trim() : undefined;

/** Of two pressures in one field the worse one counts. */
export function typedVitalLevel(key: string, text = ''): VitalLevel {
  const [systolic, diastolic] = text.split('/');
  return diastolic === undefined ? vitalLevel(key, typedVital(text) ?? text) : overallLevel({ systolic, diastolic });
}

/** More than anybody has: it was measured in °F or mg/dL, or lacks its point. */
const MOST: Record<string, number> = { '°C': 45, 'mmol/L': 34, '%': 100 };

/** Names the first field that doesn't hold what it should. */
export function unreadableVital<Name extends string>(
  fields: readonly VitalField<Name>[],
  texts: Partial<Record<Name, string>>,
): string | undefined {
  for (const { key, label, isPressure, unit = '', placeholder } of fields) {
    const text: string | undefined = texts[key];
    if (isPressure ? !isPressureText(text) : read(text) === UNREADABLE)
      return `${label} must be ${isPressure ? 'two numbers, such as 120/80' : 'a number'}`;
    if ((typedVital(text) ?? 0) > (MOST[unit] ?? Infinity))
      return `${label} must be in ${unit}, such as ${placeholder}`;
  }
  return undefined;
}

/** One side may be missing: the lower one can't always be heard. */
const isPressureText = (text = ''): boolean => /^\d{0,3}(\s*\/\s*\d{0,3})?$/.test(text.trim());
