import { apiClient } from '@/core/api/client';
import type { TokenPair } from '@/core/api/renewal';
import { path, type Id } from '@/core/api/path';
import { isRecord } from '@/core/base/readers';
import { readPractitionerIdentity } from '@/core/session/practitioner';

interface CredentialRenewal {
  expiresAt?: string;
  verificationMethod: 'document_only';
  documentUrl?: string;
}

interface NewCredential extends CredentialRenewal {
  type: string;
  authority: string;
  registrationNumber: string;
}

/** The signed-in practitioner's own record: appointments and professional licences. */
export const practitionerApi = {
  me: async () => {
    const answer = await apiClient.get('/practitioners/me');
    // Read as a record, nothing would be somebody without a licence.
    if (!isRecord(answer)) {
      throw new Error('We could not load your practitioner identity. Retry or contact your administrator.');
    }
    return readPractitionerIdentity(answer);
  },
  selectRole: (practitionerRoleId: Id) =>
    apiClient.post<{ tokens: TokenPair }>(
      '/practitioners/me/select-role',
      { practitionerRoleId, reason: 'mobile_self_service_context_switch' },
      { isHarmless: true },
    ),
  attestOrientation: (practitionerRoleId: Id, version: string | number) =>
    apiClient.post(path`/practitioners/me/roles/${practitionerRoleId}/orientation-attestation`, {
      version,
      reason: 'mobile_self_service_orientation_attestation',
    }),
  uploadCredentialDocument: (form: FormData) =>
    apiClient.request('/practitioners/me/credentials/document', { method: 'POST', form }),
  addCredential: (credential: NewCredential) => apiClient.post('/practitioners/me/credentials', credential),
  renewCredential: (credentialId: Id, renewal: CredentialRenewal) =>
    apiClient.patch(path`/practitioners/me/credentials/${credentialId}/renew`, renewal),
};
