/*
 * Runs raw fees and hours through reading and checking together, so the defaults and the exact
 * wording of the messages are tested too.
 */
import { rowsFrom, toSchedule } from './fees';
import { hoursFault, readHours } from './hours';

// A number is the price accepted, a string the message given instead.
test.each<[string, string | number]>([
  [' ₦8,000.5', 8000.5],
  ['10,000,000', 10_000_000],
  ['10000000.01', 'Video consultation: fee must be between ₦0 and ₦10,000,000.'],
  ...['', '.5', '1.005', '5000,50', '1,5000'].map((typed): [string, string] => [
    typed,
    'Enter a fee in naira for Video consultation.',
  ]),
])('a fee typed as "%s" gives %s', (price, outcome) => {
  const { items, error } = toSchedule(rowsFrom([{ mode: 'video', price }]));
  expect(error ?? items[0]?.price).toBe(outcome);
});

// Times left out take their defaults: Sunday from 17:00 meets the default end of 17:00 and is
// refused. On Friday closed wins over enabled, so the start 'never' isn't checked.
test.each([
  [{ mon: { open: '9:00' } }, 'Monday: start time must be in HH:MM format (e.g. 09:00)'],
  [{ tuesday: { end: '24:00' }, tue: {} }, 'Tuesday: end time must be in HH:MM format (e.g. 17:00)'],
  [{ sunday: { start: '17:00' } }, 'Sunday: start time must be before end time'],
  [{ friday: { enabled: true, closed: true, start: 'never' } }, undefined],
])('the hours %j are refused with %s', (operatingHours, fault) => {
  expect(hoursFault(readHours({ operatingHours }).days)).toBe(fault);
});
