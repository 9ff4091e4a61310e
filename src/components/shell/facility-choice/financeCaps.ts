/** What a person may do with facility money, and whose. */
import type { SessionUser } from '@/core/session/sessionUser';

type User = SessionUser | null | undefined;

export interface FinanceCaps {
  readWallet: boolean;
  fund: boolean;
  bankAccounts: boolean;
  requestWithdrawal: boolean;
  readWithdrawals: boolean;
  /** Central staff have no facility of their own and choose one first. */
  needsFacilityChoice: boolean;
  /** Where the facilities to choose from are listed. */
  chooserSource?: 'directory' | 'wallets';
}

/** Who runs a facility, whatever its kind. */
export const SITE_ADMIN_ROLES: readonly string[] = [
  'hospital_admin',
  'clinic_admin',
  'care_home_admin',
  'pharmacy_admin',
  'lab_admin',
  'rad_admin',
];

const NOTHING: FinanceCaps = {
  readWallet: false,
  fund: false,
  bankAccounts: false,
  requestWithdrawal: false,
  readWithdrawals: false,
  needsFacilityChoice: false,
};
const READING: FinanceCaps = { ...NOTHING, readWallet: true, readWithdrawals: true };
const EVERYTHING: FinanceCaps = { ...READING, fund: true, bankAccounts: true, requestWithdrawal: true };

/** An administrator of the whole platform, not of one facility or group. */
export const isPlatformAdminUser = (user: User): boolean =>
  user?.role === 'super_admin' ||
  (user?.role === 'admin' && !user.facilityId && user.adminLevel !== 'group' && user.adminLevel !== 'facility');

export const isPlatformAccountant = (user: User): boolean => user?.role === 'accountant' && !user.facilityId;

export function facilityFinanceCapsFor(user: User): FinanceCaps {
  if (isPlatformAdminUser(user)) return { ...EVERYTHING, needsFacilityChoice: true, chooserSource: 'directory' };
  if (isPlatformAccountant(user)) return { ...READING, needsFacilityChoice: true, chooserSource: 'wallets' };
  if (!user?.facilityId) return NOTHING;
  if ([...SITE_ADMIN_ROLES, 'admin'].includes(user.role ?? '')) return EVERYTHING;
  return user.role === 'accountant' ? READING : NOTHING;
}

/** The facility whose money is shown: the person's own, else the chosen one; empty while there is none. */
export const financeFacilityId = (user: User, choice?: { facilityId: string }): string =>
  user?.facilityId || choice?.facilityId || '';
