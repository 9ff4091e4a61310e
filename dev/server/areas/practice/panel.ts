/*
 * Serves a practice's patient panel: the paged list, a patient's folder, and what a doctor writes
 * about a patient. Most routes go through memberOf, which admits only active members. Notes and
 * vitals are kept on the membership itself, while prescriptions and lab orders go to the shared
 * records, from which folderOf gathers them again with the practice's visits.
 */
import { foundIn, Envelope, Refusal, signedIn, type Area, type Asked } from '../../api';
import { nameOf } from '../../people';
import { addLabOrder, labOrders } from '../../records/labOrders';
import { patientOf } from '../../records/patients';
import { practiceOf, type Member } from '../../records/practices';
import { addPrescription, prescriptions, type Medication } from '../../records/prescriptions';
import { asConsultation } from '../../records/visits';
import { now } from '../../records/when';
import type { World } from '../../world';
import { visitsAt } from './workspace';

const FOLDER = '/practice/:id/panel/:patientId';
const PATIENT = '/practice/:id/patients/:patientId';

export const panelRoutes: Area = {
  'GET /practice/:id/panel': (asked, world) => {
    const { status, q = '', offset = '0', limit = '25' } = asked.query;
    const practice = practiceOf(asked, world);
    // The word "all" lifts the filter; any other value must equal the member's status.
    const members = practice.members.filter((member) => status === 'all' || member.status === status);
    // Query values are strings, so without Number an offset of 25 and a limit of 25 would join
    // into 2525 instead of adding up to 50.
    const end = Number(offset) + Number(limit);
    const page = members.slice(Number(offset), end).map(({ patientId, status: standing, recordScope, joinedAt }) => {
      const seen = visitsAt(world, practice).filter((visit) => visit.patientId === patientId);
      return {
        membershipId: `member-${patientId}`,
        patientId,
        patientName: patientOf(world, patientId).name,
        status: standing,
        recordScope,
        joinedAt,
        consultCount: seen.length,
        lastConsultAt: seen.at(-1)?.createdAt,
        outstandingResults: practice.results.filter((one) => one.patientId === patientId && !one.acknowledged).length,
      };
    });
    // The search runs after paging, so a match on a later page is not found here, as searchScope
    // tells the client. The count covers the matches on this page, while hasMore ignores the
    // search: with 60 members and an end of 50 it is true.
    const data = page.filter(({ patientName }) => patientName.toLowerCase().includes(q.toLowerCase()));
    return new Envelope({
      data,
      meta: { count: data.length, hasMore: end < members.length, searchScope: 'current_page' },
    });
  },
  [`GET ${FOLDER}`]: folderOf,
  // This does not go through memberOf, so results can still be read after a patient is archived.
  [`GET ${FOLDER}/results`]: (asked, world) =>
    practiceOf(asked, world).results.filter(({ patientId }) => patientId === asked.param('patientId')),
  [`POST ${FOLDER}/results/:resultId/acknowledge`]: (asked, world) => {
    const result = foundIn(
      practiceOf(asked, world).results,
      ({ resultId }) => resultId === asked.param('resultId'),
      'Result',
    );
    // Read before the flag is set, so the first call returns false and a repeat returns true.
    const alreadyAcknowledged = result.acknowledged;
    result.acknowledged = true;
    return { alreadyAcknowledged };
  },
  [`POST ${FOLDER}/archive`]: (asked, world) => {
    // Since memberOf refuses anyone who is not active, archiving the same patient twice ends in a
    // 404. The member stays in the list with the notes already written.
    const member = Object.assign(memberOf(asked, world), { status: 'archived' });
    return new Envelope({ message: `${patientOf(world, member.patientId).name} is no longer on your panel` });
  },

  // Empty fields are dropped, so they leave no stray separators in the summary.
  [`POST ${PATIENT}/notes`]: (asked, world) =>
    write(memberOf(asked, world), 'note', 'Clinical note', Object.values(asked.body).filter(Boolean)),
  // Pairs each reading's name with its value: a pulse of 72 and a temp of 37 become "pulse 72 ·
  // temp 37".
  [`POST ${PATIENT}/vitals`]: (asked, world) =>
    write(
      memberOf(asked, world),
      'vitals',
      'Vitals',
      Object.entries(asked.body).map((reading) => reading.join(' ')),
    ),
  // memberOf runs while the arguments are built, so nothing is prescribed for a patient who is not
  // an active member.
  [`POST ${PATIENT}/prescriptions`]: (asked, world) =>
    addPrescription(world, {
      patientId: memberOf(asked, world).patientId,
      doctorName: nameOf(signedIn(asked)),
      medications: asked.body.medications as Medication[],
      instructions: asked.body.instructions as string | undefined,
    }),
  // The doctorId stored here is what folderOf later compares when the record is walled.
  [`POST ${PATIENT}/labs`]: (asked, world) =>
    addLabOrder(world, {
      patientId: memberOf(asked, world).patientId,
      doctorId: signedIn(asked).user.userId,
      tests: asked.body.tests as string[],
      clinicalNotes: asked.body.clinicalIndication as string | undefined,
    }),
  [`POST ${PATIENT}/addendum`]: (asked, world) => {
    const addendum = { authorName: nameOf(signedIn(asked)), timestamp: now(), content: asked.body.content };
    memberOf(asked, world).addendums.push(addendum);
    return addendum;
  },
};

