/*
 * Serves the catalogue of studies and the imaging orders, from booking through payment to
 * commissions for referring doctors. Handlers look a record up in the world they are given and
 * change it in place, so later requests see the change. The simple steps of an order's progress go
 * through one helper, which merges a few computed fields into the order. Most steps don't check
 * which one came before; forwarding results does, and needs a report status that the report routes
 * write onto the order.
 */
import { foundIn, Refusal, signedIn, type Area, type Handler } from '../../api';
import { FACILITIES } from '../../people';
import { deferOnTerms } from '../../records/deferOnTerms';
import {
  addImagingOrder,
  imagingOrderOf,
  imagingOrders,
  studies,
  type ImagingOrder,
  type NewImagingOrder,
  type Study,
} from '../../records/imagingOrders';
import type { World } from '../../world';

const studyOf = (world: World, id: string) => foundIn(studies(world), ({ studyId }) => studyId === id, 'Study');

/**
 * Makes a handler out of a function that only computes the changed fields. The change is worked
 * out before Object.assign runs, so a Refusal thrown in it leaves the order as it was.
 */
const sets =
  (change: (body: Record<string, unknown>, order: ImagingOrder) => Partial<ImagingOrder>): Handler =>
  ({ param, body }, world) => {
    const order = imagingOrderOf(world, param('orderId'));
    return Object.assign(order, change(body, order));
  };

