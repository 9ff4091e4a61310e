import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { given, present } from '@/core/base/readers';

export interface ReferralBody {
  /** Null, as the name, for a referral open to any facility. */
  toFacilityId: string | null;
  toFacilityName: string | null;
  targetType: string;
  urgency: string;
  reason: string;
  fromFacilityId?: string;
  patientId?: string;
  patientName?: string;
  patientPhone?: string;
  specialty?: string;
  clinicalSummary?: string;
}

/** Referrals from one facility to another, or to whichever takes them up on the marketplace. */
export const referralMarketplaceApi = {
  create: (referral: ReferralBody) => apiClient.post('/referrals', referral),
  list: (query?: Query) => apiClient.get('/referrals', query),
  marketplace: (query?: Query) => apiClient.get('/referrals/marketplace', query),
  stats: () => apiClient.get('/referrals/marketplace/stats'),
  accept: (id: Id, body?: object) => apiClient.post(path`/referrals/${id}/accept`, body),
  decline: (id: Id, body?: { reason?: string }) => apiClient.post(path`/referrals/${id}/decline`, body),
  getPreferences: () => apiClient.get('/referrals/preferences'),
  updatePreferences: (preferences: { auto_accept: boolean }) => apiClient.patch('/referrals/preferences', preferences),
  specialties: () => apiClient.get('/referrals/specialties'),
  getMessages: (id: Id) => apiClient.get(path`/referrals/${id}/messages`),
  postMessage: (id: Id, text: string) => apiClient.post(path`/referrals/${id}/messages`, { text }),
};

export const referralLookupApi = {
  lookup: (query: Query) => apiClient.post('/referrals/status-lookup', query, { asks: true }),
};

/** A medicine store's own code, by which it brings other stores onto the platform. */
export const storeReferralApi = {
  myCode: (facilityId: string) => apiClient.get('/referrals/my-code', { facilityId }),
  invite: (invitation: object) => apiClient.post('/referrals/invite', invitation),
  validateCode: (code: string) => apiClient.get('/referrals/validate-code', { code }),
  applyChapter: (facilityId: string, chapterCode: string) =>
    apiClient.post('/referrals/apply-chapter', { facilityId, chapterCode }),
};

export interface PrescriptionLookup {
  /** Whatever code the patient holds, where it isn't known which it is. */
  code?: string;
  consentCode?: string;
  prescriptionToken?: string;
  prescriptionCode?: string;
  phone?: string;
  facilityId?: string;
}

export interface NearbyStoresSearch {
  originFacilityId?: string;
  items?: string;
  genericCodes?: string[];
  lat?: number;
  latitude?: number;
  lng?: number;
  longitude?: number;
  maxDistanceKm?: number;
}

/** A prescription passed on to a medicine store near the patient. */
export const prescriptionReferralApi = {
  lookup: ({ code, consentCode, prescriptionToken, prescriptionCode, phone, facilityId }: PrescriptionLookup) =>
    apiClient.post('/prescription-referrals/lookup', {
      consentCode: given(consentCode, code),
      prescriptionToken,
      prescriptionCode: given(prescriptionCode, code),
      patientPhone: phone,
      facilityId,
    }),
  nearbyStores: (search: NearbyStoresSearch) =>
    apiClient.get('/prescription-referrals/nearby-stores', {
      originFacilityId: given(search.originFacilityId),
      items: given(search.items, search.genericCodes?.join(',')),
      lat: present(search.lat, search.latitude),
      lng: present(search.lng, search.longitude),
      maxDistanceKm: search.maxDistanceKm,
    }),
  create: (referral: object) => apiClient.post('/prescription-referrals/create', referral),
  get: (id: Id) => apiClient.get(path`/prescription-referrals/${id}`),
  cancel: (id: Id, reason: string) => apiClient.post(path`/prescription-referrals/${id}/cancel`, { reason }),
  dispense: (id: Id, cartId: string) => apiClient.post(path`/prescription-referrals/${id}/dispense`, { cartId }),
};
