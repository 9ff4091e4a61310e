/*
 * Serves the screen a doctor works in during a consultation: the visit, its notes and documents,
 * the AI's advice and the chat. Most changes to the visit go through a guard that refuses closed
 * visits, while reads use the plain lookup and still work after closing. Chat lines, worked-out
 * differentials and generated documents live in stores of their own, tied to a consultation or
 * document id. A generated document reaches the visit only once it is saved through the
 * clinical-notes route.
 */
import { listOf } from '../../../../src/core/base/readers';
import { type Area, type Asked, found, Refusal, signedIn } from '../../api';
import { nameOf } from '../../people';
import { labOrders, releasedLabResults } from '../../records/labOrders';
import { notify } from '../../records/notifications';
import { patientOf } from '../../records/patients';
import { asConsultation, changeVisit, CLOSED, visitOf } from '../../records/visits';
import { minutesAgo, now } from '../../records/when';
import { kept, type World } from '../../world';
import { differentialOf, draftNoteOf, packetOf } from './advice';

/**
 * One list holds the lines of every consultation, in order of arrival; readers filter it by
 * consultation.
 */
export const chat = kept((world) =>
  (
    [
      ['con-6', 'patient', 9, 'Good morning, doctor. My meter showed 14.2 before breakfast.'],
      ['con-6', 'doctor', 8, 'Good morning. Have you been able to take the evening tablet?'],
      ['con-6', 'patient', 6, 'Not while I was travelling. I began again on Sunday.'],
      ['con-2', 'patient', 20, 'The fever comes back every evening.'],
    ] as const
  ).map(([consultationId, senderRole, minutes, message], place): Line => {
    const { doctorId, patientId } = visitOf(world, consultationId);
    // Taken from the visit so that the sample lines match its real participants. A visit may have
    // no doctor, which is why `senderId` is optional.
    const senderId = senderRole === 'doctor' ? doctorId : patientId;
    const timestamp = minutesAgo(minutes);
    // The first two sample lines start as read and the other two as unread.
    return { id: `line-${place + 1}`, consultationId, senderId, senderRole, message, timestamp, read: place < 2 };
  }),
);

interface Line {
  id: string;
  consultationId: string;
  senderId?: string;
  senderRole: string;
  message: unknown;
  timestamp: string;
  read: boolean;
}

/** By consultation, once they were worked out. */
const differentials = kept(() => new Map<string, object>());
/** Generated documents, by id, until they are signed. */
const drafts = kept(() => new Map<string, object>());

const visitAsked = (asked: Asked, world: World) => visitOf(world, asked.param('id'));

/**
 * Stands in for the plain lookup wherever a closed visit must not change, and throws a 409 before
 * the caller has a visit to write to.
 */
function stillOpen(asked: Asked, world: World) {
  const visit = visitAsked(asked, world);
  if (CLOSED.includes(visit.status)) throw new Refusal(409, 'This consultation is closed', 'CONSULTATION_LOCKED');
  return visit;
}

const byAuthor = (asked: Asked) => {
  const author = signedIn(asked);
  return { authorName: nameOf(author), authorRole: author.user.role, createdAt: now() };
};

/**
 * Takes the document type first and returns the handler, so two routes share one body.
 */
const draft = (type: string) => (asked: Asked, world: World) => {
  const noteId = world.newId('doc');
  // Only the id and type are kept. The drafted text goes out in the reply and comes back, edited
  // or not, when the document is saved.
  drafts(world).set(noteId, { noteId, type });
  return { note: { noteId, type, structured: draftNoteOf(stillOpen(asked, world)) } };
};

/**
 * The filter returns the stored line objects themselves, not copies, and marking messages as read
 * depends on that.
 */
const linesOf = (asked: Asked, world: World) =>
  chat(world).filter(({ consultationId }) => consultationId === visitAsked(asked, world).consultationId);

