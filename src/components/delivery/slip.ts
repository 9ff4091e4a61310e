import { fieldsOf, type Loose, text } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';

export type BlindedParcelSlip = ReturnType<typeof buildBlindedParcelSlip>;

/** A parcel's label, which never names the medicine in it. */
export function buildBlindedParcelSlip(job: Loose) {
  const courier = fieldsOf(job.externalCourier);
  const door = fieldsOf(job.deliveryAddress);
  const identifier = (firstStr(job.identifier, job.deliveryId) ?? '').replace(/[^\w-]/g, '').slice(0, 24) || 'QUENMARA';
  const reference = (firstStr(job.deliveryId) ?? identifier).slice(0, 10).toUpperCase();
  const orderLabel = words(job.fezOrderNo, courier.orderNo) ?? `Dispatch Pending (${reference})`;
  const blindedDescription = words(courier.blindedDescription) ?? `Sealed Healthcare Parcel (${identifier})`;
  const from = `${words(job.pharmacyName) ?? 'Partner Pharmacy'} — ${lineOf(job.pickupAddress) ?? 'Dispensing Site'}`;
  const recipient = words(job.recipientName, door.recipientName, job.patientName) ?? 'Patient Recipient';
  const deliverTo = `${recipient} (${words(job.contactPhone, door.phone, job.patientPhone) ?? 'On order'})`;
  const destinationAddressLine = lineOf(job.deliveryAddress) ?? 'Delivery Destination';
  return {
    orderLabel,
    blindedDescription,
    deliverTo,
    destinationAddressLine,
    title: `Blinded Parcel Slip — ${orderLabel}`,
    text: [
      'QUENMARA · PCN-BLINDED PARCEL SLIP',
      `Order / Waybill #: ${orderLabel}`,
      `Parcel Contents: ${blindedDescription}`,
      `From: ${from}`,
      `Deliver To: ${deliverTo}`,
      `Address: ${destinationAddressLine}`,
      MARKER_INSTRUCTION,
    ].join('\n'),
  };
}

export const MARKER_INSTRUCTION =
  'No printer? Seal inside an opaque tamper-evident bag and write the Fez Order #, "Sealed Healthcare Parcel", and Recipient Name + Phone on the outside with a marker.';

const words = (...values: unknown[]) => text(...values)?.trim();

function lineOf(address: unknown): string | undefined {
  const { formattedAddress, street, city, state, lga } = fieldsOf(address);
  return words(address, formattedAddress) ?? firstStr([street, city, state, lga].map((part) => words(part)));
}
