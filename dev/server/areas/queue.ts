/*
 * Runs a doctor's side of the consultation queue, along with addendums and refill requests.
 * Handlers that move a visit fetch it through openVisit, which refuses closed ones, then change it
 * with changeVisit or sendToDoctor and return it in the client's shape. Both refill answers go
 * through answerRefill, so a request is answered once.
 */
import { foundIn, Refusal, signedIn, type Area, type Asked } from '../api';
import { nameOf } from '../people';
import { patientOf } from '../records/patients';
import { prescriptionOf } from '../records/prescriptions';
import { refillRequests } from '../records/refills';
import {
  asConsultation,
  asQueueEntry,
  changeVisit,
  CLOSED,
  heldBy,
  sendToDoctor,
  visitOf,
  visits,
  type Visit,
} from '../records/visits';
import { hoursAgo, now } from '../records/when';
import type { World } from '../world';

/**
 * When refill requests are listed without a status, each one's status is compared with itself, so
 * the doctor gets them whatever their state.
 */
export const queueArea: Area = {
  'GET /telehealth-queue/queue': (asked, world) => {
    const { facilityId } = signedIn(asked).user;
    // A visit without joinedAt counts as an empty string, which sorts before any timestamp, so it
    // is left out.
    const today = visits(world).filter(({ joinedAt = '' }) => joinedAt > hoursAgo(18));
    return { queue: today.filter((visit) => visit.facilityId === facilityId).map(asQueueEntry) };
  },
  'GET /doctors/me/consultations': (asked, world) =>
    visits(world)
      .filter(({ doctorId }) => doctorId === signedIn(asked).user.userId)
      .sort((one, other) => other.updatedAt.localeCompare(one.updatedAt))
      .map(asConsultation),
  'GET /ai-intake/:id/brief': (asked, world) => briefOf(visitOf(world, asked.param('id')), world),
  'GET /patients/:id/preventive-status': (asked, world) => {
    const { age, gender } = patientOf(world, asked.param('id'));
    const overdue = age > 45 ? [{ type: 'Cholesterol check', frequency: 'yearly' }] : [];
    const due = gender === 'female' && age > 24 ? [{ type: 'Cervical screening', frequency: 'every 3 years' }] : [];
    // Three checks are always counted as done. A woman of 50 also has one due and one overdue,
    // which makes a total of 5; a man of 30 has just the 3.
    return {
      summary: { total: 3 + due.length + overdue.length, done: 3, due: due.length, overdue: overdue.length },
      overdue,
      due,
    };
  },

  'POST /consultations/:id/claim': (asked, world) => {
    const visit = openVisit(asked, world);
    const doctor = signedIn(asked);
    // Only another doctor's claim is refused. The doctor who holds the visit may claim again and
    // gets it back unchanged, so a repeated request does not reset a later status to accepted.
    if (visit.doctorId && visit.doctorId !== doctor.user.userId) {
      throw new Refusal(409, `Dr. ${visit.doctorName} has already claimed this patient.`, 'already_claimed');
    }
    return asConsultation(visit.doctorId ? visit : changeVisit(visit, { ...heldBy(doctor), status: 'accepted' }));
  },
  'POST /consultations/:id/decline': (asked, world) => {
    // Any outcome other than no_show, including none, is recorded as cancelled.
    const status = asked.body.outcome === 'no_show' ? 'no_show' : 'cancelled';
    return asConsultation(changeVisit(openVisit(asked, world), { status, endedAt: now() }));
  },
  'POST /telehealth-queue/:id/hold': (asked, world) =>
    asQueueEntry(changeVisit(openVisit(asked, world), { status: 'holding', heldReason: asked.body.reason })),
  'POST /telehealth-queue/:id/reconnect': (asked, world) => {
    const visit = openVisit(asked, world);
    // A visit that a doctor had claimed goes back to accepted, and an unclaimed one to waiting.
    // The reason for the hold is cleared in both cases.
    return asQueueEntry(changeVisit(visit, { status: visit.doctorId ? 'accepted' : 'waiting', heldReason: undefined }));
  },
  'POST /telehealth-queue/:id/requeue': (asked, world) => asQueueEntry(sendToDoctor(openVisit(asked, world))),

  'POST /consultations/:id/addendum': (asked, world) => {
    const author = signedIn(asked);
    const addendum = {
      addendumId: world.newId('addendum'),
      authorId: author.user.userId,
      authorName: nameOf(author),
      authorRole: author.user.role,
      timestamp: now(),
      content: String(asked.body.content),
    };
    // Uses visitOf and not openVisit, so an addendum can still be added once the consultation is
    // closed.
    visitOf(world, asked.param('id')).addendums.push(addendum);
    return { addendum };
  },

  'GET /doctors/me/refill-requests': (asked, world) => ({
    requests: refillRequests(world).filter(
      ({ doctorId, status }) => doctorId === signedIn(asked).user.userId && status === (asked.query.status ?? status),
    ),
  }),
  'GET /patients/refill-requests': ({ query }, world) =>
    refillRequests(world).filter(({ patientId }) => patientId === query.patientId),
  'POST /prescriptions/:id/reauthorize-refill': ({ param, body }, world) => {
    const prescription = prescriptionOf(world, param('id'));
    // This comes before the history is written: if the request was already answered, the refusal
    // leaves the prescription as it was. Without a request id, the refills are recorded on their
    // own.
    if (body.refillRequestId) answerRefill(world, body.refillRequestId, 'approved');
    // The list is created on the first reauthorization and added to after that.
    (prescription.reauthorizationHistory ??= []).push({
      additionalRefills: Number(body.additionalRefills),
      reauthorizedAt: now(),
      reason: body.reason ? String(body.reason) : undefined,
    });
    return {};
  },
  'POST /doctors/me/refill-requests/:id/decline': ({ param }, world) => answerRefill(world, param('id'), 'declined'),
};

