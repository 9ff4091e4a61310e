import { parseCalendarDate } from '../time';

/** By then a reading is an old one: it is taken anew, or says when it was taken. */
export const READINGS_LAST_MS = 600_000;

/** The clock of a sensor is set by hand, to the minute. */
export const CLOCK_TOLERANCE_MS = 60_000;

/** Notes that say when something was measured: few records have a field for that, and all others date it by its arrival. */
export function datedNotes(at: number, notes?: string): string {
  const taken = new Date(at);
  const day = taken.toLocaleDateString('en-GB', { day: 'numeric', month: 'short' });
  const time = taken.toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit' });
  return [`Taken on ${day} at ${time}.`, notes].filter(Boolean).join(' ');
}

/** The notes of a reading, which say so once it is an old one. */
export const notesOf = (at: number, notes?: string): string | undefined =>
  Date.now() - at > READINGS_LAST_MS ? datedNotes(at, notes) : notes;

const TAKEN = /^Taken on (\d+ \w+) at (\d\d):(\d\d)\./;

const HALF_A_YEAR_MS = 182 * 86_400_000;

/** When a reading was taken whose notes say so; else what its record is dated. */
export function takenAt(notes = '', recordedAt?: number): number | undefined {
  const [, day, hours, minutes] = TAKEN.exec(notes) ?? [];
  if (!day || !recordedAt) return recordedAt;
  const year = new Date(recordedAt).getFullYear();
  // Of two in one minute, the one that had to wait was taken by somebody who had the other before them.
  const inYear = (of: number) => parseCalendarDate(`${day} ${of}`)?.setHours(Number(hours), Number(minutes), 59);
  // What was taken on New Year's Eve may arrive in the new year.
  const mayBe = (at?: number) => !!at && at < recordedAt && recordedAt - at < HALF_A_YEAR_MS;
  return [year, year - 1].map(inYear).find(mayBe) ?? recordedAt;
}
