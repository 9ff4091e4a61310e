import { useCareStationStore } from '@/core/api/careStation';
import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { stationClient, stepInClient } from '@/core/api/stationClient';
import type { RapidTestResult } from './diagnostics';
import { emergencyRoutes, walkInRoutes, walkInStaffRoutes } from './intakeRoutes';

/** The stations of a facility, and this device as one of them. */
export const careStationApi = {
  list: () => apiClient.get('/care-stations'),
  create: (name: string) => apiClient.post('/care-stations', { name }),
  revoke: (stationId: Id) => apiClient.post(path`/care-stations/${stationId}/revoke`, {}),
  enroll: (code: string) =>
    apiClient.post('/care-stations/enroll', { code: code.trim().toUpperCase() }, { auth: false }),

  me: () => stationClient.get('/care-stations/me'),
  staff: () => stationClient.get('/care-stations/staff'),
  stepIn: (staffUserId: string, pin: string) => stationClient.post('/care-stations/step-in', { staffUserId, pin }),

  /** The signed-in person's own PIN for stepping in. */
  pinStatus: () => apiClient.get('/care-stations/pin'),
  setPin: (pin: string) => apiClient.put('/care-stations/pin', { pin }),

  /** Vouches for readings of a Bluetooth device: for the station, where this is one, else for who is signed in. */
  requestBleToken: () => {
    const isStation = useCareStationStore.getState().stationToken;
    return (isStation ? stationClient : apiClient).post('/care-stations/ble-token', {});
  },
};

/** A walk-in's intake on a station; what needs staff needs somebody to have stepped in. */
export const careStationIntakeApi = {
  ...walkInRoutes(stationClient, 'live_camera_kiosk'),
  ...walkInStaffRoutes(stepInClient),
};

export const intakeEmergencyStepInApi = emergencyRoutes(stepInClient);

/** Nobody is signed in on a station: rapid tests are read by whoever has stepped in. */
export const diagnosticsStepInApi = {
  submitResults: (orderId: Id, results: RapidTestResult[]) =>
    stepInClient.post(path`/diagnostics/${orderId}/results`, { results }),
};
