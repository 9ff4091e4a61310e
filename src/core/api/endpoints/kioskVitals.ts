import { apiClient } from '@/core/api/client';
import type { Loose } from '@/core/data/readers';

/** Measuring devices whose readings count as verified. */
export const kioskVitalsApi = {
  registerDevice: (device: Loose) => apiClient.post('/kiosk-vitals/devices/register', device),
  listFacilityDevices: (facilityId: string) => apiClient.get('/kiosk-vitals/devices', { facilityId }),
  requestMeasurementSessionToken: (request: Loose) => apiClient.post('/kiosk-vitals/session-token', request),
  submitVerifiedReading: (reading: Loose) => apiClient.post('/kiosk-vitals/readings', reading),
};
