/*
 * Answers barcode scans. A patient, wristband, specimen or prescription token is turned into a
 * record id, and the record behind it supplies the details sent back. Those routes share one set
 * of seen tokens, so a repeated scan is reported as replayed but still answered. The other two
 * routes compare medicines with a pharmacy's stock and use no token.
 */
import { foundIn, type Area, Refusal } from '../../api';
import { FACILITIES } from '../../people';
import { admissionOf } from '../../records/admissions';
import { identityOf, tierOf } from '../../records/identities';
import { labOrderOf } from '../../records/labOrders';
import { patientOf } from '../../records/patients';
import { prescriptionOf, prescriptions } from '../../records/prescriptions';
import { isSameMedicine, stockOf } from '../../records/stock';
import { idInToken } from '../../records/tokens';
import { kept, type World } from '../../world';

const seen = kept(() => new Set<unknown>());

/**
 * Reads the set before adding to it; the other way round, even a first scan would count as a
 * replay. Since asking also records the token, call this once per request: a second call would
 * return true.
 */
function isReplayed(world: World, token: unknown): boolean {
  const wasSeen = seen(world).has(token);
  seen(world).add(token);
  return wasSeen;
}

/**
 * Both patient lookups come before isReplayed, so if either throws, the token is not recorded as
 * seen.
 */
function owner(world: World, patientId: string, token: unknown) {
  const { name, dateOfBirth } = patientOf(world, patientId);
  const globalMrn = identityOf(world, patientId).mrn;
  return { displayName: name, dateOfBirth, globalMrn, replayed: isReplayed(world, token) };
}

export const scanningArea: Area = {
  'POST /barcodes/patients/resolve': ({ body: { token } }, world) => ({
    ...owner(world, idInToken('patient', token), token),
    verificationTier: tierOf(identityOf(world, idInToken('patient', token))),
  }),
  'POST /barcodes/wristbands/resolve': ({ body: { token } }, world) => {
    // The token names the admission, not the patient, so the patient is reached through the stay.
    const { admissionId, patientId } = admissionOf(world, idInToken('wristband', token)).stay;
    return { ...owner(world, patientId, token), admissionId };
  },
  'POST /barcodes/specimens/resolve': ({ body: { token } }, world) => {
    const { patientId, specimenNumber, orderNumber } = labOrderOf(world, idInToken('specimen', token));
    return { ...owner(world, patientId, token), specimenNumber, labRequestNumber: orderNumber };
  },
  'POST /barcodes/public/prescriptions/verify': ({ body: { token } }, world) => {
    const id = idInToken('prescription', token);
    const rx = prescriptions(world).find(({ prescriptionId }) => prescriptionId === id);
    // An unknown or dispensed prescription is answered with valid: false and a reason, not with an
    // error. It returns before isReplayed runs, so these scans leave no mark in the set.
    if (!rx || rx.status === 'dispensed') return { valid: false, reason: rx ? 'terminal' : 'not_found' };
    return {
      valid: true,
      replayed: isReplayed(world, token),
      prescription: {
        prescriptionId: id,
        prescriptionNumber: rx.prescriptionNumber,
        status: rx.workflowStatus,
        prescriber: rx.doctorName,
        issuedAt: rx.createdAt,
        controlledMedication: rx.isControlled,
        medications: rx.medications.map(({ name, dosage, frequency, duration }) => ({
          name,
          dosage,
          frequency,
          duration,
        })),
      },
    };
  },
  'POST /pharmacies/:id/dispense/verify-barcode': ({ param, body }, world) => {
    // The pack must be in the stock of the pharmacy named in the path before its name is compared
    // with the prescription.
    const pack = foundIn(stockOf(world, param('id')), ({ barcode }) => barcode === body.barcode, 'Product');
    const { medications } = prescriptionOf(world, body.prescriptionId);
    // One matching medicine is enough; dose and quantity are not compared here.
    if (medications.some(({ name }) => isSameMedicine(name, pack.name))) return { match: true };
    throw new Refusal(422, `${pack.name} is not on this prescription`);
  },
  /** The stand-in can't read a photo: each shows a box of amoxicillin. */
  'POST /ai-intake/nafdac/verify': ({ body: { drugName = 'Amoxicillin' } }, world) => {
    // The search covers the stock of one fixed pharmacy, whoever asks.
    const pack = stockOf(world, FACILITIES.pharmacy.id).find(({ name }) => isSameMedicine(name, String(drugName)));
    if (!pack) return { noMedicineDetected: true, regulatoryNote: 'No registered medicine has that name.' };
    const isFree = pack.schedule === 'OTC';
    // A barcode ending in 1234 gives A4-1234, and a pack named "Amoxicillin 500 mg" gives the
    // generic name "Amoxicillin", its first word. Only the OTC schedule opens the counter gate.
    return {
      drugSchedule: pack.schedule,
      nafdacRegNo: `A4-${pack.barcode?.slice(-4)}`,
      productDetails: { brandName: pack.name, genericName: pack.name.split(' ')[0] },
      ppmvCounterGate: {
        allowedAtPpmvCounter: isFree,
        actionableNextStep: isFree ? 'Explain the dose on the pack.' : 'The patient must see a doctor first.',
      },
    };
  },
};
