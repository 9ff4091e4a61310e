import { screen, waitFor } from '@testing-library/react-native';

import { getPostAuthRedirect, setPostAuthRedirect } from '@/core/session/redirect';
import { useAuthStore } from '@/core/session/authStore';

import { address, openApp, press, type } from '../../../../dev/test/app';

/** With a link that brings an invited nurse in, who is as told. */
async function activate(query: string, person: object) {
  const server = await openApp(`/(auth)/activate?token=activate-nurse${query}`);
  const nurse = server.world.accounts.find(({ user }) => user.role === 'nurse');
  // Changes the server's own record after the app has opened but before the form goes out.
  // `person` comes last and may override the facility.
  Object.assign(nurse?.user ?? {}, { facilityId: 'fac-2' }, person);
  await screen.findByText('Activate your Pro account');
  type('Create password', 'Longer-Pass1');
  type('Confirm password', 'Longer-Pass1');
  await press('Activate account & continue');
}

// The kept place outlives a single test and would send the next one astray.
beforeEach(() => setPostAuthRedirect(null));

it.each([
  ['', {}, '/queue'],
  ['&next=/notification-settings', {}, '/notification-settings'],
  ['&next=/(auth)/login', {}, '/queue'],
  ['&next=staff-identity', {}, '/staff-identity'],
  ['&next=/schedule', { selectedPractitionerRoleStatus: 'suspended' }, '/staff-identity'],
  ['&next=/schedule', { practiceSignup: true }, '/practice/onboarding'],
])('with "%s" and %p the new colleague begins on %s', async (query, more, destination) => {
  await activate(query, more);
  await waitFor(() => expect(address()).toBe(destination));
  // The place must be used up or never kept; left behind, it would open at a later sign-in.
  expect(getPostAuthRedirect()).toBeNull();
});

it('leaves a patient signed out', async () => {
  await activate('', { role: 'patient' });
  expect(await screen.findByText(/Please open the Quenmara Patient app/)).toBeOnTheScreen();
  expect(useAuthStore.getState()).toMatchObject({ status: 'unauthenticated', accessToken: null });
});
