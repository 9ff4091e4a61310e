import { readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';
import { vitalLevel, type VitalLevel } from '@/core/rules/clinical/vitalLevels';

/** One field of a vitals form. */
export interface VitalField<Name extends string = string> {
  key: Name;
  label: string;
  unit?: string;
  keyboard?: 'numeric' | 'decimal-pad';
  placeholder?: string;
  /** The key by which it is graded, where that is not its own. */
  gradedAs?: string;
  /** Sent as it was typed, as a blood pressure is. */
  isText?: boolean;
}

/** Many keypads offer a comma for the decimal point. */
const read = (text = '') => readNumber(text, { comma: 'decimal' });

/** Nothing for a blank, or for what is no number. */
export const typedVital = (text: string | undefined): number | undefined => valueOf(read(text));

export const typedVitalLevel = (key: string, text = ''): VitalLevel => vitalLevel(key, typedVital(text) ?? text);

/** Names the first field that should hold a number and doesn't. */
export function unreadableVital<Name extends string>(
  fields: readonly VitalField<Name>[],
  texts: Partial<Record<Name, string>>,
): string | undefined {
  const field = fields.find(({ key, isText }) => !isText && read(texts[key]) === UNREADABLE);
  return field && `${field.label} must be a number`;
}