/**
 * A patient who was never on the panel and one who was archived get the same refusal.
 */
function memberOf(asked: Asked, world: World): Member {
  const member = practiceOf(asked, world).members.find(({ patientId }) => patientId === asked.param('patientId'));
  if (member?.status !== 'active') throw new Refusal(404, 'This patient is not on your panel.');
  return member;
}

function write(member: Member, type: string, title: string, parts: unknown[]) {
  member.entries.push({ type, title, summary: parts.join(' · '), at: now() });
  return {};
}

/**
 * This must stay a function declaration: panelRoutes refers to it while the module loads, when a
 * const defined down here would not be ready.
 */
function folderOf(asked: Asked, world: World) {
  const { patientId, status, recordScope, joinedAt, entries, addendums } = memberOf(asked, world);
  const doctor = signedIn(asked);
  // Any scope but full_record is walled, and the doctor then sees only their own prescriptions and
  // lab orders. Visits need no such check because they are already limited to this practice.
  const walled = recordScope !== 'full_record';
  const consults = visitsAt(world, practiceOf(asked, world)).filter((visit) => visit.patientId === patientId);
  // Prescriptions are matched by the doctor's name, which addPrescription is given above, whereas
  // lab orders are matched by user id.
  const prescribed = prescriptions(world).filter(
    (one) => one.patientId === patientId && (!walled || one.doctorName === nameOf(doctor)),
  );
  const orders = labOrders(world).filter(
    (one) => one.patientId === patientId && (!walled || one.doctorId === doctor.user.userId),
  );
  // Lab orders are left out of the timeline and returned only in their own list.
  const timeline = [
    ...entries,
    ...consults.map(({ consultationId: id, reason, diagnosis, createdAt: at }) => ({
      type: 'consultation',
      id,
      title: reason,
      summary: diagnosis,
      at,
    })),
    ...prescribed.map(({ prescriptionId: id, medications, createdAt: at }) => ({
      type: 'prescription',
      id,
      summary: medications.map(({ name }) => name).join(', '),
      at,
    })),
  ];
  // The timeline is sorted newest first by comparing timestamps as text, so its sources must use
  // the same sortable format. The id pat-12 gives the mrn QM-4012.
  return {
    patient: { ...patientOf(world, patientId), mrn: patientId.replace('pat-', 'QM-40'), ninLast4: '7305' },
    membership: { status, joinedAt },
    scope: { recordScope, walled },
    timeline: timeline.sort((one, other) => other.at.localeCompare(one.at)),
    consults: consults.map(asConsultation),
    prescriptions: prescribed.map((one) => ({ ...one, medicationCount: one.medications.length })),
    orders: orders.map((one) => ({ ...one, testCount: one.tests.length })),
    addendums,
  };
}