/**
 * Visits that are about to change status are fetched here, so that a cancelled or finished one
 * can't be reopened by a late request.
 */
function openVisit({ param }: Asked, world: World): Visit {
  const visit = visitOf(world, param('id'));
  if (CLOSED.includes(visit.status)) throw new Refusal(409, 'This request has already been closed.', 'CLOSED');
  return visit;
}

function answerRefill(world: World, id: unknown, status: string) {
  const request = foundIn(refillRequests(world), (one) => one.id === id, 'Refill request');
  // Only a pending request can move, so an approval can't later be turned into a decline, or the
  // reverse.
  if (request.status !== 'pending') throw new Refusal(409, 'This request has already been answered.', 'CONFLICT');
  return Object.assign(request, { status });
}

function briefOf(visit: Visit, world: World) {
  const { age, gender, allergies, conditions, genotype } = patientOf(world, visit.patientId);
  // The visit's own brief is spread last, so its fields replace the ones put together here from
  // the visit and the patient. The replacement is whole: a triage in the brief drops both values
  // given above.
  const brief = {
    chiefComplaint: visit.reason,
    redFlags: visit.redFlags,
    triage: { category: visit.triageCategory, esiLevel: visit.esiLevel },
    historyGaps: visit.historyGaps,
    demographics: { age, sex: gender },
    baselineMedicalProfile: { pmh: conditions, drugAllergies: allergies, genotypeAndLmp: genotype },
    staffObservations: visit.staffObservations,
    ...visit.brief,
  };
  // The brief comes under one of two names, depending on whether the intake is finished, so a
  // client must look for both. A walk-in code marks the setting as a hospital and brings in the
  // facility's name; without one it is home.
  return {
    [visit.intakeCompleted ? 'brief' : 'livePartialBrief']: brief,
    visitVitals: visit.vitals,
    consentForCare: true,
    careSettingType: visit.walkInCode ? 'hospital' : 'home',
    careSettingLabel: visit.walkInCode && visit.facilityName,
  };
}
