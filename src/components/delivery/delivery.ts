/** A delivery job, and the rules that all its screens share. */
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { rowsOf, timeOf } from '@/core/rules/answers';
import { normalizeDeliveryProof } from '@/core/rules/deliveryProof';
import { isSafeExternalHttpUrl } from '@/core/rules/links';
import { currency } from '@/core/rules/money';
import { finiteNumber } from '@/core/rules/numbers';
import { extractLatLng } from '@/core/rules/positions';
import { statusIn } from '@/core/rules/statusIn';
import { formatDateTime } from '@/core/rules/time';
import { firstStr, titleCase } from '@/core/rules/words';

import { buildBlindedParcelSlip } from './slip';

export const RIDER_ACTIVE_STATUSES = ['assigned', 'picked_up', 'in_transit'];
export const DISPATCH_ACTIVE_STATUSES = ['pending', 'confirmed', ...RIDER_ACTIVE_STATUSES];
export const FINISHED_STATUSES = ['delivered', 'cancelled', 'failed'];
export const DELIVERY_STEPS = ['pending', ...RIDER_ACTIVE_STATUSES, 'delivered'];

/** What the server didn't send is absent, so that two records of one job can be laid over each other. */
export type Delivery = ReturnType<typeof readDelivery>;

export function readDelivery(answer: unknown) {
  const job = fieldsOf(answer);
  const courier = fieldsOf(job.externalCourier);
  const trackingUrl = text(job.fezTrackingUrl, courier.trackingUrl);
  return {
    id: firstStr(job.deliveryId) ?? '',
    status: text(job.status),
    type: text(job.type),
    pharmacyName: firstStr(job.pharmacyName),
    patientName: firstStr(job.patientName),
    contactPhone: firstStr(job.contactPhone),
    address: deliveryAddressText(job.deliveryAddress),
    streetAddress: streetAddressText(job.deliveryAddress),
    pickupAddress: deliveryAddressText(job.pickupAddress),
    pickup: extractLatLng(job.pickupAddress) ?? undefined,
    dropoff: extractLatLng(job.destinationLocation) ?? extractLatLng(job.deliveryAddress) ?? undefined,
    rider: extractLatLng(job.currentLocation) ?? undefined,
    encodedPolyline: text(job.encodedPolyline),
    fee: finiteNumber(job.fee) ?? undefined,
    currency: text(job.currency),
    createdAt: timeOf(job.createdAt),
    deliveredAt: timeOf(job.deliveredAt),
    agentId: firstStr(job.agentId),
    agentName: firstStr(job.agentName),
    agentPhone: firstStr(job.agentPhone),
    instructions: firstStr(job.specialInstructions),
    timeSlot: firstStr(job.preferredTimeSlot),
    reached: listOf(job.trackingHistory)
      .map(fieldsOf)
      .map(({ status, timestamp }) => ({ status: text(status), when: formatDateTime(timestamp) })),
    needsNoCode: job.otpRequired === false,
    isControlled: job.isControlled == null ? undefined : Boolean(job.isControlled),
    /** Dispatch has handed it off. An order number in the courier's own record doesn't count for that. */
    isWithCourier: firstStr(job.fezOrderNo) !== undefined,
    courierOrderNo: firstStr(job.fezOrderNo, courier.orderNo),
    courierStatus: text(courier.lastStatus),
    trackingUrl: isSafeExternalHttpUrl(trackingUrl) ? trackingUrl : undefined,
    proof: normalizeDeliveryProof(job),
    slip: buildBlindedParcelSlip(job),
  };
}

export const readDeliveries = (answer: unknown): Delivery[] => rowsOf(listOf(answer, 'deliveries'), readDelivery);

export const deliveryTitle = ({ pharmacyName, type }: Delivery): string =>
  pharmacyName ?? (titleCase(type) || 'Delivery');

/** By what its people tell one job from another. */
export const jobName = (delivery: Delivery): string => delivery.address ?? deliveryTitle(delivery);

export const feeOf = (delivery: Delivery): string => currency(delivery.fee ?? 0, delivery.currency);

export const courierOf = ({ courierOrderNo }: Delivery) => courierOrderNo && `🚚 Fez #${courierOrderNo}`;

export const UNKNOWN_ADDRESS = 'Unknown address';

export const deliveryAddressText = (address: unknown): string | undefined =>
  text(address, fieldsOf(address).formattedAddress)?.trim() ?? streetAddressText(address);

function streetAddressText(address: unknown): string | undefined {
  const { street, city, state } = fieldsOf(address);
  return firstStr([street, city, state]);
}

export const isRiderActive = statusIn(...RIDER_ACTIVE_STATUSES);

// A controlled parcel is never offered to the outside courier.
export const canOfferCourierForRequest = ({ isWithCourier, isControlled }: Delivery): boolean =>
  !isWithCourier && !isControlled;

export const canOfferCourierForActive = ({ courierOrderNo, isControlled, agentId, status = '' }: Delivery): boolean =>
  !courierOrderNo && !isControlled && !agentId && !['delivered', 'cancelled'].includes(status.toLowerCase());
