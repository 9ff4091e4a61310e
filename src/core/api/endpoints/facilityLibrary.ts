import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** The public directory of facilities, open to whoever isn't signed in; only an entry of one's own needs an account. */
export const facilityLibraryApi = {
  searchLibrary: (query?: Query) => apiClient.get('/facility-library/search', query, { auth: false }),
  addToLibrary: (facility: object) => apiClient.requestFull('/facility-library', { method: 'POST', body: facility }),
  facilityPublic: (facilityId: Id) => apiClient.get(path`/facilities/${facilityId}/public`, undefined, { auth: false }),
  resolve: (code: string) => apiClient.get('/facilities/resolve', { code }, { auth: false }),
};

export const patientPrefsApi = {
  get: () => apiClient.get('/patients/preferred-facilities'),
  set: (preferences: object) => apiClient.put('/patients/preferred-facilities', preferences),
};
