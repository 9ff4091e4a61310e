import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** What was measured and tested beside the patient. */
export interface BedsideRecord {
  vitals?: object;
  pointOfCareTests?: object[];
}

/** A short code that links a nurse's device to the patient's visit, so that both write to one record. */
export const careConnectApi = {
  generate: () => apiClient.post('/care-connect/generate'),
  redeem: (code: string) => apiClient.post('/care-connect/redeem', { code }),
  record: (connectionId: Id, body: BedsideRecord) => apiClient.post(path`/care-connect/${connectionId}/record`, body),
  close: (connectionId: Id) => apiClient.post(path`/care-connect/${connectionId}/close`),
};

interface BedsideEntry {
  vitals?: { bp?: string; temp?: number; hr?: number; spo2?: number };
  pointOfCareTests?: {
    type: string;
    name?: string;
    result?: string;
    value?: string | number;
    unit?: string;
    notes?: string;
  }[];
}

export const pocApi = {
  addToConsult: (consultationId: Id, body: BedsideEntry) =>
    apiClient.post(path`/consultations/${consultationId}/point-of-care`, body),
};
