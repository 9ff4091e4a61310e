import { wordOf } from './answers';

/** First and last name as far as a record has them. */
export const personName = (first: unknown, last: unknown): string => `${wordOf(first)} ${wordOf(last)}`.trim();

/** Said instead of a name; no title goes before them. */
const PLACEHOLDERS = new Set([
  ...['attending clinician', 'attending physician', 'assigned doctor', 'awaiting a doctor'],
  ...['clinician', 'doctor', 'physician', 'provider'],
]);

const isPlaceholder = (name: string) => PLACEHOLDERS.has(name.toLowerCase());

/** Titles and the marks around them, however often they were put before the name. */
const TITLES = /^(?:(?:dr|doctor)(?=[\s.·•-]|$)|[\s.·•-])+/i;

/** A doctor's name with its title exactly once. */
export function formatDoctorName(name: unknown, fallback = ''): string {
  const given = typeof name === 'string' ? name.trim() : '';
  if (isPlaceholder(given)) return given;
  const bare = given.replace(TITLES, '').replace(/\s{2,}/g, ' ');
  if (!bare) return fallback;
  return isPlaceholder(bare) ? bare : `Dr. ${bare}`;
}

/** A patient's name where others can read it: "Ada Ngozi Obi" as "Ada O." */
export function privacyName(name: string | null | undefined): string | undefined {
  const words = name?.trim().split(/\s+/) ?? [];
  const [first] = words;
  const last = words.length > 1 ? words.at(-1) : undefined;
  return last ? `${first} ${last.charAt(0).toUpperCase()}.` : first || undefined;
}
