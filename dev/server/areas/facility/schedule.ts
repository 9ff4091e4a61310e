/** Appointments, and the hours in which doctors can be booked. */
import { lagosDay } from '../../../../src/core/rules/days';
import { foundIn, Refusal, signedIn, type Area, type Asked } from '../../api';
import { accountNamed, nameOf } from '../../people';
import { addAppointment, appointments, momentOf } from '../../records/appointments';
import { now } from '../../records/when';
import { kept, type World } from '../../world';

/**
 * Shared by several weekdays below, so a change here reaches all of them.
 */
const WORK_DAY = [
  { start: '09:00', end: '13:00' },
  { start: '14:00', end: '17:00' },
];

/**
 * Answers for a doctor who has saved nothing. Days without an entry have no hours. A full day
 * holds 8 + 6 = 14 slots of 30 minutes, which stays below the limit of 20, and a Friday holds 8.
 */
const USUAL_HOURS = {
  weeklySchedule: { monday: WORK_DAY, wednesday: WORK_DAY, friday: [{ start: '09:00', end: '13:00' }] },
  slotDurationMinutes: 30,
  maxDailyConsultations: 20,
};

/**
 * Keyed by the doctor's user id. Saving replaces the whole schedule, so fields left out do not
 * fall back to the usual ones.
 */
const workingHours = kept(() => new Map<string, object>());

/** A doctor's own and, as everybody's, those of the facility; the earliest first. */
function agendaOf(asked: Asked, world: World) {
  const { userId, facilityId } = signedIn(asked).user;
  // Days are compared as text, so '0' and '9' stand before and after every date that begins with a
  // year such as 2030. Leaving out a bound therefore leaves that side open.
  const { from = '0', to = '9' } = asked.query;
  // The range is about calendar days, not moments, so each start is turned into its day first.
  // Both ends of the range count.
  const dayOf = (startAt: string) => lagosDay(0, Date.parse(startAt));
  // Filtering makes a new array, so the sort does not reorder the kept appointments. The start is
  // repeated as scheduledAt, the name under which the PATCH route takes it.
  return appointments(world)
    .filter((booking) => booking.doctorId === userId || booking.facilityId === facilityId)
    .filter(({ startAt }) => dayOf(startAt) >= from && dayOf(startAt) <= to)
    .sort((one, other) => one.startAt.localeCompare(other.startAt))
    .map((booking) => ({ ...booking, scheduledAt: booking.startAt }));
}

/**
 * Returns the kept booking; moving, cancelling and adding a note all write to it directly.
 */
const bookingOf = ({ param }: Asked, world: World) =>
  foundIn(appointments(world), ({ appointmentId }) => appointmentId === param('id'), 'Appointment');

/**
 * Agenda and appointments share one handler. A cancelled appointment is only marked and stays in
 * the store.
 */
export const scheduleArea: Area = {
  'GET /scheduling/agenda': agendaOf,
  'GET /scheduling/appointments': agendaOf,
  'POST /scheduling/staff-book': (asked, world) => {
    const { patientId, facilityId, date, startTime, reason, useCentralDoctor } = asked.body;
    // The central doctor's account takes the place of the caller when asked for. The booking gets
    // a doctor only if the chosen user is one, so a booking by other staff has none.
    const { user } = useCentralDoctor ? accountNamed('central-doctor') : signedIn(asked);
    const startAt = momentOf(String(date), String(startTime));
    // Refused before anything is stored, so a bad date leaves no half-made appointment.
    if (!startAt) throw new Refusal(400, 'There is no such date and time.');
    return addAppointment(world, {
      patientId: patientId ? String(patientId) : undefined,
      facilityId: facilityId ? String(facilityId) : null,
      doctorId: user.role === 'doctor' ? user.userId : undefined,
      reason: String(reason ?? ''),
      startAt,
    });
  },
  'PATCH /scheduling/appointments/:id': (asked, world) =>
    Object.assign(bookingOf(asked, world), { startAt: asked.body.scheduledAt }),
  'DELETE /scheduling/appointments/:id': (asked, world) =>
    Object.assign(bookingOf(asked, world), { status: 'cancelled' }),
  'POST /clinics/:facilityId/appointments/:id/addendum': (asked, world) => {
    const author = signedIn(asked);
    // Name, role and time come from the account and the clock; only the content is taken from the
    // body.
    const addendum = {
      addendumId: world.newId('addendum'),
      authorName: nameOf(author),
      authorRole: author.user.role,
      timestamp: now(),
      content: asked.body.content,
    };
    bookingOf(asked, world).addendums.push(addendum);
    return { addendum };
  },

  'GET /doctors/me/schedule': (asked, world) => workingHours(world).get(signedIn(asked).user.userId) ?? USUAL_HOURS,
  'PUT /doctors/me/schedule': (asked, world) => {
    workingHours(world).set(signedIn(asked).user.userId, asked.body);
    return asked.body;
  },
};
