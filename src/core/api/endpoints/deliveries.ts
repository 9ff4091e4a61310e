import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export interface Position {
  lat: number;
  lng: number;
}

export interface DeliveryConfirmation extends Partial<Position> {
  /** Absent where the delivery needs none. */
  otp?: string;
  notes?: string;
  recipientName?: string;
  photoUrl?: string;
  proofOfDelivery?: { photoDataUrl?: string; photoUrl?: string; recipientName?: string; notes?: string };
}

/** Where the rider stands by then doesn't make a second try another handover. */
const confirm = (id: Id, body: DeliveryConfirmation) =>
  apiClient.post(path`/deliveries/${id}/confirm`, body, { own: ['lat', 'lng'] });

/** Deliveries of medicines, by the facility's own riders or handed over to a courier. */
export const deliveryApi = {
  request: (body: object) => apiClient.post('/deliveries/patient-request', body),
  myDeliveries: () => apiClient.get('/deliveries/patient/my-deliveries'),
  getFacilityDeliveries: (query?: Query) => apiClient.get('/deliveries/facility', query),
  get: (id: Id) => apiClient.get(path`/deliveries/${id}`),
  track: (id: Id) => apiClient.get(path`/deliveries/${id}/track`),
  eta: (id: Id) => apiClient.get(path`/deliveries/${id}/eta`),
  rate: (id: Id, body: object) => apiClient.post(path`/deliveries/${id}/rate`, body),
  dispatchFez: (id: Id, body: object = {}) => apiClient.post(path`/deliveries/${id}/dispatch-fez`, body),
  getFezTrack: (id: Id) => apiClient.get(path`/deliveries/${id}/fez-track`),

  assigned: () => apiClient.get('/deliveries/agent/assigned'),
  mine: () => apiClient.get('/deliveries/me'),
  updateStatus: (id: Id, body: { status: string; location?: Position }) =>
    apiClient.patch(path`/deliveries/${id}/status`, body),
  updateLocation: (id: Id, position: Position) => apiClient.patch(path`/deliveries/${id}/location`, position),
  confirm,
  confirmDelivery: confirm,
  uploadPhotoProof: (id: Id, body: object) => apiClient.post(path`/deliveries/${id}/photo-proof`, body),
  setAvailability: (online: boolean) => apiClient.patch('/deliveries/agents/me/availability', { online }),
};

const ofFacility = (facilityId?: string) => (facilityId ? { facilityId } : undefined);

/** The dispatcher's view of deliveries and riders, of one facility or of all that the person may see. */
export const deliveryAdminApi = {
  pendingRequests: (facilityId?: string) => apiClient.get('/deliveries/pending-requests', ofFacility(facilityId)),
  assign: (id: Id, agentId: string) => apiClient.patch(path`/deliveries/${id}/assign`, { agentId }),
  live: (facilityId?: string) => apiClient.get('/deliveries/live', ofFacility(facilityId)),
  analytics: (facilityId?: string) => apiClient.get('/deliveries/analytics', ofFacility(facilityId)),
  leaderboard: (facilityId?: string) => apiClient.get('/deliveries/agents/leaderboard', ofFacility(facilityId)),
  eta: deliveryApi.eta,
};
