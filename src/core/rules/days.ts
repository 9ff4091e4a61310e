import { formatDate, noonOf, parseCalendarDate, readMoment, SHORT_DATE, twoDigits } from './time';

const DAY = 86_400_000;

/**
 * The calendar day that a value stands for, at local noon; nothing when it is a moment.
 * The server writes days as "YYYY-MM-DD" or as midnight UTC, which is still the day before west of Greenwich.
 */
export function calendarDayOf(value: unknown): Date | null {
  const named = parseCalendarDate(value);
  if (named) return named;
  const moment = readMoment(value);
  return moment && moment.getTime() % DAY === 0
    ? noonOf(moment.getUTCFullYear(), moment.getUTCMonth(), moment.getUTCDate())
    : null;
}

export const toCalendarDate = (value: unknown): Date | null => calendarDayOf(value) ?? readMoment(value);

export function formatCalendarDay(
  value: unknown,
  locale?: string,
  options?: Intl.DateTimeFormatOptions,
  fallback = '—',
): string {
  const day = toCalendarDate(value);
  if (!day) return fallback;
  return locale || options ? day.toLocaleDateString(locale, options ?? SHORT_DATE) : formatDate(day);
}

/** A day is past from the next day on, a moment at once. */
export function isCalendarDayPast(value: unknown, now = new Date()): boolean {
  const day = calendarDayOf(value);
  const moment = day ?? readMoment(value);
  return moment !== null && moment < (day ? noonOfToday(now) : now);
}

export function calendarDaysUntil(value: unknown, now = new Date()): number | null {
  const day = calendarDayOf(value);
  // Rounding takes up the hour that a change of daylight-saving time puts between two noons.
  if (day) return whole(Math.round((day.getTime() - noonOfToday(now).getTime()) / DAY));
  const moment = readMoment(value);
  return moment && whole(Math.ceil((moment.getTime() - now.getTime()) / DAY));
}

const noonOfToday = (now: Date): Date => noonOf(now.getFullYear(), now.getMonth(), now.getDate());

/** Rounding up from just below 0 gives -0. */
const whole = (days: number): number => days || 0;

/** Today in Lagos, or so many days on, as "YYYY-MM-DD": whatever zone the device is set to. */
export const lagosDay = (plus = 0, now = Date.now()): string =>
  new Date(now + 3_600_000 + plus * DAY).toISOString().slice(0, 10);

/** The device's own calendar day, as "YYYY-MM-DD". */
export const localDateKey = (date = new Date()): string =>
  `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;

export function localIsoDaysFromNow(days: number): string {
  const today = new Date();
  return localDateKey(noonOf(today.getFullYear(), today.getMonth(), today.getDate() + days));
}
