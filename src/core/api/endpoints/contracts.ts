import { apiClient } from '@/core/api/client';

interface AgreementSignature {
  signatureData: string;
  agreementKey?: string;
  agreementVersion?: string | number;
  agreementTitle?: string;
  corpusVersion?: string | number;
}

/** The platform agreement that everyone accepts before anything else. */
export const contractsApi = {
  status: () => apiClient.get('/contracts/status'),
  myAgreement: () => apiClient.get('/contracts/my-agreement'),
  sign: (signature: AgreementSignature) => apiClient.post('/contracts/sign-user-contract', signature),
};
