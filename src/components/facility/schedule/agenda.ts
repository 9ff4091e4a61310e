import { schedulingApi } from '@/core/api/endpoints/scheduling';
import { fieldsOf, isRecord, text, type Loose } from '@/core/base/readers';
import { appointmentStart } from '@/core/rules/appointmentStart';
import { recordsOf, rowsOf, wordOf } from '@/core/rules/answers';
import { localDateKey, localIsoDaysFromNow } from '@/core/rules/days';
import { statusIn } from '@/core/rules/statusIn';
import { formatDate } from '@/core/rules/time';
import { readClock, readDay, valueOf } from '@/core/rules/typed';
import { inWords } from '@/core/rules/words';
import { userIdOf, type SessionUser } from '@/core/session/sessionUser';
import { type Step, stepOn } from '@/ui/sending/step';

export interface Appointment {
  /** Empty when the server has named none. */
  id: string;
  startAt?: number;
  patientId: string;
  patientName: string;
  reason: string;
  /** In lower case; empty counts as scheduled. */
  status: string;
  consultationId: string;
  addendums: Loose[];
}

/** Whom or what a card and its sheets are about. */
export const titleOf = ({ patientName, reason }: Appointment): string => patientName || reason || 'Appointment';

export const isClosed = statusIn('completed', 'cancelled', 'no_show');
export const isUpcoming = statusIn('', 'scheduled', 'confirmed', 'pending', 'in_progress');

/** The server gives no more at once. */
export const MOST_READ = 200;

/** The coming three weeks, and with `withPast` the last one too. */
export async function loadAgenda(withPast: boolean): Promise<Appointment[]> {
  const answer = await schedulingApi.agenda({
    from: localIsoDaysFromNow(withPast ? -7 : 0),
    to: localIsoDaysFromNow(21),
    limit: MOST_READ,
  });
  return rowsOf(answer, (row) => ({
    id: wordOf(row.appointmentId, row.id),
    startAt: appointmentStart(row)?.at.getTime(),
    patientId: wordOf(row.patientId),
    patientName: wordOf(row.patientName),
    reason: wordOf(row.reason),
    status: wordOf(row.status).toLowerCase(),
    consultationId: wordOf(row.consultationId),
    addendums: recordsOf(row.addendums),
  }));
}

const standingOf = ({ status, startAt }: Appointment) => ({
  by: [status, startAt],
  fault: isClosed({ status }) && `This appointment is “${inWords(status)}” by now. Nothing was sent.`,
});

export const moveOf = (appointment: Appointment): Step => stepOn(appointment, standingOf);

/** A doctor may have begun the visit since the agenda was read. */
export const cancelOf = (appointment: Appointment): Step =>
  stepOn(appointment, standingOf, async () => {
    // With last week's visits, those that are still to come may not fit in.
    const isPast = !!appointment.startAt && localDateKey(new Date(appointment.startAt)) < localDateKey();
    const now = (await loadAgenda(isPast)).find(({ id }) => id === appointment.id);
    if (!now) throw new Error('It is not in the agenda.');
    return now;
  });

/** By the device's calendar day; those without a time come last. */
export function groupByDay(appointments: Appointment[]): { title: string; appointments: Appointment[] }[] {
  const dayOf = ({ startAt }: Appointment) => (startAt ? localDateKey(new Date(startAt)) : 'unscheduled');
  return [...new Set(appointments.map(dayOf))].sort().map((day) => ({
    title: day === 'unscheduled' ? 'Unscheduled' : formatDate(day),
    appointments: appointments.filter((appointment) => dayOf(appointment) === day),
  }));
}

/** What is wrong with the typed day and time of a visit, if anything. */
export function whenFault(date: string, time: string): string | undefined {
  const day = valueOf(readDay(date));
  if (!day) return 'Enter a date as YYYY-MM-DD';
  if (day < localDateKey()) return 'That day is over. Choose today or a later one.';
  return valueOf(readClock(time)) ? undefined : 'Enter a time as HH:MM';
}

/** The addenda after one was added: as the server has them, else with what it or we know of the new one. */
export function addendaAfter(held: Loose[], answer: unknown, content: string, user: SessionUser | null): Loose[] {
  const { addendums, addendum } = fieldsOf(answer);
  const all = recordsOf(addendums);
  if (all.length) return all;
  const own = {
    addendumId: `appt-add-${Date.now()}`,
    authorId: userIdOf(user) ?? '',
    authorName: text(user?.name) ?? 'Clinician',
    authorRole: user?.role,
    timestamp: new Date().toISOString(),
    content,
  };
  return [...held, isRecord(addendum) ? addendum : own];
}
