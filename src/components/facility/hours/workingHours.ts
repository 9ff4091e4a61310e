/** A doctor's week: the server keeps periods, the doctor edits a span of each day with its breaks. */
import type { DoctorSchedule } from '@/core/api/endpoints/doctors';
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

export type ScheduleMeta = Omit<DoctorSchedule, 'weeklySchedule'>;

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

/** A day may end at midnight, but none ends where it begins. */
function readSpan(from: unknown, to: unknown) {
  const [start, end] = [normaliseTime(from), normaliseTime(to)];
  return { start, end: end === '00:00' && start !== end ? '24:00' : end };
}

/** Those that are periods at all, by their start; a night's ends before it starts. */
const readPeriods = (periods: unknown): WorkingPeriod[] =>
  [periods]
    .flat()
    .map(fieldsOf)
    .flatMap((period) => {
      const { start, end } = readSpan(period.start ?? period.startTime, period.end ?? period.endTime);
      return start && end && start !== end && start !== '24:00' ? { start, end } : [];
    })
    .sort((one, other) => one.start.localeCompare(other.start));

const isWithinDay = ({ start, end }: WorkingPeriod) => start < end;
const validPeriods = (periods: unknown): WorkingPeriod[] => readPeriods(periods).filter(isWithinDay);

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
  const all = readPeriods(periods);
  const start = all[0]?.start;
  if (!start) return emptyDay();
  const valid = all.filter(isWithinDay);
  const night = all.find((period) => !isWithinDay(period));
  const end = night?.start ?? valid.reduce((latest, period) => (period.end > latest ? period.end : latest), start);
  return { enabled, start, end: night?.end ?? end, breaks: gapsIn({ start, end }, valid) };
}

export const periodsFromDay = (day: WorkingDay): WorkingPeriod[] =>
  validPeriods(day).flatMap((span) => gapsIn(span, validPeriods(day.breaks)));

export interface WorkingHours {
  week: WorkingWeek;
  /** Each day's periods as they came: a span with breaks can't tell them all. */
  periods: Partial<Record<WeekDay, WorkingPeriod[]>>;
  meta: ScheduleMeta;
}

export function parseWorkingHours(answer: unknown): WorkingHours {
  const { days, weeklySchedule, slotDurationMinutes, maxDailyConsultations } = fieldsOf(answer);
  const entries: Loose[] = Array.isArray(days)
    ? days.map(fieldsOf)
    : Object.entries(fieldsOf(weeklySchedule)).map(([day, periods]) => ({ day, periods }));
  const week = emptyWeek();
  const stored: WorkingHours['periods'] = {};
  for (const { dayOfWeek, day, periods, isActive } of entries) {
    const key = weekDayFromKey(dayOfWeek ?? day);
    if (!key) continue;
    week[key] = dayFromPeriods(periods, isActive !== false);
    stored[key] = readPeriods(periods);
  }
  return {
    week,
    periods: stored,
    meta: {
      slotDurationMinutes: finiteNumber(slotDurationMinutes) || 30,
      maxDailyConsultations: finiteNumber(maxDailyConsultations) || 20,
    },
  };
}

export function validateWeek(week: Partial<WorkingWeek>): string | null {
  for (const day of WEEK_DAYS) {
    const fault = week[day]?.enabled && dayFault(week[day]);
    if (fault) return `${titleCase(day)}: ${fault}`;
  }
  return null;
}

function dayFault(day: WorkingDay): string | undefined {
  const { start, end } = readSpan(day.start, day.end);
  if (!start || !end) return 'enter times as HH:MM, for example 09:00';
  if (start >= end) return 'the start must be before the end';
  for (const pause of day.breaks) {
    const { start: from, end: to } = readSpan(pause.start, pause.end);
    if (!from || !to) return 'enter break times as HH:MM';
    if (from >= to) return 'a break must start before it ends';
    if (from < start || to > end) return 'a break must be inside the working hours';
  }
  return undefined;
}

const isSame = (day: WorkingDay, other: WorkingDay) => JSON.stringify(day) === JSON.stringify(other);

/** The days of `edits` that differ from what is stored. */
export const changedDays = (edits: Partial<WorkingWeek>, { week }: WorkingHours): Partial<WorkingWeek> =>
  Object.fromEntries(
    WEEK_DAYS.flatMap((day) => (edits[day] && !isSame(edits[day], week[day]) ? [[day, edits[day]]] : [])),
  );

/** The week to be stored: a day that is as it was `stored` keeps all its periods as they came. */
export function buildSchedulePayload(week: WorkingWeek, meta: ScheduleMeta, stored?: WorkingHours): DoctorSchedule {
  const periodsOn = (day: WeekDay) =>
    (stored && isSame(week[day], stored.week[day]) && stored.periods[day]) || periodsFromDay(week[day]);
  const worked = WEEK_DAYS.filter((day) => week[day].enabled).map((day) => [day, periodsOn(day)] as const);
  return { weeklySchedule: Object.fromEntries(worked.filter(([, periods]) => periods.length)), ...meta };
}
