/** The intake writes its answers as texts, records or lists of either, and often only to say that it has none. */
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';

export const BRIEF_PLACEHOLDER_ANSWERS = [
  'none',
  'none known',
  'none reported',
  'none recorded',
  'nothing reported',
  'not specified',
  'not yet captured',
  'not assessed',
  'not assessed during intake',
  'n/a',
  'na',
  'unknown',
  'nil',
];

export function isNonPlaceholderClinicalValue(value: string): boolean {
  const answer = value.trim().toLowerCase();
  return answer !== '' && !BRIEF_PLACEHOLDER_ANSWERS.includes(answer);
}

export const isStructured = (value: unknown): value is object => typeof value === 'object' && value !== null;

export function stringifyItem(item: unknown): string {
  if (!isStructured(item)) return String(item ?? '');
  const { name, allergen, description, text, value, label } = fieldsOf(item);
  return firstStr(name, allergen, description, text, value, label) ?? JSON.stringify(item);
}

/** One value stands for a list of one. */
export const entriesOf = (value: unknown): unknown[] =>
  Array.isArray(value) ? value : (value ?? '') === '' ? [] : [value];

export const itemsOf = (value: unknown): string[] => entriesOf(value).map(stringifyItem).filter(Boolean);

/** The items that say something. */
export const answersOf = (value: unknown): string[] => itemsOf(value).filter(isNonPlaceholderClinicalValue);

/** The first text that says something. */
export const realText = (...values: unknown[]): string | undefined =>
  values.find((value): value is string => typeof value === 'string' && isNonPlaceholderClinicalValue(value))?.trim();

// "No known allergies" and "Not on any medicine", but neither "No penicillin" nor "None except penicillin".
const DENIAL =
  /^(no|none|nil|nothing|not|denies|nkd?a)\b([^a-z]|\b(any|known|reported|recorded|taken|taking|on|to|of|history|drugs?|food|or|and|medic(ine|ation)s?|regular|current(ly)?|allerg(y|ies|ic)|other|at present)\b)*$/i;

// Whole entries only: "No red flags but chest pain" is one, and so is "Not taking food".
const NO_RED_FLAGS =
  /^(none|nil|no|nothing|negative|n\/?a|[–—-]+|(no|nil|denies|without)( any| known)? red[- ]?flags?( symptoms| signs)?)( (reported|known|noted|identified|recorded|present|found|on screening))*\.?$/i;

/** The red flags of a list. The nurse's form says there that it found none, which is no emergency. */
export const redFlagsOf = (value: unknown): string[] =>
  itemsOf(value).filter((flag) => flag.trim() && !NO_RED_FLAGS.test(flag.trim()));

export const isDenial = (answer: string): boolean => DENIAL.test(answer);

/** What several sources know together, each thing once: where one knows something, another's "none" is no answer. */
export const knownOf = (...sources: readonly string[][]): string[] =>
  dedupeStrings(sources.flat()).filter((text) => isNonPlaceholderClinicalValue(text) && !isDenial(text));

/** Each text once, whatever its letter case, as it was first written. */
export function dedupeStrings(texts: readonly string[]): string[] {
  const kept = new Map<string, string>();
  for (const text of texts.map((one) => one.trim())) {
    if (text && !kept.has(text.toLowerCase())) kept.set(text.toLowerCase(), text);
  }
  return [...kept.values()];
}

// Dose and frequency, as they may follow a medicine's name. Any other word may be another medicine, as in "with codeine",
// and so may a mere number: vitamin B is not B 12.
const HOW_TAKEN =
  /^ (?!\d+( \d|$))([^a-z]|\b(m?c?g|mls?|iu|units?|tab(let)?s?|cap(sule)?s?|puffs?|drops?|sachets?|od|bds?|bid|tds|tid|qds|qid|prn|stat|mane|nocte|once|twice|thrice|one|two|three|four|half|an?|times?|per|every|other|alternate|(hour|week|month|night)(s|ly)?|hrly|days?|daily|mornings?|evenings?|bedtime|as|when|needed|required|before|after|with|food|meals?|at|in|on|the|and|to)\b)*$/;

/** Each medicine once: where it stands both with its dose and without, the fuller entry. Two strengths of it are two. */
export function eachMedicineOnce(medicines: readonly string[]): string[] {
  const alike = medicines.map((one) => one.toLowerCase().replace(/(?<=\d)(?=[a-zµ])|\s+/g, ' '));
  const says = (other: string, own = '') => other.startsWith(own) && HOW_TAKEN.test(other.slice(own.length));
  return medicines.filter(
    (_, place) => alike.indexOf(alike[place] ?? '') === place && !alike.some((other) => says(other, alike[place])),
  );
}
