import { fieldsOf, present } from '@/core/base/readers';

export const SHORT_DATE = { month: 'short', day: 'numeric', year: 'numeric' } as const;

/**
 * Writes times in the device's language. To prepare one takes a hundred times as long as to write with it, so it is kept
 * for the rows of a list, but for a second only: then the device may be in another zone. What was prepared stays in the
 * old one, and on Android `getTimezoneOffset` does so too.
 */
export function writerOf(form: Intl.DateTimeFormatOptions, language?: string): (value: unknown) => string {
  let kept: { second: string; writer: Intl.DateTimeFormat } | undefined;
  return (value) => {
    const date = toDate(value);
    if (!date) return '';
    const second = String(new Date());
    if (kept?.second !== second) kept = { second, writer: new Intl.DateTimeFormat(language, form) };
    return kept.writer.format(date);
  };
}

/** Noon, local time: a calendar day kept there stays the same day whatever is done with its hours. */
export function noonOf(year: number, month: number, day: number): Date {
  const noon = new Date(2000, 0, 1, 12);
  noon.setFullYear(year, month, day);
  return noon;
}

/** The day that "2026-12-26", "Dec 26, 2026" or "26 December 2026" names. */
export function parseCalendarDate(value: unknown): Date | null {
  if (typeof value !== 'string') return null;
  const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(value.trim()) ?? [];
  return day ? noonOf(Number(year), Number(month) - 1, Number(day)) : dayInWords(value);
}

const MONTHS = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sep', 'oct', 'nov', 'dec'];

function dayInWords(text: string): Date | null {
  const monthFirst = text.trim().replace(/^(\d\d?) ([a-z]+)/i, '$2 $1');
  const [, name = '', day, year] = /^([a-z]{3})[a-z]* (\d\d?),? (\d{4})$/i.exec(monthFirst) ?? [];
  const month = MONTHS.indexOf(name.toLowerCase());
  return month < 0 ? null : noonOf(Number(year), month, Number(day));
}

/** The moment in any form that one is written in: text, milliseconds, a date, or a database's timestamp record. */
export function readMoment(value: unknown): Date | null {
  if (value instanceof Date) return valid(value);
  if (typeof value === 'number') return valid(new Date(value));
  if (typeof value === 'string') return readStamp(value) ?? dayInWords(value) ?? valid(new Date(value));
  const { _seconds, seconds, toDate: convert } = fieldsOf(value);
  const since = present(_seconds, seconds);
  if (typeof since === 'number') return valid(new Date(since * 1000));
  if (typeof convert !== 'function') return null;
  try {
    const date: unknown = convert.call(value);
    return date instanceof Date ? valid(date) : null;
  } catch {
    return null;
  }
}

// A phone's engine reads far fewer forms of a date than a browser's, and "25:00" as an hour into the next day.
const STAMP =
  /^(\d{4}-\d\d-\d\d)[T ]((?:[01]\d|2[0-3]):[0-5]\d(?::[0-5]\d(?:\.\d+)?)?) ?(?:(Z|UTC|GMT)|([+-](?:0\d|1[0-4])):?([0-5]\d)?)?$/i;

/** "2026-12-26T10:00", or a database's "2026-12-26 10:00:00+00"; without a zone it is the device's own time. */
export function readStamp(text: string): Date | null {
  const [, day, clock, greenwich, hours, minutes = '00'] = STAMP.exec(text.trim()) ?? [];
  const zone = greenwich ? 'Z' : hours ? `${hours}:${minutes}` : '';
  return day ? valid(new Date(`${day}T${clock}${zone}`)) : null;
}

const valid = (date: Date): Date | null => (Number.isNaN(date.getTime()) ? null : date);

/** The date to show for a record's time; a 0 stands for none. */
export const toDate = (value: unknown): Date | null => (value ? (parseCalendarDate(value) ?? readMoment(value)) : null);

export const formatDate = writerOf(SHORT_DATE);

export const formatTime = writerOf({ hour: 'numeric', minute: '2-digit' });

/** A calendar day has no time of day. */
export const formatDateTime = (value: unknown): string =>
  toDate(value) && !parseCalendarDate(value) ? `${formatDate(value)} · ${formatTime(value)}` : formatDate(value);

/** A span of time as a clock and a calendar count it, in whole units; a negative one is none. */
export function splitDuration(ms: number) {
  const seconds = Math.max(0, Math.floor(ms / 1000));
  return {
    days: Math.floor(seconds / 86_400),
    hours: Math.floor(seconds / 3600) % 24,
    minutes: Math.floor(seconds / 60) % 60,
    seconds: seconds % 60,
  };
}

export const twoDigits = (number: number): string => String(number).padStart(2, '0');

/** A waiting time: "just now", "7m", "2h 05m", "2d". */
function formatWait(ms: number): string {
  const { days, hours, minutes } = splitDuration(ms);
  if (days) return `${days}d`;
  if (hours) return minutes ? `${hours}h ${twoDigits(minutes)}m` : `${hours}h`;
  return minutes ? `${minutes}m` : 'just now';
}

export const formatMinutes = (minutes: number): string => formatWait(minutes * 60_000);

export function waitedSince(value: unknown, now = Date.now()): string {
  const since = toDate(value);
  return since ? formatWait(now - since.getTime()) : '—';
}

/** "now", "5m ago", "3h ago", "6d ago", and from a week on the date. */
export function timeAgo(value: unknown, now = Date.now()): string {
  const date = toDate(value);
  if (!date) return '';
  const { days, hours, minutes } = splitDuration(now - date.getTime());
  if (days >= 7) return formatDate(date);
  if (days) return `${days}d ago`;
  if (hours) return `${hours}h ago`;
  return minutes ? `${minutes}m ago` : 'now';
}
