import { fieldsOf, isRecord, listOf } from '@/core/base/readers';
import { firstStr, isFilled, toDisplayText } from '@/core/rules/words';

/** A medicine in one line, "Warfarin 3 mg Once daily": whoever prescribes next must not guess its dose. */
export function medicineText(entry: unknown): string {
  const { name, dosage, frequency } = fieldsOf(entry);
  const isNamed = isRecord(entry) && !!firstStr(name);
  // "Amlodipine 10 mg" tells its dose: told twice, it reads like two tablets.
  const dose = wordsOf(name).endsWith(` ${wordsOf(dosage)}`) ? '' : dosage;
  return isNamed ? [name, dose, frequency].map(wordsOf).filter(isFilled).join(' ') : wordsOf(entry);
}

const wordsOf = (value: unknown) => toDisplayText(value).trim();

/** Those of a list; a text alone is a list of one. */
export const medicineTexts = (list: unknown): string[] =>
  (typeof list === 'string' ? [list] : listOf(list)).map(medicineText).filter(isFilled);
