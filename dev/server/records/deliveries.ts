/** Medicines on their way from the pharmacy to a patient's door. */
import { foundIn } from '../api';
import { accountNamed, FACILITIES, nameOf } from '../people';
import { kept, type World } from '../world';
import { patientOf } from './patients';
import { type Prescription, prescriptionOf } from './prescriptions';
import { minutesAgo, now } from './when';

/** The code that every patient here holds. */
export const DELIVERY_CODE = '48213';

export interface Position {
  lat: number;
  lng: number;
}

export interface Delivery {
  deliveryId: string;
  facilityId?: string;
  /**
   * The id of the prescription that is being delivered.
   */
  referenceId: string;
  status: string;
  isControlled: boolean;
  deliveryAddress: Position & { street: string; city: string };
  currentLocation?: Position;
  agentId?: string;
  agentName?: string;
  fezOrderNo?: string;
  createdAt: string;
  deliveredAt?: string;
  /**
   * Oldest first, starting with "pending".
   */
  trackingHistory: { status: string; timestamp: string }[];
  /**
   * Lets a delivery carry fields that aren't declared, such as `pickupAddress` and `otpRequired`.
   * The price is that a misspelt key compiles.
   */
  [more: string]: unknown;
}

/**
 * Looked up once when the module loads, so the account must exist by then. The seeded deliveries
 * use it too, which keeps their `agentId` equal to the first rider's.
 */
const rider = accountNamed('delivery_agent');

export const riders = kept(() => [
  { agentId: rider.user.userId, name: nameOf(rider), online: true },
  { agentId: 'rider-2', name: 'Gbenga Olatunji', online: true },
  { agentId: 'rider-3', name: 'Ebuka Nnaji', online: false },
]);

/**
 * The same object serves as `pickupAddress` of each delivery, so copy it before changing anything.
 */
export const PHARMACY_DOOR = { street: '12 Adeola Odeku Street', city: 'Victoria Island', lat: 6.4302, lng: 3.4219 };

/**
 * The order matters: a delivery's history is made by cutting this list off after its status.
 */
const STEPS = ['pending', 'assigned', 'picked_up', 'in_transit', 'delivered'];

/** "del-1" to "del-5": two wait for a rider, the others are the rider's. */
export const deliveries = kept((world) =>
  ['pending', 'pending', 'assigned', 'in_transit', 'delivered'].map((status, place): Delivery => {
    // Minutes since the request: 15, 40, 65, 90 and 115.
    const age = 15 + 25 * place;
    // For "assigned" this gives "pending" and "assigned". A status that isn't in `STEPS` would
    // give an empty history.
    const steps = STEPS.slice(0, STEPS.indexOf(status) + 1);
    // Matches the last step in the history: steps are 8 minutes apart and "delivered" is the
    // fifth, so it comes 32 minutes after the request. At an age of 115 that is 83 minutes ago.
    // The other statuses don't use the value.
    const deliveredAt = minutesAgo(age - 32);
    return {
      ...request(world, `del-${place + 1}`, prescriptionOf(world, `rx-${place + 7}`)),
      status,
      createdAt: minutesAgo(age),
      trackingHistory: steps.map((step, index) => ({ status: step, timestamp: minutesAgo(age - 8 * index) })),
      ...(status !== 'pending' && {
        agentId: rider.user.userId,
        agentName: nameOf(rider),
        agentPhone: '+2348035550240',
      }),
      ...(status === 'in_transit' && { currentLocation: { lat: 6.4474, lng: 3.41 } }),
      ...(status === 'delivered' && {
        deliveredAt,
        otpVerified: true,
        proofOfDelivery: { recipientName: 'Mercy Tarka' },
      }),
    };
  }),
);

export const deliveryOf = (world: World, id: unknown): Delivery =>
  foundIn(deliveries(world), ({ deliveryId }) => deliveryId === id, 'Delivery');

/**
 * Makes the delivery and links it with its prescription in both directions. The caller's
 * prescription is changed in place.
 */
export function addDelivery(world: World, prescription: Prescription): Delivery {
  const delivery = request(world, world.newId('del'), prescription);
  deliveries(world).unshift(delivery);
  // The way back: `referenceId` leads from the delivery to the prescription, and this from the
  // prescription to the delivery.
  prescription.deliveryId = delivery.deliveryId;
  return delivery;
}

/**
 * The request as it stands before a rider has it. The seeded deliveries spread it first and then
 * lay their own status, times and rider over it.
 */
function request(world: World, deliveryId: string, prescription: Prescription): Delivery {
  const { name, phone, address, age } = patientOf(world, prescription.patientId);
  // Expects "street, city". A missing part becomes empty, and anything after a second comma is
  // dropped. The coordinates below come from the patient's age instead, which keeps them the same
  // for a given age: at 40 they are 6.47 and 3.384.
  const [street = '', city = ''] = address.split(', ');
  return {
    deliveryId,
    facilityId: prescription.pharmacyId,
    referenceId: prescription.prescriptionId,
    type: 'medication',
    status: 'pending',
    isControlled: prescription.isControlled,
    pharmacyName: FACILITIES.pharmacy.name,
    patientName: name,
    contactPhone: phone,
    pickupAddress: PHARMACY_DOOR,
    deliveryAddress: { street, city, lat: 6.45 + age / 2000, lng: 3.4 - age / 2500 },
    fee: 1500,
    currency: 'NGN',
    otpRequired: true,
    createdAt: now(),
    trackingHistory: [{ status: 'pending', timestamp: now() }],
  };
}
