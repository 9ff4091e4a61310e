import { netStatus } from '@/core/api/netStatus';
import { path } from '@/core/api/path';
import { syncQueue } from '@/core/api/syncQueue';
import { datedNotes } from '@/core/rules/clinical/takenAt';
import type { VitalsPayload } from '@/core/rules/clinical/vitalLevels';
import { formatVitalEntrySummary } from '@/core/rules/clinical/vitals';
import { formatDateTime } from '@/core/rules/time';
import { dots } from '@/core/rules/words';

/** Wards have dead spots: the record waits on the device, under a fresh key, until the server has it. */
export async function queueAdmissionVitals(
  facilityId: string,
  admissionId: string,
  vitals: VitalsPayload,
  label = `Vitals · admission ${admissionId.slice(0, 6)}`,
) {
  const takenAt = Date.now();
  const { painScore } = vitals;
  const measured = dots(formatVitalEntrySummary(vitals), painScore !== undefined && `Pain ${painScore}`);
  // Decided before the first try: each further one is the same write.
  const isLate = !(await netStatus.answersNow());
  return syncQueue.enqueue({
    type: 'admission_vitals',
    method: 'POST',
    endpoint: path`/hospitals/${facilityId}/admissions/${admissionId}/vitals`,
    payload: isLate ? { ...vitals, notes: datedNotes(takenAt, vitals.notes) } : vitals,
    prefix: 'vitals',
    label,
    // Once it was read this is all that is left of them.
    clash: `${label}: the stay had ended by then, or they had arrived before. Compare the chart with what you measured on ${formatDateTime(takenAt)}: ${measured}`,
  });
}
