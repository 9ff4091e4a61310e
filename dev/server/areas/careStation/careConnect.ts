import { fieldsOf, listOf } from '../../../../src/core/base/readers';
import { found, type Area } from '../../api';
import { patientOf } from '../../records/patients';
import { changeVisit, CLOSED, visitsOfPatient } from '../../records/visits';
import { now } from '../../records/when';
import { kept, type World } from '../../world';

/** What the patients' own apps show: the first waits in the queue, the second has no visit today. */
const CODES: Record<string, string> = { K7M2QX: 'pat-2', R4T9BD: 'pat-11' };

const connections = kept(() => new Map<string, string>());

const liveVisit = (world: World, patientId: string) =>
  visitsOfPatient(world, patientId).find(({ status }) => !CLOSED.includes(status));

export const careConnectHandlers: Area = {
  'POST /care-connect/redeem': ({ body }, world) => {
    const { patientId, name } = patientOf(world, found(CODES[String(body.code)], 'Code'));
    const visit = liveVisit(world, patientId);
    const connectionId = world.newId('connection');
    connections(world).set(connectionId, patientId);
    return {
      connectionId,
      patientName: name,
      hasActiveVisit: !!visit,
      queueStatus: visit?.status,
      triageCategory: visit?.triageCategory,
      symptoms: visit && [visit.reason],
    };
  },
  'POST /care-connect/:id/record': ({ param, body }, world) => {
    const visit = liveVisit(world, found(connections(world).get(param('id')), 'Connection'));
    if (!visit) return { attachedToVisit: false };
    visit.pointOfCareTests.push(...listOf(body.pointOfCareTests).map(fieldsOf));
    if (body.vitals)
      changeVisit(visit, { vitals: { ...fieldsOf(body.vitals), enteredBy: 'care_team', recordedAt: now() } });
    return { attachedToVisit: true };
  },
  'POST /care-connect/:id/close': ({ param }, world) => ({ closed: connections(world).delete(param('id')) }),
};
