/*
 * Takes a prescription from the platform's review to a pharmacy and on to pickup. Handlers look
 * the record up by its id, change it in place and pass the next step to moveOn. The pharmacyId
 * written on approval, transfer or a walk-in claim decides which site can list it or act on it,
 * since atSite compares it with the id in the path.
 */
import { type Area, type Asked, found, Refusal, signedIn } from '../../api';
import { FACILITIES } from '../../people';
import { moveOn, prescriptionOf, prescriptions } from '../../records/prescriptions';
import type { World } from '../../world';

const PARTNERS = [
  ...Object.values(FACILITIES).filter(({ type }) => type === 'pharmacy' || type === 'ppmv'),
  { id: 'fac-20', name: 'Marina Chemists', type: 'pharmacy' },
];

/**
 * Drops the first four characters of the new id and puts 70 in front, so an id like pin-123 would
 * give 70123.
 */
export const newPin = (world: World) => `70${world.newId('pin').slice(4)}`;

/** A site sees only what has been routed to it. */
function atSite({ param }: Asked, world: World) {
  const prescription = prescriptionOf(world, param('rx'));
  // A prescription held by another site is passed on as undefined, so it is treated as not found
  // and not as a separate kind of refusal.
  return found(prescription.pharmacyId === param('id') ? prescription : undefined, 'Prescription');
}

/**
 * Some paths overlap: the literal review path also fits the platform :rx pattern, and both fit the
 * general :id and :rx pattern further down. They are listed from most to least specific.
 */
export const routingArea: Area = {
  'GET /pharmacies': () =>
    PARTNERS.map(({ id, name, type }) => ({
      pharmacyId: id,
      facilityId: id,
      name,
      licenceClass: type,
      status: 'active',
      city: 'Lagos',
    })),

  'GET /pharmacies/platform/prescriptions/review': ({ query }, world) =>
    prescriptions(world).filter(({ workflowStatus }) => query.status === 'all' || workflowStatus === query.status),
  'GET /pharmacies/platform/prescriptions/controlled-alerts': (_, world) =>
    prescriptions(world).filter((rx) => rx.isControlled && rx.workflowStatus === 'pending_pharmacist_review'),
  'GET /pharmacies/platform/prescriptions/:rx': ({ param }, world) => prescriptionOf(world, param('rx')),
  'POST /pharmacies/platform/prescriptions/:rx/review': ({ param, body }, world) => {
    const rx = prescriptionOf(world, param('rx'));
    const steps: Record<string, string> = { approve: 'sent_to_local_pharmacy', reject: 'rejected' };
    // Any decision other than approve or reject, including a missing one, becomes
    // changes_requested.
    moveOn(rx, steps[String(body.decision)] ?? 'changes_requested', 'platform_pharmacist', String(body.notes));
    if (body.decision !== 'approve') return rx;
    // Without allowOpenNetwork the code is undefined, and the assignment below then clears any
    // claim code left from an earlier approval.
    const claimCode = body.allowOpenNetwork ? `RXC-OPEN-${world.newId('rx').slice(3)}` : undefined;
    return Object.assign(rx, { reviewStatus: 'approved', pharmacyId: body.localPharmacyId, claimCode });
  },

  'GET /pharmacies/prescriptions/:rx/prescriber': ({ param }, world) => prescriptionOf(world, param('rx')),
  'PATCH /pharmacies/prescriptions/:rx/modify': ({ param, body }, world) => {
    const rx = prescriptionOf(world, param('rx'));
    const changes = body.medications as object[];
    // Changes are matched to medicines by position. With three medicines and one change, only the
    // first is altered, because spreading undefined adds nothing; changes beyond the last medicine
    // are ignored.
    rx.medications = rx.medications.map((line, place) => ({ ...line, ...changes[place] }));
    rx.instructions = String(body.instructions);
    moveOn(rx, 'pending_pharmacist_review', 'doctor', 'Revised');
  },
  'PATCH /pharmacies/prescriptions/:rx/cancel': ({ param, body }, world) => {
    const rx = prescriptionOf(world, param('rx'));
    rx.status = 'cancelled';
    moveOn(rx, 'cancelled', 'doctor', String(body.reason));
  },

  'GET /pharmacies/:id/prescriptions': ({ param }, world) =>
    prescriptions(world).filter(({ pharmacyId }) => pharmacyId === param('id')),
  'GET /pharmacies/:id/prescriptions/:rx': atSite,
  'GET /pharmacies/:id/compliance/controlled-substances': () => ({ alerts: [] }),
  'POST /pharmacies/:id/prescriptions/:rx/availability': (asked, world) =>
    moveOn(atSite(asked, world), asked.body.available ? 'preparing' : 'stock_unavailable', 'pharmacist'),
  'POST /pharmacies/:id/prescriptions/:rx/ready': (asked, world) =>
    moveOn(atSite(asked, world), 'ready_for_pickup', 'pharmacist'),
  'POST /prescriptions/:rx/line-item-pricing': ({ param, body }, world) => {
    const items = body.items as { unitPrice: number; quantity: number; inStock: boolean }[];
    // Items out of stock add nothing. Two in stock at 500 and one out of stock at 300 give a net
    // of 1000, and the total below becomes 1075, rounded to a whole number.
    const net = items.reduce((sum, item) => sum + (item.inStock ? item.unitPrice * item.quantity : 0), 0);
    const priced = { confirmedLinePricing: items, totalAmount: Math.round(net * 1.075) };
    return Object.assign(prescriptionOf(world, param('rx')), priced, { pricingConfirmationStatus: 'confirmed' });
  },
  'POST /pharmacies/prescriptions/:rx/transfer': ({ param, body }, world) => {
    const rx = prescriptionOf(world, param('rx'));
    moveOn(rx, 'sent_to_local_pharmacy', 'pharmacist', String(body.reason));
    // Without a target the prescription belongs to no site, so whichever pharmacy presents the new
    // PIN to the walk-in claim can take it.
    return Object.assign(rx, { pharmacyId: body.targetPharmacyId ?? undefined, transferPin: newPin(world) });
  },
  'POST /prescriptions/claim-walk-in': (asked, world) => {
    const code = String(asked.body.prescriptionCode);
    // A missing code becomes the word "undefined", which does not equal the undefined value of a
    // prescription that has no claim code or PIN.
    const rx = prescriptions(world).find((one) =>
      [one.claimCode, one.prescriptionNumber, one.prescriptionId, one.transferPin].includes(code),
    );
    if (!rx) throw new Refusal(404, 'No prescription has that code');
    const { facilityId } = signedIn(asked).user;
    // An unrouted prescription can be claimed, and the facility that already holds it may claim it
    // again without a refusal.
    if (rx.pharmacyId && rx.pharmacyId !== facilityId) throw new Refusal(409, 'Another pharmacy has claimed it');
    return Object.assign(rx, { pharmacyId: facilityId });
  },
};
