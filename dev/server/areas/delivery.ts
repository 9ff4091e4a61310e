/*
 * Follows a delivery from request to doorstep for facility staff and riders, who work on one
 * shared list. Its status runs from pending through assigned, picked up and in transit to
 * delivered, and one helper checks each move and logs it. Assignment to a rider and dispatch by
 * courier are alternative first steps. Confirmation is the last, and also moves the linked
 * prescription to delivered.
 */
import { type Area, type Asked, found, foundIn, Refusal, signedIn } from '../api';
import { deliveries, type Delivery, DELIVERY_CODE, deliveryOf, PHARMACY_DOOR, riders } from '../records/deliveries';
import { moveOn, prescriptionOf } from '../records/prescriptions';
import { now } from '../records/when';
import type { World } from '../world';
import { outsidePage } from './outside';

/**
 * Pending and delivered are both left out, so a rider's load counts only accepted, unfinished
 * work.
 */
const isUnderWay = ({ status }: Delivery) => ['assigned', 'picked_up', 'in_transit'].includes(status);

/**
 * Without a facility in the query, the deliveries of all facilities are returned.
 */
const ofFacility = ({ query }: Asked, world: World) =>
  deliveries(world).filter(({ facilityId }) => !query.facilityId || facilityId === query.facilityId);

const ofRider = (world: World, id: string) => deliveries(world).filter(({ agentId }) => agentId === id);

/**
 * The only place here that changes a status, so the history stays in step with it. The caller
 * names the status it expects, and a repeated or skipped step is refused before anything is
 * written.
 */
function step(delivery: Delivery, from: string, status: string): void {
  if (delivery.status !== from) throw new Refusal(409, `This delivery is already ${delivery.status.replace('_', ' ')}`);
  delivery.status = status;
  delivery.trackingHistory.push({ status, timestamp: now() });
}

export const deliveryArea: Area = {
  'GET /deliveries/facility': (asked, world) => ({ deliveries: ofFacility(asked, world) }),
  'GET /deliveries/live': (asked, world) => ofFacility(asked, world).filter(isUnderWay),
  'GET /deliveries/pending-requests': (asked, world) => ({
    requests: ofFacility(asked, world).filter(({ status }) => status === 'pending'),
    agents: riders(world).map((one) => ({ ...one, activeLoad: ofRider(world, one.agentId).filter(isUnderWay).length })),
  }),
  'GET /deliveries/analytics': (asked, world) => {
    const all = ofFacility(asked, world);
    // Returning an empty array drops undelivered entries, so the list's length doubles as the
    // delivered count. Created at 10:00 and delivered at 10:45 gives 45.
    const minutes = all.flatMap(({ createdAt, deliveredAt }) =>
      deliveredAt ? (Date.parse(deliveredAt) - Date.parse(createdAt)) / 60_000 : [],
    );
    // `|| 1` prevents division by zero, so an empty list reports 0 for both figures. Three
    // delivered out of four gives a rate of 75.
    return {
      total: all.length,
      delivered: minutes.length,
      successRate: Math.round((100 * minutes.length) / (all.length || 1)),
      avgDeliveryMinutes: Math.round(minutes.reduce((sum, one) => sum + one, 0) / (minutes.length || 1)),
    };
  },
  'PATCH /deliveries/:id/assign': ({ param, body }, world) => {
    // Looked up before the step, so an unknown rider leaves the delivery pending.
    const { agentId, name } = foundIn(riders(world), (one) => one.agentId === body.agentId, 'Rider');
    const delivery = deliveryOf(world, param('id'));
    step(delivery, 'pending', 'assigned');
    return Object.assign(delivery, { agentId, agentName: name });
  },
  'POST /deliveries/:id/dispatch-fez': ({ param }, world) => {
    const delivery = deliveryOf(world, param('id'));
    // Uses up the same pending step as a rider's assignment, so a delivery cannot be given to
    // both.
    step(delivery, 'pending', 'assigned');
    const orderNo = world.newId('CP');
    return Object.assign(delivery, { fezOrderNo: orderNo, fezTrackingUrl: outsidePage('courier') });
  },
  'GET /deliveries/:id/fez-track': () => ({ status: 'Pending Pick-Up' }),

  'GET /deliveries/agent/assigned': (asked, world) => ofRider(world, signedIn(asked).user.userId).filter(isUnderWay),
  'GET /deliveries/me': (asked, world) => ofRider(world, signedIn(asked).user.userId),
  'PATCH /deliveries/agents/me/availability': (asked, world) => {
    const me = riders(world).find(({ agentId }) => agentId === signedIn(asked).user.userId);
    // Anything but the boolean `true` puts the rider offline, the text "true" included.
    return Object.assign(found(me, 'Rider'), { online: asked.body.online === true });
  },
  'GET /deliveries/:id': ({ param }, world) => deliveryOf(world, param('id')),
  'GET /deliveries/:id/eta': ({ param }, world) => {
    // A delivery with no reported position is measured from the pharmacy's door.
    const { currentLocation: from = PHARMACY_DOOR, deliveryAddress: to } = deliveryOf(world, param('id'));
    // Straight-line distance to one decimal, treating a degree of latitude and longitude alike.
    // Differences of 0.06 and 0.08 make 0.1 degree, hence 11.1 km and, at three minutes a
    // kilometre, 33 minutes.
    const distanceKm = Math.round(1110 * Math.hypot(from.lat - to.lat, from.lng - to.lng)) / 10;
    return { distanceKm, etaMinutes: Math.round(distanceKm * 3) };
  },
  'PATCH /deliveries/:id/location': ({ param, body }, world) => {
    deliveryOf(world, param('id')).currentLocation = { lat: Number(body.lat), lng: Number(body.lng) };
  },
  'PATCH /deliveries/:id/status': ({ param, body }, world) =>
    step(deliveryOf(world, param('id')), body.status === 'picked_up' ? 'assigned' : 'picked_up', String(body.status)),
  'POST /deliveries/:id/confirm': ({ param, body }, world) => {
    const delivery = deliveryOf(world, param('id'));
    // The code may be left out only where `otpRequired` is exactly false. A code that is sent
    // anyway must still be right.
    const isFree = delivery.otpRequired === false && !body.otp;
    if (!isFree && body.otp !== DELIVERY_CODE) throw new Refusal(400, 'That delivery code is not correct');
    // Comes before the prescription is touched, so confirming a delivery that is not in transit
    // changes neither record.
    step(delivery, 'in_transit', 'delivered');
    moveOn(prescriptionOf(world, delivery.referenceId), 'delivered', 'delivery_agent');
    return Object.assign(delivery, { deliveredAt: now(), otpVerified: true, proofOfDelivery: body.proofOfDelivery });
  },
};
