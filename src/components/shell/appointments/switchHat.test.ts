import { waitFor } from '@testing-library/react-native';

import { StandIn } from '../../../../dev/server/standIn';

import { syncQueue } from '@/core/api/syncQueue';
import { useAuthStore } from '@/core/session/authStore';
import { useCareMode } from '@/core/session/careMode';
import { PLATFORM_FACILITY, readPractitionerIdentity } from '@/core/session/practitioner';
import type { SessionUser } from '@/core/session/sessionUser';

import { landingHref } from '../boot/landingHref';
import { switchHat, userUnderHat } from './switchHat';

const readHat = (hat: object) => {
  const [role] = readPractitionerIdentity({ roles: [{ practitionerRoleId: 'pr2', status: 'active', ...hat }] }).roles;
  if (!role) throw new Error('no role');
  return role;
};

const CLINIC_DESK = readHat({
  role: 'receptionist',
  facilityId: 'fac-2',
  facilityCategory: 'clinic',
  privileges: [{ code: 'desk.open' }],
  practitionerRoleId: 'prac-2-role-2',
});

let server: StandIn;
beforeEach(async () => {
  server = new StandIn();
  globalThis.fetch = server.fetch as typeof fetch;
  await useAuthStore.getState().login('nurse@quenmara.example', 'Quenmara-2026');
  await useCareMode.getState().fetch({ force: true });
});

test('a switch takes the new facility, its care modes and its landing tab along', async () => {
  expect(landingHref()).toBe('/(tabs)/ward');
  await switchHat(CLINIC_DESK);
  expect(useAuthStore.getState()).toMatchObject({
    accessToken: 'access-2',
    user: { userId: 'user-2', role: 'receptionist', facilityId: 'fac-2', permissions: ['desk.open'] },
  });
  expect(useCareMode.getState().capabilities?.effective).toEqual(['outpatient']);
  expect(landingHref()).toBe('/(tabs)/walkins');
});

test('what was written under the former appointment goes out under it', async () => {
  server.isAway = true;
  const write = { type: 'vitals', method: 'POST', endpoint: '/vitals', label: 'Vitals', prefix: 'vitals' } as const;
  await syncQueue.enqueue(write);
  await waitFor(() => expect(syncQueue.getState().syncing).toBe(false));
  server.isAway = false;
  await switchHat(CLINIC_DESK);
  expect(server.requests('POST /vitals').map(({ headers }) => headers.authorization)).toEqual(['Bearer access-1']);
});

test('a switch that is answered after the sign-out signs nobody in', async () => {
  server.answer('POST /practitioners/me/select-role', async () => {
    await useAuthStore.getState().logout();
    return { tokens: { accessToken: 'late', refreshToken: 'late' } };
  });
  await expect(switchHat(CLINIC_DESK)).rejects.toThrow('You have signed out.');
  expect(useAuthStore.getState()).toMatchObject({ status: 'unauthenticated', accessToken: null });
});

test('nothing of the former facility stays with the person', () => {
  const user: SessionUser = {
    userId: 'u1',
    role: 'nurse',
    facilityId: 'f1',
    facilityName: 'Hope',
    facility: 'Hope',
    facilityType: 'clinic',
  };
  expect(userUnderHat(user, readHat({ role: 'admin', facilityId: PLATFORM_FACILITY }))).toEqual({
    userId: 'u1',
    role: 'admin',
    staffTier: 'platform',
    facilityType: 'clinic',
    permissions: [],
    selectedPractitionerRoleId: 'pr2',
    selectedPractitionerRoleStatus: 'active',
  });
});
