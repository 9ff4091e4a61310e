import { apiClient } from '@/core/api/client';
import { path } from '@/core/api/path';
import { signedOut } from '@/core/api/signedOut';

export interface TesterRegistration {
  token: string;
  email: string;
  password: string;
  firstName: string;
  lastName: string;
  phone: string;
  facilityName?: string;
  facilityType?: string;
  facilityCity?: string;
  facilityState?: string;
  licenseNumber?: string;
}

export const inviteApi = {
  mine: () => apiClient.get('/invites/mine'),
  redeem: (code: string) => apiClient.post('/invites/redeem', { code }),
  redemption: () => apiClient.get('/invites/redemption'),
};

/** A tester is invited before having an account, so neither call carries a session. */
export const testInvitationApi = {
  verify: (token: string) => apiClient.get(path`/test-invitations/${token}/verify`, undefined, signedOut),
  register: (registration: TesterRegistration) => apiClient.post('/test-invitations/register', registration, signedOut),
};
