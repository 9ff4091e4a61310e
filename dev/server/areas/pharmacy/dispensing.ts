/*
 * Hands medicines over against a prescription, whole or in part, and keeps stock, credit book and
 * deliveries in step. Both dispensing routes first call `release`, which refuses before anything
 * is changed, and then `handOver` for each line. `leftOf` is the measure they share: it sets what
 * is handed over, what is owed and what goes on to a remainder prescription.
 */
import { computePayLaterAdjustment } from '../../../../src/core/rules/pricing/payLater';
import { type Area, type Asked, Refusal, signedIn } from '../../api';
import { ONE_TIME_CODE } from '../../people';
import { defer } from '../../records/debtors';
import { addDelivery } from '../../records/deliveries';
import { profileOf } from '../../records/facilityProfiles';
import { identityOf, tierOf } from '../../records/identities';
import {
  addPrescription,
  type Medication,
  moveOn,
  type Prescription,
  prescriptionOf,
  prescriptions,
} from '../../records/prescriptions';
import { isSameMedicine, stockOf } from '../../records/stock';
import type { World } from '../../world';
import { newPin } from './routing';

/** They have asked in their own app for their medicines to be brought. */
const HOUSEBOUND = ['pat-2', 'pat-7'];

/**
 * A line without a quantity counts as one. Of 30 with 10 dispensed, 20 are left.
 */
const leftOf = ({ quantity = 1, dispensedQty = 0 }: Medication) => quantity - dispensedQty;

/** The prescription, once nothing stands in the way of handing it over. */
function release(asked: Asked, world: World): Prescription {
  const rx = prescriptionOf(world, asked.param('rx'));
  const { facilityId } = signedIn(asked).user;
  if (rx.status === 'dispensed') throw new Refusal(409, 'Prescription already dispensed');
  if (rx.pharmacyId !== facilityId) throw new Refusal(403, 'Claim this prescription for your pharmacy first');
  if (rx.requiresOtp && asked.body.otpCode !== ONE_TIME_CODE) {
    throw new Refusal(400, "The patient's one-time code is required", 'OTP_REQUIRED', { requiresOtp: true });
  }
  // Asked of controlled medicines alone. Below tier 1 the phone and face are wanted, at tier 1 the
  // ID, and from tier 2 on it passes.
  const verificationTier = tierOf(identityOf(world, rx.patientId));
  if (rx.isControlled && verificationTier < 1) {
    throw new Refusal(403, "Verify the patient's phone and face first", 'VERIFICATION_TIER_1_REQUIRED');
  }
  if (rx.isControlled && verificationTier < 2) {
    throw new Refusal(403, "Inspect the patient's government ID first", 'CONTROLLED_MED_PHYSICAL_ID_REQUIRED', {
      verificationTier,
    });
  }
  return rx;
}

function handOver(world: World, rx: Prescription, line: Medication, quantity: number): void {
  // If the pharmacy doesn't stock the medicine, the line is still counted as dispensed.
  const item = stockOf(world, rx.pharmacyId).find(({ name }) => isSameMedicine(name, line.name));
  // Stock stops at zero: handing over 8 from a stock of 5 leaves 0, not -3.
  if (item) item.quantity = Math.max(0, item.quantity - quantity);
  line.dispensedQty = (line.dispensedQty ?? 0) + quantity;
  line.remainingQty = leftOf(line);
}

function leaveToCreditBook(world: World, rx: Prescription, body: Asked['body']): void {
  // Needs the amounts from before the handover. Two left at 500 and one at 300 make 1300;
  // afterwards nothing would be left and the sum would be 0. A total on the prescription takes
  // precedence.
  const listed = rx.medications.reduce((sum, line) => sum + (line.unitPrice ?? 0) * leftOf(line), 0);
  const amount = Number(rx.totalAmount ?? listed);
  const paid = Number(body.upfrontAmount ?? 0);
  const { facilityId, payLaterFee: config } = profileOf(world, rx.pharmacyId);
  // The fee is worked out on the unpaid part: of 1300 with 300 paid up front, on 1000.
  const fee = computePayLaterAdjustment({ principalNgn: amount - paid, config, waived: body.waivePayLaterFee });
  const { debtorId } = defer(world, {
    facilityId,
    sourceType: 'prescription',
    sourceId: rx.prescriptionId,
    customerName: String(body.customerName),
    customerPhone: String(body.customerPhone),
    item: rx.prescriptionNumber,
    amount,
    paid,
    fee: fee.feeNgn,
    feeWaived: fee.waived,
    dueDate: body.dueDate as string | undefined,
  });
  Object.assign(rx, { debtorId, paymentStatus: body.paymentMode });
}

export const dispensingArea: Area = {
  'POST /pharmacies/prescriptions/:rx/dispense': (asked, world) => {
    const rx = release(asked, world);
    // Must come before the loop below, which brings what is left on the lines down to zero.
    if (asked.body.customerName) leaveToCreditBook(world, rx, asked.body);
    for (const line of rx.medications) handOver(world, rx, line, leftOf(line));
    rx.status = 'dispensed';
    const isBrought = HOUSEBOUND.includes(rx.patientId);
    if (isBrought) addDelivery(world, rx);
    moveOn(rx, isBrought ? 'out_for_delivery' : 'delivered', 'pharmacist');
    return rx;
  },
  'POST /pharmacies/prescriptions/:rx/partial-dispense': (asked, world) => {
    const rx = release(asked, world);
    const { dispensedItems, transferRemainder, targetPharmacyId } = asked.body;
    for (const { name, quantity } of dispensedItems as { name: string; quantity: number }[]) {
      const line = rx.medications.find((one) => one.name === name);
      // Caps the amount at what is left: 30 asked with 20 left hands over 20. A line without a
      // quantity has no known limit, so the amount is taken as asked. Names that aren't on the
      // prescription are skipped.
      if (line) handOver(world, rx, line, line.quantity === undefined ? quantity : Math.min(quantity, leftOf(line)));
    }
    const left = rx.medications.filter((line) => leftOf(line) > 0);
    // Sending the remainder elsewhere finishes this prescription too, as the rest continues on a
    // new one.
    const isDone = transferRemainder || !left.length;
    rx.status = isDone ? 'dispensed' : 'partially_dispensed';
    if (isDone) moveOn(rx, 'delivered', 'pharmacist', String(asked.body.reason));
    if (!transferRemainder || !left.length) return {};
    // The new lines start afresh: 20 left of 30 becomes a quantity of 20 with none dispensed. The
    // copy keeps this prescription's own lines unchanged.
    const remainderPrescription = addPrescription(world, {
      patientId: rx.patientId,
      prescriptionNumber: `${rx.prescriptionNumber}-REM`,
      medications: left.map((line) => ({ ...line, quantity: leftOf(line), dispensedQty: 0 })),
      workflowStatus: 'sent_to_local_pharmacy',
      reviewStatus: 'approved',
      pharmacyId: targetPharmacyId ? String(targetPharmacyId) : undefined,
      transferPin: newPin(world),
    });
    return { remainderPrescription };
  },
  'POST /pharmacies/patients/:id/verify-physical-id': ({ param }, world) => {
    // Marks all of the patient's prescriptions, but `release` works the tier out from the
    // identity, so that record has to be updated as well.
    for (const rx of prescriptions(world)) if (rx.patientId === param('id')) rx.patientVerificationTier = 2;
    identityOf(world, param('id')).physicalIdVerified = true;
    return { verificationTier: 2 };
  },
};
