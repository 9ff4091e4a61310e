import { knownOf } from '@/components/queue/brief/clinicalText';
import type { StructuredHistory } from '@/core/api/endpoints/consultations';
import { fieldsOf, type Loose, text } from '@/core/base/readers';
import { displayTextsOf } from '@/core/rules/answers';
import { commaList } from '@/core/rules/typed';
import { compact } from '@/ui/useFields';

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
    allergies: firstFilled(stored.allergies, known.ehrAllergies, knownOf(known.briefAllergies)),
    pastMedicalHistory: firstFilled(stored.pastMedicalHistory, known.ehrConditions),
    currentMedications: firstFilled(stored.currentMedications, known.ehrMedications, knownOf(known.briefMedications)),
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

/** Only what was touched, since a list that is sent replaces the stored one. */
export function historyRequest(known: KnownHistory, typed: Record<HistoryField, string>): StructuredHistory {
  const offered = storedHistory(known);
  // What only the brief tells is new to the record, and goes there with the doctor's save.
  const recorded = storedHistory({ ...known, briefAllergies: [], briefMedications: [] });
  const words = (name: HistoryField) => typed[name].trim() || undefined;
  const list = (name: HistoryField) => {
    if (typed[name] === asTyped(recorded[name])) return undefined;
    // An item may hold a comma of its own.
    const value = typed[name] === asTyped(offered[name]) ? offered[name] : typed[name];
    return typeof value === 'string' ? commaList(value) : value;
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

/** Where the record was not on show, what was typed is added to what it turns out to hold. */
export function addedTo(patientSummary: unknown, history: StructuredHistory): StructuredHistory {
  const recorded = storedHistory({ ...NOTHING_KNOWN, patientSummary });
  const added = Object.entries(history).map(([name, typed]) => {
    const stored = recorded[name as HistoryField];
    const items = typeof stored === 'string' ? commaList(stored) : stored;
    return [name, Array.isArray(typed) ? [...new Set([...items, ...typed])] : typed];
  });
  return Object.fromEntries(added);
}

const NOTHING_KNOWN = {
  ehrAllergies: [],
  ehrConditions: [],
  ehrMedications: [],
  briefAllergies: [],
  briefMedications: [],
};

/** A patient summary, as the server sent it, once it holds this history. */
export function withHistory(summary: Loose, history: StructuredHistory): Loose {
  const known = compact<StructuredHistory>(history);
  const { allergies, pastMedicalHistory, currentMedications } = known;
  return {
    ...summary,
    ...compact<Loose>({ allergies, chronicConditions: pastMedicalHistory, currentMedications }),
    structuredHistory: { ...fieldsOf(summary.structuredHistory), ...known },
  };
}
