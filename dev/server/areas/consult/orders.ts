/*
 * Carries out what a doctor decides in a consultation: prescriptions, tests, scans, referrals and
 * the closing of the visit. Handlers look up the visit, write the new record to its own store and,
 * for prescriptions and lab orders, link its id back onto the visit. Completion closes the visit
 * first and then works through the handoff, reusing the lab helper behind the separate order
 * route. A prescription is the exception: the handoff only routes one that was written earlier.
 */
import { fieldsOf, listOf, text } from '../../../../src/core/base/readers';
import { type Area, type Asked, Refusal, signedIn } from '../../api';
import { FACILITIES, nameOf } from '../../people';
import { addSuggestion } from '../../records/appointments';
import { addImagingOrder, imagingResultOf, type StudyLine } from '../../records/imagingOrders';
import { addLabOrder } from '../../records/labOrders';
import { addPatient, patientOf } from '../../records/patients';
import { addPrescription, type Medication, moveOn, prescriptions } from '../../records/prescriptions';
import { addReferral } from '../../records/referrals';
import { facilityNameOf } from '../../records/facilityProfiles';
import { addVisit, changeVisit, CLOSED, type Visit, visitOf } from '../../records/visits';
import { now } from '../../records/when';
import type { World } from '../../world';

/** What a consultation sets going elsewhere, up to its completion. */
export const orderHandlers: Area = {
  'POST /consultations/:id/prescription': prescribe,
  'POST /consultations/:id/late-prescription': prescribe,

  'POST /consultations/:id/lab-order': (asked, world) =>
    orderTests(world, visitOf(world, asked.param('id')), asked.body),

  'POST /consultations/:id/lab-review-complete': ({ param, body }, world) => {
    const visit = visitOf(world, param('id'));
    // Clears the waiting result in either case, then closes the visit for `complete_remotely` or
    // stores the room for a further call. Filtering out absent notes before the join avoids a
    // stray blank paragraph when only one side has text.
    changeVisit(visit, {
      labResultReady: false,
      notes: [visit.notes, body.clinicalNotes].filter(Boolean).join('\n\n'),
      ...(body.action === 'complete_remotely' ? ended(visit) : { roomId: body.roomId }),
    });
    return {};
  },

  'POST /consultations/:id/point-of-care': ({ param, body }, world) => {
    const visit = visitOf(world, param('id'));
    // Adds to the tests already on the visit, so a second round keeps the first.
    visit.pointOfCareTests.push(...listOf(body.pointOfCareTests).map(fieldsOf));
    const { bp, temp, hr, spo2 } = fieldsOf(body.vitals);
    const taken = Object.entries({ bloodPressure: bp, temperature: temp, heartRate: hr, oxygenSaturation: spo2 });
    // Readings that were not sent are dropped before the merge; left in as undefined they would
    // wipe earlier ones. Sending only `temp` therefore keeps the recorded blood pressure.
    const vitals = Object.fromEntries(taken.filter(([, value]) => value !== undefined));
    changeVisit(visit, body.vitals ? { vitals: { ...visit.vitals, ...vitals, recordedAt: now() } } : {});
    return {};
  },

  'POST /consultations/:id/history': ({ param, body }, world) => {
    const visit = visitOf(world, param('id'));
    const patient = patientOf(world, visit.patientId);
    // Replaces the patient's whole list instead of adding to it. An omitted field leaves the list
    // alone, while an empty array counts as sent.
    if (body.allergies) patient.allergies = listOf(body.allergies).map(String);
    if (body.pastMedicalHistory) patient.conditions = listOf(body.pastMedicalHistory).map(String);
    // Merges one level deep: a field sent now replaces the earlier field of that name, and the
    // others stay.
    changeVisit(visit, { structuredHistory: { ...fieldsOf(visit.structuredHistory), ...body } });
    return {};
  },

  'POST /consultations/:id/acknowledge-result': ({ body }, world) => {
    const result = imagingResultOf(world, String(body.resultId));
    return Object.assign(result, { acknowledgedAt: now(), providerComment: text(body.note, result.providerComment) });
  },

  'POST /consultations/:id/complete': ({ param, body }, world) => {
    const visit = visitOf(world, param('id'));
    // Checked before any write, so a visit with a closed status is turned away before the handoff
    // can order its tests or referral again.
    if (CLOSED.includes(visit.status)) throw new Refusal(409, 'This consultation is already closed', 'ALREADY_CLOSED');
    changeVisit(visit, {
      diagnosis: text(body.diagnosis, visit.diagnosis),
      notes: text(body.note, visit.notes),
      ...ended(visit),
    });
    return handOff(world, visit, fieldsOf(body.handoff));
  },

  // The signed-in account's own, as a patient: no member of staff here has any.
  'GET /patients/prescriptions': () => [],
  'GET /patient-lab/my-orders': () => [],

  'POST /review-requests': ({ body }, world) => {
    // The first word is the first name and the rest the last name: "Ada Obi Eze" becomes "Ada" and
    // "Obi Eze".
    const [firstName = '', ...others] = String(body.patientName).split(' ');
    const stranger = { firstName, lastName: others.join(' '), phone: text(body.patientPhone) ?? '' };
    // A new patient is registered only when no patient id came with the request, because the right
    // side of `??` does not run otherwise.
    const { consultationId } = addVisit(world, {
      patientId: text(body.patientId) ?? addPatient(world, stranger).patientId,
      facilityId: FACILITIES.central.id,
      triageCategory: String(body.urgencyHint),
      reason: String(body.reason),
      staffObservations: body.findings,
    });
    return { requestId: world.newId('review'), consultationId, status: 'open' };
  },
};

/**
 * Shared by remote lab review and completion so both close a visit alike. The walk-in status is
 * added only for a visit with a walk-in code.
 */
