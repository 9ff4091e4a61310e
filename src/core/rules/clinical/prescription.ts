import { isControlledPrescription } from '@/core/api/endpoints/controlledDrugs';
import { fieldsOf, listOf, type Loose, present, text } from '@/core/base/readers';

import { recordsOf, timeOf } from '../answers';
import { finiteNumber } from '../numbers';
import { formatDateTime } from '../time';
import { docId, dots, firstStr } from '../words';

export interface Prescription {
  id: string;
  number?: string;
  consultationId?: string;
  patientId?: string;
  /** Whose identity is checked: older records name only the account. */
  accountId?: string;
  patientName?: string;
  patientPhone?: string;
  verificationTier: number;
  facePhotoUrl?: string;
  createdAt?: number;
  status?: string;
  /** Absent outside the reviewed dispensing workflow. */
  workflowStatus?: string;
  flowStage?: string;
  pricingConfirmationStatus?: string;
  awaitingPriceConfirmation: boolean;
  /** The patient may take it to any licensed partner pharmacy. */
  isOpenNetwork: boolean;
  preferredPharmacyId?: string;
  claimCode?: string;
  isOtc: boolean;
  isApproved: boolean;
  requiresOtp: boolean;
  isControlled: boolean;
  controlledMedications: string[];
  medications: PrescriptionLine[];
  instructions?: string;
  statusHistory: PrescriptionStatusEntry[];
  reauthorizations: RefillReauthorization[];
  deliveryId?: string;
  deliveryStatus?: string;
  /** A delivery was ordered, though its job may not be known yet. */
  isToBeDelivered: boolean;
  otpVerified: boolean;
  /** Payable, in naira. */
  total?: number;
  confirmedPrices: ConfirmedLinePrice[];
  debtorId?: string;
  paymentStatus?: string;
}

export interface PrescriptionLine {
  name: string;
  dosage?: string;
  frequency?: string;
  duration?: string;
  route?: string;
  /** Its form, and what the doctor wrote of it, such as the days of a taper. */
  remarks: string;
  /** Absent where the prescriber gave none: whoever hands it over counts it, and 1 would be a guess. */
  prescribedQty?: number;
  dispensedQty: number;
  /** Only where the server says so. */
  remainingQty?: number;
  controlled: boolean;
  unitPrice?: number;
  /** What the shelf price starts from. */
  pricedAt?: number;
}

export interface PrescriptionStatusEntry {
  status: string;
  when: string;
  note?: string;
  actorRole?: string;
}

export interface RefillReauthorization {
  additionalRefills: number;
  when: string;
  reason?: string;
}

export interface ConfirmedLinePrice {
  index?: number;
  medicationName?: string;
  unitPrice?: number;
  inStock: boolean;
}

export function readPrescription(answer: unknown): Prescription {
  const rx = fieldsOf(answer);
  return {
    id: firstStr(rx.prescriptionId) ?? docId(rx),
    number: firstStr(rx.prescriptionNumber),
    consultationId: firstStr(rx.consultationId),
    patientId: firstStr(rx.patientId),
    accountId: firstStr(rx.patientId, rx.userId),
    patientName: firstStr(rx.patientName),
    patientPhone: firstStr(rx.patientPhone),
    verificationTier: numberOf(rx.patientVerificationTier, rx.verificationTier) ?? 0,
    facePhotoUrl: text(rx.patientFacePhotoUrl, rx.facePhotoUrl),
    createdAt: timeOf(rx.createdAt),
    status: text(rx.status),
    workflowStatus: text(rx.workflowStatus),
    flowStage: text(rx.flowStage),
    pricingConfirmationStatus: text(rx.pricingConfirmationStatus),
    awaitingPriceConfirmation: rx.awaitingPriceConfirmation === true,
    isOpenNetwork: rx.routingChannel === 'open_partner_network',
    preferredPharmacyId: text(rx.preferredLocalPharmacyId),
    claimCode: firstStr(rx.claimCode),
    isOtc: rx.isOtc === true,
    isApproved: [fieldsOf(rx.platformReview).status, rx.reviewStatus].includes('approved'),
    requiresOtp: Boolean(rx.requiresOtp),
    isControlled: isControlledPrescription(rx),
    controlledMedications: listOf(rx.controlledMedications).flatMap((name) => text(name) ?? []),
    medications: recordsOf(rx.medications).map(readLine),
    instructions: firstStr(rx.instructions),
    statusHistory: recordsOf(rx.statusHistory).map((entry) => ({
      status: text(entry.status) ?? '',
      when: formatDateTime(present(entry.at, entry.timestamp)),
      note: text(entry.note),
      actorRole: text(entry.actorRole),
    })),
    reauthorizations: recordsOf(rx.reauthorizationHistory).map((entry) => ({
      additionalRefills: numberOf(entry.additionalRefills) ?? 1,
      when: formatDateTime(present(entry.reauthorizedAt, entry.at)),
      reason: text(entry.reason),
    })),
    deliveryId: text(rx.deliveryId),
    deliveryStatus: text(rx.deliveryStatus),
    isToBeDelivered:
      Boolean(rx.deliveryOrderId) || fieldsOf(rx.localPharmacyAvailability).fulfillmentMethod === 'delivery',
    otpVerified: rx.otpVerified === true,
    total: numberOf(
      rx.totalAmount,
      rx.totalAmountNgn,
      rx.totalCost,
      fieldsOf(rx.billing).totalAmount,
      fieldsOf(rx.pricing).totalPrice,
      rx.estimatedTotal,
    ),
    confirmedPrices: recordsOf(listOf(rx.confirmedLinePricing, 'items')).map((price) => ({
      index: numberOf(price.index),
      medicationName: text(price.medicationName),
      unitPrice: numberOf(price.unitPriceNgn, price.unitPrice),
      inStock: price.inStock !== false,
    })),
    debtorId: firstStr(rx.debtorId),
    paymentStatus: text(rx.paymentStatus),
  };
}

const SENT_BACK = ['changes_requested', 'rejected', 'cancelled'];

/** As a patient's record lists it. What a pharmacist has sent back is not "active", though its own status may still say so. */
export const listedStatus = ({ status, workflowStatus }: Loose): string | undefined =>
  SENT_BACK.find((step) => step === text(workflowStatus)?.toLowerCase()) ?? firstStr(status);

export const readPrescriptions = (answer: unknown): Prescription[] =>
  recordsOf(listOf(answer, 'data', 'queue', 'items')).map(readPrescription);

export const readLine = (line: Loose): PrescriptionLine => ({
  name: firstStr(line.name) ?? '',
  dosage: firstStr(line.dosage),
  frequency: firstStr(line.frequency),
  duration: firstStr(line.duration),
  route: firstStr(line.route),
  remarks: dots(
    firstStr(line.form, line.medicationType),
    firstStr(line.notes, fieldsOf(line.variableRegimen).instructions),
  ),
  prescribedQty: numberOf(line.prescribedQty, line.quantity),
  dispensedQty: numberOf(line.dispensedQty) ?? 0,
  remainingQty: numberOf(line.remainingQty),
  controlled: line.controlled === true,
  unitPrice: numberOf(line.unitPrice, line.price, fieldsOf(line.pricing).unitPrice),
  pricedAt: numberOf(fieldsOf(line.pricing).unitPrice, line.unitPrice),
});

const numberOf = (...values: unknown[]): number | undefined => finiteNumber(present(...values)) ?? undefined;