export const orders: Area = {
  'GET /radiology': () => {
    const { id, name } = FACILITIES.imaging;
    return [{ facilityId: id, name }];
  },

  'GET /radiology/:centerId/studies': (_, world) => studies(world),
  'POST /radiology/:centerId/studies': ({ body }, world) => {
    // The new id comes after the body, so a studyId sent by the client is overwritten.
    const study = { ...body, studyId: world.newId('study') } as Study;
    studies(world).push(study);
    return study;
  },
  'PUT /radiology/:centerId/studies/:studyId': ({ param, body }, world) =>
    Object.assign(studyOf(world, param('studyId')), { bodyPart: undefined, prepInstructions: undefined }, body),
  'DELETE /radiology/:centerId/studies/:studyId': ({ param }, world) =>
    void studies(world).splice(studies(world).indexOf(studyOf(world, param('studyId'))), 1),

  'GET /radiology/:centerId/orders': ({ param }, world) =>
    imagingOrders(world).filter(({ radiologyCenterId }) => radiologyCenterId === param('centerId')),
  'POST /radiology/:centerId/orders': (asked, world) => {
    const { userId, role } = signedIn(asked).user;
    // Centre and doctor follow the body and replace whatever it says about them. For anyone but a
    // doctor, doctorId becomes undefined even if the body named one.
    return addImagingOrder(world, {
      ...(asked.body as NewImagingOrder),
      radiologyCenterId: asked.param('centerId'),
      doctorId: role === 'doctor' ? userId : undefined,
    });
  },
  'POST /radiology/orders/claim-walk-in': (asked, world) => {
    const { transferPin, orderCode } = asked.body;
    // The first test skips orders without a PIN; otherwise a request that sends none would match
    // them, undefined being equal to undefined.
    const order = imagingOrders(world).find((one) => one.transferPin && one.transferPin === transferPin);
    // The code is optional, but one that is sent must belong to the order the PIN found. Both
    // failures give the same answer.
    if (!order || (orderCode && orderCode !== order.radiologyOrderNumber)) {
      throw new Refusal(404, 'No order is waiting under that code and PIN', 'NOT_FOUND');
    }
    // Clearing the PIN makes the claim work once, and the order moves to the facility of whoever
    // claimed it.
    return Object.assign(order, { radiologyCenterId: signedIn(asked).user.facilityId, transferPin: undefined });
  },

  'GET /radiology/orders/:orderId': ({ param }, world) => imagingOrderOf(world, param('orderId')),
  'PATCH /radiology/orders/:orderId/status': sets(({ status }) => ({ status: String(status) })),
  'PATCH /radiology/orders/:orderId/prep-checklist': sets(({ prepChecklist }) => ({ prepChecklist })),
  'PATCH /radiology/orders/:orderId/schedule': sets(({ scheduledAt }) => {
    // For an invalid date toJSON gives null where toISOString would throw, so the next line can
    // answer with a 400.
    const at = new Date(String(scheduledAt)).toJSON();
    if (!at) throw new Refusal(400, 'That is no date and time', 'VALIDATION_ERROR');
    return { status: 'scheduled', scheduledAt: at };
  }),
  'POST /radiology/orders/:orderId/mwl-push': sets((_, { radiologyOrderNumber }) => ({
    accessionNumber: `A26${radiologyOrderNumber.slice(-4)}`,
  })),
  // One that was forgotten doesn't open a finished order again.
  'POST /radiology/orders/:orderId/check-in': sets((_, { status }) => ({
    workflowStage: 'checked_in',
    status: status === 'completed' ? status : 'in_progress',
  })),
  'POST /radiology/orders/:orderId/procedure-complete': sets(() => ({ workflowStage: 'procedure_complete' })),
  'POST /radiology/orders/:orderId/report-complete': sets(() => ({ workflowStage: 'report_complete' })),
  'POST /radiology/orders/:orderId/forward-results': sets((_, { reportStatus = 'preliminary' }) => {
    // The default covers an order that has no report yet, which is refused just like one with a
    // draft.
    if (reportStatus === 'preliminary') throw new Refusal(409, 'The report must be signed off first');
    return { workflowStage: 'results_forwarded' };
  }),

  'PATCH /radiology/orders/:orderId/pay': ({ param, body }, world) => {
    const order = imagingOrderOf(world, param('orderId'));
    const method = String(body.paymentMethod);
    const amount = Number(body.amountPaid);
    // The bill is for what stays open after this payment, and never below zero: of 10000 with 4000
    // paid before and 3000 now, 3000 remain. It has to be computed before amountPaid changes
    // below.
    const bill = {
      facilityId: order.radiologyCenterId,
      sourceType: 'radiology_order',
      sourceId: order.orderId,
      customerName: order.patientName,
      item: order.studies.map(({ name }) => name).join(', '),
      amount: Math.max(0, order.totalCost - order.amountPaid - amount),
    };
    // A debt arises only if the method defers and something is still owed; paying the full sum
    // under "credit" counts as paid.
    const debtor =
      ['credit', 'pay_later'].includes(method) && bill.amount ? deferOnTerms(world, bill, body) : undefined;
    order.paymentEntries.push({ paymentId: world.newId('pay'), method, amount, deferredAmount: debtor && bill.amount });
    // Only the money handed over raises amountPaid, not the deferred rest. With a debtor the
    // status is the method's own name, such as "pay_later".
    return Object.assign(order, {
      amountPaid: order.amountPaid + amount,
      paymentStatus: debtor ? method : bill.amount ? 'partially_paid' : 'paid',
      ...(debtor && { debtorId: debtor.debtorId, sharedBillUrl: debtor.sharedBillUrl }),
    });
  },

  'GET /radiology/referrals/commissions': (asked, world) =>
    imagingOrders(world).flatMap((order) => {
      const { name, clinic, commissionRatePct = 0 } = order.referringDoctor ?? {};
      // Orders without a referring doctor fall out here too, since their rate defaults to 0.
      if (!commissionRatePct || order.radiologyCenterId !== signedIn(asked).user.facilityId) return [];
      // Reckoned on the full price, whatever has been paid so far: 10 percent of 20000 is 2000.
      const commissionAmountNgn = (order.totalCost * commissionRatePct) / 100;
      return [{ ...order, doctorName: name, clinic, commissionRatePct, commissionAmountNgn }];
    }),
};
