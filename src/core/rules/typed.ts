/** What people type into a field. Each reader tells a blank from nonsense, and guesses at neither. */
import { localDateKey } from './days';
import { readStamp, twoDigits } from './time';

/** The value; null for a blank field; `UNREADABLE` for anything else. */
export type Typed<Value> = Value | null | typeof UNREADABLE;

/** Not a text or a number, so that no reading can be mistaken for it, or sent without a look. */
export const UNREADABLE = Symbol('unreadable');

export interface NumberRule {
  whole?: boolean;
  min?: number;
  max?: number;
  /** A minus may lead. */
  signed?: boolean;
  /** What a comma is: "36,8" or "8,000". Unless given it is refused, since either guess can be wrong a thousandfold. */
  comma?: 'decimal' | 'thousands';
}

export function readNumber(text: string, rule: NumberRule = {}): Typed<number> {
  const { whole = false, min = -Infinity, max = Infinity, signed = false, comma } = rule;
  let digits = text.trim();
  if (!digits) return null;
  // Before exactly three digits a comma may as well part thousands.
  if (comma === 'decimal') digits = digits.replace(/,(?!\d{3}$)/, '.');
  if (comma === 'thousands' && /^-?\d{1,3}(,\d{3})+(\.\d*)?$/.test(digits)) digits = digits.replaceAll(',', '');
  if (!/^-?(\d+\.?\d*|\.\d+)$/.test(digits) || (!signed && digits.startsWith('-'))) return UNREADABLE;
  const number = Number(digits) || 0;
  const fits = number >= min && number <= max && Math.abs(number) <= Number.MAX_SAFE_INTEGER;
  return fits && (!whole || Number.isInteger(number)) ? number : UNREADABLE;
}

/** Naira, to the kobo at most. */
export const readAmount = (text: string, rule?: NumberRule): Typed<number> =>
  /\.\d\d0*[1-9]/.test(text) ? UNREADABLE : readNumber(text, rule);

/** Whole naira, "₦20,000" too. A typed "5000.50" or "5000,50" is refused: without its mark it is a hundred times more. */
export const readNaira = (text: string): Typed<number> =>
  /\.(?!0{0,2}$)/.test(text.trim()) ? UNREADABLE : readNumber(withoutSign(text), { whole: true, comma: 'thousands' });

export const NOT_WHOLE_NAIRA = 'Enter the amount in whole naira, such as 20,000.';

/** An amount may come with its sign and blanks. */
export const withoutSign = (amount: string): string => amount.replace(/[₦\s]/g, '');

/** Has the form "YYYY-MM-DD": for where the server says whether there is such a day. */
export const isDayText = (text: string): boolean => /^\d{4}-\d\d-\d\d$/.test(text);

/** "YYYY-MM-DD", of a day that the calendar has. */
export function readDay(text: string): Typed<string> {
  const day = text.trim();
  if (!day) return null;
  // 30 February is read as a day in March.
  const isReal = isDayText(day) && new Date(`${day}T00:00:00Z`).toJSON()?.startsWith(day);
  return isReal ? day : UNREADABLE;
}

/** "H:MM" as "HH:MM". With `endOfDay`, "24:00" is one too. */
export function readClock(text: string, { endOfDay = false } = {}): Typed<string> {
  if (!text.trim()) return null;
  const [, hours, minutes] = /^(\d\d?):([0-5]\d)$/.exec(text.trim()) ?? [];
  const clock = `${twoDigits(Number(hours))}:${minutes}`;
  return Number(hours) < 24 || (endOfDay && clock === '24:00') ? clock : UNREADABLE;
}

/** The value alone, for where a blank and nonsense are refused alike or a check has already passed. */
export const valueOf = <Value>(typed: Typed<Value>): Value | undefined =>
  typed === null || typed === UNREADABLE ? undefined : typed;

/** "2026-07-27T14:30", with a blank for the "T" if wished; without "Z" or an offset it is the device's own time. */
export function readDateTime(text: string): Typed<Date> {
  const typed = text.trim();
  if (!typed) return null;
  return (valueOf(readDay(typed.slice(0, 10))) && readStamp(typed)) || UNREADABLE;
}

/** A moment as `readDateTime` reads it, for the field in which it is changed: the device's own time, without a zone. */
export const writeDateTime = (moment: Date): string =>
  `${localDateKey(moment)}T${twoDigits(moment.getHours())}:${twoDigits(moment.getMinutes())}`;

/** What is kept of a text that is typed into a field for digits. */
export const onlyDigits = (text: string): string => text.replace(/\D/g, '');

/** The items of a field that is typed with commas between them. */
export const commaList = (typed: string): string[] =>
  typed
    .split(',')
    .map((item) => item.trim())
    .filter(Boolean);
