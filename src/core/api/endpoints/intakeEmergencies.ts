import { apiClient } from '@/core/api/client';
import { forHelp } from '@/core/api/limits';
import { path, type Id } from '@/core/api/path';
import { emergencyRoutes } from './intakeRoutes';

export const intakeEmergencyStaffApi = emergencyRoutes(apiClient);

/** A guest has no session to speak of. */
interface Speaker {
  guest?: boolean;
}

/** What a patient or a guest sends in an emergency of their own. */
export const intakeEmergencyApi = {
  nearestFacilities: (lat: number, lng: number) =>
    apiClient.get('/ai-intake/emergency-facilities', { lat, lng }, { auth: false }),
  sendGuestDetails: (guestSessionId: Id, details: object) =>
    apiClient.post(path`/ai-intake/guest/${guestSessionId}/emergency-details`, details, { auth: false, ...forHelp }),
  shareLocation: (sessionId: Id, location: object, { guest }: Speaker = {}) =>
    apiClient.post(path`/ai-intake/${sessionId}/emergency/location`, location, { auth: !guest, ...forHelp }),
  tellHospitalComing: (sessionId: Id, arrival: object, { guest }: Speaker = {}) =>
    apiClient.post(path`/ai-intake/${sessionId}/emergency/coming`, arrival, { auth: !guest, ...forHelp }),
};
