import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { signedOut } from '@/core/api/signedOut';

/** Passkeys: signing in with one, proving it once more, and the person's list of them. */
export const passkeyApi = {
  status: () => apiClient.get('/passkeys/status', undefined, signedOut),
  authenticationOptions: (request: { usernameless?: boolean; mfaToken?: string } = {}) =>
    apiClient.post('/passkeys/authentication/options', request, signedOut),
  authenticationVerify: (assertion: { challengeId: string; response: unknown; mfaToken?: string }) =>
    apiClient.post('/passkeys/authentication/verify', assertion, signedOut),
  registrationOptions: (request: object = {}) => apiClient.post('/passkeys/registration/options', request),
  registrationVerify: (attestation: { challengeId: string; response: unknown; platform?: string; nickname?: string }) =>
    apiClient.post('/passkeys/registration/verify', attestation),
  list: () => apiClient.get('/passkeys'),
  rename: (credentialId: Id, nickname: string) => apiClient.patch(path`/passkeys/${credentialId}`, { nickname }),
  remove: (credentialId: Id) => apiClient.del(path`/passkeys/${credentialId}`),
  stepUpOptions: () => apiClient.post('/passkeys/step-up/options', {}, { noRefresh: true }),
  stepUpVerify: (assertion: { challengeId: string; response: unknown }) =>
    apiClient.post('/passkeys/step-up/verify', assertion, { noRefresh: true }),
};
