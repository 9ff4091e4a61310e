import { dedupeStrings, eachMedicineOnce, knownOf } from '@/components/queue/brief/clinicalText';
import type { StructuredHistory } from '@/core/api/endpoints/consultations';
import { fieldsOf, type Loose, text } from '@/core/base/readers';
import { displayTextsOf } from '@/core/rules/answers';
import { rebase } from '@/core/rules/changes';
import { medicineTexts } from '@/core/rules/clinical/medicineText';
import { commaList } from '@/core/rules/typed';
import { compact } from '@/ui/sending/useFields';

/** What the platform already holds of a patient's history. */
export interface KnownHistory {
  /** As the server sent it; nothing while it has not been loaded. */
  patientSummary: unknown;
  briefAllergies: string[];
  briefMedications: string[];
}

export type HistoryField = keyof StructuredHistory;
type HistoryText = 'socialHistory' | 'notes';
type HistoryList = Exclude<HistoryField, HistoryText>;
type Recorded = Record<HistoryList, string[]> & Record<HistoryText, string>;

/** The lists that the health record itself holds. */
export function ehrLists(patientSummary: unknown) {
  const { allergies, chronicConditions, currentMedications } = fieldsOf(patientSummary);
  return {
    ehrAllergies: displayTextsOf(allergies),
    ehrConditions: displayTextsOf(chronicConditions),
    ehrMedications: medicineTexts(currentMedications),
  };
}

/** What the visit's own history and the health record know together: neither hides what only the other holds. */
function recordedHistory(patientSummary: unknown): Recorded {
  const summary = fieldsOf(patientSummary);
  const stored = fieldsOf(summary.structuredHistory);
  const ehr = ehrLists(summary);
  const { pastMedicalHistory, pastSurgical, surgicalHistory, familyHistory } = stored;
  return {
    allergies: united(displayTextsOf(stored.allergies), ehr.ehrAllergies),
    pastMedicalHistory: united(displayTextsOf(pastMedicalHistory), ehr.ehrConditions),
    currentMedications: eachMedicineOnce(united(medicineTexts(stored.currentMedications), ehr.ehrMedications)),
    pastSurgical: united(...[pastSurgical, surgicalHistory, summary.pastSurgical].map(displayTextsOf)),
    familyHistory: united(...[familyHistory, summary.familyHistory].map(displayTextsOf)),
    socialHistory: wordsOf(stored.socialHistory) || wordsOf(summary.socialHistory),
    notes: text(stored.notes) ?? '',
  };
}

/** "None known" stands only where nothing is. */
export function united(...sources: string[][]): string[] {
  const known = knownOf(...sources);
  return known.length ? known : dedupeStrings(sources.flat()).slice(0, 1);
}

const wordsOf = (value: unknown): string => text(value) ?? displayTextsOf(value).join(', ');

/** Also what only the intake brief tells: that is new to the record, and goes there with the doctor's save. */
function withBrief(recorded: Recorded, { briefAllergies, briefMedications }: KnownHistory): Recorded {
  return {
    ...recorded,
    allergies: united(recorded.allergies, knownOf(briefAllergies)),
    currentMedications: eachMedicineOnce(united(recorded.currentMedications, knownOf(briefMedications))),
  };
}

/** What the form begins with. */
export function offeredHistory(known: KnownHistory): Record<HistoryField, string> {
  const offered = withBrief(recordedHistory(known.patientSummary), known);
  const entries = Object.entries(offered).map(([name, value]) => [name, wordsOf(value)]);
  // The names are the form's own.
  return Object.fromEntries(entries) as Record<HistoryField, string>;
}

/**
 * This doctor's changes, put over the latest record. What was left alone isn't sent, since a list that is sent replaces the
 * stored one. `over` is what the form said before somebody typed there.
 */
export function historyRequest(
  known: KnownHistory,
  over: Record<HistoryField, string>,
  typed: Record<HistoryField, string>,
): StructuredHistory {
  const latest = recordedHistory(known.patientSummary);
  const offered = withBrief(latest, known);
  const list = (name: HistoryList) => {
    const [shown, edited] = [over, typed].map((texts) => itemsIn(texts[name], offered[name]));
    const changed = united(rebase(shown ?? [], edited ?? [], offered[name]));
    return changed.join() === latest[name].join() ? undefined : changed;
  };
  const words = (name: HistoryText) =>
    typed[name] === over[name] ? undefined : withUnread(latest[name], over[name], typed[name]);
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

/** An item may hold a comma of its own. */
function itemsIn(typed: string, recorded: string[]): string[] {
  const whole = recorded.filter((item) => item.includes(',') && typed.includes(item));
  return [...whole, ...commaList(whole.reduce((rest, item) => rest.replace(item, ''), typed))];
}

/** A text that nobody had seen as this one was typed keeps its place before it. */
export function withUnread(latest: string, over: string, typed: string): string | undefined {
  const words = typed.trim();
  if (!words || !latest || latest === over || words.includes(latest)) return words || undefined;
  const added = over && words.startsWith(over) ? words.slice(over.length).replace(/^[\s.,;]+/, '') : words;
  return latest.includes(added) ? latest : `${latest}; ${added}`;
}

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
