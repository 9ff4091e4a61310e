/** Nothing is resolved on the device: the codes carry no identity, and the server decides who may learn it. */
import { barcodeApi } from '@/core/api/endpoints/barcodes';
import { intakeApi } from '@/core/api/endpoints/intake';
import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { pharmacyExtraApi } from '@/core/api/endpoints/pharmacyDesk';
import { ApiError, getErrorMessage } from '@/core/api/errors';
import { fieldsOf, isRecord } from '@/core/base/readers';
import { type Prescription, readPrescription } from '@/core/rules/clinical/prescription';
import { extractOpaquePresentationToken } from '@/core/rules/identity/presentationToken';
import { labelOf } from '@/core/rules/words';

import { claimByCode } from '../claim';
import { type InventoryItem, readInventoryItem } from '../stock/item';
import {
  type AuthenticPrescription,
  type ClinicalCodeResolution,
  type MedicinePackCheck,
  readAuthenticity,
  readPackCheck,
  readResolution,
} from './answers';
import { type Purpose, PURPOSES } from './purposes';

export interface Scan {
  purpose: Purpose;
  code: string;
  facilityId: string;
  /** What a pack is to be matched with. */
  prescriptionId: string;
}

export type ScanResult =
  | { kind: 'person'; purpose: keyof typeof RESOLVERS; person: ClinicalCodeResolution }
  | { kind: 'authentic'; prescription: AuthenticPrescription }
  | { kind: 'unverified'; reason: string }
  | { kind: 'claimed'; code: string; id?: string }
  | { kind: 'item'; item: InventoryItem }
  | { kind: 'match'; id: string; barcode: string }
  | { kind: 'pack'; check: MedicinePackCheck; photoUri?: string }
  | { kind: 'error'; text: string };

/** What is missing before a code is worth sending. */
export function faultOf({ purpose, facilityId, prescriptionId }: Scan, isOnline: boolean): string | false {
  if (!isOnline) {
    return 'Scanning requires an internet connection because identifiers are resolved and authorized on the server.';
  }
  if ((purpose === 'inventory' || purpose === 'drug_match') && !facilityId) {
    return 'No pharmacy site is assigned to the selected staff role.';
  }
  return purpose === 'drug_match' && !prescriptionId && 'Enter the prescription ID before scanning the medicine pack.';
}

export async function resolveCode({ purpose, code, facilityId, prescriptionId }: Scan): Promise<ScanResult> {
  if (purpose === 'smart_pack') return checkPack({ drugName: code });
  if (purpose === 'inventory') {
    return { kind: 'item', item: readInventoryItem(found(await pharmacyApi.barcodeLookup(facilityId, code))) };
  }
  if (purpose === 'drug_match') {
    // A mismatch is a refusal.
    await pharmacyApi.verifyBarcode(facilityId, { barcode: code, prescriptionId });
    return { kind: 'match', id: prescriptionId, barcode: code };
  }
  if (purpose === 'prescription' && /^RXC-/i.test(code) && facilityId) {
    return { kind: 'claimed', code: code.toUpperCase(), id: await claimByCode(code, facilityId) };
  }
  const token = extractOpaquePresentationToken(code);
  if (!token) return { kind: 'error', text: purpose === 'specimen' ? NO_SPECIMEN_TOKEN : NO_TOKEN };
  if (purpose !== 'prescription') {
    return { kind: 'person', purpose, person: readResolution(found(await RESOLVERS[purpose](token))) };
  }
  const checked = readAuthenticity(await barcodeApi.verifyPrescription(token));
  return typeof checked === 'string'
    ? { kind: 'unverified', reason: checked }
    : { kind: 'authentic', prescription: checked };
}

/** By the rules of a medicine store's counter, the strictest there is, whoever asks. */
export async function checkPack(
  pack: { drugName?: string; imageBase64?: string },
  photoUri?: string,
): Promise<ScanResult> {
  const answer = await intakeApi.verifyNafdac({ ...pack, facilityLicenceClass: 'ppmv' });
  return { kind: 'pack', check: readPackCheck(answer), photoUri };
}

/** Fails with a refusal where it isn't the site's: before it was claimed, or once it has gone to another. */
export async function readSiteCopy(facilityId: string, id: string): Promise<Prescription> {
  const copy = facilityId && (await pharmacyExtraApi.prescription(facilityId, id));
  if (!isRecord(copy)) throw new Error('The prescription could not be read.');
  return { ...readPrescription(copy), id };
}

export function clinicalFailureMessage(failure: unknown, purpose: Purpose): string {
  if (purpose === 'smart_pack') return getErrorMessage(failure, 'Could not analyze medicine pack. Please try again.');
  const own = getErrorMessage(failure, UNRESOLVED);
  if (!(failure instanceof ApiError)) return own;
  if (failure.code === 'wrong_purpose') {
    return `This code is not valid for ${PURPOSES[purpose].label.toLowerCase()}. Select the correct scan purpose and try again.`;
  }
  return labelOf(REFUSALS, failure.code, labelOf(REFUSALS, String(failure.status), own));
}

/** An answer that says nothing must not read as "resolved". */
function found(answer: unknown): unknown {
  if (!Object.keys(fieldsOf(answer)).length) throw new Error(UNRESOLVED);
  return answer;
}

const RESOLVERS = {
  patient: barcodeApi.resolvePatient,
  wristband: barcodeApi.resolveWristband,
  specimen: barcodeApi.resolveSpecimen,
};

const UNRESOLVED = 'The code could not be resolved. Check the connection and try again.';
const NO_SPECIMEN_TOKEN =
  'No valid Quenmara specimen token was found. Scan the GS1 DataMatrix, not the printed specimen number.';
const NO_TOKEN =
  'No valid opaque Quenmara presentation token was found. Select the correct purpose or ask for a fresh code.';

const REFUSALS: Record<string, string> = {
  expired: 'This presentation code has expired. Ask for a fresh code.',
  revoked: 'This presentation code has been revoked and cannot be used.',
  404: 'No matching record is available in your current facility context. Confirm the patient relationship, active encounter, and selected facility.',
  403: 'Your current role or selected facility does not permit this scan purpose.',
};
