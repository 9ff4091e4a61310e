import { fieldsOf, listOf, present, text, type Loose } from '@/core/base/readers';

const DAY_NAME = /^(sun(day)?|mon(day)?|tue(sday)?|wed(nesday)?|thu(rsday)?|fri(day)?|sat(urday)?)$/i;

/** Whether a doctor can be booked on any day. The week comes as a list of days or as a record by their names. */
export function scheduleHasHours(schedule: unknown): boolean {
  const { weeklySchedule, weekly, days } = fieldsOf(schedule);
  const week = present(weeklySchedule, weekly, days, schedule);
  if (Array.isArray(week)) return week.map(fieldsOf).some(isListedDayWorked);
  return Object.entries(fieldsOf(week)).some(([name, day]) => DAY_NAME.test(name) && isNamedDayWorked(day));
}

const isListedDayWorked = ({ isActive, periods, startTime, endTime }: Loose): boolean =>
  isActive !== false && (listOf(periods).length > 0 || Boolean(startTime && endTime));

function isNamedDayWorked(day: unknown): boolean {
  if (Array.isArray(day)) return day.length > 0;
  if (typeof day === 'string') return !!text(day) && day.toLowerCase() !== 'closed';
  const { isActive, startTime, start, endTime, end } = fieldsOf(day);
  return isActive !== false && Boolean((startTime || start) && (endTime || end));
}
