import { fieldsOf, listOf } from '../../../../src/core/base/readers';
import { normalizePhone } from '../../../../src/core/rules/phone';
import { found, Refusal, signedIn, type Area, type Asked } from '../../api';
import { accountView } from '../../records/identities';
import { addPatient, patientOf } from '../../records/patients';
import { rapidTests } from '../../records/rapidTests';
import { siteAsking } from '../../records/stations';
import {
  addVisit,
  asWalkIn,
  changeVisit,
  CLOSED,
  sendToDoctor,
  visitOf,
  visits,
  type Visit,
} from '../../records/visits';
import { minutesAgo, now } from '../../records/when';
import type { World } from '../../world';
import { chat } from '../consult/workspace';
import { accountNamedBy, proofOf } from '../patientIdentity';
import { hearAnswer, interviewOf } from './interview';

const INCOMPLETE = new Refusal(422, 'The history is not complete yet.', 'HX_INTAKE_INCOMPLETE');

function register(world: World, { patientName = 'Walk-In Patient', phone = '', age, gender }: Asked['body']) {
  const [firstName = '', ...others] = String(patientName).split(' ');
  return addPatient(world, {
    firstName,
    lastName: others.join(' '),
    phone: normalizePhone(String(phone)),
    age: Number(age ?? 0),
    gender: /^m/i.test(String(gender)) ? 'male' : 'female',
  });
}

function openWalkIn(asked: Asked, world: World, patientId: string): Visit {
  return addVisit(world, {
    patientId,
    facilityId: siteAsking(asked, world),
    status: 'intake',
    walkInCode: `A${visits(world).length + 1}`,
    reason: String(asked.body.chiefComplaint ?? ''),
    triageCategory: String(asked.body.triageCategory ?? 'routine'),
  });
}

function walkInAsked(asked: Asked, world: World): Visit {
  const visit = visitOf(world, asked.param('id'));
  if (visit.facilityId !== siteAsking(asked, world)) {
    throw new Refusal(403, 'This walk-in belongs to another facility.', 'QUEUE_SCOPE_DENIED');
  }
  return visit;
}

/** For what a station may not do by itself. */
function staffsWalkIn(asked: Asked, world: World): Visit {
  signedIn(asked);
  const visit = walkInAsked(asked, world);
  if (CLOSED.includes(visit.status)) throw new Refusal(409, 'This walk-in has been closed meanwhile.', 'CLOSED');
  return visit;
}

function measure(visit: Visit, measured: unknown, tests: unknown): void {
  const { bp, temp, hr, spo2, bleToken, pointOfCareTests, ...others } = fieldsOf(measured);
  const vitals = { bloodPressure: bp, temperature: temp, heartRate: hr, oxygenSaturation: spo2, ...others };
  const isMeasured = Object.values(vitals).some((value) => value !== undefined);
  if (isMeasured) changeVisit(visit, { vitals: { ...vitals, enteredBy: 'care_team', recordedAt: now() } });
  if (tests) changeVisit(visit, { pointOfCareTests: listOf(tests).map(fieldsOf) });
}

