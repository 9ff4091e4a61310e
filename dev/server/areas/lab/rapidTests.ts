import { Refusal, signedIn, type Area, type Asked } from '../../api';
import { deferOnTerms } from '../../records/deferOnTerms';
import { profileOf } from '../../records/facilityProfiles';
import { notify } from '../../records/notifications';
import {
  addRapidTestOrder,
  ON_SITE_TESTS,
  rapidTestOrderOf,
  rapidTests,
  type RapidTestOrder,
} from '../../records/rapidTests';
import { changeVisit, visitOf, visits } from '../../records/visits';
import { now } from '../../records/when';
import type { World } from '../../world';

const CATALOG_PRICE = 1500;

/** The order that a request names, if it is at a step from which this one can be taken. */
function orderAt({ param }: Asked, world: World, ...statuses: string[]): RapidTestOrder {
  const order = rapidTestOrderOf(world, param('orderId'));
  if (!statuses.includes(order.status)) throw new Refusal(409, `This order is ${order.status.replace('_', ' ')}`);
  return order;
}

export const rapidTestBench: Area = {
  'GET /facilities/:facilityId/diagnostic-capabilities': ({ param }, world) => ({
    facilityType: profileOf(world, param('facilityId')).type,
    tierCategory: 'tier_2',
    allowedPoctKeys: ON_SITE_TESTS,
    bleVitals: true,
    poctSharpsVerified: true,
    mrdtIccmCertified: true,
  }),

  'POST /diagnostics': (asked, world) => {
    const { consultationId, tests, performerFacilityId, note } = asked.body;
    const visit = visitOf(world, consultationId);
    return addRapidTestOrder(world, {
      consultationId: visit.consultationId,
      patientId: visit.patientId,
      doctorId: signedIn(asked).user.userId,
      performerFacilityId: String(performerFacilityId ?? visit.facilityId),
      tests: tests as RapidTestOrder['tests'],
      note: note as string | undefined,
    });
  },
  'GET /diagnostics/mine': (asked, world) =>
    rapidTests(world).filter(({ doctorId }) => doctorId === signedIn(asked).user.userId),
  'GET /diagnostics/worklist': (asked, world) => {
    const { facilityId } = signedIn(asked).user;
    return rapidTests(world).filter(
      (order) =>
        order.performerFacilityId === facilityId || order.transferHistory.some(({ from }) => from === facilityId),
    );
  },

  'POST /diagnostics/:orderId/accept': (asked, world) =>
    Object.assign(orderAt(asked, world, 'requested', 'transferred'), {
      status: 'awaiting_payment',
      billing: { amount: Number(asked.body.amount ?? CATALOG_PRICE), paidAmount: 0 },
    }),

  'POST /diagnostics/:orderId/mark-paid': (asked, world) => {
    const order = orderAt(asked, world, 'awaiting_payment', 'partially_paid', 'credit_approved');
    const { method, amountReceived, deferBalanceToCredit } = asked.body;
    const { amount = 0, paidAmount: before = 0 } = order.billing ?? {};
    const paidAmount = Math.min(amount, before + Number(amountReceived));
    const bill = {
      facilityId: order.performerFacilityId,
      sourceType: 'diagnostic_order',
      sourceId: order.orderId,
      customerName: order.patientName,
      item: order.tests.map(({ name }) => name).join(', '),
      amount: amount - paidAmount,
    };
    const debtor = deferBalanceToCredit && bill.amount ? deferOnTerms(world, bill, asked.body) : undefined;
    return Object.assign(order, {
      status: debtor ? 'credit_approved' : bill.amount ? 'partially_paid' : 'paid',
      billing: {
        ...order.billing,
        amount,
        paidAmount,
        paymentMethod: String(method),
        ...(debtor && { creditDeferred: true, debtorId: debtor.debtorId }),
      },
    });
  },

  // A care station runs the tests before they are paid for, and has no account of its own.
  'POST /diagnostics/:orderId/results': (asked, world) => {
    const order = rapidTestOrderOf(world, asked.param('orderId'));
    const results = asked.body.results as NonNullable<RapidTestOrder['results']>;
    const visit = visits(world).find(({ consultationId }) => consultationId === order.consultationId);
    const findings = results.map(({ testKey, result, notes }) => ({
      type: 'other',
      name: order.tests.find(({ key }) => key === testKey)?.name,
      result,
      notes,
      recordedAt: now(),
    }));
    if (visit) changeVisit(visit, { pointOfCareTests: [...visit.pointOfCareTests, ...findings] });
    notify(world, order.doctorId, {
      type: 'diagnostic_results_ready',
      title: 'Rapid test results ready',
      body: `${order.patientName}: ${results.map(({ result }) => result).join(', ')}`,
      data: { consultationId: order.consultationId },
    });
    return Object.assign(order, { status: 'completed', results });
  },

  'POST /diagnostics/:orderId/cancel': (asked, world) =>
    Object.assign(orderAt(asked, world, 'requested', 'awaiting_payment'), { status: 'cancelled' }),

  'POST /diagnostics/:orderId/transfer': ({ param, body }, world) => {
    const order = rapidTestOrderOf(world, param('orderId'));
    const to = profileOf(world, body.targetFacilityId).facilityId;
    order.transferHistory.push({ from: order.performerFacilityId, to, reason: String(body.reason) });
    return Object.assign(order, { status: 'transferred', performerFacilityId: to });
  },
};
