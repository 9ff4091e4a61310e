/**
 * One record for each visit, from the front desk to the archive. The walk-in board, the queue and the consultation are
 * views of it, so a patient who is sent on leaves the one and stands in the next.
 */
import { foundIn } from '../api';
import { accountNamed, FACILITIES, nameOf, type Account } from '../people';
import { kept, type World } from '../world';
import { patientOf } from './patients';
import { VISIT_SEEDS } from './visitSeeds';
import { minutesAgo, now } from './when';

export interface Addendum {
  addendumId: string;
  authorId: string;
  authorName: string;
  authorRole: string;
  timestamp: string;
  content: string;
}

export interface Visit {
  /** Also the id of its walk-in session. */
  consultationId: string;
  queueId: string;
  patientId: string;
  patientName: string;
  patientAge: number;
  patientGender: string;
  facilityId: string;
  facilityName: string;
  /**
   * "intake" until a walk-in is sent to a doctor; then "waiting" or "holding", "accepted" once claimed, "in_progress",
   * and at last "completed", "cancelled" or "no_show".
   */
  status: string;
  /** What the walk-in board says of it, for a patient who came in person. */
  walkInStatus?: string;
  walkInCode?: string;
  type: string;
  consultationType: string;
  queueType: string;
  triageCategory: string;
  esiLevel?: number;
  redFlags: string[];
  reason: string;
  doctorId?: string;
  doctorName?: string;
  createdAt: string;
  updatedAt: string;
  joinedAt?: string;
  scheduledAt?: string;
  startedAt?: string;
  endedAt?: string;
  patientOnline?: boolean;
  intakeCompleted: boolean;
  historyGaps: { domain: string; label: string; status: string }[];
  /** What the intake made of the patient's story. */
  brief?: Record<string, unknown>;
  vitals?: Record<string, unknown>;
  pointOfCareTests: Record<string, unknown>[];
  labResultReady?: boolean;
  diagnosis?: string;
  notes?: string;
  addendums: Addendum[];
  prescriptionId?: string;
  labOrderIds: string[];
  [more: string]: unknown;
}

export type NewVisit = Pick<Visit, 'patientId'> & Partial<Visit>;

export const CLOSED = ['completed', 'cancelled', 'closed', 'no_show'];

export const visits = kept((world) =>
  VISIT_SEEDS.map(({ ago, doctor, ...seed }) => {
    const at = minutesAgo(ago);
    const isOver = CLOSED.includes(seed.status ?? '');
    return visitFrom(world, {
      createdAt: at,
      updatedAt: isOver ? minutesAgo(ago - 35) : at,
      joinedAt: seed.status === 'intake' ? undefined : at,
      startedAt: isOver || seed.status === 'in_progress' ? minutesAgo(ago - 15) : undefined,
      endedAt: isOver ? minutesAgo(ago - 35) : undefined,
      ...(doctor && heldBy(accountNamed(doctor, world.accounts))),
      ...structuredClone(seed),
      vitals: seed.vitals && { enteredBy: 'care_team', recordedAt: at, ...seed.vitals },
    });
  }),
);

export const visitOf = (world: World, id: unknown): Visit =>
  foundIn(visits(world), ({ consultationId, queueId }) => consultationId === id || queueId === id, 'Consultation');

/** The newest first. */
export const visitsOfPatient = (world: World, patientId: unknown): Visit[] =>
  visits(world)
    .filter((visit) => visit.patientId === patientId)
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt));

/** Waits at the hospital unless told otherwise; a walk-in begins with the status "intake". */
export function addVisit(world: World, known: NewVisit): Visit {
  const visit = visitFrom(world, known);
  visits(world).push(visit);
  return visit;
}

export const changeVisit = (visit: Visit, change: Partial<Visit>): Visit =>
  Object.assign(visit, change, { updatedAt: now() });

/** Puts the patient at the back of the doctors' line. */
export const sendToDoctor = (visit: Visit): Visit =>
  changeVisit(visit, {
    status: 'waiting',
    joinedAt: now(),
    ...(visit.walkInCode && { walkInStatus: 'sent_to_doctor' }),
  });

export const heldBy = (doctor: Account) => ({ doctorId: doctor.user.userId, doctorName: nameOf(doctor) });

export const isWaiting = ({ status, doctorId }: Visit): boolean => !doctorId && ['waiting', 'holding'].includes(status);

/** As a doctor's own list and the workspace get it. */
export const asConsultation = ({ brief: _, ...visit }: Visit) => ({
  ...visit,
  id: visit.consultationId,
  chiefComplaint: visit.reason,
  gender: visit.patientGender,
  queueJoinedAt: visit.joinedAt,
});

export const asQueueEntry = ({ brief: _, triageCategory, reason, ...visit }: Visit) => ({
  ...visit,
  triageBand: triageCategory,
  symptoms: reason,
  assignedDoctorName: visit.doctorName,
});

export const asWalkIn = ({ brief: _, ...visit }: Visit) => ({
  ...visit,
  id: visit.consultationId,
  sessionId: visit.consultationId,
  status: visit.walkInStatus,
  code: visit.walkInCode,
  chiefComplaint: visit.reason,
});

function visitFrom(world: World, known: NewVisit): Visit {
  const { name, age, gender } = patientOf(world, known.patientId);
  const { consultationId = world.newId('con'), facilityId = FACILITIES.hospital.id, walkInCode } = known;
  return {
    consultationId,
    queueId: consultationId.replace('con', 'queue'),
    patientName: name,
    patientAge: age,
    patientGender: gender,
    facilityId,
    facilityName: Object.values(FACILITIES).find(({ id }) => id === facilityId)?.name ?? '',
    status: 'waiting',
    walkInStatus: walkInCode && (known.status === 'intake' ? 'waiting_vitals' : 'sent_to_doctor'),
    type: walkInCode ? 'in_person' : 'video',
    consultationType: 'outpatient',
    queueType: walkInCode ? 'in_person' : 'remote',
    triageCategory: 'routine',
    redFlags: [],
    reason: '',
    createdAt: now(),
    updatedAt: now(),
    joinedAt: known.status === 'intake' ? undefined : now(),
    intakeCompleted: known.status !== 'intake',
    historyGaps: [],
    pointOfCareTests: [],
    addendums: [],
    labOrderIds: [],
    ...known,
  };
}
