import { fieldsOf, isRecord } from '@/core/base/readers';

const DISPLAY_FIELDS = [
  // An allergy's description is but the reaction.
  ...['name', 'allergen', 'label', 'title', 'message', 'description', 'text', 'summary', 'value', 'diagnosis'],
];

/** The first value fit to be shown: a text that isn't blank (as it stands), a number, or a list of texts. */
export function firstStr(...values: unknown[]): string | undefined {
  for (const value of values) {
    const shown = Array.isArray(value) ? value.filter(isFilled).join(', ') : value;
    if (isFilled(shown)) return shown;
    if (Number.isFinite(shown)) return String(shown);
  }
  return undefined;
}

export const isFilled = (value: unknown): value is string => typeof value === 'string' && value.trim() !== '';

/** Whatever the server sent, as text. */
export function toDisplayText(value: unknown): string {
  if (typeof value === 'string') return value;
  if (typeof value === 'boolean' || Number.isFinite(value)) return String(value);
  if (Array.isArray(value)) return value.map(toDisplayText).filter(Boolean).join(', ');
  if (!isRecord(value)) return '';
  return firstStr(...DISPLAY_FIELDS.map((field) => value[field])) ?? compactJson(value);
}

function compactJson(value: object): string {
  try {
    return Object.keys(value).length ? JSON.stringify(value) : '';
  } catch {
    return '';
  }
}

/** "no_show" as "no show". */
export const inWords = (code: string): string => code.replaceAll('_', ' ');

export const capitalised = (word: string): string => word.charAt(0).toUpperCase() + word.slice(1);

/** "lab_technician" as "Lab Technician". An accented letter is part of its word: "Adébáyọ̀" stays as it is. */
export const titleCase = (code: unknown): string =>
  typeof code === 'string'
    ? code
        .replace(/[_-]+/g, ' ')
        .replace(/(?<![\w\u00c0-\u024f\u0300-\u036f\u1e00-\u1eff])[a-z]/g, (letter) => letter.toUpperCase())
    : '';

/** What a table says of a code, else what the caller does; "constructor" finds nothing by accident. */
export const labelOf = <Label, Otherwise>(
  labels: Readonly<Record<string, Label>>,
  code: unknown,
  otherwise: Otherwise,
): Label | Otherwise => (typeof code === 'string' && Object.hasOwn(labels, code) ? labels[code] : null) ?? otherwise;

const ID_FIELDS = [
  ...['id', 'consultationId', 'prescriptionId', 'enrollmentId', 'alertId', 'itemId', 'sessionId', 'facilityId'],
  'queueId',
];

/** A record's own identifier, under whichever name it goes. */
export function docId(record: unknown, ...extraKeys: string[]): string {
  const fields = fieldsOf(record);
  const ids = [...ID_FIELDS, ...extraKeys].map((key) => fields[key]);
  return ids.find((id): id is string => typeof id === 'string' && id !== '') ?? '';
}

let collator: Intl.Collator | undefined;

/** Orders names as people do. `localeCompare` prepares the language anew for each pair, which a phone takes seconds for. */
export const compareNames = (one: string, other: string): number =>
  (collator ??= new Intl.Collator()).compare(one, other);

/** "Ward 3 · Bed 12": the parts that there are, with a dot between them. */
export const dots = (...parts: (string | number | false | null | undefined)[]): string =>
  parts.filter((part) => firstStr(part) !== undefined).join(' · ');

/** "1 unit", "2 units". */
export const plural = (count: number, one: string, many = `${one}s`): string => `${count} ${count === 1 ? one : many}`;

/** Whether one of the texts holds what is searched for, in whichever case. A blank search matches everything. */
export const matchesSearch = (search: string, ...texts: (string | undefined)[]): boolean =>
  texts.some((one = '') => one.toLowerCase().includes(search.trim().toLowerCase()));
