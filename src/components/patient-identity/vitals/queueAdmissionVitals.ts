import { netStatus } from '@/core/api/netStatus';
import { path } from '@/core/api/path';
import { syncQueue } from '@/core/api/syncQueue';
import type { VitalsPayload } from '@/core/rules/clinical/vitalLevels';

/** Wards have dead spots: the record waits on the device, under a fresh key, until the server has it. */
export async function queueAdmissionVitals(
  facilityId: string,
  admissionId: string,
  vitals: VitalsPayload,
  label = `Vitals · admission ${admissionId.slice(0, 6)}`,
) {
  const takenAt = Date.now();
  // Decided before the first try: each further one is the same write.
  const isLate = !(await netStatus.answersNow());
  return syncQueue.enqueue({
    type: 'admission_vitals',
    method: 'POST',
    endpoint: path`/hospitals/${facilityId}/admissions/${admissionId}/vitals`,
    payload: isLate ? datedAt(takenAt, vitals) : vitals,
    prefix: 'vitals',
    label,
    clash: `${label}: the stay had ended by then, or they had arrived before. Compare the chart with what you measured.`,
  });
}

/** The record has no field for the time, and dates what arrives hours later by its arrival: so the notes say it. */
export function datedAt(at: number, vitals: VitalsPayload): VitalsPayload {
  const taken = new Date(at);
  const day = taken.toLocaleDateString('en-GB', { day: 'numeric', month: 'short' });
  const time = taken.toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit' });
  return { ...vitals, notes: [`Taken on ${day} at ${time}.`, vitals.notes].filter(Boolean).join(' ') };
}
