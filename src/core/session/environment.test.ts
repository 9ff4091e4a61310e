/*
 * Checks the environment rules as tables of users and expected results: where somebody works, who
 * may switch, who may go live, and which accounts count as demo accounts. Many rows differ from a
 * neighbour in a single field, which shows the rule that makes the difference.
 */
import {
  canAccountSwitchToLive,
  canStoreOwnerGoLive,
  canUserSwitchEnvironment,
  isDedicatedDemoSandboxAccount,
  isSandboxFeatureDisabled,
  isSandboxLockedByAdmin,
  resolveEffectiveUserEnvironment,
} from './environment';
import type { SessionUser } from './sessionUser';

const sandbox = { is_sandbox: true };
/**
 * A facility from DEMO_SANDBOX_FACILITY_IDS, which is enough to make its user a demo account.
 */
const demo = { facilityId: 'quenmara_clinic' };
/**
 * Meets each condition of canStoreOwnerGoLive; the rows that build on it change one of them at a
 * time.
 */
const owner: SessionUser = { role: 'pharmacy_admin', facilityId: 'f1', ...sandbox };

// Columns are a name, the user, the chosen override and the mode expected. The override counts for
// the nurse with canAccessSandbox and for the super admin, and is ignored for the patients and the
// other nurses.
test.each<[string, SessionUser, 'sandbox' | 'live' | undefined, 'sandbox' | 'live']>([
  ['a patient', { role: 'patient', ...sandbox }, 'sandbox', 'live'],
  ['a demo patient', { role: 'patient', ...sandbox, ...demo }, 'live', 'sandbox'],
  ['a nurse in the sandbox', { role: 'nurse', ...sandbox }, 'live', 'sandbox'],
  ['a nurse who may not choose', { role: 'nurse' }, 'sandbox', 'live'],
  ['a nurse who may', { role: 'nurse', canAccessSandbox: true }, 'sandbox', 'sandbox'],
  ['a super admin in the sandbox', { role: 'super_admin', ...sandbox }, 'live', 'live'],
  ['a super admin who chose nothing', { role: 'super_admin', ...sandbox }, undefined, 'sandbox'],
])('%s works where the rules say', (_name, user, override, mode) => {
  expect(resolveEffectiveUserEnvironment(user, override)).toBe(mode);
});

// sandboxLockedByAdmin holds even for a super admin, whereas sandboxFeatureDisabled doesn't stop
// one.
test.each<[SessionUser, boolean]>([
  [{ role: 'hospital_admin' }, true],
  [{ role: 'hospital_admin', sandboxFeatureDisabled: true }, false],
  [{ role: 'hospital_admin', sandboxLockedByAdmin: true }, false],
  [{ role: 'hospital_admin', sandbox_locked_by_admin: true }, true],
  [{ role: 'super_admin', sandboxFeatureDisabled: true }, true],
  [{ role: 'super_admin', sandboxLockedByAdmin: true }, false],
  [{ role: 'nurse', permissions: ['manage:platform'] }, true],
  [{ role: 'patient', canAccessSandbox: true }, false],
])('%j may switch: %p', (user, may) => {
  expect(canUserSwitchEnvironment(user)).toBe(may);
});

// The last two columns are canStoreOwnerGoLive and canAccountSwitchToLive: a missing store stops
// the first but not the second.
test.each<[string, SessionUser, boolean, boolean]>([
  ['a store’s owner', owner, true, true],
  ['one without a store', { ...owner, facilityId: undefined }, false, true],
  ['one of the demo stores', { ...owner, facilityId: 'quenmara_ppmv' }, false, false],
  ['one who is locked', { ...owner, sandbox_locked_by_admin: true }, false, false],
])('the way to live of %s', (_name, user, store, account) => {
  expect([canStoreOwnerGoLive(user), canAccountSwitchToLive(user)]).toEqual([store, account]);
});

// The ending .sandbox before the @ counts only at the platform's mail domain, while a leading
// sandbox. counts at any.
test.each<[SessionUser, boolean]>([
  [{ email: ' Nurse.Sandbox@quenmara.example ' }, true],
  [{ email: 'a@sandbox.quenmara.example' }, true],
  [{ email: 'sandbox.a@elsewhere.example' }, true],
  [{ email: 'nurse.sandbox@elsewhere.example' }, false],
  [{ uid: 'sbx_1' }, true],
])('%j is a demo account: %p', (user, is) => {
  expect(isDedicatedDemoSandboxAccount(user)).toBe(is);
});

test('a demo account is locked unless an administrator says otherwise; the sandbox can be off for others', () => {
  expect(isSandboxLockedByAdmin({ ...sandbox, ...demo })).toBe(true);
  // An explicit false outweighs the lock that a demo account has by default.
  expect(isSandboxLockedByAdmin({ ...sandbox, ...demo, sandboxLockedByAdmin: false })).toBe(false);
  expect(isSandboxFeatureDisabled({ role: 'nurse', canAccessSandbox: false })).toBe(true);
  expect(isSandboxFeatureDisabled({ role: 'nurse' })).toBe(false);
});
