/** For screens on which a patient picks a slot. Days are "YYYY-MM-DD", times "HH:MM"; neither has a zone of its own. */
import { finiteNumber } from '../numbers';
import { twoDigits } from '../time';

export const BOOKING_TIME_ZONE = 'Africa/Lagos';
export const PERIOD_LABELS = { morning: 'Morning', afternoon: 'Afternoon', evening: 'Evening' };

export type Period = keyof typeof PERIOD_LABELS;

export interface BookingSlot {
  date?: string;
  startTime?: string;
  /** Free unless false. */
  available?: boolean;
}

type Slots<Slot> = readonly (Slot | null | undefined)[];
type Free<Slot> = Slot & { date: string; startTime: string };

const PERIODS: Period[] = ['morning', 'afternoon', 'evening'];
const WEEKDAYS = 'Sunday Monday Tuesday Wednesday Thursday Friday Saturday'.split(' ');
const MONTHS = 'January February March April May June July August September October November December'.split(' ');

/** By UTC where the device doesn't know the zone. */
export function isoDateInZone(instant: Date | number = Date.now(), timeZone = BOOKING_TIME_ZONE): string {
  try {
    const format = new Intl.DateTimeFormat('en-US', { timeZone, year: 'numeric', month: '2-digit', day: '2-digit' });
    const parts = format.formatToParts(instant);
    return ['year', 'month', 'day'].map((name) => parts.find(({ type }) => type === name)?.value).join('-');
  } catch {
    return dayOf(new Date(instant));
  }
}

const dayOf = (date: Date): string => date.toISOString().slice(0, 10);
const midnightOf = (day: string): Date => new Date(`${day}T00:00:00Z`);

export const addCalendarDays = (day: string, days: number): string =>
  dayOf(new Date(midnightOf(day).getTime() + days * 86_400_000));

/** From 0 for Sunday. */
export const dayOfWeek = (day: string): number => midnightOf(day).getUTCDay();

export function periodOf(time: string): Period {
  const hour = finiteNumber(time.split(':')[0]) ?? Infinity;
  return hour < 12 ? 'morning' : hour < 17 ? 'afternoon' : 'evening';
}

export function format12h(time: string): string {
  const [hour = null, minute = null] = time.split(':').map(finiteNumber);
  if (hour === null || minute === null) return time;
  return `${hour % 12 || 12}:${twoDigits(minute)} ${hour >= 12 && hour < 24 ? 'PM' : 'AM'}`;
}

function namesOf(day: string) {
  const date = midnightOf(day);
  return { weekday: WEEKDAYS[date.getUTCDay()] ?? '', day: date.getUTCDate(), month: MONTHS[date.getUTCMonth()] ?? '' };
}

export function formatDayChip(date: string, today = isoDateInZone()) {
  const { day, ...names } = namesOf(date);
  const [weekday, month] = [names.weekday.slice(0, 3), names.month.slice(0, 3)];
  const top = date === today ? 'Today' : date === addCalendarDays(today, 1) ? 'Tomorrow' : weekday;
  return { top, day, month, label: `${weekday} ${day} ${month}` };
}

export function formatLongDate(date: string): string {
  const { weekday, day, month } = namesOf(date);
  return `${weekday}, ${day} ${month}`;
}

export const availableSlots = <Slot extends BookingSlot>(slots: Slots<Slot>): Free<Slot>[] =>
  slots.filter((slot): slot is Free<Slot> => !!slot?.date && !!slot.startTime && slot.available !== false);

const earliestFirst = <Slot extends BookingSlot>(slots: Slots<Slot>): Free<Slot>[] =>
  availableSlots(slots).sort((one, other) => (one.date + one.startTime).localeCompare(other.date + other.startTime));

export const daysWithSlots = (slots: Slots<BookingSlot>): string[] => [
  ...new Set(earliestFirst(slots).map(({ date }) => date)),
];

export function groupSlotsByPeriod<Slot extends BookingSlot>(all: Slots<Slot>, day: string) {
  const free = earliestFirst(all).filter(({ date }) => date === day);
  return PERIODS.map((period) => ({
    period,
    label: PERIOD_LABELS[period],
    slots: free.filter(({ startTime }) => periodOf(startTime) === period),
  })).filter(({ slots }) => slots.length);
}

export function quickChips<Slot extends BookingSlot>(slots: Slots<Slot>, today = isoDateInZone()) {
  const [first] = earliestFirst(slots);
  const days = daysWithSlots(slots);
  const [tomorrow, inAWeek] = [addCalendarDays(today, 1), addCalendarDays(today, 7)];
  const chips: { key: string; label: string; date?: string; slot?: Slot }[] = [
    { key: 'next', label: 'Next available', date: first?.date, slot: first },
    { key: 'today', label: 'Today', date: days.find((day) => day === today) },
    { key: 'tomorrow', label: 'Tomorrow', date: days.find((day) => day === tomorrow) },
    { key: 'week', label: 'This week', date: days.find((day) => day > tomorrow && day <= inAWeek) },
  ];
  return chips.flatMap(({ date, ...chip }) => (date ? { ...chip, date } : []));
}

/** "Mon 3 Feb, 9:30 AM with Dr Okonkwo". */
export function confirmLine(day: string, time: string, doctorName?: string | null): string {
  const when = `${formatDayChip(day).label}, ${format12h(time)}`;
  const name = doctorName?.trim();
  return name ? `${when} with ${/^dr\b/i.test(name) ? '' : 'Dr '}${name}` : when;
}
