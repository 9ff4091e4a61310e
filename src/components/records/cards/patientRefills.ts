import {
  filledIn,
  loadPendingRefills,
  mergeRefillRequests,
  isPendingRefill,
  readRefillRequests,
  type RefillRequest,
} from '@/components/queue/refills/refills';
import { patientsApi } from '@/core/api/endpoints/patients';

/** Either list may fail, and then the other stands alone. */
export async function loadPatientRefills(patientId: string, canManage: boolean): Promise<RefillRequest[]> {
  const [own, doctors] = await Promise.all([
    patientsApi.patientRefillRequests(patientId).then(readRefillRequests, () => []),
    canManage ? loadPendingRefills(50).catch(() => []) : [],
  ]);
  return buildPendingRefillList(patientId, own, doctors);
}

/** A patient's pending requests. The doctor's list knows the visit and the pharmacy where the patient's may not. */
export function buildPendingRefillList(patientId: string, own: RefillRequest[], doctors: RefillRequest[]) {
  const known = doctors.filter((request) => request.patientId === patientId);
  const copyOf = ({ id, prescriptionId }: RefillRequest) =>
    known.findLast((other) => id && other.id === id) ??
    known.findLast((other) => prescriptionId && other.prescriptionId === prescriptionId);
  return mergeRefillRequests(own, known)
    .filter(isPendingRefill)
    .map((request) => filledIn(request, copyOf(request)));
}
