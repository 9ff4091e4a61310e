/*
 * Reads a practice's weekly hours and appointment length from its settings, lays edits over them,
 * checks them and turns them back into a settings change. readHours fills each gap with a default,
 * so the later steps can count on complete rows. Edits are keyed by the full name of the day.
 */
import { WEEK_DAYS } from '@/components/facility/hours/weekDays';
import type { PracticeSettingsChange } from '@/core/api/endpoints/practiceSetup';
import { fieldsOf, isRecord, text, type Loose } from '@/core/base/readers';
import { finiteNumber } from '@/core/rules/numbers';
import { titleCase } from '@/core/rules/words';

export interface DayRow {
  day: string;
  enabled: boolean;
  start: string;
  end: string;
}

export type PracticeHours = ReturnType<typeof readHours>;

/** A day of which nothing is stored is open from nine to five, but for the weekend. */
export function readHours(answer: unknown) {
  const { operatingHours, appointmentDuration, canEdit } = fieldsOf(answer);
  const week = fieldsOf(operatingHours);
  const days = WEEK_DAYS.map((day, place): DayRow => {
    // A day may be stored under its full name or its first three letters. The full name wins when
    // both hold a record.
    const entry = [week[day], week[day.slice(0, 3)]].find(isRecord);
    // A stored day is open unless it says enabled: false or closed: true; either is enough to
    // close it. For the rest, place < 5 relies on WEEK_DAYS listing the weekend last.
    return {
      day,
      enabled: entry ? entry.enabled !== false && entry.closed !== true : place < 5,
      start: text(entry?.start, entry?.open) ?? '09:00',
      end: text(entry?.end, entry?.close) ?? '17:00',
    };
  });
  // With || rather than ??, a stored 0 also becomes 30 minutes.
  return { days, minutes: finiteNumber(appointmentDuration) || 30, canEdit: canEdit === true };
}

export interface PracticeHoursEdits {
  /** What was changed of each. */
  days: Record<string, Partial<DayRow>>;
  minutes: number;
}

/** The stored hours with what has been changed in them. */
export function hoursOver(stored: Loose, edits: Partial<PracticeHoursEdits>): PracticeHours {
  const hours = readHours(stored);
  return {
    ...hours,
    days: hours.days.map((row) => ({ ...row, ...edits.days?.[row.day] })),
    minutes: edits.minutes ?? hours.minutes,
  };
}

const CLOCK = /^([01]\d|2[0-3]):[0-5]\d$/;

/** The first thing wrong with an open day, if any. */
export const hoursFault = (days: readonly DayRow[]): string | undefined =>
  days
    .filter(({ enabled }) => enabled)
    .map(dayFault)
    .find(Boolean);

function dayFault({ day, start, end }: DayRow): string | undefined {
  const name = titleCase(day);
  if (!CLOCK.test(start)) return `${name}: start time must be in HH:MM format (e.g. 09:00)`;
  if (!CLOCK.test(end)) return `${name}: end time must be in HH:MM format (e.g. 17:00)`;
  // Both times have passed CLOCK here, and with two digits in each part the order of the text is
  // the order of time: '09:00' < '17:00'. Equal times are refused, and so are hours that run past
  // midnight.
  return start < end ? undefined : `${name}: start time must be before end time`;
}

/**
 * Writes each day under its full name with enabled, start and end, even if it was read from a
 * short key or from open and close.
 */
export const toSettings = ({ days, minutes }: PracticeHours): PracticeSettingsChange => ({
  operatingHours: Object.fromEntries(days.map(({ day, ...hours }) => [day, hours])),
  appointmentDuration: minutes,
});
