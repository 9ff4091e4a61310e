/*
 * Serves the laboratory's order and specimen routes, from claiming an order by PIN to collecting
 * or rejecting its sample. Handlers find the order among the shared `labOrders` and pass their
 * edits to `change`. Rejecting and collecting form a loop: a rejection leaves a redraw code and a
 * payment waiver on the order, and the next collection uses both.
 */
import { foundIn, Refusal, signedIn, type Area } from '../../api';
import { labOrders, type LabOrder } from '../../records/labOrders';
import { hoursAgo } from '../../records/when';
import { kept } from '../../world';
import { change, ownOrder, SUPERVISOR_PIN } from './order';

const leases = kept(() => ({ issued: 0 }));

/**
 * Any one of these clears an order for collection. The override and the redraw flag are set by
 * handlers below and stay on the order, so a later collection asks for neither payment nor a PIN
 * again.
 */
const isCleared = ({ paymentStatus, admissionId, statOverride, redrawGate1Inherited }: LabOrder) =>
  ['paid', 'credit'].includes(paymentStatus) || Boolean(admissionId || statOverride || redrawGate1Inherited);

export const specimens: Area = {
  'GET /laboratories/:labId/orders': ({ param }, world) =>
    labOrders(world).filter(({ labId }) => labId === param('labId')),

  'POST /laboratories/orders/claim-walk-in': (asked, world) => {
    const { transferPin, orderCode } = asked.body;
    // The first test keeps an order without a PIN from matching a request without one, as
    // undefined equals undefined.
    const order = labOrders(world).find((one) => one.transferPin && one.transferPin === transferPin);
    if (!order || (orderCode && ![order.orderId, order.orderNumber].includes(String(orderCode)))) {
      throw new Refusal(404, 'No order is waiting under that code and PIN', 'NOT_FOUND');
    }
    return change(order, { labId: signedIn(asked).user.facilityId, transferPin: undefined });
  },

  'PATCH /laboratories/orders/:orderId/status': (asked, world) =>
    change(ownOrder(asked, world), { status: String(asked.body.status) }),

  'POST /laboratories/:labId/offline-leases': (_, world) => {
    // The counter is shared by all laboratories, so no two leases have a prefix in common. The
    // first gives X1, with tubes X1-01 to X1-50.
    const devicePrefix = `X${++leases(world).issued}`;
    const leasedTubeCodes = Array.from({ length: 50 }, (_, at) => `${devicePrefix}-${String(at + 1).padStart(2, '0')}`);
    return { devicePrefix, leasedTubeCodes, expiresAt: hoursAgo(-72) };
  },

  'GET /laboratories/:labId/specimens/lookup': ({ param, query }, world) => {
    const code = (query.code ?? '').toUpperCase().replace(/^#/, '');
    // The hyphen added to both sides makes a code match by whole segments: `417-K7` finds
    // `417-K7-EDTA`, but `417-K` doesn't.
    const order = foundIn(
      labOrders(world),
      ({ labId, handwrittenCode, specimenNumber }) =>
        labId === param('labId') && (`${handwrittenCode}-`.startsWith(`${code}-`) || specimenNumber === code),
      'Specimen',
    );
    const { handwrittenCode, specimenNumber, checkPair, patientName } = order;
    const tests = order.tests.map(({ name }) => name);
    return { ...order, twoFactorMatchCard: { handwrittenCode, specimenNumber, checkPair, patientName, tests } };
  },

  'POST /laboratories/orders/:orderId/specimens': (asked, world) => {
    const order = ownOrder(asked, world);
    const { specimenKey, containerSuffix, offlineLeasedCode, statOverridePin, expectedVersion } = asked.body;
    // A tube coded offline skips the version test, as does a request that sends no version.
    if (!offlineLeasedCode && expectedVersion !== undefined && expectedVersion !== order.entityVersion) {
      throw new Refusal(409, 'This order has changed. Close this sheet and open it again.', 'VERSION_CONFLICT');
    }
    if (!isCleared(order)) {
      if (!statOverridePin) throw new Refusal(402, 'Payment is required', 'PAYMENT_CLEARANCE_REQUIRED');
      if (statOverridePin !== SUPERVISOR_PIN) throw new Refusal(400, 'That supervisor PIN is wrong', 'INVALID_PIN');
      order.statOverride = { authorizedBy: 'Funke Ajayi', reason: String(asked.body.statOverrideReason) };
    }
    // With 417 as the last three characters, the specimen becomes ACC-26-417. The handwritten code
    // is the leased one if sent, else the waiting redraw code, else one built from 417, the check
    // pair and the container suffix.
    const number = order.orderNumber.slice(-3);
    return change(order, {
      status: 'sample_collected',
      specimens: [...order.specimens, { specimenKey: String(specimenKey) }],
      specimenNumber: `ACC-26-${number}`,
      handwrittenCode: String(
        offlineLeasedCode ?? order.pendingRedrawCode ?? `${number}-${order.checkPair}-${containerSuffix}`,
      ),
      pendingRedrawCode: undefined,
    });
  },

  'POST /laboratories/orders/:orderId/reject-sample': (asked, world) => {
    const order = ownOrder(asked, world);
    // Worked out before `change` clears the handwritten code: `417-K7-EDTA` gives
    // `417-K7-EDTA-R1`.
    const redrawCode = `${order.handwrittenCode ?? order.orderNumber.slice(-3)}-R1`;
    change(order, {
      status: 'sample_rejected',
      rejectionReasonCode: String(asked.body.reasonCode),
      rejectionReason: String(asked.body.reason),
      handwrittenCode: undefined,
      pendingRedrawCode: redrawCode,
      redrawGate1Inherited: true,
    });
    return { redrawCode };
  },
};
