import { path } from '@/core/api/path';
import { syncQueue } from '@/core/api/syncQueue';
import type { VitalsPayload } from '@/core/rules/clinical/vitalLevels';

/** Wards have dead spots: the record waits on the device, under a fresh key, until the server has it. */
export const queueAdmissionVitals = (
  facilityId: string,
  admissionId: string,
  vitals: VitalsPayload,
  label = `Vitals · admission ${admissionId.slice(0, 6)}`,
) =>
  syncQueue.enqueue({
    type: 'admission_vitals',
    method: 'POST',
    endpoint: path`/hospitals/${facilityId}/admissions/${admissionId}/vitals`,
    payload: vitals,
    prefix: 'vitals',
    label,
    clash: `${label}: the stay had ended by then, or they had arrived before. Compare the chart with what you measured.`,
  });
