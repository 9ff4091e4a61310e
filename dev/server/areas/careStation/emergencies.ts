import { found, Refusal, signedIn, type Area, type Asked, type Handler } from '../../api';
import { FACILITIES, nameOf } from '../../people';
import { notify } from '../../records/notifications';
import { changeVisit, visitOf, type Visit } from '../../records/visits';
import { kept, type World } from '../../world';

const FIRST_AID = {
  version: 3,
  primaryGuidance: { label: 'Chest pain' },
  combinedStaff: [
    { id: 'rest', step: 'Sit the patient up and keep them still' },
    { id: 'vitals', step: 'Take pulse, blood pressure and SpO₂ every five minutes' },
    { id: 'oxygen', step: 'Give oxygen if SpO₂ is below 94%' },
    { id: 'aspirin', step: 'Aspirin 300 mg, chewed, unless allergic or bleeding', isDrug: true },
  ],
  combinedDoNot: ['Let the patient walk or drive', 'Give anything to eat or drink'],
};

type Emergency = ReturnType<typeof emergencyOf> & Record<string, unknown>;

function emergencyOf(world: World, { consultationId, facilityId, patientName }: Visit) {
  const doctors = world.accounts.filter(({ user }) => user.role === 'doctor' && user.facilityId === facilityId);
  return {
    sessionId: consultationId,
    status: 'alerted',
    facilityId,
    patientName,
    context: { kind: 'facility', edCapable: facilityId === FACILITIES.hospital.id },
    firstAid: FIRST_AID,
    checklistProgress: {},
    notified: { doctorIds: doctors.map(({ user }) => user.userId) },
    noDoctorAvailable: doctors.length === 0,
  };
}

/** The hospital's patient with chest pain is one already. */
const emergencies = kept((world): Emergency[] => [emergencyOf(world, visitOf(world, 'con-1'))]);

export function raiseEmergency(world: World, visit: Visit, redFlag: string): void {
  changeVisit(visit, { triageCategory: 'emergency', redFlags: [...visit.redFlags, redFlag] });
  if (emergencies(world).some(({ sessionId }) => sessionId === visit.consultationId)) return;
  emergencies(world).push(emergencyOf(world, visit));
  notify(world, ({ user }) => user.facilityId === visit.facilityId && /^(doctor|nurse)$/.test(user.role), {
    type: 'intake_emergency_escalation',
    title: 'Emergency at intake',
    body: `${visit.patientName}: ${redFlag}`,
    data: { sessionId: visit.consultationId },
  });
}

function emergencyAsked(asked: Asked, world: World): Emergency {
  const { facilityId } = signedIn(asked).user;
  const emergency = emergencies(world).find(
    (one) => one.sessionId === asked.param('id') && one.facilityId === facilityId,
  );
  return found(emergency, 'Emergency');
}

const changing =
  (change: (asked: Asked, emergency: Emergency, world: World) => object): Handler =>
  (asked, world) => {
    const emergency = emergencyAsked(asked, world);
    return { escalation: Object.assign(emergency, change(asked, emergency, world)) };
  };

export const emergencyHandlers: Area = {
  'GET /ai-intake/:id/emergency': emergencyAsked,
  'POST /ai-intake/:id/emergency/acknowledge': changing((asked) => ({
    status: 'acknowledged',
    acknowledgedBy: { name: nameOf(signedIn(asked)), note: asked.body.note },
  })),
  'POST /ai-intake/:id/emergency/checklist': changing(({ body }, { checklistProgress }) => ({
    checklistProgress: { ...checklistProgress, [String(body.itemId)]: { done: body.done } },
  })),
  'POST /ai-intake/:id/emergency/ed-episode': changing((_, __, world) => ({
    status: 'ed_episode_started',
    episodeId: world.newId('episode'),
  })),
  'GET /ai-intake/:id/emergency/transfer-options': () => [
    { facilityId: FACILITIES.hospital.id, name: FACILITIES.hospital.name, distanceKm: 3.2 },
    { facilityId: 'fac-mainland', name: 'Mainland Emergency Centre', distanceKm: 7.8 },
  ],
  'POST /ai-intake/:id/emergency/transfer': changing((_, __, world) => ({
    status: 'transfer_requested',
    transferId: world.newId('transfer'),
  })),
  'POST /ai-intake/:id/emergency/resolve': changing(({ body: { outcome, note } }) => {
    if (!note && (outcome === 'unreachable' || outcome === 'other'))
      throw new Refusal(400, 'Add a note for this outcome.');
    return { status: 'resolved', resolution: { outcome, note } };
  }),
};