export const workspaceHandlers: Area = {
  'GET /consultations/:id': (asked, world) => {
    const visit = visitAsked(asked, world);
    // Orders are narrowed to this consultation first, so results from the patient's other visits
    // stay out.
    const ordered = labOrders(world).filter(({ consultationId }) => consultationId === visit.consultationId);
    return { ...asConsultation(visit), postConsultResults: releasedLabResults(ordered) };
  },
  'PATCH /consultations/:id/status': (asked, world) => {
    const visit = stillOpen(asked, world);
    // The start time is set by the first status change and kept by later ones.
    return asConsultation(
      changeVisit(visit, { status: String(asked.body.status), startedAt: visit.startedAt ?? now() }),
    );
  },
  'POST /consultations/:id/escalate': (asked, world) => {
    const { consultationId, doctorId, facilityId, patientName } = visitAsked(asked, world);
    // Goes to the assigned doctor if there is one; otherwise a test is passed that picks out the
    // doctors of the visit's facility. The reply's flag tells the caller which of the two
    // happened.
    notify(world, doctorId ?? (({ user }) => user.role === 'doctor' && user.facilityId === facilityId), {
      type: 'consultation_escalated',
      title: `${patientName} needs a doctor now`,
      body: String(asked.body.reason),
      referenceId: consultationId,
    });
    return { notifiedAssignedDoctor: Boolean(doctorId) };
  },

  'PATCH /consultations/:id/diagnosis': (asked, world) =>
    asConsultation(changeVisit(stillOpen(asked, world), asked.body)),
  'POST /consultations/:id/accept-draft': (asked, world) =>
    asConsultation(changeVisit(stillOpen(asked, world), asked.body)),
  'POST /consultations/:id/notes': (asked, world) => {
    const visit = stillOpen(asked, world);
    const note = { noteId: world.newId('doc'), ...byAuthor(asked), ...asked.body };
    // Writes a new list with the note at the end, which also covers a visit that has no notes yet.
    changeVisit(visit, { consultationNotes: [...listOf(visit.consultationNotes), note] });
    return note;
  },
  'POST /consultations/:id/extract-entities': (asked, world) => {
    const { reason, redFlags, brief } = visitAsked(asked, world);
    return { symptoms: [reason], medications: brief?.medications, redFlags };
  },
  'POST /clinical-docs/consultations/:id/soap-note': draft('soap'),
  'POST /clinical-docs/consultations/:id/discharge-summary': draft('discharge_summary'),
  'PATCH /clinical-docs/consultations/:id/clinical-notes/:noteId': (asked, world) => {
    const visit = stillOpen(asked, world);
    // Updates the stored draft in place, with the body's fields laid over the author's details,
    // and stops if the id is unknown.
    const note = Object.assign(found(drafts(world).get(asked.param('noteId')), 'Note'), byAuthor(asked), asked.body);
    // The set drops a repeat of the same object, so saving a document twice leaves one entry on
    // the visit and not two.
    changeVisit(visit, { clinicalNotes: [...new Set([...listOf(visit.clinicalNotes), note])] });
    return note;
  },

  'GET /consultations/:id/ddx': (asked, world) =>
    differentials(world).get(visitAsked(asked, world).consultationId) ?? {},
  'POST /consultations/:id/ddx/compute': (asked, world) => {
    const visit = visitAsked(asked, world);
    const differential = differentialOf(visit, patientOf(world, visit.patientId));
    // Replaces any earlier result. The read route returns this stored copy, or an empty object
    // before the first run, so later changes to the visit show only after computing again.
    differentials(world).set(visit.consultationId, differential);
    return differential;
  },
  'GET /consultations/:id/packet': (asked, world) => {
    const visit = visitAsked(asked, world);
    return packetOf(visit, patientOf(world, visit.patientId));
  },
  'POST /consultations/:id/packet/recompute': (asked, world) => {
    const visit = visitAsked(asked, world);
    // A missing revision counts as 1, so the first recompute gives 2. The packet itself is built
    // afresh on reads too; only this number depends on recomputing.
    visit.packetRevision = Number(visit.packetRevision ?? 1) + 1;
    return packetOf(visit, patientOf(world, visit.patientId));
  },

  'GET /consultations/:id/messages': linesOf,
  'POST /consultations/:id/messages': (asked, world) => {
    // A closed visit takes no new messages, though its old ones can still be read.
    const { consultationId } = stillOpen(asked, world);
    const { userId: senderId, role: senderRole } = signedIn(asked).user;
    const { message } = asked.body;
    const line = {
      id: world.newId('line'),
      consultationId,
      senderId,
      senderRole,
      message,
      timestamp: now(),
      read: false,
    };
    chat(world).push(line);
    return line;
  },
  'PATCH /consultations/:id/messages/read': (asked, world) => {
    // Marks only what others wrote: a sender's own lines stay unread until the other side opens
    // them. `||=` keeps a line read once it is.
    for (const line of linesOf(asked, world)) line.read ||= line.senderId !== signedIn(asked).user.userId;
    return {};
  },
};
