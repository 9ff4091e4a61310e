/** Booked visits: behind the agenda, a doctor's day, and whatever desk books one. */
import { accountNamed } from '../people';
import { kept, type World } from '../world';
import { patientOf } from './patients';
import { dayIn } from './when';

export interface Booking {
  appointmentId: string;
  /**
   * Null when the doctor's account names no facility.
   */
  facilityId: string | null;
  doctorId?: string;
  patientId?: string;
  patientName?: string;
  /**
   * A moment in UTC, as `momentOf` writes it: 09:30 in Lagos is stored as 08:30Z.
   */
  startAt: string;
  type: string;
  reason: string;
  status: string;
  consultationId?: string;
  addendums: object[];
}

/** A time of day in Lagos as a moment; nothing for a day or time that there isn't. */
export const momentOf = (day: string, time: string): string | null =>
  new Date(`${day}T${time.padStart(5, '0')}:00+01:00`).toJSON();

/**
 * `days` counts from today, with -2 for the day before yesterday, so the agenda stays current
 * whenever the world is made. A row's place gives its id, from "appt-1" on; add new rows at the
 * end to keep the ids steady.
 */
const BOOKED: [doctor: string, patientId: string, days: number, time: string, reason: string, status: string][] = [
  ['doctor', 'pat-16', -2, '09:30', 'Blood pressure review', 'completed'],
  ['doctor', 'pat-15', 0, '14:00', 'Diabetes review', 'confirmed'],
  ['doctor', 'pat-8', 0, '15:30', 'Ulcer follow-up', 'scheduled'],
  ['doctor', 'pat-5', 3, '10:00', '2-Week Follow-up / Revisit', 'scheduled'],
  ['clinic-doctor', 'pat-9', 0, '16:00', 'Antenatal visit', 'scheduled'],
  ['clinic-doctor', 'pat-14', 2, '11:00', 'Wound check', 'confirmed'],
];

export const appointments = kept((world) =>
  BOOKED.map(([doctor, patientId, days, time, reason, status], place): Booking => {
    // The default turns a missing facility into `null`, which is what `Booking` asks for.
    const { userId, facilityId = null } = accountNamed(doctor).user;
    return {
      appointmentId: `appt-${place + 1}`,
      facilityId,
      doctorId: userId,
      patientId,
      patientName: patientOf(world, patientId).name,
      startAt: momentOf(dayIn(days), time) ?? '',
      type: 'video',
      reason,
      status,
      consultationId: status === 'completed' ? 'con-8' : undefined,
      addendums: [],
    };
  }),
);

/**
 * Books a visit with defaults for whatever `known` leaves out. The name is looked up if there is a
 * `patientId`; for somebody without a record the caller can pass `patientName`, and that wins
 * because `known` is spread last.
 */
export function addAppointment(
  world: World,
  known: Pick<Booking, 'facilityId' | 'startAt' | 'reason'> & Partial<Booking>,
): Booking {
  const booking = {
    appointmentId: world.newId('appt'),
    patientName: known.patientId && patientOf(world, known.patientId).name,
    type: 'video',
    status: 'scheduled',
    addendums: [],
    ...known,
  };
  // Goes to the end, whatever its time, so the list isn't in order of `startAt`. The caller gets
  // the stored object, and a change to it changes the booking.
  appointments(world).push(booking);
  return booking;
}

/** A next step that is proposed when a consultation ends, until somebody books or dismisses it. */
export interface Suggestion {
  id: string;
  patientId: string;
  kind: 'follow_up' | 'referral';
  status: string;
  createdAt: string;
  /**
   * The details depend on `kind`: in the two below, the follow-up has a `timeframe` and the
   * referral a `specialty`.
   */
  suggestion: { reason?: string; timeframe?: string; type?: string; specialty?: string };
}

/**
 * The first belongs to the completed blood pressure review in `BOOKED`: same patient, same day,
 * half an hour after that visit's start at 09:30.
 */
export const suggestions = kept((): Suggestion[] => [
  {
    id: 'suggestion-1',
    patientId: 'pat-16',
    kind: 'follow_up',
    status: 'pending_review',
    createdAt: momentOf(dayIn(-2), '10:00') ?? '',
    suggestion: { reason: 'Recheck blood pressure on the new dose', timeframe: '2 weeks', type: 'follow_up' },
  },
  {
    id: 'suggestion-2',
    patientId: 'pat-7',
    kind: 'referral',
    status: 'pending_review',
    createdAt: momentOf(dayIn(-1), '12:00') ?? '',
    suggestion: { reason: 'Echocardiogram for worsening breathlessness', type: 'referral', specialty: 'Cardiology' },
  },
]);

/**
 * Puts the new one in front. `id`, `status` and `createdAt` are set here, and the type of `known`
 * keeps callers from naming them.
 */
export function addSuggestion(world: World, known: Pick<Suggestion, 'patientId' | 'kind' | 'suggestion'>): void {
  const createdAt = new Date().toISOString();
  suggestions(world).unshift({ id: world.newId('suggestion'), status: 'pending_review', createdAt, ...known });
}
