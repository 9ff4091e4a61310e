import { signOut } from '@/components/shell/gates/signOut';
import { openProNavDrawer } from '@/components/shell/navigation/drawerStore';
import { openWeb, webUrl } from '@/components/shell/navigation/openWeb';
import { useLoad } from '@/core/data/useLoad';
import { isAmong } from '@/core/rules/roles';
import { dots, plural } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { loadMfaStatus, type MfaStatus } from '@/core/session/mfaStatus';
import { userIdOf } from '@/core/session/sessionUser';

import { type Shortcut, Shortcuts } from './Shortcuts';

interface Row extends Shortcut {
  /** Who has a use for it; everybody unless given. */
  roles?: string;
}

/** Every other place that is about the person or their account. */
export function AccountCard({ facilityLabel }: { facilityLabel: string }) {
  const user = useAuthStore((session) => session.user);
  const secondStep = useLoad(userIdOf(user) ?? null, loadMfaStatus);
  const { role, practitionerId } = user ?? {};

  const rows: Row[] = [
    { title: 'All tools & pages', subtitle: 'Open the full navigation menu', open: openProNavDrawer },
    { title: 'Facility', meta: facilityLabel },
    ...(practitionerId ? [STAFF_IDENTITY] : []),
    { title: 'Sign Out', subtitle: 'Sign out of your active session on this device', open: signOut },
    ...WORK,
    secondStepRow(secondStep.data, secondStep.loading),
    ...SETTINGS,
  ];
  return <Shortcuts title="Account" rows={rows.filter(({ roles }) => !roles || isAmong(role, roles))} />;
}

const STAFF_IDENTITY: Row = {
  title: 'Staff identity & facilities',
  subtitle: 'Provider ID, credentials and appointment switcher',
  open: '/staff-identity',
};

const WORK: Row[] = [
  {
    title: 'Clinical scanner',
    subtitle: 'Patient, wristband, specimen and prescription codes',
    roles:
      'doctor nurse pharmacist pharmacy_admin lab_technician lab_admin rad_technician rad_admin hospital_admin clinic_admin care_home_nurse caregiver admin super_admin',
    open: '/(tabs)/scan',
  },
  { title: 'My performance', subtitle: 'Volume, SLA & ratings', roles: 'doctor', open: '/(tabs)/performance' },
  { title: 'My schedule', subtitle: 'Appointments & working hours', roles: 'doctor', open: '/schedule' },
  {
    title: 'My shifts',
    subtitle: 'Rota, cover and leave',
    roles: 'nurse care_home_nurse caregiver midwife theatre_nurse dialysis_nurse',
    open: '/shifts',
  },
  { title: 'Notification settings', subtitle: 'Channels & quiet hours', open: '/notification-settings' },
];

const SETTINGS: Row[] = [
  { title: 'Sign-in & security', subtitle: 'Two-step sign-in and passkeys', open: '/profile/security' },
  {
    title: 'Change password',
    subtitle: 'Manage on the web dashboard',
    open: () => openWeb(webUrl('/profile')),
  },
  {
    title: 'Delete account',
    subtitle: 'Permanently close your Quenmara Pro account',
    open: '/profile/delete-account',
  },
  { title: 'Privacy Policy', open: '/legal/privacy' },
  { title: 'Terms of Service', open: '/legal/terms' },
];

function secondStepRow(status: MfaStatus | undefined, isChecking: boolean): Row {
  const row: Row = { title: 'Multi-factor auth', open: '/mfa-setup' };
  if (!status) return { ...row, meta: isChecking ? 'Checking…' : 'Unavailable' };
  const { isOn, enabled, passkeyCount = 0, staffPasskeyMfa } = status;
  if (!isOn) {
    const needed = staffPasskeyMfa ? 'a passkey or an authenticator app' : 'an authenticator app';
    return { ...row, meta: 'Required — not set up', subtitle: `Staff accounts need ${needed}` };
  }
  const methods = [enabled && 'Authenticator app', passkeyCount > 0 && plural(passkeyCount, 'passkey')];
  return { ...row, meta: 'Enabled', subtitle: dots(...methods), open: '/profile/security' };
}
