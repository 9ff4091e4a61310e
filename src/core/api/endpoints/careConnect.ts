import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import type { VitalsPayload } from '@/core/rules/clinical/vitalLevels';
import type { ShortVitals } from '@/core/rules/clinical/vitalSigns';

/** A rapid test at the bedside. What it lacks is absent, never empty. */
export interface PointOfCareTest {
  type: string;
  /** The kind's label, which some writers add. */
  name?: string;
  result?: string;
  value?: string | number;
  unit?: string;
  notes?: string;
}

/** What was measured and tested beside the patient. */
export interface BedsideRecord {
  vitals?: ShortVitals | VitalsPayload;
  pointOfCareTests?: PointOfCareTest[];
}

/** A short code that links a nurse's device to the patient's visit, so that both write to one record. */
export const careConnectApi = {
  generate: () => apiClient.post('/care-connect/generate'),
  redeem: (code: string) => apiClient.post('/care-connect/redeem', { code }),
  record: (connectionId: Id, body: BedsideRecord) => apiClient.post(path`/care-connect/${connectionId}/record`, body),
  close: (connectionId: Id) => apiClient.post(path`/care-connect/${connectionId}/close`),
};

export const pocApi = {
  addToConsult: (consultationId: Id, body: BedsideRecord) =>
    apiClient.post(path`/consultations/${consultationId}/point-of-care`, body),
};
