import { apiClient } from '@/core/api/client';

/** Measuring devices whose readings count as verified. */
export const kioskVitalsApi = {
  registerDevice: (device: object) => apiClient.post('/kiosk-vitals/devices/register', device),
  listFacilityDevices: (facilityId: string) => apiClient.get('/kiosk-vitals/devices', { facilityId }),
  requestMeasurementSessionToken: (request: object) => apiClient.post('/kiosk-vitals/session-token', request),
  submitVerifiedReading: (reading: object) => apiClient.post('/kiosk-vitals/readings', reading),
};
