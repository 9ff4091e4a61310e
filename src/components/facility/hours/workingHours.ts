/** A doctor's week: the server keeps periods, the doctor edits a span of each day with its breaks. */
import { fieldsOf, type Loose } from '@/core/base/readers';
import { finiteNumber } from '@/core/rules/numbers';
import { readClock, valueOf } from '@/core/rules/typed';
import { titleCase } from '@/core/rules/words';

import { byDay, WEEK_DAYS, type WeekDay } from './weekDays';

export interface WorkingPeriod {
  start: string;
  end: string;
}

/** Times stay as they were typed. A day that is off keeps them. */
export interface WorkingDay extends WorkingPeriod {
  enabled: boolean;
  breaks: WorkingPeriod[];
}

export type WorkingWeek = Record<WeekDay, WorkingDay>;

export interface ScheduleMeta {
  slotDurationMinutes: number;
  maxDailyConsultations: number;
}

const SHORT_DAYS = ['sun', 'mon', 'tue', 'tues', 'wed', 'weds', 'thu', 'thur', 'thurs', 'fri', 'sat'];

/** By its name, an abbreviation, or its number from Sunday's 0. */
export function weekDayFromKey(value: unknown): WeekDay | null {
  const key = typeof value === 'string' || typeof value === 'number' ? String(value).trim().toLowerCase() : '';
  if (/^[0-6]$/.test(key)) return WEEK_DAYS.at(Number(key) - 1) ?? null;
  return WEEK_DAYS.find((day) => day === key || (SHORT_DAYS.includes(key) && day.startsWith(key.slice(0, 3)))) ?? null;
}

export const normaliseTime = (value: unknown): string | null =>
  typeof value === 'string' ? (valueOf(readClock(value, { endOfDay: true })) ?? null) : null;

export const emptyDay = (): WorkingDay => ({ enabled: false, start: '09:00', end: '17:00', breaks: [] });
export const emptyWeek = (): WorkingWeek => byDay(emptyDay);

/** Those that are periods at all, by their start. */
const validPeriods = (periods: unknown): WorkingPeriod[] =>
  [periods]
    .flat()
    .map(fieldsOf)
    .flatMap((period) => {
      const start = normaliseTime(period.start ?? period.startTime);
      const end = normaliseTime(period.end ?? period.endTime);
      return start && end && start < end ? { start, end } : [];
    })
    .sort((one, other) => one.start.localeCompare(other.start));

/** What the sorted periods, which may overlap, leave free of a span. */
function gapsIn(span: WorkingPeriod, periods: WorkingPeriod[]): WorkingPeriod[] {
  const gaps: WorkingPeriod[] = [];
  let cursor = span.start;
  for (const { start, end } of periods.filter((period) => period.start < span.end)) {
    if (start > cursor) gaps.push({ start: cursor, end: start });
    if (end > cursor) cursor = end;
  }
  return cursor < span.end ? [...gaps, { start: cursor, end: span.end }] : gaps;
}

export function dayFromPeriods(periods: unknown, enabled = true): WorkingDay {
  const valid = validPeriods(periods);
  const start = valid[0]?.start;
  if (!start) return emptyDay();
  const end = valid.reduce((latest, period) => (period.end > latest ? period.end : latest), start);
  return { enabled, start, end, breaks: gapsIn({ start, end }, valid) };
}

export const periodsFromDay = (day: WorkingDay): WorkingPeriod[] =>
  validPeriods(day).flatMap((span) => gapsIn(span, validPeriods(day.breaks)));

export function parseWorkingHours(answer: unknown): { week: WorkingWeek; meta: ScheduleMeta } {
  const { days, weeklySchedule, slotDurationMinutes, maxDailyConsultations } = fieldsOf(answer);
  const entries: Loose[] = Array.isArray(days)
    ? days.map(fieldsOf)
    : Object.entries(fieldsOf(weeklySchedule)).map(([day, periods]) => ({ day, periods }));
  const week = emptyWeek();
  for (const { dayOfWeek, day, periods, isActive } of entries) {
    const key = weekDayFromKey(dayOfWeek ?? day);
    if (key) week[key] = dayFromPeriods(periods, isActive !== false);
  }
  return {
    week,
    meta: {
      slotDurationMinutes: finiteNumber(slotDurationMinutes) || 30,
      maxDailyConsultations: finiteNumber(maxDailyConsultations) || 20,
    },
  };
}

export function validateWeek(week: WorkingWeek): string | null {
  for (const day of WEEK_DAYS) {
    const fault = week[day].enabled && dayFault(week[day]);
    if (fault) return `${titleCase(day)}: ${fault}`;
  }
  return null;
}

function dayFault(day: WorkingDay): string | undefined {
  const [start, end] = [normaliseTime(day.start), normaliseTime(day.end)];
  if (!start || !end) return 'enter times as HH:MM, for example 09:00';
  if (start >= end) return 'the start must be before the end';
  for (const pause of day.breaks) {
    const [from, to] = [normaliseTime(pause.start), normaliseTime(pause.end)];
    if (!from || !to) return 'enter break times as HH:MM';
    if (from >= to) return 'a break must start before it ends';
    if (from < start || to > end) return 'a break must be inside the working hours';
  }
  return undefined;
}

export function buildSchedulePayload(week: WorkingWeek, meta: ScheduleMeta) {
  const worked = WEEK_DAYS.filter((day) => week[day].enabled).map((day) => [day, periodsFromDay(week[day])] as const);
  return { weeklySchedule: Object.fromEntries(worked.filter(([, periods]) => periods.length)), ...meta };
}
