import type { StructuredHistory } from '@/core/api/endpoints/consultations';
import { fieldsOf, text } from '@/core/base/readers';
import { displayTextsOf } from '@/core/rules/answers';
import { commaList } from '@/core/rules/typed';

/** What the platform already holds of a patient's history. */
export interface KnownHistory {
  /** As the server sent it; nothing while it has not been loaded. */
  patientSummary: unknown;
  ehrAllergies: string[];
  ehrConditions: string[];
  ehrMedications: string[];
  briefAllergies: string[];
  briefMedications: string[];
}

export type HistoryField = keyof StructuredHistory;

/** A field's first value: the items of a list, or a text. */
type Stored = string[] | string;

export function storedHistory(known: KnownHistory): Record<HistoryField, Stored> {
  const summary = fieldsOf(known.patientSummary);
  const stored = fieldsOf(summary.structuredHistory);
  return {
    allergies: firstFilled(stored.allergies, known.ehrAllergies, known.briefAllergies),
    pastMedicalHistory: firstFilled(stored.pastMedicalHistory, known.ehrConditions),
    currentMedications: firstFilled(stored.currentMedications, known.ehrMedications, known.briefMedications),
    pastSurgical: firstFilled(stored.pastSurgical, stored.surgicalHistory, summary.pastSurgical),
    familyHistory: firstFilled(stored.familyHistory, summary.familyHistory),
    socialHistory: firstFilled(stored.socialHistory, summary.socialHistory),
    notes: text(stored.notes) ?? '',
  };
}

const firstFilled = (...sources: unknown[]): Stored =>
  sources
    .map((source) => (typeof source === 'string' ? source : displayTextsOf(source)))
    .find(({ length }) => length) ?? '';

export const asTyped = (stored: Stored): string => (typeof stored === 'string' ? stored : stored.join(', '));

export function historyRequest(known: KnownHistory, typed: Record<HistoryField, string>): StructuredHistory {
  const stored = storedHistory(known);
  const words = (name: HistoryField) => typed[name].trim() || undefined;
  const list = (name: HistoryField) => {
    // An untouched list goes back as it came: an item may hold a comma of its own.
    const isUntouched = typed[name] === asTyped(stored[name]);
    const value = isUntouched ? stored[name] : typed[name];
    const items = typeof value === 'string' ? commaList(value) : value;
    // Without the summary an empty field means "not seen", and must not wipe the record.
    const isUnknown = !known.patientSummary && isUntouched && !items.length;
    return isUnknown ? undefined : items;
  };
  return {
    allergies: list('allergies'),
    pastMedicalHistory: list('pastMedicalHistory'),
    currentMedications: list('currentMedications'),
    pastSurgical: list('pastSurgical'),
    familyHistory: list('familyHistory'),
    socialHistory: words('socialHistory'),
    notes: words('notes'),
  };
}
