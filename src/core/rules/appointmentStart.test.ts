/*
 * Runs bookings in their different shapes through appointmentStart, down to a clock time without a
 * day, which gives nothing.
 */
import { appointmentStart } from './appointmentStart';

/**
 * Month 11 is December. Local times keep the rows true in any time zone.
 */
const at = (hours: number, minutes: number) => new Date(2026, 11, 27, hours, minutes);

test.each([
  [
    { date: '2026-12-27', startTime: '09:30' },
    { at: at(9, 30), hasTime: true },
  ],
  [
    { date: '2026-12-27', startTime: '9:30:00' },
    { at: at(9, 30), hasTime: true },
  ],
  [
    { startAt: at(14, 0).toISOString(), date: '2026-12-27' },
    { at: at(14, 0), hasTime: true },
  ],
  [
    { scheduledAt: null, startTime: at(8, 15).toISOString() },
    { at: at(8, 15), hasTime: true },
  ],
  [{ date: '2026-12-27' }, { at: at(12, 0), hasTime: false }],
  [{ startTime: '09:30' }, undefined],
])('%j begins at %j', (row, start) => expect(appointmentStart(row)).toEqual(start));
