import { Refusal, signedIn, type Area } from '../../api';
import { deferOnTerms } from '../../records/deferOnTerms';
import { kept } from '../../world';
import { change, ownOrder, SUPERVISOR_PIN } from './order';

/** These payments carry their key in the body. */
const recorded = kept(() => new Set<unknown>());

export const frontDesk: Area = {
  'POST /lab-front-desk/:labId/orders/:orderId/payments': (asked, world) => {
    const order = ownOrder(asked, world);
    const { entries, idempotencyKey, waivePayLaterFee } = asked.body;
    if (signedIn(asked).user.role === 'lab_technician') throw new Refusal(403, 'Not your desk', 'FORBIDDEN');
    if (recorded(world).has(idempotencyKey)) return order;

    let { balanceDueNgn, debtorId } = order;
    for (const entry of entries as { tender: string; amountNgn: number }[]) {
      if (['credit', 'pay_later'].includes(entry.tender)) {
        const bill = {
          facilityId: order.labId,
          sourceType: 'lab_order',
          sourceId: order.orderId,
          customerName: order.patientName,
          item: order.tests.map(({ name }) => name).join(', '),
          amount: entry.amountNgn,
        };
        debtorId = deferOnTerms(world, bill, { ...entry, waivePayLaterFee }).debtorId;
      } else {
        balanceDueNgn = Math.max(0, balanceDueNgn - entry.amountNgn);
      }
    }
    recorded(world).add(idempotencyKey);
    const paymentStatus = !balanceDueNgn ? 'paid' : debtorId ? 'credit' : 'partial';
    return change(order, { balanceDueNgn, debtorId, paymentStatus });
  },

  'POST /lab-front-desk/:labId/orders/:orderId/print-release': (asked, world) => {
    const order = ownOrder(asked, world);
    if (order.balanceDueNgn > 0 && asked.body.overridePin !== SUPERVISOR_PIN) {
      throw asked.body.overridePin
        ? new Refusal(400, 'That supervisor PIN is wrong', 'INVALID_PIN')
        : new Refusal(402, 'A balance is due on this order', 'BALANCE_DUE');
    }
    const printMode = order.printCount ? 'REPRINT' : 'ORIGINAL';
    change(order, { printCount: order.printCount + 1 });
    return { printMode, verifyUrl: `https://quenmara.example/verify/lab/${order.orderId}` };
  },

  'POST /lab-front-desk/:labId/orders/:orderId/handout': (asked, world) =>
    change(ownOrder(asked, world), { handoutStatus: 'handed_out' }),
};