export const walkInHandlers: Area = {
  'GET /ai-intake/walk-ins': (asked, world) =>
    visits(world)
      .filter(({ status, facilityId }) => status === 'intake' && facilityId === signedIn(asked).user.facilityId)
      .map(asWalkIn),
  'POST /ai-intake/walk-ins': (asked, world) => {
    const { patientId, phone, lookupVerificationToken } = asked.body;
    const known = patientId ? patientOf(world, patientId) : accountNamedBy(world, { phone });
    if (known && lookupVerificationToken !== proofOf(known.patientId)) {
      throw new Refusal(
        403,
        'This phone belongs to an account. Verify the patient first.',
        'LOOKUP_VERIFICATION_REQUIRED',
      );
    }
    const visit = openWalkIn(asked, world, (known ?? register(world, asked.body)).patientId);
    const { aiResponse, currentDomain } = interviewOf(visit);
    return { ...asWalkIn(visit), initialAiMessage: aiResponse, currentDomain };
  },
  'POST /ai-intake/care-station/patient-lookup': (asked, world) => {
    const visit = openWalkIn(asked, world, register(world, asked.body).patientId);
    const patient = accountView(world, visit.patientId);
    return { patient, sessionId: visit.consultationId, greeting: interviewOf(visit).aiResponse };
  },
  'DELETE /ai-intake/walk-ins/:id': (asked, world) => {
    const visit = staffsWalkIn(asked, world);
    if (visit.status !== 'intake') throw new Refusal(409, 'This walk-in has already been sent to a doctor.');
    return asWalkIn(changeVisit(visit, { status: 'cancelled', walkInStatus: 'cancelled' }));
  },

  'GET /ai-intake/:id/status': ({ param }, world) => {
    const visit = visitOf(world, param('id'));
    return { isComplete: visit.intakeCompleted, nurseComplete: visit.nurseIntakeComplete === true };
  },
  'POST /ai-intake/walk-ins/:id/chat': (asked, world) =>
    hearAnswer(world, walkInAsked(asked, world), String(asked.body.message), asked.body.action === 'skip_question'),
  'POST /ai-intake/walk-ins/:id/vitals': (asked, world) => {
    const visit = staffsWalkIn(asked, world);
    measure(visit, asked.body, asked.body.pointOfCareTests);
    return asWalkIn(changeVisit(visit, visit.status === 'intake' ? { walkInStatus: 'vitals_recorded' } : {}));
  },
  'POST /ai-intake/:id/nurse-complete': (asked, world) => {
    const visit = staffsWalkIn(asked, world);
    const { vitals, pointOfCareTests, chiefComplaint, historyOfPresentIllness, notes, ...history } = asked.body;
    const isMarked = listOf(history.missingDomains).includes('redFlagsScreened');
    if (!history.redFlags && !isMarked) throw INCOMPLETE;
    measure(visit, vitals, pointOfCareTests);
    const patient = patientOf(world, visit.patientId);
    // In the nurse's own words, "NKDA" and "No red flags reported" too.
    patient.allergies = [...new Set([...patient.allergies, ...listOf(history.allergies).map(String)])];
    const redFlags = [...new Set([...visit.redFlags, ...listOf(history.redFlags).map(String)])];
    return changeVisit(visit, {
      intakeCompleted: true,
      nurseIntakeComplete: true,
      hxIntakeComplete: true,
      historyGaps: [],
      reason: String(chiefComplaint),
      redFlags,
      brief: { ...visit.brief, ...history, redFlags, hpi: historyOfPresentIllness, nurseNotes: notes },
    });
  },
  'POST /ai-intake/walk-ins/:id/send': (asked, world) => {
    const visit = staffsWalkIn(asked, world);
    if (!visit.intakeCompleted && visit.triageCategory !== 'emergency') throw INCOMPLETE;
    if (visit.status === 'intake') sendToDoctor(changeVisit(visit, asked.body));
    return { consultationId: visit.consultationId };
  },

  'POST /ai-intake/walk-ins/:id/handoff-token': (asked, world) => {
    const handoffCode = `HQ${world.newId('').slice(-4)}`;
    changeVisit(walkInAsked(asked, world), { handoffCode });
    return { handoffCode, handoffUrl: `https://quenmara.example/handoff/${handoffCode}`, expiresAt: minutesAgo(-15) };
  },
  'POST /ai-intake/walk-ins/claim-handoff': ({ body }, world) => {
    const visit = visits(world).find(({ handoffCode }) => handoffCode === body.code);
    const { consultationId, patientId, patientName, status } = found(visit, 'Handoff code');
    return {
      sessionId: consultationId,
      patientName,
      phone: patientOf(world, patientId).phone,
      status: status === 'intake' ? 'intake_in_progress' : 'in_queue',
    };
  },

  'GET /ai-intake/care-station/:id/terminal': (asked, world) => {
    const { consultationId, doctorName, status } = walkInAsked(asked, world);
    const diagnosticOrder = rapidTests(world).find(
      (order) => order.consultationId === consultationId && !['completed', 'cancelled'].includes(order.status),
    );
    return {
      status: diagnosticOrder ? 'diagnostics' : doctorName ? status : 'waiting_for_doctor',
      diagnosticOrder,
      doctorName,
      messages: chat(world)
        .filter((line) => line.consultationId === consultationId)
        .map((line) => ({ ...line, createdAt: line.timestamp })),
    };
  },
  'POST /ai-intake/care-station/:id/terminal-message': (asked, world) => {
    const visit = walkInAsked(asked, world);
    const { content } = asked.body;
    changeVisit(visit, { patientOnline: !!content });
    if (!content) return {};
    chat(world).push({
      id: world.newId('line'),
      consultationId: visit.consultationId,
      senderId: visit.patientId,
      senderRole: 'patient',
      message: content,
      timestamp: now(),
      read: false,
    });
    return {};
  },
};
