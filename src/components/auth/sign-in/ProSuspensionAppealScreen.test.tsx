import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';

import { useCareStationStore } from '@/core/api/careStation';

import { Refusal } from '../../../../dev/server/api';
import { stationTokenOf } from '../../../../dev/server/records/stations';
import { StandIn } from '../../../../dev/server/standIn';
import { address, openApp, press, type } from '../../../../dev/test/app';

const openAppeal = async (identifier: string, server?: StandIn) => {
  const answering = await openApp('/landing', { server });
  act(() => router.push({ pathname: '/(auth)/suspension-appeal', params: { identifier } }));
  await screen.findByText('Suspension appeal');
  return answering;
};
const submit = () => press('Submit Suspension Appeal');

it('files an appeal, and sends the holder of an active account to recovery', async () => {
  const server = await openAppeal(' nurse@quenmara.example');
  await submit();
  expect(await screen.findByText('Enter your account email or phone and your appeal reason.')).toBeOnTheScreen();

  type('Reason for appeal', ' A mistake ');
  type('Additional details (optional)', '  ');
  await submit();
  expect(await screen.findByText('This account is active. Reset its password instead.')).toBeOnTheScreen();
  expect(server.requests('POST /support/suspension-appeal').map(({ body }) => body)).toEqual([
    { identifier: 'nurse@quenmara.example', reason: 'A mistake', channel: 'mobile_pro' },
  ]);

  type('Work email or phone', 'someone@clinic.ng');
  await submit();
  expect(await screen.findByText('Reference APL-1001')).toBeOnTheScreen();
  await press('Back to sign in');
  await waitFor(() => expect(address()).toMatch(/^\/login/));
});

it('leads back to the station at which a patient has appealed', async () => {
  await openAppeal('08035550114');
  const station = { stationId: 'station-1', name: 'Bay', facilityId: 'fac-1', status: 'active' };
  await act(() => useCareStationStore.getState().registerDevice(stationTokenOf(station), station));
  expect(screen.queryByText(/Reset password/)).toBeNull();
  type('Reason for appeal', 'A mistake');
  await submit();
  await press('Back to sign in');
  await waitFor(() => expect(address()).toBe('/care-station'));
  await act(() => useCareStationStore.getState().clearStation());
});

it.each([
  [{}, 'OPEN'],
  [{ ticketId: 'T-1' }, 'T-1'],
  [new Refusal(409, 'Under review', 'APPEAL_ALREADY_PENDING', { ticketReference: 'T-2' }), 'T-2'],
  [new Refusal(409, 'Under review', 'APPEAL_ALREADY_PENDING'), 'PENDING'],
])('shows the reference that the answer carries (%#)', async (answer, reference) => {
  const server = new StandIn();
  server.answer('POST /support/suspension-appeal', answer);
  await openAppeal('a@b.ng', server);
  type('Reason for appeal', 'A mistake');
  await submit();
  expect(await screen.findByText(`Reference ${reference}`)).toBeOnTheScreen();
});
