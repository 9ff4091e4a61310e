import { found, Refusal, signedIn, type Area, type Asked } from '../../api';
import { FACILITIES } from '../../people';
import { admissionOf, admissions, newAdmission, WARDS } from '../../records/admissions';
import { searchPatients } from '../../records/patients';
import { residents } from '../../records/residents';
import { kept, type World } from '../../world';
import { CHART, chartOf } from './asked';

const nurseCalls = kept(() => [
  { nurseCallId: 'call-1', admissionId: 'adm-2', status: 'submitted', reason: 'Short of breath', urgency: 'urgent' },
  { nurseCallId: 'call-2', admissionId: 'adm-3', status: 'acknowledged', reason: 'Pain', urgency: 'routine' },
]);

const inHospital = (world: World) => admissions(world).filter(({ stay }) => stay.status === 'active');
const isTaken = (world: World, bedId: unknown) => !!bedId && inHospital(world).some(({ stay }) => stay.bedId === bedId);

export const wardNameOf = (id?: string) => WARDS.find(({ wardId }) => wardId === id)?.name;
export const bedNumberOf = (bedId?: string) => bedId?.split('-')[1];

const bedsOf = (world: World, wardId: string) =>
  Array.from({ length: WARDS.find((ward) => ward.wardId === wardId)?.beds ?? 0 }, (_, place) => {
    const bedId = `${wardId}-${place + 1}`;
    const status = isTaken(world, bedId) ? 'occupied' : 'available';
    return {
      bedId,
      number: place + 1,
      bedNumber: `${place + 1}`,
      type: place === 7 ? 'isolation' : 'standard',
      status,
    };
  });

function freeBed(world: World, wardId: unknown, bedId: unknown) {
  if (isTaken(world, bedId)) throw new Refusal(409, 'That bed has just been taken');
  return { wardId: wardId ? String(wardId) : undefined, bedId: bedId ? String(bedId) : undefined };
}

const answerCall = (status: string) => (asked: Asked, world: World) => {
  const call = nurseCalls(world).find(({ nurseCallId }) => nurseCallId === asked.param('callId'));
  return Object.assign(found(call, 'Nurse call'), { status });
};

export const wardArea: Area = {
  'GET /inpatient/my-patients': (asked, world) => {
    const { facilityId, userId } = signedIn(asked).user;
    const { status = 'active', limit } = asked.query;
    const admitted = admissions(world)
      .filter(({ stay }) => stay.facilityId === facilityId && stay.status === status)
      .map(({ stay, vitals }) => ({
        ...stay,
        ward: wardNameOf(stay.wardId),
        bed: stay.bedId && `Bed ${bedNumberOf(stay.bedId)}`,
        latestVitalAt: vitals[0]?.recordedAt,
        mine: stay.carerIds.includes(userId),
      }));
    const living = residents(world)
      .filter(({ careHomeId }) => careHomeId === facilityId && status === 'active')
      .map(({ residentId, patientName, room, bed, codeStatus, vitals }, place) => ({
        kind: 'resident',
        residentId,
        patientId: residentId,
        patientName,
        ward: room,
        bed,
        codeStatus,
        latestVitalAt: vitals[0]?.recordedAt,
        mine: place === 0,
      }));
    return [...admitted, ...living].slice(0, Number(limit) || undefined);
  },

  'GET /hospitals/:hospitalId/patient-search': ({ query }, world) =>
    searchPatients(world, query.q).map((patient) => ({ ...patient, userId: patient.patientId })),
  'GET /hospitals/:hospitalId/wards': (_, world) =>
    WARDS.map(({ wardId, name }) => ({
      wardId,
      name,
      availableBeds: bedsOf(world, wardId).filter(({ status }) => status === 'available').length,
    })),
  'GET /hospitals/:hospitalId/wards/:wardId/beds': ({ param }, world) => bedsOf(world, param('wardId')),

  'POST /hospitals/:hospitalId/admissions': ({ param, body }, world) => {
    if (inHospital(world).some(({ stay }) => stay.patientId === body.patientId))
      throw new Refusal(409, 'This patient is already admitted');
    const admission = newAdmission(world, {
      admissionId: world.newId('adm'),
      facilityId: param('hospitalId'),
      patientId: String(body.patientId),
      primaryDiagnosis: String(body.primaryDiagnosis),
      ...freeBed(world, body.wardId, body.bedId),
    });
    admissions(world).push(admission);
    return admission.stay;
  },
  [`PATCH ${CHART}/transfer`]: (asked, world) =>
    Object.assign(chartOf(asked, world).stay, freeBed(world, asked.body.newWardId, asked.body.newBedId)),

  'GET /nurse-calls/:facilityId': ({ param }, world) =>
    nurseCalls(world)
      .filter(({ status }) => status !== 'resolved' && param('facilityId') === FACILITIES.hospital.id)
      .map((call) => ({ ...call, admission: admissionOf(world, call.admissionId).stay })),
  'POST /nurse-calls/:facilityId/:callId/acknowledge': answerCall('acknowledged'),
  'POST /nurse-calls/:facilityId/:callId/resolve': answerCall('resolved'),
};
