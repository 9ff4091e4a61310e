import { overallLevel, vitalLevel, type VitalLevel } from '@/core/rules/clinical/vitalLevels';
import { VITAL_SIGNS, type VitalName, type VitalSign } from '@/core/rules/clinical/vitalSigns';
import { readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';

/** The texts of a vitals form. */
export type TypedVitals = Partial<Record<VitalName, string>>;

/** Many keypads offer a comma for the decimal point. */
const read = (text = '') => readNumber(text, { comma: 'decimal' });

/** Nothing for a blank, or for what is no number. */
export const typedVital = (text: string | undefined): number | undefined => valueOf(read(text));

/** As it was typed, unless it can't be a blood pressure. */
export const typedPressure = (text = ''): string | undefined =>
  isPressureText(text) && /\d/.test(text) ? text.trim() : undefined;

/** Of two pressures in one field the worse one counts. */
export function typedVitalLevel(name: VitalName, text = ''): VitalLevel {
  const [systolic, diastolic] = text.split('/');
  return VITAL_SIGNS[name].isPressure
    ? overallLevel({ systolic, diastolic })
    : vitalLevel(name, typedVital(text) ?? text);
}

interface VitalField extends Partial<VitalSign> {
  key: VitalName;
  label: string;
}

/** Names the first field that doesn't hold what it should. */
export function unreadableVital(fields: readonly VitalField[], texts: TypedVitals): string | undefined {
  for (const { key, label, isPressure, unit, placeholder, most = Infinity } of fields) {
    const text = texts[key];
    if (isPressure ? !isPressureText(text) : read(text) === UNREADABLE)
      return `${label} must be ${isPressure ? 'two numbers, such as 120/80' : 'a number'}`;
    if ((typedVital(text) ?? 0) > most) return `${label} must be in ${unit}, such as ${placeholder}`;
  }
  return undefined;
}

/** One side may be missing: the lower one can't always be heard. */
const isPressureText = (text = ''): boolean => /^\d{0,3}(\s*\/\s*\d{0,3})?$/.test(text.trim());
