import { deliveryApi } from '@/core/api/endpoints/deliveries';
import { fieldsOf, listOf } from '@/core/base/readers';
import { normalizeDeliveryProof } from '@/core/rules/deliveryProof';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { formatDateTime } from '@/core/rules/time';
import { firstStr } from '@/core/rules/words';

/** What a pharmacy knows of the delivery that carries a prescription. */
export interface Parcel {
  deliveryId?: string;
  status?: string;
  otpVerified: boolean;
  rider?: string;
  courierOrderNo?: string;
  deliveredAt?: string;
}

export function readParcel(answer: unknown): Parcel {
  const job = fieldsOf(answer);
  const { otpVerified, confirmedAt } = normalizeDeliveryProof(job);
  return {
    deliveryId: firstStr(job.deliveryId),
    status: firstStr(job.status),
    otpVerified,
    rider: firstStr(job.agentName),
    courierOrderNo: firstStr(job.fezOrderNo),
    deliveredAt: formatDateTime(confirmedAt ?? job.deliveredAt),
  };
}

/** The site's deliveries by prescription; of two for one, the first. */
export async function loadParcels(facilityId: string): Promise<Record<string, Parcel>> {
  const filed = (await loadJobs(facilityId)).flatMap((job) => {
    const prescriptionId = firstStr(job.referenceId, job.prescriptionId);
    return prescriptionId ? [[prescriptionId, readParcel(job)] as const] : [];
  });
  return Object.fromEntries(filed.reverse());
}

/** One prescription's delivery, by either name: a job's reference may be that of its order. */
export async function loadParcel(facilityId: string, id: string): Promise<Parcel | null> {
  const jobs = await loadJobs(facilityId);
  const job = jobs.find(({ referenceId, prescriptionId }) => referenceId === id || prescriptionId === id);
  return job ? readParcel(job) : null;
}

const loadJobs = async (facilityId: string) =>
  listOf(await deliveryApi.getFacilityDeliveries({ status: 'all', facilityId }), 'deliveries').map(fieldsOf);

/** The job's word counts before the prescription's own; nothing when neither knows of a delivery. */
export function parcelOf(rx: Prescription, job?: Parcel | null): Parcel | undefined {
  const deliveryId = job?.deliveryId ?? rx.deliveryId;
  const isOut = rx.workflowStatus === 'out_for_delivery';
  const status = job?.status ?? rx.deliveryStatus ?? (isOut ? rx.workflowStatus : undefined);
  if (!deliveryId && !status) return undefined;
  return { ...job, deliveryId, status, otpVerified: Boolean(job?.otpVerified) || rx.otpVerified };
}
