/** When a facility is open: what patients see, and the only times that its doctors are offered. */
import type { OpeningHoursBody } from '@/core/api/endpoints/facilityHours';
import { fieldsOf } from '@/core/base/readers';
import { rowsOf, wordOf } from '@/core/rules/answers';
import { isDayText, readClock, valueOf } from '@/core/rules/typed';
import { dots } from '@/core/rules/words';

import { byDay, WEEK_DAYS, type WeekDay } from './weekDays';
import type { WorkingPeriod } from './workingHours';

export const DAY_LABELS: Record<WeekDay, string> = {
  monday: 'Mon',
  tuesday: 'Tue',
  wednesday: 'Wed',
  thursday: 'Thu',
  friday: 'Fri',
  saturday: 'Sat',
  sunday: 'Sun',
};

export const WORK_DAYS = WEEK_DAYS.slice(0, 5);

/** What the editor works on. While a time is being typed, its text stands in the period. */
export interface OpeningHours {
  timeZone: string;
  is24x7: boolean;
  weekly: Record<WeekDay, WorkingPeriod[]>;
  closures: { date: string; reason: string }[];
}

/** What has been changed: days by their names, closures by their dates, null for one that is taken away. */
export interface OpeningHoursEdits extends Pick<OpeningHours, 'timeZone' | 'is24x7'> {
  weekly: Partial<OpeningHours['weekly']>;
  closures: Record<string, string | null>;
}

export function withEdits(hours: OpeningHours, edits: Partial<OpeningHoursEdits>): OpeningHours {
  const { closures = {}, weekly, ...others } = edits;
  const kept = hours.closures.filter(({ date }) => !(date in closures));
  const added = Object.entries(closures).flatMap(([date, reason]) => (reason === null ? [] : [{ date, reason }]));
  return {
    ...hours,
    ...others,
    weekly: { ...hours.weekly, ...weekly },
    closures: [...kept, ...added].sort((one, other) => one.date.localeCompare(other.date)),
  };
}

export interface FacilityOpeningHours {
  hours: OpeningHours;
  source: string;
  status: string;
}

export function readOpeningHours(answer: unknown): FacilityOpeningHours {
  const { timeZone, is24x7, weekly, closures, source, openNow, nextOpening } = fieldsOf(answer);
  const { date, time } = fieldsOf(nextOpening);
  const open = is24x7 ? 'Open 24 hours' : 'Open now';
  const closed = dots('Closed', !!wordOf(date) && `opens ${wordOf(date)} ${fmtTime(wordOf(time))}`);
  return {
    hours: {
      timeZone: wordOf(timeZone, 'Africa/Lagos'),
      is24x7: is24x7 === true,
      weekly: byDay((day) =>
        rowsOf(fieldsOf(weekly)[day], ({ start, end }) => ({ start: wordOf(start), end: wordOf(end) })),
      ),
      closures: rowsOf(closures, (closure) => ({ date: wordOf(closure.date), reason: wordOf(closure.reason) })),
    },
    source: wordOf(source),
    status: openNow ? open : closed,
  };
}

/** "8", "830", "8.30" and "8h30" are all times. */
export function normalizeHHMM(typed: string): string | undefined {
  const [, hour, minute = '00'] = /^(\d\d?)(?::?(\d\d))?$/.exec(typed.trim().replace(/[.h]/gi, ':')) ?? [];
  return hour && valueOf(readClock(`${hour}:${minute}`, { endOfDay: true }));
}

/** "8am", "1:05pm", "midnight". What is no time stays as it is. */
export function fmtTime(time: string): string {
  const clock = normalizeHHMM(time);
  if (!clock) return time;
  if (clock === '24:00') return 'midnight';
  const hour = Number(clock.slice(0, 2));
  return `${hour % 12 || 12}${clock.slice(2).replace(':00', '')}${hour < 12 ? 'am' : 'pm'}`;
}

export const notATime = (day: WeekDay, typed: string): string =>
  `${DAY_LABELS[day]}: "${typed}" is not a time. Use HH:MM, e.g. 08:00.`;

export function nextPeriod(periods: WorkingPeriod[]): WorkingPeriod {
  const last = periods.at(-1);
  if (!last) return { start: '08:00', end: '18:00' };
  const end = normalizeHHMM(last.end) ?? '24:00';
  return { start: end === '24:00' ? '23:00' : end, end: '24:00' };
}

/** A press doesn't always take the focus from a field: what is still being typed counts too. */
const settled = ({ start, end }: WorkingPeriod) => ({
  start: normalizeHHMM(start) ?? start,
  // Who closes at midnight closes at the day's end.
  end: (normalizeHHMM(end) ?? end).replace('00:00', '24:00'),
});

export function hoursFault({ is24x7, weekly }: OpeningHours): string | undefined {
  if (is24x7) return undefined;
  for (const day of WEEK_DAYS) {
    for (const { start, end } of weekly[day].map(settled)) {
      const unreadable = [start, end].find((time) => !normalizeHHMM(time));
      if (unreadable !== undefined) return notATime(day, unreadable);
      if (end !== '24:00' && end <= start) {
        return `${DAY_LABELS[day]}: ${fmtTime(start)} to ${fmtTime(end)} ends before it starts. A period cannot cross midnight — split it over two days.`;
      }
    }
  }
  const isEverOpen = WEEK_DAYS.some((day) => weekly[day].length);
  return isEverOpen ? undefined : 'Set hours for at least one day, or switch on "Open 24 hours".';
}

export const hoursBody = ({ timeZone, is24x7, weekly, closures }: OpeningHours): OpeningHoursBody => ({
  timeZone,
  is24x7,
  weekly: is24x7 ? undefined : byDay((day) => weekly[day].map(settled)),
  closures: closures.map(({ date, reason }) => ({ date, reason: reason || null })),
});

export function closureFault({ closures }: OpeningHours, date: string): string | undefined {
  if (!isDayText(date)) return 'Closure date must be YYYY-MM-DD, e.g. 2026-12-25.';
  return closures.some((closure) => closure.date === date) ? 'That date is already listed.' : undefined;
}
