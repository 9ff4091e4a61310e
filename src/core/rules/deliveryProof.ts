import { fieldsOf, present, text } from '@/core/base/readers';

export interface DeliveryProof {
  /** The recipient's delivery code was confirmed. */
  otpVerified: boolean;
  otpVerifiedAt: string | null;
  photoUrl: string | null;
  signature: string | null;
  recipientName: string | null;
  notes: string | null;
  confirmedAt: string | null;
}

/** What proves a delivery, wherever its record keeps it: in a nested proof, in the delivery, or as a bare photo. */
export function normalizeDeliveryProof(record: unknown): DeliveryProof {
  const delivery = fieldsOf(record);
  const proof = fieldsOf(delivery.proofOfDelivery);
  const otpVerified = Boolean(present(delivery.otpVerified, proof.otpVerified, delivery.deliveryOtpVerifiedAt));
  const confirmedAt = words(proof.confirmedAt, delivery.confirmedAt, delivery.deliveredAt);
  return {
    otpVerified,
    otpVerifiedAt: words(
      ...[proof.otpVerifiedAt, delivery.otpVerifiedAt, delivery.deliveryOtpVerifiedAt],
      otpVerified ? confirmedAt : null,
    ),
    photoUrl: words(proof.photoUrl, proof.photoDataUrl, delivery.proofPhotoUrl, delivery.proofOfDelivery),
    signature: words(proof.signature, proof.signatureUrl, delivery.signature),
    recipientName: words(proof.recipientName, delivery.recipientName),
    notes: words(proof.notes, delivery.deliveryNotes, delivery.notes),
    confirmedAt,
  };
}

/** The first source that is there decides, even when it turns out to be blank. */
const words = (...sources: unknown[]): string | null => text(present(...sources))?.trim() ?? null;
