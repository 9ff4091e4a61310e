import { found, foundIn, Refusal, signedIn, type Area } from '../../api';
import { LAB_TESTS, labOrderOf, labOrders, type LabResultRow } from '../../records/labOrders';
import { notify } from '../../records/notifications';
import { changeVisit, visits } from '../../records/visits';
import { hoursAgo, now } from '../../records/when';
import { kept } from '../../world';
import { change, ownOrder } from './order';

const alerts = kept((): Record<string, unknown>[] => [
  {
    alertId: 'lab-alert-1',
    testName: 'Haemoglobin',
    value: '5.2',
    unit: 'g/dL',
    acknowledgedAt: hoursAgo(26),
    acknowledgement: 'Hb 5.2 repeated back; transfusion ordered',
  },
]);

const runs = kept(() => [
  {
    runId: 'run-1',
    instrumentName: 'Chemistry Analyzer 1',
    sampleBarcode: '003-SA',
    status: 'unmatched',
    analytes: [
      { testName: 'Potassium', value: '5.0', unit: 'mmol/L', referenceRange: '3.5-5.1', status: 'normal', notes: '' },
    ],
  },
]);

const conflicts = kept(() => [
  { conflictId: 'conflict-1', orderId: 'lab-5', summary: 'Collected on two devices while offline', status: 'open' },
]);

export const results: Area = {
  'POST /laboratories/orders/:orderId/attachments': (asked, world) => ({
    orderId: ownOrder(asked, world).orderId,
    files: [asked.body.files].flat(),
  }),

  'POST /laboratories/orders/:orderId/results': (asked, world) => {
    const order = ownOrder(asked, world);
    if (order.status === 'cancelled') throw new Refusal(409, 'This order has been cancelled', 'CANCELLED');
    if (order.resultId) throw new Refusal(409, 'Results were already submitted for this order', 'AWAITING_VALIDATION');
    const rows = asked.body.tests as LabResultRow[];
    return change(order, {
      status: 'qc_pending',
      resultId: world.newId('lab-result'),
      results: rows,
      critical: rows.some(({ status }) => status === 'critical'),
      enteredBy: signedIn(asked).user.userId,
    });
  },

  'POST /laboratories/orders/:orderId/qc-approve': (asked, world) =>
    change(ownOrder(asked, world), { status: 'awaiting_validation', qcApprovedAt: now() }),

  'POST /laboratories/orders/:orderId/validate': (asked, world) => {
    const order = ownOrder(asked, world);
    const { mode, interpretation } = asked.body;
    if (mode === 'strict_four_eyes' && order.enteredBy === signedIn(asked).user.userId) {
      throw new Refusal(409, 'A second scientist must release results that you entered', 'FOUR_EYES_REQUIRED');
    }
    if (mode === 'solo_mlscn_self_release' && order.deltaWarnings?.length) {
      throw new Refusal(409, 'A result with delta flags needs a second reviewer', 'DELTA_FLAGGED');
    }
    const visit = visits(world).find(({ consultationId }) => consultationId === order.consultationId);
    if (visit) changeVisit(visit, { labResultReady: true });
    notify(world, order.doctorId, {
      type: 'lab_result_ready',
      title: 'Lab results ready',
      body: `${order.patientName}: ${order.tests.map(({ name }) => name).join(', ')}`,
      data: { consultationId: order.consultationId, url: '/consultations' },
    });
    return change(order, { status: 'validated', validatedAt: now(), interpretation: interpretation as string });
  },

  'GET /laboratories/:labId/staff': ({ param }, { accounts }) =>
    accounts.map(({ user }) => user).filter(({ facilityId }) => facilityId === param('labId')),
  'GET /laboratories/:labId/critical-alerts': (_, world) => alerts(world),
  'POST /laboratories/results/:resultId/critical-alert': ({ param, body }, world) => {
    const alert = {
      ...body,
      alertId: world.newId('lab-alert'),
      resultId: param('resultId'),
      acknowledgement: body.readBackNote,
    };
    alerts(world).unshift(alert);
    // An alert may be about an order whose results aren't stored yet.
    const order = labOrders(world).find((one) => [one.resultId, one.orderId].includes(param('resultId')));
    notify(world, String(body.notifiedDoctor), {
      type: 'critical_lab_value',
      title: 'Critical value',
      body: `${order?.patientName}: ${body.testName} ${body.value} ${body.unit}`,
      data: { consultationId: order?.consultationId },
    });
    return alert;
  },

  'GET /laboratories/:labId/unmatched-runs': (_, world) => runs(world),
  'POST /laboratories/:labId/unmatched-runs/:runId/claim': ({ param, body }, world) => {
    const run = foundIn(runs(world), ({ runId }) => runId === param('runId'), 'Run');
    const order =
      labOrders(world).find(({ orderNumber }) => orderNumber === body.orderId) ?? labOrderOf(world, body.orderId);
    change(order, { status: 'awaiting_validation', resultId: world.newId('lab-result'), results: run.analytes });
    return Object.assign(run, { status: 'claimed' });
  },
  'GET /laboratories/:labId/sync-conflicts': (_, world) => conflicts(world),
  'POST /laboratories/:labId/sync-conflicts/:conflictId/resolve': ({ param }, world) => {
    const conflict = conflicts(world).find(({ conflictId }) => conflictId === param('conflictId'));
    return Object.assign(found(conflict, 'Conflict'), { status: 'resolved' });
  },

  'POST /laboratories/:labId/catalog/seed-nigeria': (_, world) => {
    const catalog = seeded(world);
    const added = catalog.isSeeded ? 0 : LAB_TESTS.length;
    catalog.isSeeded = true;
    return { catalogAdded: added, panelsAdded: added && 3 };
  },
};

const seeded = kept(() => ({ isSeeded: false }));