const ended = ({ walkInCode }: Visit) => ({
  status: 'completed',
  endedAt: now(),
  ...(walkInCode && { walkInStatus: 'completed' }),
});

/**
 * Has to stay a function declaration: `orderHandlers` refers to it while the module loads, before
 * this point, and a `const` would not be initialised yet.
 */
function prescribe(asked: Asked, world: World) {
  const { body } = asked;
  const visit = visitOf(world, asked.param('id'));
  const former = prescriptions(world).find(({ prescriptionId }) => prescriptionId === visit.prescriptionId);
  // Only a rejected or cancelled prescription may be followed by another. One without a workflow
  // status counts as standing and blocks the new one.
  if (former && !['rejected', 'cancelled'].includes(former.workflowStatus ?? '')) {
    throw new Refusal(409, 'This consultation already has a prescription', 'PRESCRIPTION_EXISTS');
  }
  // The same site plays one of two parts: with `directToPatient` it becomes the dispensing
  // pharmacy at once, otherwise it is only noted as the preferred one.
  const site = text(body.pharmacyId);
  const prescription = addPrescription(world, {
    patientId: visit.patientId,
    consultationId: visit.consultationId,
    doctorName: `Dr. ${nameOf(signedIn(asked))}`,
    medications: body.medications as Medication[],
    instructions: text(body.instructions),
    routingChannel: text(body.routingChannel),
    refillType: body.refillType,
    refillsAllowed: body.refillsAllowed,
    refillsRemaining: body.refillsRemaining,
    ...(body.directToPatient ? { pharmacyId: site, workflowStatus: DISPENSING } : { preferredLocalPharmacyId: site }),
  });
  // This link is what the check above reads on the next attempt, so without it a second
  // prescription would be let through.
  changeVisit(visit, { prescriptionId: prescription.prescriptionId });
  return prescription;
}

const DISPENSING = 'sent_to_local_pharmacy';

/**
 * Serves both the lab-order route and the completion handoff. The priority `normal` is stored as
 * `routine`; other values are kept as text.
 */
function orderTests(world: World, visit: Visit, { tests, priority, notes }: Record<string, unknown>) {
  const order = addLabOrder(world, {
    ...orderedAt(visit),
    tests: listOf(tests).map((test) => String(fieldsOf(test).name)),
    priority: priority === 'normal' ? 'routine' : String(priority),
    clinicalNotes: text(notes),
  });
  // Builds a new list with the order's id at the end, so a visit can gather several orders.
  changeVisit(visit, { labOrderIds: [...visit.labOrderIds, order.orderId] });
  return order;
}

/**
 * Leaves `doctorId` out altogether when the visit has no doctor, so the key is absent and not
 * undefined.
 */
const orderedAt = ({ patientId, consultationId, doctorId }: Visit) => ({
  patientId,
  consultationId,
  ...(doctorId && { doctorId }),
});

/**
 * Each part of the handoff is optional, and a part left out creates nothing. The reply mirrors the
 * request: a `lab` part is answered even when it lists no tests, though no order is made then.
 */
function handOff(
  world: World,
  visit: Visit,
  { pharmacy, lab, radiology, referral, followUp }: Record<string, unknown>,
) {
  if (fieldsOf(lab).tests) orderTests(world, visit, fieldsOf(lab));
  if (radiology) orderImaging(world, visit, fieldsOf(radiology));
  if (followUp) addSuggestion(world, { patientId: visit.patientId, kind: 'follow_up', suggestion: followUp });
  return {
    pharmacy: pharmacy && routePrescription(world, visit, fieldsOf(pharmacy)),
    lab: lab && { patientMustChoose: false },
    referralId: referral && refer(world, visit, fieldsOf(referral)).referralId,
    followUpSuggestionId: followUp && world.newId('follow-up'),
  };
}

/**
 * Returns undefined when the consultation has no prescription, and otherwise says whether the
 * patient still has to pick a pharmacy, which is the case when no site was given.
 */
function routePrescription(world: World, visit: Visit, { routingChannel, pharmacyId }: Record<string, unknown>) {
  const prescription = prescriptions(world).find(({ consultationId }) => consultationId === visit.consultationId);
  const site = text(pharmacyId);
  // Routing changes only while the pharmacist's review is pending; past that point the
  // prescription keeps its pharmacy and status.
  if (prescription?.workflowStatus === 'pending_pharmacist_review') {
    Object.assign(prescription, { routingChannel, preferredLocalPharmacyId: site });
    // Direct routing also assigns the pharmacy and moves the prescription on; other channels just
    // record the choice.
    if (routingChannel === 'direct_to_pharmacy') {
      prescription.pharmacyId = site;
      moveOn(prescription, DISPENSING, 'doctor');
    }
  }
  return prescription && { patientMustChoose: !site };
}

/**
 * The visit's ids are spread after the order, so they win over fields of the same name in the
 * request.
 */
const orderImaging = (world: World, visit: Visit, order: Record<string, unknown>) =>
  addImagingOrder(world, { ...order, ...orderedAt(visit), studies: order.studies as StudyLine[] });

/**
 * A referral may name only a specialty: the facility fields are then null, and a missing reason
 * ends at "Specialist opinion" if nothing better is found.
 */
const refer = (world: World, visit: Visit, { facilityId, specialty, reason, urgency }: Record<string, unknown>) =>
  addReferral(world, {
    patientId: visit.patientId,
    patientName: visit.patientName,
    fromFacilityId: visit.facilityId,
    toFacilityId: text(facilityId) ?? null,
    toFacilityName: facilityNameOf(world, facilityId) ?? null,
    specialty: text(specialty),
    reason: text(reason, specialty) ?? 'Specialist opinion',
    urgency: String(urgency),
  });
