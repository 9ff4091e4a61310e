import type { Loose } from '@/core/base/readers';

import { localDateKey, toCalendarDate } from './days';
import { parseCalendarDate, readStamp, toDate } from './time';
import { readClock, valueOf } from './typed';

interface Start {
  at: Date;
  /** False where only the day is known. */
  hasTime: boolean;
}

/** When a booking begins. It comes as one moment, or goes out and comes back as a day with its clock time beside it. */
export function appointmentStart({ startAt, scheduledAt, date, startTime }: Loose): Start | undefined {
  const moment = [startAt, scheduledAt].find((value) => toDate(value) && !parseCalendarDate(value));
  const day = toCalendarDate([date, startAt, scheduledAt].find((value) => toDate(value)));
  const [clockText] = /^\d\d?:\d\d(?=$|:\d\d$)/.exec(String(startTime ?? '').trim()) ?? [];
  const clock = valueOf(readClock(clockText ?? ''));
  const at = toDate(moment) ?? (day && clock && readStamp(`${localDateKey(day)}T${clock}`)) ?? toDate(startTime);
  if (at) return { at, hasTime: true };
  return day ? { at: day, hasTime: !!date && !parseCalendarDate(date) } : undefined;
}
