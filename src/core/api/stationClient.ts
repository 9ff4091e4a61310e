import { type StationIdentity, withStationAuth } from './careStation';
import { apiClient, type ApiClient } from './client';

/** What endpoints that several identities share need of a client, whoever it speaks for. */
export type IdentityClient = Pick<ApiClient, 'get' | 'post'>;

const clientOf = (identity: StationIdentity): IdentityClient => ({
  get: (path, query, own) => withStationAuth(identity, (options) => apiClient.get(path, query, { ...own, ...options })),
  post: (path, body, own) => withStationAuth(identity, (options) => apiClient.post(path, body, { ...own, ...options })),
});

/** The client under the care station's own token. */
export const stationClient = clientOf('station');

/** The client under the token of the staff member who has stepped in on the station. */
export const stepInClient = clientOf('stepIn');
