import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import * as hardwareBack from '@/platform/hardwareBack';

import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { lookAwayAndBack, openScreen, press } from '../../../../dev/test/app';

const PERMISSIONS = 'GET /admin/facilities/:facilityId/staff/:userId/permissions';
const SANDBOX = 'PATCH /admin/users/:userId/sandbox';
const SAVE = 'PUT /admin/facilities/:facilityId/staff/:userId/permissions';

it("says whose rights were changed, or weren't, once the next member's are open", async () => {
  const server = await openScreen('/staff-permissions', { as: 'hospital_admin' });
  await press(/Adaeze Okonkwo/);
  fireEvent.press(await screen.findByRole('switch', { name: /^Chart vital signs/ }));
  const letGo = server.hold(SAVE);
  const refuse = server.hold(SANDBOX);
  server.answer(SANDBOX, new Refusal(403, 'Not yours to give'));
  fireEvent.press(screen.getByRole('switch', { name: /^Sandbox Training/ }));
  await press('Save Permissions');
  await press('Back');
  await press(/Bisi Adeyemi/);
  await screen.findByText(/^Permissions — Bisi/);
  await act(async () => letGo());
  await screen.findByText('Adaeze Okonkwo: Permissions updated');
  await act(async () => refuse());
  await screen.findByText('Adaeze Okonkwo: Not yours to give');
});

it('saves what was changed over what a colleague has changed meanwhile, and never a list that it could not read', async () => {
  const server = await openScreen('/staff-permissions', { as: 'hospital_admin' });
  server.answer(PERMISSIONS, {});
  await press(/Adaeze Okonkwo/);
  await screen.findByText('Could not load this staff member’s permissions.');
  expect(screen.getByRole('button', { name: 'Save Permissions' })).toBeDisabled();

  server.answer(PERMISSIONS, { permissions: ['patients.view', 'clinical.vitals'] });
  await press('Try again');
  fireEvent.press(await screen.findByRole('switch', { name: /^Chart vital signs/ }));
  server.answer(PERMISSIONS, { permissions: ['clinical.vitals', 'billing.manage'] });
  await lookAwayAndBack();
  await press('Save Permissions');
  await waitFor(() => expect(server.requests(SAVE)[0]?.body).toEqual({ permissions: ['billing.manage'] }));
});

it('shows a member who is opened again during a slow save as they stand after it', async () => {
  const server = await openScreen('/staff-permissions', { as: 'hospital_admin' });
  await press(/Adaeze Okonkwo/);
  fireEvent.press(await screen.findByRole('switch', { name: /^Refund payments/ }));
  const letGo = server.hold(SAVE);
  await press('Save Permissions');
  await press('Back');
  await press(/Adaeze Okonkwo/);
  await act(async () => letGo());
  expect(await screen.findByRole('switch', { name: /^Refund payments/ })).toBeChecked();
});

it("closes a member on the device's back button, but not under a screen that was opened above", async () => {
  const release = jest.fn();
  const onBack = jest.spyOn(hardwareBack, 'onHardwareBack').mockReturnValue(release);
  await openScreen('/staff-permissions', { as: 'hospital_admin' });
  await press(/Adaeze Okonkwo/);
  await screen.findByText(/^Permissions — Adaeze/);
  const pressBack = onBack.mock.lastCall?.[0];
  await act(async () => router.push('/notifications'));
  expect(release).toHaveBeenCalled();
  await act(async () => router.back());
  act(() => void expect(pressBack?.()).toBe(true));
  await screen.findByText(/^Tap a staff member/);
  onBack.mockRestore();
});

it('draws of a large hospital only the staff near the eye, also on the way back from one of them', async () => {
  const server = new StandIn();
  const staff = Array.from({ length: 1000 }, (_, place) => ({
    userId: `u-${place}`,
    email: `${place}@a.ng`,
    role: 'nurse',
  }));
  server.answer('GET /admin/facilities/:facilityId/staff', staff);
  await openScreen('/staff-permissions', { as: 'hospital_admin', server });
  await press(/^0@a\.ng/);
  await press('Back');
  await screen.findByText(/^Tap a staff member/);
  expect(screen.getAllByRole('button', { name: /@a\.ng/ }).length).toBeLessThan(30);
});
