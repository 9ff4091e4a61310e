import { doctorApi } from '@/core/api/endpoints/doctors';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { rowsOf, timeOf } from '@/core/rules/answers';
import { medicineText } from '@/core/rules/clinical/medicineText';
import { firstStr } from '@/core/rules/words';

/** A patient's request for another supply of a prescribed medicine. */
export interface RefillRequest {
  /** Empty where a clinician renews a prescription that nobody has asked for. */
  id: string;
  prescriptionId?: string;
  consultationId?: string;
  patientId?: string;
  patientName?: string;
  medicationName?: string;
  /** Each by its name, dose and frequency: a weekly one must not be renewed as a daily one. */
  medications: string[];
  pharmacyName?: string;
  requestedAt?: number;
  notes?: string;
  status?: string;
}

export function readRefillRequest(answer: unknown): RefillRequest {
  const request = fieldsOf(answer);
  return {
    id: firstStr(request.id, request.requestId) ?? '',
    prescriptionId: firstStr(request.prescriptionId),
    consultationId: text(request.consultationId)?.trim(),
    patientId: firstStr(request.patientId),
    patientName: firstStr(request.patientName),
    medicationName: firstStr(request.medicationName, request.medication),
    medications: listOf(request.medications).filter(isNamed).map(medicineText),
    pharmacyName: firstStr(request.pharmacyName),
    requestedAt: timeOf(request.requestedAt, request.createdAt),
    notes: firstStr(request.notes, request.note),
    status: text(request.status),
  };
}

const isNamed = (medicine: unknown) => !!text(medicine, fieldsOf(medicine).name);

export const readRefillRequests = (list: unknown): RefillRequest[] => rowsOf(list, readRefillRequest);

export const isPendingRefill = ({ status }: RefillRequest): boolean => status?.toLowerCase() === 'pending';

export const filterPendingRefills = (list: unknown): RefillRequest[] =>
  readRefillRequests(list).filter(isPendingRefill);

/** What waits for the signed-in clinician's word. */
export async function loadPendingRefills(limit: number): Promise<RefillRequest[]> {
  const answer = await doctorApi.getRefillRequests({ status: 'pending', limit });
  return filterPendingRefills(fieldsOf(answer).requests);
}

/** One entry for each request, in the secondary list's order: the primary's fields, filled in from the secondary's. */
export function mergeRefillRequests(primary: RefillRequest[] = [], secondary: RefillRequest[] = []): RefillRequest[] {
  const merged = new Map<string, RefillRequest>();
  [...secondary, ...primary].forEach((request, place) => {
    const { id, prescriptionId } = request;
    const key = id ? `id:${id}` : prescriptionId ? `rx:${prescriptionId}` : `idx:${place}`;
    merged.set(key, filledIn(request, merged.get(key)));
  });
  return [...merged.values()];
}

/** The request, with what it lacks taken from another copy of it. */
export function filledIn(request: RefillRequest, other?: RefillRequest): RefillRequest {
  if (!other) return request;
  const known = Object.entries(request).filter(([, value]) => value !== undefined);
  return {
    ...other,
    ...Object.fromEntries(known),
    id: request.id || other.id,
    medications: request.medications.length ? request.medications : other.medications,
  };
}

/** The list without the request that has just been answered. */
export const withoutRefill = (requests: RefillRequest[], answered: string): RefillRequest[] =>
  requests.filter(({ id }) => !answered || id !== answered);

/** Every medicine that an approval renews, also where the request itself names but one. */
export function extractRefillMedTitle(request?: RefillRequest | null): string {
  const { medicationName = '', medications = [] } = request ?? {};
  // The same medicine with its dose says more than its name.
  const isTold = medications.length > 1 || medications[0]?.startsWith(medicationName);
  return isTold ? medications.join(', ') : medicationName || 'Medication Refill';
}

export interface PrescriptionOfVisit {
  id?: string;
  /** Where a record knows it by two ids, this is the one that requests name. */
  prescriptionId?: string;
  consultationId?: string;
}

/** The visit at which the medicine was prescribed: the request may not say, but its prescription does. */
export function resolveRefillConsultationId(
  request: RefillRequest | null | undefined,
  prescriptions: readonly PrescriptionOfVisit[] = [],
): string | undefined {
  if (!request?.prescriptionId || request.consultationId) return request?.consultationId;
  const prescription = prescriptions.find(({ id, prescriptionId = id }) => prescriptionId === request.prescriptionId);
  return prescription?.consultationId?.trim();
}
