/** What the server makes of a code or a pack. */
import { fieldsOf, isRecord, present, text } from '@/core/base/readers';
import { rowsOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { type CounterVerdict, judgeCounterSale } from '@/core/rules/clinical/counterSale';
import { readLine } from '@/core/rules/clinical/prescription';
import { formatDate } from '@/core/rules/time';
import { formatVerificationTierLabel } from '@/core/rules/identity/verification';
import { firstStr, labelOf } from '@/core/rules/words';

export type ClinicalCodeResolution = ReturnType<typeof readResolution>;

/** Whom a patient's code, a wristband or a specimen label belongs to. */
export function readResolution(answer: unknown) {
  const found = fieldsOf(answer);
  const tier = finiteNumber(found.verificationTier);
  return {
    name: firstStr(found.displayName),
    dateOfBirth: formatDate(found.dateOfBirth),
    mrn: firstStr(found.globalMrn),
    facePhotoUrl: text(found.facePhotoUrl),
    replayed: found.replayed === true,
    tier: tier === null ? undefined : `Tier ${tier} — ${formatVerificationTierLabel(tier, text(found.tierLabel))}`,
    admission: firstStr(found.admissionNumber, found.admissionId),
    specimen: firstStr(found.specimenNumber, found.specimenId),
    labRequest: firstStr(found.labRequestNumber, found.orderId),
  };
}

export type AuthenticPrescription = Exclude<ReturnType<typeof readAuthenticity>, string>;

/** The prescription behind a code, without its patient; or why there is none. */
export function readAuthenticity(answer: unknown) {
  const { valid, reason, replayed, prescription: rx } = fieldsOf(answer);
  if (valid !== true || !isRecord(rx))
    return labelOf(INVALID, reason, 'The prescription authenticity code is invalid.');
  return {
    id: firstStr(rx.prescriptionId, rx.prescriptionNumber),
    number: firstStr(rx.prescriptionNumber),
    status: text(rx.status),
    prescriber: firstStr(rx.prescriber),
    issuedOn: formatDate(rx.issuedAt),
    isControlled: rx.controlledMedication === true,
    replayed: replayed === true,
    // The public answer discloses no quantities.
    medications: rowsOf(rx.medications, readLine),
  };
}

const INVALID: Record<string, string> = {
  expired: 'The authenticity code expired. Ask the patient for a fresh code.',
  revoked: 'The authenticity code was revoked or replaced.',
  terminal: 'The prescription is already terminal and cannot be presented for dispensing.',
  wrong_purpose: 'The scanned code is not a prescription authenticity code.',
  not_found: 'The prescription is no longer available.',
};

export interface MedicinePackCheck {
  verdict: CounterVerdict;
  brand?: string;
  ingredient?: string;
  strength?: string;
  nafdacRegNo?: string;
  advice?: string;
}

export function readPackCheck(answer: unknown): MedicinePackCheck {
  const check = fieldsOf(present(fieldsOf(answer).data, answer));
  const product = fieldsOf(check.productDetails);
  return {
    verdict: judgeCounterSale(check).verdict,
    brand: firstStr(product.brandName, check.brandName),
    ingredient: firstStr(product.genericName),
    strength: firstStr(product.dosageStrength),
    nafdacRegNo: firstStr(check.nafdacRegNo),
    advice: firstStr(fieldsOf(check.ppmvCounterGate).actionableNextStep, check.regulatoryNote),
  };
}
