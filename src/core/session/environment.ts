/*
 * Decides whether a user works in the live or the sandbox environment, and who may change that.
 * resolveEffectiveUserEnvironment works from the account's flags and an override that the caller
 * passes in; storedEnvironment keeps such a choice but isn't read by it. The checks build on one
 * another: demo account detection feeds the administrator's lock, and both feed the two checks on
 * going live. A missing user counts as live, and as neither locked nor allowed to switch.
 */
import type { EnvironmentMode } from '@/core/api/client';
import { present } from '@/core/base/readers';
import type { SessionUser } from './sessionUser';
import { storedText } from '@/core/base/stored';

type User = SessionUser | null | undefined;

/** These may switch between live and sandbox for their facility. */
export const FACILITY_ADMIN_ROLES: readonly string[] = [
  'admin',
  'hospital_admin',
  'clinic_admin',
  'pharmacy_admin',
  'lab_admin',
  'rad_admin',
  'radiology_admin',
  'care_home_admin',
];

/** Where the platform's demo accounts work. */
export const DEMO_SANDBOX_FACILITY_IDS: readonly string[] = [
  'quenmara_pharmacy',
  'quenmara_pharmacy_2',
  'quenmara_pharmacy_lekki',
  'quenmara_pharmacy_retail',
  'quenmara_ppmv',
  'quenmara_hospital',
  'quenmara_clinic',
  'quenmara_laboratory',
  'quenmara_radiology',
  'quenmara_care_home',
];

const mailDomain = () => process.env.EXPO_PUBLIC_MAIL_DOMAIN || 'quenmara.example';

export const isEnvironmentMode = (value: unknown): value is EnvironmentMode => value === 'sandbox' || value === 'live';

const storedMode = storedText('quenmara.environmentOverride');

/** The environment that somebody who may switch has chosen. */
export const storedEnvironment = {
  get: async (): Promise<EnvironmentMode | null> => {
    // A stored text that is neither mode reads as null, as if nothing had been chosen.
    const mode = await storedMode.get();
    return isEnvironmentMode(mode) ? mode : null;
  },
  set: (mode: EnvironmentMode | null) => storedMode.set(mode),
};

const isSandboxAccount = (user: SessionUser) => user.is_sandbox === true || user.isSandbox === true;

export function isDedicatedDemoSandboxAccount(user: User): boolean {
  if (!user) return false;
  const email = String(user.email ?? '')
    .trim()
    .toLowerCase();
  const domain = mailDomain();
  if (email.endsWith(`.sandbox@${domain}`) || email.endsWith(`@sandbox.${domain}`) || email.startsWith('sandbox.')) {
    return true;
  }
  const facilityId = String(user.facilityId ?? '').trim();
  // The first id that isn't empty counts, so uid is looked at only where userId and id are
  // missing.
  const accountId = String(user.userId || user.id || user.uid || '').trim();
  return [accountId, facilityId].some((id) => id.startsWith('sbx_')) || DEMO_SANDBOX_FACILITY_IDS.includes(facilityId);
}

/** Patients work live, whatever anybody chose; only the platform's demo patients don't. */
export const isAlwaysLive = (user: User): boolean => user?.role === 'patient' && !isDedicatedDemoSandboxAccount(user);

export function isSandboxLockedByAdmin(user: User): boolean {
  if (!user) return false;
  const lock = present(user.sandboxLockedByAdmin, user.sandbox_locked_by_admin);
  // An explicit true or false decides; without one, a demo account in the sandbox is locked.
  return lock === true || (lock !== false && isSandboxAccount(user) && isDedicatedDemoSandboxAccount(user));
}

export function isSandboxFeatureDisabled(user: User): boolean {
  if (!user) return false;
  if (isAlwaysLive(user)) return true;
  // Comes before the flags below, which don't count for a super admin or an account that belongs
  // to the sandbox.
  if (user.role === 'super_admin' || isSandboxAccount(user)) return false;
  return user.sandboxFeatureDisabled === true || user.canAccessSandbox === false;
}

export function canUserSwitchEnvironment(user: User): boolean {
  if (!user || user.role === 'patient' || user.sandboxLockedByAdmin === true) return false;
  if (user.role === 'super_admin') return true;
  // A sandbox account can't go back and forth; canAccountSwitchToLive is the check that may still
  // let it go live.
  if (user.sandboxFeatureDisabled === true || isSandboxAccount(user)) return false;
  const { role = '', permissions } = user;
  return (
    ['cmo', 'platform_pharmacist', ...FACILITY_ADMIN_ROLES].includes(role) ||
    user.adminLevel === 'platform' ||
    user.siteOnboardingOfficer === true ||
    (Array.isArray(permissions) && permissions.includes('manage:platform')) ||
    user.canAccessSandbox === true
  );
}

export function canStoreOwnerGoLive(user: User): boolean {
  if (!user || isSandboxLockedByAdmin(user) || !isSandboxAccount(user)) return false;
  // The demo check is needed besides the lock: an administrator's explicit false lifts the lock,
  // but a demo store still can't go live.
  return user.role === 'pharmacy_admin' && Boolean(user.facilityId) && !isDedicatedDemoSandboxAccount(user);
}

export function canAccountSwitchToLive(user: User): boolean {
  if (!user || user.role === 'patient' || isSandboxLockedByAdmin(user)) return false;
  // Sandbox accounts are named here because canUserSwitchEnvironment turns them down, super admins
  // aside.
  return !isDedicatedDemoSandboxAccount(user) && (isSandboxAccount(user) || canUserSwitchEnvironment(user));
}

export function resolveEffectiveUserEnvironment(user: User, override?: unknown): EnvironmentMode {
  if (!user || isAlwaysLive(user)) return 'live';
  const isSandbox = Boolean(user.is_sandbox || user.isSandbox);
  // Comes before the override: a nurse with is_sandbox who chose live still gets sandbox, whereas
  // a super admin with the same flag gets live.
  if (isSandbox && user.role !== 'super_admin') return 'sandbox';
  if (canUserSwitchEnvironment(user) && isEnvironmentMode(override)) return override;
  return isSandbox ? 'sandbox' : 'live';
}
